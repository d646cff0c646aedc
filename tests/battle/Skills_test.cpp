// Skills: which bricks a bomb, a laser beam or a thunder strike hits, and how much damage they take.

#include "battle/PoolManager.h"
#include "battle/SkillManager.h"
#include "core/data/ElementTable.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

class SkillsTest : public test::BattleTest {
protected:
    SkillsTest() { Run_().critRate = 0; }
    void Play(SkillType skill, engine::Vector2 place, int level) {
        SkillManager::PlaySkill(skill, ElementType::None, place, nullptr, level, true);
        Run(0.6f);
    }
    static float Lost(const BaseBrick& brick) { return brick.InitialHp() - brick.Hp(); }
};

}  // namespace

TEST_F(SkillsTest, ABombGrowsWithItsLevel) {
    BaseBrick &near = Put(BrickType::SimpleBrick, 5, 5, 50), &far = Put(BrickType::SimpleBrick, 5, 6, 50);
    engine::Vector2 place{0, 2};  // one cell to the left of `near`, two to the left of `far`
    Play(SkillType::BombSkill, place, 1);
    EXPECT_FLOAT_EQ(Lost(near), 2);
    EXPECT_FLOAT_EQ(Lost(far), 0);
    Play(SkillType::BombSkill, place, 2);
    EXPECT_FLOAT_EQ(Lost(near), 4);
    EXPECT_FLOAT_EQ(Lost(far), 2);
}

TEST_F(SkillsTest, ABeamIsUprightAndItsNextLevelACross) {
    BaseBrick &above = Put(BrickType::SimpleBrick, 2, 4, 50), &beside = Put(BrickType::SimpleBrick, 5, 5, 50);
    Play(SkillType::LaserSkill, {0, 2}, 1);
    EXPECT_FLOAT_EQ(Lost(above), 1.5f);
    EXPECT_FLOAT_EQ(Lost(beside), 0);

    SkillManager::PlaySkill(SkillType::LaserSkill, ElementType::None, {0, 2}, nullptr, 2, true);
    auto beams = PoolManager::Instance()->GetObject().GetAllInChildren<SkillDamageRange>();
    ASSERT_EQ(beams.size(), 2u);
    EXPECT_NEAR(engine::Dot(beams[0]->GetTransform().Up(), beams[1]->GetTransform().Up()), 0, 1e-4f);
}

TEST_F(SkillsTest, ThunderIsStrongerOnMarkedBricks) {
    BaseBrick &plain = Put(BrickType::SimpleBrick, 3, 2, 50), &frozen = Put(BrickType::SimpleBrick, 3, 6, 50);
    frozen.AttachDebuff(DebuffType::Freezing, 1);
    auto strike = [&](BaseBrick& brick) {
        float before = Lost(brick);
        auto hit = Hit(brick);
        ElementManager::Instance()->OnThunderHit(brick, hit, 1);
        Run(0.6f);
        return Lost(brick) - before;
    };
    float usual = strike(plain);
    EXPECT_GT(usual, 0);
    EXPECT_FLOAT_EQ(strike(frozen), usual) << "nobody knows the reaction yet";
    Run_().thunderOnIce = 1;
    frozen.thunderCnt = 1;
    EXPECT_FLOAT_EQ(strike(frozen), usual * DataManager::elementTable().thunder.reflectMul);
}
