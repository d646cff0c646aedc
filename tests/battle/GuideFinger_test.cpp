// The finger that shows a new player how to aim.

#include "battle/MessageControl.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {
struct FingerTest : test::BattleTest {
    static bool IsShown() { return MessageControl::Instance()->guideFinger->GetObject().IsActive(); }
    void Play() {
        Shoot(1);
        Until(StateName::Idle);
    }
};
}  // namespace

TEST_F(FingerTest, ItPointsUntilTheSecondShot) {
    EXPECT_TRUE(IsShown());
    StateMachine::Instance()->ChangeState(StateName::Aiming);
    EXPECT_FALSE(IsShown());
    StateMachine::Instance()->ChangeState(StateName::Idle);
    EXPECT_TRUE(IsShown()) << "the aim was cancelled";
    Play();
    EXPECT_TRUE(IsShown()) << "one shot is no habit yet";
    Play();
    EXPECT_FALSE(IsShown());

    Game().InitAllInstance();
    Until(StateName::Idle);
    EXPECT_FALSE(IsShown()) << "once in a player's life";
}
