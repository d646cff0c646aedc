// The buffs of a battle: what each does, and which ones the player is offered.

#include <set>

#include "archive/tables/Tables.h"
#include "battle/combat/BuffKinds.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {
class Buffs : public test::BattleTest {
protected:
    static constexpr int OWN = 9999;

    BuffManager& Manager() { return *BuffManager::Instance(); }
    /// Adds the buff `OWN` with these levels to the table of buffs, or replaces it there.
    void Define(std::vector<std::shared_ptr<BuffTemplateInst>> levels) {
        BuffEntity entity;
        entity.ID = OWN;
        entity.maxLevel = static_cast<int>(levels.size());
        entity.buff = std::move(levels);
        const_cast<BuffTb&>(Tb::buffTb()).buffs.Set(OWN, entity);
    }
    /// Removes all buffs from the player, and gives him one with this effect.
    void Hold(std::shared_ptr<BuffTemplateInst> effect) {
        Define({std::move(effect)});
        Manager().Init();
        Manager().AddBuff({OWN, 0, 1});
    }
    ~Buffs() override {
        Manager().Init();
        const_cast<BuffTb&>(Tb::buffTb()).buffs.Remove(OWN);
    }
};

std::shared_ptr<ConditionActionBuffInst> Action(TriggerType trigger, ActionPlayer::Type type, float value) {
    auto effect = std::make_shared<ConditionActionBuffInst>();
    effect->triggerType = trigger;
    effect->actionType = type;
    effect->baseArgs.value = value;
    return effect;
}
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
                EXPECT_TRUE(std::ranges::any_of(balls, [&](const auto& ball) {
                    return ball.skillType == adds->group.skill && ball.elementType == adds->group.element;
                }));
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
    EXPECT_FLOAT_EQ(mulOf(104, hit), 0.3f);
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

TEST_F(Buffs, TheShownChanceHoldsEvenIfFewBricksDieInARound) {
    constexpr int KEG = 524, ROUNDS = 2000, KILLS = 3;
    Manager().AddBuff({KEG, 4, 1});
    float shown = BuffData{KEG, 4, 1}.description().formats.front().number;
    int bombs = 0;
    StatisticsManager::Instance()->OnSkill.Add(engine::Callback<HitContext*, SkillType, bool>([&](HitContext*, SkillType, bool) { ++bombs; }));
    BaseBrick& brick = Put(BrickType::SimpleBrick, 10, 1, 100);
    for (int round = 0; round < ROUNDS; ++round) {
        for (int kill = 0; kill < KILLS; ++kill) {
            auto hit = Hit(brick);
            StatisticsManager::Instance()->TriggerKillBrickEvent(brick, hit, true);
        }
        Game().OnRoundEnd();
    }
    EXPECT_NEAR(static_cast<float>(bombs) / (ROUNDS * KILLS), shown, 0.02f);
}

TEST_F(Buffs, ABuffsBallFliesFirst) {
    Manager().Init();
    Manager().AddBuff({241, 0, 1});  // adds one bomb ball
    for (int seed = 0; seed < 100; ++seed) {
        engine::GameRandom().Seed(seed);
        std::vector<BallManager::BallComponents> balls;
        Manager().GetFinalBalls(9, balls);
        ASSERT_EQ(balls.size(), 10u);
        EXPECT_EQ(balls.front().skillType, SkillType::BombSkill);
    }
}

