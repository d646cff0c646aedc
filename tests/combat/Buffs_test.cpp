// The buffs of a run: what each does, and which are offered.

#include <set>

#include "battle/SkillManager.h"
#include "combat/BuffKinds.h"
#include "core/tables/Tables.h"
#include "support/game/BattleTest.h"

using namespace Vantorel;

namespace {
class Buffs : public test::BattleTest {
protected:
    BuffManager& Manager() { return *BuffManager::Instance(); }
};
}  // namespace

TEST_F(Buffs, EveryOneDoesWhatItsRecordSays) {
    int played = 0;
    for (const auto& [id, entity] : Tb::buffTb().Buffs()) {
        if (!Any(entity.owner & OwnerGroup::LevelChoose)) continue;
        ++played;
        for (int level = 0; level < entity.maxLevel; ++level) {
            Manager().Init();
            GlobalGroup before = Manager().Global();
            std::vector<BallManager::BallComponents> balls;
            Manager().AddBuff({id, level, 1});
            Manager().GetFinalBalls(10, balls);
            const BuffTemplateInst& inst = *entity.buff[static_cast<size_t>(level)];
            if (auto* global = dynamic_cast<const GloabalBuffInst*>(&inst)) {
                EXPECT_NE(engine::WriteJsonText(Manager().Global()), engine::WriteJsonText(before)) << entity.comments;
                Manager().RemoveBuff({id, level, 1});
                EXPECT_EQ(engine::WriteJsonText(Manager().Global()), engine::WriteJsonText(before)) << entity.comments << " leaves something behind";
                static_cast<void>(global);
            } else if (auto* adds = dynamic_cast<const AddBallBuffInst*>(&inst)) {
                int expected = 10 + adds->group.cnt + static_cast<int>(10 * adds->group.mul);
                EXPECT_EQ(static_cast<int>(balls.size()), expected) << entity.comments;
                EXPECT_TRUE(std::ranges::any_of(balls, [&](const auto& ball) { return ball.skillType == adds->group.skill && ball.elementType == adds->group.element; }));
            }
        }
    }
    EXPECT_GE(played, 24);
}

TEST_F(Buffs, DamageBuffsAskForTheirCondition) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    auto mulOf = [&](int id, HitContext hit) {
        Manager().Init();
        Manager().AddBuff({id, 0, 1});
        return Manager().GetFinalDamage(hit).mul;
    };
    EXPECT_FLOAT_EQ(mulOf(204, Hit(brick, DamageType::FireDot)), 1);
    EXPECT_FLOAT_EQ(mulOf(204, Hit(brick)), 0);
    EXPECT_FLOAT_EQ(mulOf(212, Hit(brick)), 0);
    brick.AttachDebuff(DebuffType::Freezing, 1);
    EXPECT_FLOAT_EQ(mulOf(212, Hit(brick)), 0.3f);
    Shoot(1, 60);
    Step(3);
    auto hit = Hit(brick);
    hit.ball = Balls().Balls().front();
    EXPECT_FLOAT_EQ(mulOf(104, hit), 0);
    hit.ball->Shooting.hitWallRecent = 2;
    EXPECT_FLOAT_EQ(mulOf(104, hit), 0.6f);
}

TEST_F(Buffs, AChainBlastStopsAfterItsUses) {
    Manager().AddBuff({244, 0, 1});
    int bombs = 0;
    StatisticsManager::Instance()->OnSkill.Add(engine::Callback<HitContext*, SkillType, bool>([&](HitContext*, SkillType, bool) { ++bombs; }));
    BaseBrick& brick = Put(BrickType::SimpleBrick, 10, 1, 100);
    for (int kill = 0; kill < 200; ++kill) {
        auto hit = Hit(brick);
        StatisticsManager::Instance()->TriggerKillBrickEvent(brick, hit, true);
    }
    EXPECT_EQ(bombs, 8);
}

TEST_F(Buffs, ABuffsBallFliesFirst) {
    Manager().Init();
    Manager().AddBuff({241, 0, 1});  // one bomb ball
    for (int seed = 0; seed < 100; ++seed) {
        engine::GameRandom().Seed(seed);
        std::vector<BallManager::BallComponents> balls;
        Manager().GetFinalBalls(9, balls);
        ASSERT_EQ(balls.size(), 10u);
        EXPECT_EQ(balls.front().skillType, SkillType::BombSkill);
    }
}

