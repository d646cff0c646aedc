#include "engine/system/Haptics.h"

#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using HapticsTest = test::EngineTest;

TEST_F(HapticsTest, HapticsAreCutAndInOrder) {
    Haptics::Play({2, -1, 0.1f});
    float seconds[] = {0.1f, 0.1f, 0.1f}, amplitudes[] = {1, 0, 0.5f};
    Haptics::Play(seconds, amplitudes);
    Run(0.3f);
    Haptics::Play(seconds, amplitudes);
    Haptics::Play({1, 1, 0.1f});
    Run(0.3f);
    auto played = Haptics::TakePlayed();
    ASSERT_EQ(played.size(), 5u) << "the last one took the place of what was to come";
    EXPECT_EQ(played[0].amplitude, 1);
    EXPECT_EQ(played[0].frequency, 0);
    EXPECT_EQ(played[2].amplitude, 0.5f);
}

}  // namespace