TEST_F(Buffs, UpgradingReplacesTheOldLevel) {
    constexpr int KEEN_EYE = 103;
    float base = Manager().Global().critRate;
    Manager().AddBuff({KEEN_EYE, 0, 1});
    EXPECT_FLOAT_EQ(Manager().Global().critRate, base + 0.08f);
    Manager().UpgradeBuff({KEEN_EYE, 0, 1});
    EXPECT_FLOAT_EQ(Manager().Global().critRate, base + 0.14f);
    EXPECT_EQ(Manager().TagLevel(Classify::Normal), 2);
    Manager().RemoveBuff({KEEN_EYE, 1, 1});
    EXPECT_FLOAT_EQ(Manager().Global().critRate, base);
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
    auto effect = Action(TriggerType::BrickKill, ActionPlayer::Type::AddBall, 1);
    effect->rule.limitUseTime = true;
    auto onBurning = std::make_shared<SpecialInfoCondition>();
    onBurning->data = {.type = SpecialData::Type::FireCnt, .mulFix = 1, .max = 9};
    onBurning->compare = CompareType::Greater;
    effect->condition = onBurning;
    Hold(effect);

    int before = Balls().CurrentBallCount();
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    auto ballsAfterKills = [&](int times) {
        for (; times > 0; --times) {
            auto hit = Hit(brick);
            StatisticsManager::Instance()->TriggerKillBrickEvent(brick, hit, true);
        }
        return Balls().CurrentBallCount() - before;
    };
    EXPECT_EQ(ballsAfterKills(5), 0);
    brick.AttachDebuff(DebuffType::Firing, 1);
    EXPECT_EQ(ballsAfterKills(3), 1);
    Manager().AddBuff({OWN, 0, 1});
    EXPECT_EQ(ballsAfterKills(3), 2) << "once more for the second";
}

TEST_F(Buffs, EachHappeningFiresItsTriggerOnce) {
    auto& statistics = *StatisticsManager::Instance();
    BaseBrick &brick = Put(BrickType::SimpleBrick, 4, 4, 100), &prop = Put(BrickType::AddBallBrick, 4, 5);
    auto hit = Hit(brick);
    auto kill = [&] { statistics.TriggerKillBrickEvent(brick, hit, true); };
    auto collect = [&] { statistics.TriggerCollectPropsEvent(prop); };
    const std::vector<std::pair<TriggerType, std::function<void()>>> cases = {
        {TriggerType::Hit, [&] { statistics.TriggerDamageEvent(hit, 1); }},
        {TriggerType::BrickKill, kill},
        {TriggerType::CollectProp, collect},
        {TriggerType::BrickKillOrCollectProp, kill},
        {TriggerType::BrickKillOrCollectProp, collect},
        {TriggerType::RoundEnd, [&] { Game().OnRoundEnd(); }},
        {TriggerType::EnergyFull, [&] { statistics.TriggerEnergyFull(); }},
        {TriggerType::StartAccelerat, [&] { statistics.TriggerAccelerat(); }},
        {TriggerType::StartNiceCombo, [&] { statistics.TriggerNiceCombo(1); }},
        {TriggerType::OnSelectBuff, [&] { statistics.TriggerSelectBuff({101, 0, 1}); }},
        {TriggerType::OnEvolution, [&] { statistics.TriggerCharacterEvolution(ElementType::Fire); }},
        {TriggerType::OnCrit, [&] { statistics.TriggerDamageCrit(hit); }},
        {TriggerType::OnShieldBroken, [&] { statistics.TriggerShieldBreak(hit); }},
    };
    for (const auto& [trigger, happen] : cases) {
        Manager().Init();  // `Hold` calls this again: buffs must still hear each event only once
        Hold(Action(trigger, ActionPlayer::Type::AddBall, 1));
        int before = Balls().CurrentBallCount();
        happen();
        EXPECT_EQ(Balls().CurrentBallCount(), before + 1) << engine::NameOf(trigger);
    }
}

TEST_F(Buffs, OneSkillOrOneElementIsMeant) {
    auto ballsAfter = [this](SkillType skill, ElementType element) {
        auto effect = Action(TriggerType::SkillOrElement, ActionPlayer::Type::AddBall, 1);
        effect->triggerSkill = skill;
        effect->triggerElement = element;
        Hold(effect);
        int before = Balls().CurrentBallCount();
        StatisticsManager::Instance()->TriggerSkill(nullptr, SkillType::BombSkill, true);
        StatisticsManager::Instance()->TriggerElement(nullptr, ElementType::Fire, true);
        return Balls().CurrentBallCount() - before;
    };
    EXPECT_EQ(ballsAfter(SkillType::BombSkill, ElementType::None), 1);
    EXPECT_EQ(ballsAfter(SkillType::LaserSkill, ElementType::None), 0);
    EXPECT_EQ(ballsAfter(SkillType::NoneSkill, ElementType::Fire), 1);
    EXPECT_EQ(ballsAfter(SkillType::BombSkill, ElementType::Fire), 0);
}