TEST_F(Buffs, UpgradingReplacesTheOldLevel) {
    float base = Manager().Global().atk;
    Manager().AddBuff({101, 0, 1});
    EXPECT_FLOAT_EQ(Manager().Global().atk, base + 0.15f);
    Manager().UpgradeBuff({101, 0, 1});
    EXPECT_FLOAT_EQ(Manager().Global().atk, base + 0.3f);
    EXPECT_EQ(Manager().TagLevel(Classify::Normal), 2);
    Manager().RemoveBuff({101, 1, 1});
    EXPECT_FLOAT_EQ(Manager().Global().atk, base);
    EXPECT_EQ(Manager().TagLevel(Classify::Normal), 0);
}

TEST_F(Buffs, OffersBeginWithNewLinesAndFollowThePlayer) {
    const auto& config = *engine::Load<Buff::RogueRandomConfig>("Data/Random/RogueRandom2");
    Manager().InitRandomRule(config);
    for (int pick = 0; pick < 50; ++pick) {
        auto offer = Manager().SelectBuff();
        EXPECT_EQ(offer.size(), 3u);
        for (const BuffData& buff : offer) EXPECT_EQ(buff.entity()->tag.required, Classify::None) << buff.entity()->comments;
    }
    for (int id : {201, 202}) Manager().AddBuff({id, 2, 1});
    bool hasEpic = false;
    for (int pick = 0; pick < 200; ++pick)
        for (const BuffData& buff : Manager().SelectBuff()) {
            EXPECT_NE(buff.id, 201) << "held already";
            hasEpic |= buff.id == 204;
        }
    EXPECT_TRUE(hasEpic) << "six levels of fire are enough for Inferno";
}

TEST_F(Buffs, TwoCandidatesMakeAnOfferOfTwo) {
    auto config = engine::CopyRecord(*engine::Load<Buff::RogueRandomConfig>("Data/Random/RogueRandom2"));
    config->Ignore = BuffUtils::mainTag & ~(Classify::Laser | Classify::Split);
    Manager().InitRandomRule(*config);
    for (int pick = 0; pick < 20; ++pick) {
        std::set<int> ids;
        for (const BuffData& buff : Manager().SelectBuff()) ids.insert(buff.id);
        EXPECT_EQ(ids, (std::set{251, 261}));
    }
}

TEST_F(Buffs, ARefusedHitDoesNotUseUpTheRule) {
    auto& buffs = const_cast<BuffTb&>(Tb::buffTb()).buffs;
    auto effect = std::make_shared<ConditionActionBuffInst>();
    effect->triggerType = TriggerType::BrickKill;
    effect->rule.limitUseTime = true;
    effect->actionType = ActionPlayer::Type::PlaySkill;
    effect->baseArgs.skill = SkillType::BombSkill;
    auto onBurning = std::make_shared<SpecialInfoCondition>();
    onBurning->data = {.type = SpecialData::Type::FireCnt, .mulFix = 1, .max = 9};
    onBurning->compare = CompareType::Greater;
    effect->condition = onBurning;
    BuffEntity entity;
    entity.ID = 9999;
    entity.maxLevel = 1;
    entity.buff = {effect};
    buffs.Set(entity.ID, entity);

    int skills = 0;
    StatisticsManager::Instance()->OnSkill.Add(engine::Callback<HitContext*, SkillType, bool>([&](HitContext*, SkillType, bool) { ++skills; }));
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    auto kill = [&](int times) {
        for (; times > 0; --times) {
            auto hit = Hit(brick);
            StatisticsManager::Instance()->TriggerKillBrickEvent(brick, hit, true);
        }
    };
    Manager().AddBuff({entity.ID, 0, 1});
    kill(5);
    EXPECT_EQ(skills, 0);
    brick.AttachDebuff(DebuffType::Firing, 1);
    kill(3);
    EXPECT_EQ(skills, 1);
    Manager().AddBuff({entity.ID, 0, 1});
    kill(3);
    EXPECT_EQ(skills, 2) << "once more for the second";
    Manager().RemoveBuff({entity.ID, 0, 2});
    buffs.Remove(entity.ID);
}

TEST(SpecialData, ModHoldsWhenAMultipleWasPassed) {
    EXPECT_TRUE(StatisticsUtil::Compare(11, 10, CompareType::Mod, 2));
    EXPECT_FALSE(StatisticsUtil::Compare(12, 10, CompareType::Mod, 1));
}
