// How the automatic player picks its buffs.

#include "battle/levels/AutoPlay.h"

#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

constexpr int SHARP_BALLS = 101, FIRE_BALLS = 201, INFERNO = 204, ICE_BALLS = 211, BRITTLE = 212;

class AutoPick : public test::BattleTest {
protected:
    static int Choose(const std::vector<BuffData>& offer) {
        AutoTestGame::testChooseMode = AutoTestGame::Choice::KeepsToItsLine;
        return AutoTestGame::Choose(offer)->id;
    }
};

TEST_F(AutoPick, KeepsToTheLineThatItHoldsMostOfThenTakesTheRarest) {
    EXPECT_EQ(Choose({{SHARP_BALLS, 0, 0}, {FIRE_BALLS, 2, 0}, {ICE_BALLS, 1, 0}}), FIRE_BALLS) << "nothing held: the highest level";
    BuffManager::Instance()->AddBuff({FIRE_BALLS, 0, 1});
    BuffManager::Instance()->AddBuff({ICE_BALLS, 2, 1});
    EXPECT_EQ(Choose({{INFERNO, 0, 0}, {SHARP_BALLS, 2, 0}, {BRITTLE, 0, 0}}), BRITTLE) << "the line of ice";
    EXPECT_EQ(Choose({{FIRE_BALLS, 0, 0}, {SHARP_BALLS, 2, 0}}), SHARP_BALLS) << "nothing of that line: a line held less counts for nothing";
    EXPECT_EQ(Choose({{SHARP_BALLS, 2, 0}, {INFERNO, 0, 0}}), INFERNO) << "epic buffs have one level, and are the rarest";
}

}  // namespace
