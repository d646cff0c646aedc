// The conditions of buffs, and the values that buffs read from a hit or from the battle.

#include "battle/combat/Conditions.h"
#include "battle/combat/ConditionLists.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

TEST(Conditions, ModHoldsWhenAMultipleWasPassed) {
    EXPECT_TRUE(StatisticsUtil::Compare(11, 10, CompareType::Mod, 2));
    EXPECT_FALSE(StatisticsUtil::Compare(12, 10, CompareType::Mod, 1));
    EXPECT_TRUE(StatisticsUtil::Compare(3, 3.000001f, CompareType::Equal, 0));
}

TEST(Conditions, DamageTypesAreAllOneOrNone) {
    DamageTypeCondition condition;
    HitContext hit;
    hit.damageType = DamageType::BallHit;
    EXPECT_FALSE(condition.isTrue(&hit)) << "it includes nothing";
    condition.include = DamageType::Hit;
    EXPECT_TRUE(condition.isTrue(&hit));
    EXPECT_FALSE(condition.isTrue(nullptr));
    condition.exclude = DamageType::BallHit;
    EXPECT_FALSE(condition.isTrue(&hit));
    hit.damageType = DamageType::FireDot;
    EXPECT_FALSE(condition.isTrue(&hit));
}

TEST(Conditions, AnEmptyListHoldsForAllAndNotForOne) {
    struct IsAbove : BaseCondition<int> {
        explicit IsAbove(int least) : limit(least) {}
        bool isTrue(const int& number) const override { return number > limit; }
        int limit;
    };
    ConditionAnd<int> all;
    ConditionOr<int> one;
    EXPECT_TRUE(all.isTrue(5));
    EXPECT_FALSE(one.isTrue(5));
    all.conditions = one.conditions = {std::make_shared<IsAbove>(3), std::make_shared<IsAbove>(7)};
    EXPECT_FALSE(all.isTrue(5));
    EXPECT_TRUE(one.isTrue(5));
}

namespace {
class SpecialValues : public test::BattleTest {};
}  // namespace

TEST_F(SpecialValues, AreReadFromHitFieldAndRun) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 8, 4, 100);
    Put(BrickType::SimpleBrick, 7, 4).AttachDebuff(DebuffType::Firing, 1);
    brick.SetHp(40);
    brick.AttachDebuff(DebuffType::Freezing, 2);
    Shoot(1, 60);
    Step(3);
    auto hit = Hit(brick);
    hit.ball = Balls().Balls().front();
    hit.ball->Shooting = {.id = 1, .combo = 15, .kill = 2, .hitWall = 3, .hitWallRecent = 2};

    using enum SpecialData::Type;
    // Each row: the type, its value with the hit, and its value without a hit.
    const std::vector<std::tuple<SpecialData::Type, float, float>> cases = {
        {SelfCombo, 15, 0},
        {SelfKill, 2, 0},
        {SelfHitWall, 3, 0},
        {SelfID, 1, 0},
        {HitWallRecent, 2, 0},
        {FireCnt, 1, 1},
        {IceCnt, 1, 1},
        {FireLayer, 0, 0},
        {IceLayer, 2, 0},
        {BrickHp, 40, 0},
        {BrickMaxHp, 100, 0},
        {IsBoss, 0, 0},
        {DistanceFromCharacter, 8, 0},
        {AroundBrickCnt, 1, 0},
        {IsEvolution, 1, 1},
        {BallCnt, 1, 1},
        {AccelerateLevel, 0, 0},
        {Zero, 0, 0},
    };
    for (auto [type, withHit, without] : cases) {
        SpecialData data{.type = type, .mulFix = 1, .max = 1000};
        EXPECT_FLOAT_EQ(data.Get(&hit), withHit) << engine::NameOf(type);
        EXPECT_FLOAT_EQ(data.Get(nullptr), without) << engine::NameOf(type);
    }
    EXPECT_FLOAT_EQ(SpecialData{.addFix = 5}.Get(&hit), 1) << "no value: neutral";
    SpecialData bounded{.type = SelfCombo, .addFix = 5, .mulFix = 0.1f, .min = 1, .max = 3};
    EXPECT_FLOAT_EQ(bounded.Get(&hit), 2);
    hit.ball->Shooting.combo = 40;
    EXPECT_FLOAT_EQ(bounded.Get(&hit), 3);
    EXPECT_FLOAT_EQ(bounded.Get(nullptr), 1);
}
