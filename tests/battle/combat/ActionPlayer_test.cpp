// The actions that buffs trigger, and which of their arguments come from the hit.

#include "battle/combat/ActionPlayer.h"
#include "battle/SkillManager.h"
#include "battle/combat/DamageCalculator.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using Args = ActionPlayer::ActionArgs;
using Setting = ActionPlayer::ActionArgSetting;
using Type = ActionPlayer::Type;

namespace {
class Actions : public test::BattleTest {
protected:
    /// Shoots a ball, and returns a hit by this ball on a new brick at row 4, column 4.
    HitContext HitOfBall() {
        Shoot(1, 60);
        Step(3);
        auto hit = Hit(Put(BrickType::SimpleBrick, 4, 4, 100));
        hit.ball = Balls().Balls().front();
        return hit;
    }
};
}  // namespace

TEST_F(Actions, BallsAreMadeClonedAndChanged) {
    auto hit = HitOfBall();
    auto& balls = Balls().Balls();
    ActionPlayer::play(Type::GenerateBall, {.element = ElementType::Fire, .skill = SkillType::BombSkill, .value = 2.9f});
    ASSERT_EQ(balls.size(), 3u);
    EXPECT_EQ(balls.back()->mainSkill(), SkillType::BombSkill);
    EXPECT_EQ(balls.back()->elementForEffect, ElementType::Fire);

    ActionPlayer::play(Type::GenerateStar, {.value = 1});
    ASSERT_EQ(balls.size(), 4u);
    EXPECT_TRUE(balls.back()->IsStar());

    ActionPlayer::play(Type::CloneBall, {.dir = {0, 1}, .hit = &hit});
    ASSERT_EQ(balls.size(), 5u);
    EXPECT_TRUE(balls.back()->isClone);
    ActionPlayer::play(Type::CloneBall, {});
    EXPECT_EQ(balls.size(), 5u) << "there was no ball to clone";

    ActionPlayer::play(Type::BallEvolution, {.skill = SkillType::LaserSkill});
    for (const BaseBall* ball : balls) EXPECT_EQ(ball->skills().back().skillType, SkillType::LaserSkill);

    int planned = Balls().CurrentBallCount();
    ActionPlayer::play(Type::AddBall, {.value = 3});
    EXPECT_EQ(Balls().CurrentBallCount(), planned + 3);
}

TEST_F(Actions, BricksAndCharacterFeelThem) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    auto hit = Hit(brick);
    int skills = 0;
    StatisticsManager::Instance()->OnSkill.Add(engine::Callback<HitContext*, SkillType, bool>([&](HitContext*, SkillType, bool) { ++skills; }));
    ActionPlayer::play(Type::PlaySkill, {.skill = SkillType::BombSkill, .value = 1});
    EXPECT_EQ(skills, 1);
    ActionPlayer::play(Type::PlaySkill, {.element = ElementType::Fire, .value = 2, .hit = &hit, .brick = &brick});
    EXPECT_EQ(brick.fireLayer, 2);
    ActionPlayer::play(Type::PlaySkill, {.brick = &brick});
    EXPECT_EQ(skills, 1) << "neither skill nor element";

    DamageType cause = DamageType::None;
    StatisticsManager::Instance()->OnDamage.Add(engine::Callback<HitContext&, float>([&](HitContext& made, float) { cause = made.damageType; }));
    ActionPlayer::play(Type::SetDamage, {.skill = SkillType::BombSkill, .skillElement = ElementType::Fire, .value = 7, .hit = &hit, .brick = &brick});
    EXPECT_LT(brick.Hp(), 94);
    EXPECT_EQ(cause, RogueUtil::GetDamageType(SkillType::BombSkill, ElementType::Fire));

    BuffManager::Instance()->Init();
    ActionPlayer::play(Type::AddBuff, {.value = 101});
    ASSERT_TRUE(BuffManager::Instance()->CurAllBuffs().Find(101));
    EXPECT_EQ(*BuffManager::Instance()->CurAllBuffs().Find(101), (BuffData{101, 0, 1}));

    int health = Character::Instance()->PlayerHealth();
    Character::Instance()->SetPlayerHealth(health / 2);
    ActionPlayer::play(Type::AddHp, {.value = 0.5f});
    EXPECT_EQ(Character::Instance()->PlayerHealth(), health / 2 + health / 4);

    for (Type type : {Type::SetDamage, Type::BreakShield, Type::GenerateDoor, Type::None, Type::End}) ActionPlayer::play(type, {.value = 5});
}

TEST_F(Actions, TheHitReplacesWhatWasAuthored) {
    auto hit = HitOfBall();
    hit.ball->AddElement(ElementType::Wind, nullptr);
    hit.ball->Shooting.combo = 15;
    hit.brick->AttachDebuff(DebuffType::Freezing, 1);
    ElementManager::Instance()->usedElement = ElementType::Thunder;
    Run_().windExplore = 4;
    Run_().laserCross = 3;

    EXPECT_EQ(Args{}.Override({.globalElement = true}, nullptr).skillElement, ElementType::Thunder);
    EXPECT_EQ(Args{}.Override({.globalElement = true, .brickElement = true}, &hit).skillElement, ElementType::Ice) << "the later wins";
    Args random = Args{}.Override({.randomElement = true, .globalElement = true, .brickElement = true}, &hit);
    EXPECT_NE(random.element, ElementType::None);
    EXPECT_EQ(random.skillElement, ElementType::None) << "an element of its own needs no other";

    SpecialData combo{.type = SpecialData::Type::SelfCombo, .mulFix = 0.1f, .max = 2};
    EXPECT_FLOAT_EQ(Args{.value = 9}.Override({.value = combo}, &hit).value, 1.5f);
    EXPECT_FLOAT_EQ((Args{.element = ElementType::Wind}.Override({.valFromElement = true, .value = combo}, &hit).value), 4);
    EXPECT_FLOAT_EQ((Args{.skill = SkillType::LaserSkill}.Override({.valFromSkill = true}, &hit).value), 3);

    EXPECT_EQ(Args{}.Override({.brickPos = true}, &hit).pos, hit.brick->Center());
    EXPECT_EQ(Args{}.Override({.brickPos = true, .ballPos = true}, &hit).pos, hit.ball->Position());
    EXPECT_EQ(Args{}.Override({.ballDir = true, .upDir = true}, &hit).dir, hit.ball->PreVelocity());
    engine::Vector2 up = Args{}.Override({.upDir = true}, &hit).dir;
    EXPECT_NEAR(up.Length(), 1, 1e-4);
    EXPECT_GT(up.y, 0.7f);

    BaseBrick* own = hit.brick.Get();
    EXPECT_EQ(Args{}.Override({.randomBrick = true}, nullptr).brick.Get(), own);
    own->SetDamage(10000, hit, 1);
    Put(BrickType::AddBallBrick, 2, 2);
    EXPECT_FALSE(Args{}.Override({.randomBrick = true}, nullptr).brick) << "only a prop is left";
}
