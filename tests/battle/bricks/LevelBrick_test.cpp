// Bosses that belong to a chapter: they take cells of the field, but aren't in `BrickManager::Bricks()`.

#include "battle/bricks/LevelBrick.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

class LevelBricks : public test::BattleTest {
protected:
    LevelBrick& MakeBoss() {
        auto& boss = engine::MakeObject("Boss").Add<LevelBrick>();
        boss.Begin(BrickType::ClockBossBrick, 60);
        boss.TakeCells(TEN);
        return boss;
    }
    void MoveField() {
        Field().MoveSettlement();
        UntilTrue([this] { return Field().remainEvent.n() == 0; }, 5);
    }
    const std::vector<engine::Vector2Int> TEN{{4, 2}, {4, 3}, {4, 4}, {4, 5}, {4, 6}, {5, 2}, {5, 3}, {5, 4}, {5, 5}, {5, 6}};
};

}  // namespace

TEST_F(LevelBricks, ATenCellBrickIsMetOnceHoweverManyCellsItHolds) {
    Run_().iceRound = 3;
    LevelBrick& boss = MakeBoss();
    boss.AttachDebuff(DebuffType::Freezing, 2);
    MoveField();
    EXPECT_EQ(boss.AttachedDebuff(), DebuffType::Freezing) << "one round for ten cells";
    MoveField();
    EXPECT_EQ(boss.AttachedDebuff(), DebuffType::None);

    boss.AttachDebuff(DebuffType::Firing, 1);
    EXPECT_EQ(Field().SelectFiringBrick(), std::vector<BaseBrick*>{&boss});
    boss.SetHp(10);
    Field().HealingAllBricks(5, 0);
    EXPECT_EQ(boss.Hp(), 10);
    EXPECT_FALSE(Field().HasUnhealthyBrick()) << "it does not count";
}

TEST_F(LevelBricks, ATenCellBrickKeepsOthersOutAndLeavesNoMarkBehind) {
    Field().ForbidBrickGenerate(4, 2);
    auto before = Field().GetEmptyCoordinates(10);
    BaseBrick& crushed = Put(BrickType::SimpleBrick, 4, 4);
    LevelBrick& boss = MakeBoss();
    EXPECT_TRUE(crushed.isDestroyed);
    EXPECT_FALSE(Field().CanEnter(4, 5)) << "nor one that destroys what stands in its way";
    BaseBrick& above = Put(BrickType::SimpleBrick, 3, 4);
    Put(BrickType::SimpleBrick, 3, 3);
    Put(BrickType::SimpleBrick, 3, 5);
    MoveField();
    EXPECT_EQ(above.currRow(), 3);

    Field().Init();
    Field().ForbidBrickGenerate(4, 2);
    boss.TakeCells(TEN);
    boss.GetObject().SetActive(false);
    EXPECT_EQ(Field().GetEmptyCoordinates(10), before) << "and what others have closed stays closed";
}
