// Rogue buffs: what each kind changes, and how long it stays.

#include "battle/SkillManager.h"
#include "battle/combat/RogueManager.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using namespace Vantorel::Rogue;

namespace {
class RogueRun : public test::BattleTest {
protected:
    RogueManager& Run() { return *RogueManager::Instance(); }
    template <class T>
    BuffRef Make(T record) {
        assets_.push_back(std::make_unique<RogueBuffAsset>());
        record.ID = static_cast<int>(assets_.size());
        assets_.back()->buff = std::make_shared<T>(std::move(record));
        return BuffRef(assets_.back().get());
    }
    template <class T>
    BuffRef Hold(T record) {
        BuffRef buff = Make(std::move(record));
        Run().AddBuff(buff);
        return buff;
    }
    ~RogueRun() override {
        for (auto& asset : assets_) Run().RemoveBuff(BuffRef(asset.get()));
    }

private:
    std::vector<std::unique_ptr<RogueBuffAsset>> assets_;
};

BallSkillBuff Charges(SkillType skill, int count) {
    BallSkillBuff buff;
    buff.skillType = skill;
    buff.ballCnt = count;
    return buff;
}
}  // namespace

TEST_F(RogueRun, AnElementOfASkillComesBeforeItsDamage) {
    SkillWithElementBuff icy;
    icy.skill = SkillType::BombSkill;
    icy.element = ElementType::Ice;
    icy.probability = 1;
    Hold(icy);
    std::vector<std::string> events;
    auto* statistics = StatisticsManager::Instance();
    statistics->OnElement.Add(engine::Callback<HitContext*, ElementType, bool>([&](HitContext*, ElementType element, bool) {
        if (element != ElementType::None) events.push_back(engine::NameOf(element));
    }));
    statistics->OnBrickKill.Add(engine::Callback<HitContext&, bool>([&](HitContext&, bool) { events.emplace_back("killed"); }));
    for (auto [skill, col] : {std::pair(SkillType::BombSkill, 1), {SkillType::LaserSkill, 7}}) {
        engine::Vector2 place = Put(BrickType::SimpleBrick, 4, col, 1).Center();
        SkillManager::PlaySkill(skill, ElementType::None, place, nullptr, 1, true);
        UntilTrue([&] { return Field().Bricks().empty(); }, 1);
    }
    EXPECT_EQ(events, (std::vector<std::string>{"Ice", "killed", "killed"})) << "beams stay as they are";
}

TEST_F(RogueRun, BallsAndChargesOfAVolley) {
    Balls().OnAddBallCount(10 - Balls().CurrentBallCount());
    BallSkillBuff more = Charges(SkillType::NoneSkill, 2);
    more.ballMultiple = 0.5f;
    more.shootSpecialIntervalReduction = 100;
    BuffRef held = Hold(more);
    EXPECT_EQ(Run().shootBallCnt(), 18);
    EXPECT_EQ(Run().shootSpecialInterval(), 1);
    Run().RemoveBuff(held);
    EXPECT_EQ(Run().shootBallCnt(), 10);

    using enum SkillType;
    Balls().OnAddBallCount(-6);
    BuffRef bomb = Hold(Charges(BombSkill, 1));  // each adds a ball
    for (SkillType second : {LaserSkill, SplitSkill}) {
        BuffRef other = Hold(Charges(second, 1));
        EXPECT_EQ(Run().GetFinalSkillList(), (std::vector{BombSkill, NoneSkill, NoneSkill, second, NoneSkill, NoneSkill}));
        Run().RemoveBuff(other);
    }
    Run().RemoveBuff(bomb);
    Run().skillAddCnt[static_cast<size_t>(BombSkill)] = 5;
    Balls().OnAddBallCount(-2);
    EXPECT_EQ(Run().GetFinalSkillList(), (std::vector{BombSkill, NoneSkill})) << "more charges than balls";
    Run().skillAddCnt = {};
}

TEST_F(RogueRun, TimeLimitsAndConditions) {
    AddSkillBuff brief;
    brief.buffType = RogueBuffType::TimeLimitBuff;
    brief.skill = SkillType::BombSkill;
    BuffRef held = Hold(brief);
    StatisticsManager::Instance()->RoundEnd();
    EXPECT_TRUE(Run().ContainBuff(held)) << "the layer has not passed yet";
    ++LevelManager::Instance()->curLayerCount;
    StatisticsManager::Instance()->RoundEnd();
    EXPECT_FALSE(Run().ContainBuff(held));
    EXPECT_TRUE(Run().currentSkills.empty());

    BuffRef first = Make(AddSkillBuff()), second = Make(AddSkillBuff());
    AddSkillBuff later;
    later.preSkill = {first, second};
    BuffRef any = Make(later);
    later.isAnd = true;
    BuffRef all = Make(later);
    EXPECT_FALSE(Run().CheckCanUse(any));
    Run().AddBuff(first);
    EXPECT_TRUE(Run().CheckCanUse(any));
    EXPECT_FALSE(Run().CheckCanUse(all));
    EXPECT_FALSE(Run().CheckCanUse(first)) << "it is there";
    Run().AddBuff(second);
    EXPECT_TRUE(Run().CheckCanUse(all));
}

