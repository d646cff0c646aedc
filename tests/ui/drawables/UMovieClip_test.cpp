#include "ui/drawables/UMovieClip.h"

#include "engine/animation/AnimationClip.h"
#include "support/ui/UiTest.h"

using namespace Lumora;

namespace {

struct UMovieClipTest : test::UiTest {
    UMovieClipTest() {
        clip.fps = 10;
        clip.frameList = {&engine::Sprite::White(), nullptr, &engine::Sprite::White()};
        movie = &MakeWidget<UMovieClip>(R"({ "rect": {}, "components": { "UMovieClip": {} } })");
        movie->SetMovieClip(&clip);
        movie->onPlayEnd.AddListener([this] { ++ends; });
    }
    ~UMovieClipTest() override { movie->SetMovieClip(nullptr); }

    /// Returns the indices of the next `count` frames that show: the present one, and one after each interval.
    std::string Frames(int count) {
        std::string shown;
        for (int i = 0; i < count; ++i) {
            if (i) Step(1, 0.11f);
            shown += std::to_string(movie->Frame());
            EXPECT_EQ(movie->GetSprite(), clip.frameList[static_cast<size_t>(movie->Frame())].Get());
        }
        return shown;
    }

    FMovieClip clip;
    UMovieClip* movie;
    int ends = 0;
};

TEST_F(UMovieClipTest, PlaysItsPassesAndStaysOnTheLastFrame) {
    movie->SetLoopCount(2);
    movie->Play();
    EXPECT_EQ(Frames(6), "012012");
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(Frames(3), "222");
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(movie->IsPlaying());

    movie->SetFrame(10);
    EXPECT_EQ(movie->Frame(), 2);
    movie->SetFrame(-2);
    EXPECT_EQ(movie->Frame(), 0);
}

TEST_F(UMovieClipTest, SwingsBackAndForthUntilItIsStopped) {
    clip.enabledSwing = true;
    movie->Play();
    EXPECT_EQ(Frames(9), "012100121");
    movie->Stop(true);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Frames(3), "111");

    // Playing forwards and playing backwards are one pass each.
    movie->SetLoopCount(1);
    movie->Play();
    EXPECT_EQ(Frames(5), "01222");
    EXPECT_EQ(ends, 2);

    movie->SetLoopCount(0);
    movie->Play();
    movie->SetMovieClip(nullptr);
    EXPECT_FALSE(movie->IsPlaying());
    EXPECT_EQ(ends, 2);
}

TEST_F(UMovieClipTest, AClipMayChooseTheFrame) {
    engine::AnimationClip show;
    show.tracks = {{.component = "UMovieClip", .field = "frame", .keys = {{.value = 1}}}};
    movie->SetFrame(0);
    show.Pose(movie->GetObject(), 0);
    EXPECT_EQ(Frames(1), "1");

    movie->SetFrame(0);
    FMovieClip other;
    other.frameList = {nullptr};
    movie->SetMovieClip(&other);
    show.tracks = {{.component = "UMovieClip", .field = "renderOpacity", .keys = {{.value = 0.5f}}}};
    show.Pose(movie->GetObject(), 0);
    EXPECT_EQ(movie->GetSprite(), &engine::Sprite::White()) << "another movie shows only when it is played";
    movie->SetMovieClip(nullptr);
}

}  // namespace
