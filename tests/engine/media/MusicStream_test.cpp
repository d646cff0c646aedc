// Reads the game's own music files, as the baker has written them.

#include "engine/media/MusicStream.h"

#include <cmath>

#include "engine/media/SoundLibrary.h"
#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

class MusicTest : public test::EngineTest {
protected:
    /// Returns the next `moments` sample frames of the music, and advances it past them. The music has to be at the start of its ring buffer.
    static std::vector<int16_t> Hear(MusicStream& music, size_t moments) {
        const std::vector<int16_t>& ring = music.Ring()->samples;
        std::vector<int16_t> heard;
        for (size_t i = 0; i < 2 * moments; ++i) heard.push_back(ring[i]);
        music.Advance(moments);
        return heard;
    }
    /// Plays the whole piece and returns its loudness, as the root mean square of its samples.
    static double Loudness(MusicStream& music) {
        double sum = 0;
        size_t pieces = music.SampleFrames() / MusicStream::AHEAD;
        for (size_t i = 0; i < pieces; ++i)
            for (int16_t sample : Hear(music, MusicStream::AHEAD)) sum += static_cast<double>(sample) * sample;
        return std::sqrt(sum / static_cast<double>(pieces * MusicStream::AHEAD));
    }
};

TEST_F(MusicTest, EachPieceIsLongAndTheWildOneIsNoQuieter) {
    SoundLibrary library;
    for (const char* name : {"menu", "chapter1", "chapter2", "chapter3", "chapter4"}) {
        SCOPED_TRACE(name);
        auto [calm, wild] = OpenMusic(library.Find(std::string("music/") + name).event, 0);
        ASSERT_TRUE(calm);
        EXPECT_GE(calm->SampleFrames(), 90u * SAMPLE_RATE) << "nobody hears the same again for so long";
        double loudness = Loudness(*calm);
        EXPECT_GT(loudness, 1000);
        if (!wild) continue;
        EXPECT_EQ(wild->SampleFrames(), calm->SampleFrames());
        EXPECT_GT(Loudness(*wild), loudness);
    }
}

TEST_F(MusicTest, TheEndLeadsToTheStart) {
    auto music = MusicStream::Open(FilePath(FileRoot::Content, "sounds/music/menu.ogg"));
    ASSERT_TRUE(music);
    std::vector<int16_t> start = Hear(*music, MusicStream::AHEAD);
    size_t left = music->SampleFrames() - MusicStream::AHEAD;
    // Goes on to the next start of the ring buffer after the piece has begun again.
    music->Advance(left + MusicStream::AHEAD - music->SampleFrames() % MusicStream::AHEAD);
    std::vector<int16_t> again = Hear(*music, MusicStream::AHEAD);
    size_t into = 2 * (MusicStream::AHEAD - music->SampleFrames() % MusicStream::AHEAD);
    EXPECT_TRUE(std::equal(start.begin() + static_cast<std::ptrdiff_t>(into), start.end(), again.begin()));
}

}  // namespace