TEST_F(RogueRun, AGroupBringsItsMembersAndTakesThemAlong) {
    AddSkillBuff member;
    member.buffType = RogueBuffType::SubBuff;
    BuffGroup group;
    group.SubBuff = {Make(member), Make(member), Make(AddSkillBuff())};
    ExpectLog("Type Error");
    BuffRef held = Hold(group);
    EXPECT_EQ(Run().currentSkills.size(), 2u);
    ExpectLog("Type Error");
    Run().RemoveBuff(held);
    EXPECT_TRUE(Run().currentSkills.empty());
}

TEST_F(RogueRun, DamageBuffsAskTheirConditions) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    BaseAddDamageBuff always;
    always.buff.baseAdd.rawValue = 1;
    DamageTypeAddDamageBuff onFire;
    onFire.damageType = DamageType::Fire;
    onFire.buff.baseAdd.rawValue = 10;
    ConditionAddDamageBuff ofBalls;  // acts only on hits by a ball, and the hits below have none
    ofBalls.buff.baseAdd.rawValue = 100;
    Hold(always), Hold(onFire), Hold(ofBalls);
    EXPECT_FLOAT_EQ(Run().FinalBuff(Hit(brick)).baseAdd, 1);
    EXPECT_FLOAT_EQ(Run().FinalBuff(Hit(brick, DamageType::BallHit | DamageType::Fire)).baseAdd, 11);
}

TEST_F(RogueRun, BallsBreakIceOnlyWithTheFlag) {
    Run_().critRate = 0;
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    brick.AttachDebuff(DebuffType::Freezing, 1);
    auto damageOf = [&](DamageType type) {
        float before = brick.Hp();
        auto hit = Hit(brick, type);
        brick.SetDamage(1, hit, 1);
        return before - brick.Hp();
    };
    float plain = damageOf(DamageType::BallHit);
    SpecialBuff iceBreak;
    iceBreak.buff.iceBreak = true;
    Hold(iceBreak);
    EXPECT_GT(damageOf(DamageType::BallHit), plain);
    EXPECT_FLOAT_EQ(damageOf(DamageType::Bomb), plain) << "bombs do not";
}

TEST_F(RogueRun, AKillPlaysItsSkillAndAWeatherSetsTheFieldOnFire) {
    int skills = 0;
    StatisticsManager::Instance()->OnSkill.Add(engine::Callback<HitContext*, SkillType, bool>([&](HitContext*, SkillType, bool) { ++skills; }));
    ConditionActionBuff bomb;
    bomb.query = {.quest = {.type = StatisticsType::Kill}, .compare = CompareType::True};
    bomb.action = ConditionActionBuff::TriggerAction::Bomb;
    Hold(bomb);
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 1);
    auto hit = Hit(brick);
    brick.SetDamage(5, hit, 1);
    EXPECT_EQ(skills, 1);

    WeatherBuff weather;
    weather.element = ElementType::Fire;
    Hold(weather);
    BaseBrick& other = Put(BrickType::SimpleBrick, 5, 2, 1000);
    StatisticsManager::Instance()->RoundEnd();
    Step();
    EXPECT_EQ(LevelManager::Instance()->remainEvent.n(), 1) << "the turn waits";
    UntilTrue([] { return LevelManager::Instance()->remainEvent.n() == 0; }, 5);
    EXPECT_EQ(other.AttachedDebuff(), DebuffType::Firing);
}

TEST_F(RogueRun, AnOfferDrawsOneOfEachGroupAndNoIdTwice) {
    auto& config = const_cast<RogueConfig&>(RogueConfig::Inst());
    BuffRef held = Hold(Charges(SkillType::BombSkill, 1)), free = Make(Charges(SkillType::LaserSkill, 1)),
            other = Make(Charges(SkillType::SplitSkill, 1));
    config.buffs[1].normalBuff = held;
    config.buffs[2].epicBuff = free;
    config.buffs[3].rareBuff = other;
    BuffPresetGroup first, second;
    first.buffs = {{1, Rarity::Normal, 0, 100}, {2, Rarity::Epic, 0, 1}, {2, Rarity::Rare, 0, 100}};
    second.buffs = {{2, Rarity::Epic, 0, 1000}, {3, Rarity::Rare, 0, 1}};
    BuffRandomGroup group;
    group.presets = {&first, &second, &first};
    std::vector<int> ids;
    for (const BuffSelectResult& offer : group.Select()) ids.push_back(offer.skillID);
    std::ranges::sort(ids);
    EXPECT_EQ(ids, (std::vector{2, 3})) << "the first is held, and the second has no rare form";
    group.maxLen = 1;
    EXPECT_EQ(group.Select().size(), 1u);
    RogueBuffSelectGroup pool, more;
    pool.buffPool = {held, free};
    more.buffPool = {free, other};
    EXPECT_EQ(RogueBuffSelectGroup::Merge({&pool, &more}), (std::vector{held, free, other}));
    config.buffs = {};
    EXPECT_EQ(BuffSelectResult{.skillID = 1}.Name(), "") << "an unknown one has no name";
}
