#include "engine/media/Sound.h"

#include <cmath>

#include "engine/media/Mixer.h"
#include "engine/media/SoundEmitter.h"
#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using Heard = std::vector<float>;

/// Returns a recording of constant loudness.
std::shared_ptr<Recording> Flat(float loudness, size_t moments) {
    return std::make_shared<Recording>(Recording{1, std::vector<int16_t>(moments, static_cast<int16_t>(loudness * 32768))});
}

Heard Listen(Mixer& mixer, size_t moments) {
    Heard stereo(moments * 2);
    mixer.Mix(stereo);
    return stereo;
}

TEST(Mixer, LeadsFromOneLayerToTheOtherAndLoopsWithoutASeam) {
    Mixer mixer;
    auto music = std::make_shared<Track>();
    music->layers = {Flat(0.5f, 70), Flat(0.25f, 70)};
    music->loops = true;
    mixer.Add(music);
    EXPECT_EQ(Listen(mixer, 100), Heard(200, 0.5f)) << "at full strength from the first moment on";
    music->blend = 1;
    Heard way = Listen(mixer, 100);
    for (size_t i = 2; i < way.size(); ++i) EXPECT_LE(way[i - 1] - way[i], 0.003f) << "no step at " << i;
    EXPECT_NEAR(Listen(mixer, 10).back(), 0.25f, 1e-4f);
    music->isStopped = true;
    EXPECT_NEAR(Listen(mixer, 100).back(), 0, 1e-4f) << "it fades, for a step would click";
    EXPECT_EQ(Listen(mixer, 10), Heard(20, 0.0f));
}

TEST(Mixer, RoundsOffManyLoudSounds) {
    Mixer mixer;
    for (int i = 0; i < 20; ++i) {
        auto hit = std::make_shared<Track>();
        hit->layers = {Flat(0.6f, 50)};
        mixer.Add(hit);
        if (i == 0) EXPECT_NEAR(Listen(mixer, 5).front(), 0.6f, 1e-4f);
    }
    Heard sum = Listen(mixer, 40);
    EXPECT_GT(sum.front(), 0.9f);
    EXPECT_LE(*std::ranges::max_element(sum), 1);
}

struct SoundTest : test::EngineTest {
    /// Makes the event "hit", whose recording lasts half a second.
    SoundTest() {
        Event("hit", R"({ "files": ["tock"] })");
        SetFileText(FileRoot::Content, "sounds/tock.wav", HalfASecond(SAMPLE_RATE));
    }
    /// Returns a .wav file with half a second of silence, in one channel with 16 bits per sample.
    static std::string HalfASecond(uint32_t rate) {
        auto number = [](uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
        return "RIFF" + number(36 + rate) + "WAVEfmt " + number(16) + std::string("\1\0\1\0", 4) + number(rate) + number(2 * rate) +
               std::string("\2\0\20\0", 4) + "data" + number(rate) + std::string(rate, '\0');
    }
    static void Event(const std::string& path, const std::string& text) { SetFileText(FileRoot::Content, "sounds/" + path + ".json", text); }
};

TEST_F(SoundTest, SoundsRunSilentlyInTheirRealLength) {
    EXPECT_EQ(Sounds::LookUp("hit"), SoundLookUp::Found);
    EXPECT_EQ(Sounds::LookUp("nothing"), SoundLookUp::NotFound);
    SoundInstance hit = Sounds::Play("hit");
    Sounds::Play("nothing");
    Run(0.4f);
    EXPECT_EQ(hit.State(), SoundState::Playing);
    hit.Start();
    Run(0.4f);
    EXPECT_EQ(hit.State(), SoundState::Playing) << "it began anew";
    Run(0.2f);
    EXPECT_EQ(hit.State(), SoundState::Stopped);
    hit.Start();
    hit.Stop(0.1f);
    EXPECT_EQ(hit.State(), SoundState::Stopping);
    Run(0.2f);
    EXPECT_EQ(hit.State(), SoundState::Stopped);
    EXPECT_EQ(Sounds::TakePlayed(), (std::vector<std::string>{"hit", "nothing", "hit", "hit"}));
}

TEST_F(SoundTest, RecordingsOfAnyRateKeepTheirLength) {
    for (uint32_t rate : {22050u, 44100u, 48000u}) EXPECT_NEAR(DecodeWave(HalfASecond(rate)).value().Seconds(), 0.5f, 0.01f) << rate;
}

TEST_F(SoundTest, TheOldestShortSoundGivesWayAndMusicStays) {
    Event("music", R"({ "files": ["tock"], "loops": true })");
    SoundInstance music = Sounds::Play("music"), first = Sounds::Play("hit"), second = Sounds::Play("hit");
    for (size_t i = 3; i < Sounds::VOICES; ++i) Sounds::Play("hit");
    EXPECT_EQ(first.State(), SoundState::Playing);
    Sounds::Play("hit");
    EXPECT_EQ(first.State(), SoundState::Stopped);
    EXPECT_EQ(second.State(), SoundState::Playing);
    Run(2);
    EXPECT_EQ(music.State(), SoundState::Playing);
}

TEST_F(SoundTest, NothingIsHeardWhileTheAppIsHidden) {
    EXPECT_EQ(Sounds::Loudness(), 1);
    TheEngine().SetPaused(true);
    EXPECT_EQ(Sounds::Loudness(), 0);
    Sounds::SetMuted(true);
    Sounds::SetMuted(false);
    EXPECT_EQ(Sounds::Loudness(), 0) << "the player's switch is another matter";
    TheEngine().SetPaused(false);
    EXPECT_EQ(Sounds::Loudness(), 1);
}

TEST_F(SoundTest, AnEmitterFollowsItsObjectAndItsEvent) {
    Object& object = Make(R"({ "name": "o", "active": false, "components": { "SoundEmitter": { "event": "hit", "playsWhenEnabled": true } } })");
    auto& emitter = *object.Get<SoundEmitter>();
    EXPECT_EQ(emitter.State(), SoundState::Stopped);
    object.SetActive(true);
    EXPECT_EQ(emitter.State(), SoundState::Playing);
    emitter.event = "other";
    emitter.Play();
    object.SetActive(false);
    EXPECT_EQ(Sounds::TakePlayed(), (std::vector<std::string>{"hit", "other"}));
}

TEST_F(SoundTest, BrokenEventsAndLayersOfUnequalLengthAreReported) {
    Event("none", R"({ "files": [] })");
    Event("typo", R"({ "file": "tock" })");
    Event("uneven", R"({ "files": ["tock"], "wild": "lost" })");
    ExpectLog("sounds/none.json");
    EXPECT_EQ(Sounds::LookUp("none"), SoundLookUp::Broken);
    ExpectLog("sounds/typo.json: unknown key");
    EXPECT_EQ(Sounds::LookUp("typo"), SoundLookUp::Broken);
    ExpectLog("sounds/lost.wav is missing");
    EXPECT_EQ(Sounds::Play("uneven").State(), SoundState::Playing);
}

}  // namespace
