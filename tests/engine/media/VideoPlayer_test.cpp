#include "engine/media/VideoPlayer.h"

#include <cstdlib>

#include "engine/render/SpriteRenderer.h"
#include "engine/system/Files.h"
#include "support/engine/GraphicsTest.h"

using namespace engine;

namespace {

struct VideoPlayerTest : test::GraphicsTest {
    VideoPlayer& player = TheCamera().GetObject().Add<VideoPlayer>();
    int ended = 0;

    VideoPlayerTest() {
        SetFileRoots(Settings().dataFolder, Settings().dataFolder);
        player.onEnded.Add(Callback<>([&] { ++ended; }));
    }
    /// Makes a film of half a second, twice as wide as high. Its left and right quarters have one colour, and the middle another.
    static void MakeFilm(const std::string& name, const std::string& outer, const std::string& inner) {
        static_cast<void>(WriteSafely(name, ""));  // makes the folder
        std::string command = "ffmpeg -y -loglevel error -f lavfi -i color=" + outer + ":s=200x100:r=20:d=0.5,drawbox=50:0:100:100:" + inner +
                              ":fill -f lavfi -i sine=d=0.5 -c:v mpeg4 -q:v 2 " + FilePath(FileRoot::Content, name);
        ASSERT_EQ(std::system(command.c_str()), 0);
    }
};

TEST_F(VideoPlayerTest, CoversTheScreenAndEndsOnceForEachPlay) {
    MakeFilm("a.mp4", "red", "green");
    MakeFilm("b.mp4", "red", "blue");
    MakeObject("in front of nothing").Add<SpriteRenderer>().sprite = &Sprite::White();
    player.source = "a.mp4";
    player.Play();
    Step(2);
    for (Vector2 place : {Vector2(0, 0), Vector2(-4.5f, 4.5f), Vector2(4.5f, 0)}) {
        Color::Bytes pixel = PixelAt(place);
        EXPECT_TRUE(pixel.g > 100 && pixel.r < 40) << "the sides are cropped; at " << place.x << ": " << int(pixel.r) << " " << int(pixel.g) << " "
                                                   << int(pixel.b);
    }
    player.source = "b.mp4";
    Run(0.4f);
    EXPECT_GT(PixelAt({0, 0}).b, 200);
    EXPECT_EQ(ended, 0);
    Run(0.4f);
    EXPECT_EQ(ended, 1);
    EXPECT_GT(PixelAt({0, 0}).b, 200) << "the last picture remains";
    player.Stop();
    EXPECT_EQ(PixelAt({4, 4}), (Color::Bytes{0, 0, 0, 255}));
}

TEST_F(VideoPlayerTest, GoesOnAfterTheMachineHasSlept) {
    MakeFilm("a.mp4", "red", "green");
    player.source = "a.mp4";
    player.Play();
    Step(2);
    TheEngine().Step(3600);
    EXPECT_EQ(ended, 0);
    Run(0.4f);
    EXPECT_EQ(ended, 1);
}

TEST_F(VideoPlayerTest, AMissingOrBrokenFilmEndsOnTheNextFrame) {
    ASSERT_TRUE(WriteSafely("broken.mp4", "no film"));
    for (const char* source : {"none.mp4", "broken.mp4"}) {
        ended = 0;
        player.source = source;
        ExpectLog(std::string("cannot play ") + source);
        player.Play();
        Step();
        EXPECT_EQ(ended, 0);
        Step(3);
        EXPECT_EQ(ended, 1);
    }
}

}  // namespace