TEST_F(Buffs, AllRulesComeAndGoWithABuff) {
    auto level = [](int uses) {
        auto effect = std::make_shared<GloabalBuffInst>();
        effect->triggerType = TriggerType::Once;
        GlobalGroup& group = effect->group;
        for (RandomRule* rule :
             {&group.fireBall, &group.iceBall, &group.windBall, &group.thunderBall, &group.bombRule, &group.laserRule, &group.splitRule})
            *rule = {.firstNTrigger = uses,
                     .triggerProbability = 0.1f * static_cast<float>(uses),
                     .limitInterval = true,
                     .minInterval = uses,
                     .maxUseTime = uses};
        return effect;
    };
    Define({level(1), level(3)});
    std::string before = engine::WriteJsonText(Manager().Global());
    Manager().AddBuff({OWN, 0, 1});
    Manager().UpgradeBuff({OWN, 0, 1});
    EXPECT_EQ(Manager().Global().splitRule.firstNTrigger, 3);
    EXPECT_EQ(Manager().Global().splitRule.maxUseTime, 4);
    Manager().RemoveBuff({OWN, 1, 1});
    EXPECT_EQ(engine::WriteJsonText(Manager().Global()), before);
}

TEST_F(Buffs, ALateActionFindsThePlaceButNotTheNextBrickOfThePool) {
    auto effect = Action(TriggerType::BrickKill, ActionPlayer::Type::GenerateBall, 1);
    effect->baseArgs.delay = 0.5f;
    effect->argSetting.brickPos = true;
    Hold(effect);
    Shoot(1, 60);
    Step(3);
    BaseBrick& brick = Put(BrickType::SimpleBrick, 3, 2, 5);
    engine::Vector2 place = brick.Center();
    auto hit = Hit(brick);
    auto kill = [&] { brick.SetDamage(100, hit, 1); };
    kill();
    ASSERT_EQ(&Put(BrickType::SimpleBrick, 6, 6, 50), &brick) << "the pool gives the same object again";
    size_t flying = Balls().Balls().size();
    UntilTrue([&] { return Balls().Balls().size() > flying; }, 1);
    EXPECT_LT((Balls().Balls().back()->Position() - place).Length(), 1);

    effect = Action(TriggerType::BrickKill, ActionPlayer::Type::SetDamage, 10);
    effect->baseArgs.delay = 0.1f;
    Hold(effect);
    kill();
    BaseBrick& next = Put(BrickType::SimpleBrick, 8, 6, 50);
    ASSERT_EQ(&next, &brick);
    Step(20);
    EXPECT_FLOAT_EQ(next.Hp(), 50);
}

TEST_F(Buffs, ABrickDiesOnceOfAHitAndItsAnswer) {
    int kills = 0;
    StatisticsManager::Instance()->OnBrickKill.Add(engine::Callback<HitContext&, bool>([&](HitContext&, bool) { ++kills; }));
    for (TriggerType trigger : {TriggerType::Hit, TriggerType::OnCrit}) {
        auto effect = Action(trigger, ActionPlayer::Type::SetDamage, 100);
        effect->rule.limitUseTime = true;
        Hold(effect);
        DataManager::buffRT->critRate = 1;
        kills = 0;
        BaseBrick& brick = Put(BrickType::SimpleBrick, 3, 2, 50);
        auto hit = Hit(brick);
        brick.SetDamage(100, hit, 1);
        EXPECT_EQ(kills, 1) << engine::NameOf(trigger);
    }
}
