// The character: the effect of chips and skins, its health, its walk to the first ball that lands, and its evolution.

#include "archive/CharacterManager.h"
#include "battle/PropsManager.h"
#include "battle/combat/CameraManager.h"
#include "core/EventConst.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

class CharacterTest : public test::BattleTest {
protected:
    CharacterTest() { ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::CharacerSkill); }
    Character& Figure() { return *Character::Instance(); }
};

}  // namespace

TEST_F(CharacterTest, ProgressCountsAtOnceAlsoAfterABattle) {
    float attack = CharacterManager::currentGlobalGroup().atk, health = CharacterManager::GetDynamicHurt();
    constexpr int ATTACK_CHIP = 1001, HEALTH_CHIP = 1002;
    for (int chip : {ATTACK_CHIP, HEALTH_CHIP}) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
    EXPECT_GT(CharacterManager::GetDynamicHurt(), health) << "for owning it";
    EXPECT_EQ(CharacterManager::currentGlobalGroup().atk, attack);
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left3, ATTACK_CHIP);
    EXPECT_EQ(CharacterManager::currentGlobalGroup().atk, attack) << "this slot never opens";
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Right2, ATTACK_CHIP);
    EXPECT_GT(CharacterManager::currentGlobalGroup().atk, attack);

    ArchiveUtil::SwitchSkin(CharacterSkin::FemaleDeath);
    EXPECT_EQ(CharacterManager::currSkin(), CharacterSkin::MaleDeath) << "nobody has it yet";
    EXPECT_FALSE(ItemUtil::IsEnough(ItemType::NewSkin, 1));
    ItemUtil::Get(ItemType::NewSkin, 1);
    EXPECT_TRUE(ItemUtil::IsEnough(ItemType::NewSkin, 1));
    Restart();
    ArchiveUtil::SwitchSkin(CharacterSkin::FemaleDeath);
    EXPECT_EQ(CharacterManager::currSkin(), CharacterSkin::FemaleDeath);
}

TEST_F(CharacterTest, AWornChipIsFeltInTheNextBattle) {
    constexpr int STAR_HEART = 1008;
    auto stars = [&] {
        BuffManager::Instance()->Init();
        Balls().RefreshBall();
        return std::ranges::count(Balls().Queue(), SkillType::DrillSkill, &BallManager::BallComponents::skillType);
    };
    ArchiveUtil::Chip().UpgradeOrGetNewChip(STAR_HEART);
    EXPECT_EQ(stars(), 0) << "it lies in the box";
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left1, STAR_HEART);
    EXPECT_EQ(stars(), 1);
    ArchiveUtil::Chip().UpgradeOrGetNewChip(STAR_HEART);
    EXPECT_EQ(stars(), 2);
}

TEST_F(CharacterTest, HealthComesBackInWholePoints) {
    struct Case {
        int max, revived;
        float share;
        int healed;
    };
    for (Case c : {Case{1, 1, 0.1f, 1}, {7, 3, 0.1f, 4}, {61, 30, 0.1f, 33}}) {
        Character::maxPlayerHealth = c.max;
        Figure().SetPlayerHealth(0);
        Figure().Revive();
        EXPECT_EQ(Figure().PlayerHealth(), c.revived) << c.max;
        Figure().AddPercentHealth(c.share);
        EXPECT_EQ(Figure().PlayerHealth(), c.healed) << c.max;
    }
}

TEST_F(CharacterTest, ItWalksToTheFirstBallButNotIntoTheWall) {
    for (auto [first, goal] : {std::pair(1.5f, 1.5f), {5.0f, 3.0f}, {-0.5f, -0.5f}}) {
        Shoot(1);
        for (float ball : {first, -2.0f, 0.0f}) EventCenter::EventTrigger(BALL_FALL, ball);
        Until(StateName::Idle);
        EXPECT_FLOAT_EQ(Figure().GetTransform().Position().x, goal);
    }
}

TEST_F(CharacterTest, ItWincesWhenBricksHurtIt) {
    auto& skin = dynamic_cast<TovikSkin&>(*Figure().CurSkin());
    Put(BrickType::SimpleBrick, BrickManager::ROWS, 1);
    int health = Figure().PlayerHealth();
    StateMachine::Instance()->ChangeState(StateName::MoveSettlement);
    UntilTrue([&] { return Figure().PlayerHealth() < health; });
    EXPECT_EQ(skin.figure->sprite, skin.hurt);
    UntilTrue([&] { return skin.figure->sprite == skin.calm; }, 2);

    Figure().SetCurSkinType(CharacterSkin::FemaleDeath);
    auto& other = dynamic_cast<DeathSkin&>(*Figure().CurSkin());
    other.OnHurt();
    EXPECT_TRUE(other.hurtFace->IsActive());
    UntilTrue([&] { return !other.hurtFace->IsActive(); }, 2);
}

TEST_F(CharacterTest, AFigureOnBonesHearsTheTurn) {
    Figure().SetCurSkinType(CharacterSkin::FemaleDeath);
    auto& skin = dynamic_cast<DeathSkin&>(*Figure().CurSkin());
    auto state = [&] {
        Step();
        return skin.body->StateName();
    };
    auto head = [&] { return std::remainder(skin.figure->GetObject().FindChild("Hips/Head")->GetTransform().LocalAngle(), 360.0f); };
    InputManager::Instance()->isAiming = true;
    for (bool isRight : {false, true}) {
        InputManager::Instance()->FakeShootRay(isRight ? 40 : -40);
        StateMachine::Instance()->ChangeState(StateName::Aiming);
        EXPECT_EQ(skin.FaceRight(), isRight);
    }
    EXPECT_EQ(state(), "Aim");
    StateMachine::Instance()->ChangeState(StateName::Shooting);
    EXPECT_EQ(state(), "Shoot");

    for (auto [isRight, x, way] : {std::tuple(true, -2.0f, "Back"), {false, -2.0f, "Forward"}, {true, 2.0f, "Forward"}}) {
        skin.SetFaceRight(isRight);
        EventCenter::EventTrigger(START_SHOOT);
        EventCenter::EventTrigger(BALL_FALL, x);
        skin.StartMove();
        EXPECT_EQ(state(), way);
    }
    skin.EndMove();
    EXPECT_EQ(state(), "Idle");
    skin.figure->HoldBone(skin.aimPoint, Figure().GetTransform().Position() + engine::Vector3(5, 5));
    Step();
    EXPECT_LT(head(), -5) << "it looks there";

    auto cap = [&] { return skin.figure->GetObject().FindChild("Hips/Head/Cap")->Get<engine::SpriteRenderer>()->sprite->Path(); };
    std::string plain = cap();
    skin.SetElement(ElementType::Thunder);
    std::string power = cap();
    EXPECT_NE(power, plain);
    skin.SetElement(ElementType::Fire);
    EXPECT_EQ(cap(), power) << "the clothes stay";
    for (size_t i = 0; i < skin.elementEffects.size(); ++i)
        EXPECT_EQ(skin.elementEffects[i]->IsActiveSelf(), i == static_cast<size_t>(ElementType::Fire));
    skin.SetElement(ElementType::None);
    EXPECT_EQ(cap(), plain);
}

TEST_F(CharacterTest, AKillRightAfterAnEvolutionLeavesTheViewNormal) {
    const auto* cameras = CameraManager::Instance();
    const float size = cameras->GetMainSize();
    BaseBrick& elite = Put(BrickType::EliteBrick, 9, 4);
    Figure().Evolution(ElementType::Fire);
    UntilTrue([&] { return Game().allSettlementComplete(); }, 5);
    HitContext hit = Hit(elite);
    elite.SetDamage(1000, hit, 1);
    Run(3);
    EXPECT_NEAR(cameras->GetMainSize(), size, 1e-4);
    EXPECT_LT(cameras->Move->GetTransform().Position().Length(), 1e-4);
}

TEST_F(CharacterTest, AnEvolutionHoldsTheTurnAndLastsForItsRounds) {
    std::vector<CharacterSkill> told;
    StatisticsManager::Instance()->OnEvolution.Add(engine::Callback<CharacterSkill>([&](CharacterSkill skill) { told.push_back(skill); }));
    float size = CameraManager::Instance()->GetMainSize();
    Figure().QuickFull();
    Figure().Evolution(ElementType::None);
    EXPECT_EQ(told, (std::vector{CharacterSkill::ElementThunder}));
    Run(0.5f);
    EXPECT_LT(CameraManager::Instance()->GetMainSize(), size);
    Game().SetPaused(true);
    Run(5);
    EXPECT_EQ(Figure().Element(), ElementType::None);
    EXPECT_FALSE(Game().allSettlementComplete());
    Game().SetPaused(false);
    Run(1);
    EXPECT_EQ(Figure().Element(), ElementType::Thunder);
    UntilTrue([&] { return Game().allSettlementComplete(); }, 3);
    EXPECT_NEAR(CameraManager::Instance()->GetMainSize(), size, 0.01f) << "if the turn went on earlier, a tap while the view moves would shoot";
    Run(1);
    EXPECT_NEAR(CameraManager::Instance()->GetMainSize(), size, 1e-4);

    ASSERT_EQ(Figure().EvolutionLastRound(), 2);
    for (auto [element, rounds] : {std::pair(ElementType::Thunder, 1), {ElementType::None, 0}}) {
        Shoot(1);
        Until(StateName::Idle);
        EXPECT_EQ(Figure().Element(), element);
        EXPECT_EQ(ElementManager::Instance()->usedElement, element);
        EXPECT_EQ(Figure().EvolutionLastRound(), rounds);
    }
    EXPECT_EQ(Figure().EvolutionEnergy(), 0) << "nothing grows meanwhile";
}

TEST_F(CharacterTest, ABattleTellsWhatHappens) {
    std::map<std::string, int> told;
    auto count = [&]<class... Args>(engine::Signal<Args...>& signal, const char* name) {
        signal.Add(engine::Callback<Args...>([&told, name](Args...) { ++told[name]; }));
    };
    StatisticsManager& statistics = *StatisticsManager::Instance();
    count(statistics.OnComboAdd, "combo");
    count(statistics.OnDamage, "damage");
    count(statistics.OnDamageCrit, "critical");
    count(statistics.OnBrickKill, "kill");
    count(statistics.OnBrickDestroy, "destroy");
    count(statistics.OnCollectProps, "collect");
    count(statistics.OnAccelerat, "faster");
    count(statistics.OnUseProps, "aid");
    count(statistics.OnRoundEnd, "round");
    count(statistics.OnRoundEndAfterMerge, "merged");

    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::SightingLine);
    PropRT& aid = PropsManager::Instance()->GetRT(PropTypeNew::SightingLine);
    aid.Init(PropTypeNew::SightingLine);
    aid.totalCnt = aid.freeCnt = 1;
    aid.TryUse();
    Run_().critRate = 1;
    Run_().accLevel = 1;
    Put(BrickType::SimpleBrick, 5, 4, 0.5f);
    Put(BrickType::AddBallBrick, 3, 4, 0.5f);
    Put(BrickType::SimpleBrick, 9, 1, 999);
    CoinManager::Instance()->CreateCoinOnPresent(3, 1, {2, 2});  // the shot does not end before this coin is collected
    Shoot(2);
    Until(StateName::Idle);
    for (const char* name : {"combo", "damage", "critical", "kill", "destroy", "collect", "faster", "aid", "round", "merged"})
        EXPECT_GT(told[name], 0) << name;
    EXPECT_EQ(told["round"], 1);
    EXPECT_EQ(told["destroy"], 2);
    EXPECT_EQ(told["collect"], 1);

    using enum StatisticsManager::QueryType;
    EXPECT_EQ(statistics.Query({.type = StatisticsType::Kill}, Round), 0);
    EXPECT_EQ(statistics.Query({.type = StatisticsType::Kill}, Level), 1) << "a gift is not killed";
    RecordData& record = ArchiveUtil::Record();
    for (const char* key : {"KillBrick_Prop", "KillBrick_Normal", "DamageType_BallHit", "LevelRound_All", "PropUse_SightingLine", "Crit"})
        EXPECT_GT(record.Query(key).global.sum, 0) << key;
    EXPECT_EQ(record.Query("ShootTime_All").global.sum, record.Query("ShootTime_All").global.max) << "a shot has one time";
}

TEST_F(CharacterTest, OnlyRoundsOfItsOwnFeedIt) {
    Game().InitAllInstance();
    EXPECT_EQ(Figure().EvolutionEnergy(), 0) << "a restart is no round";
    Shoot(1);
    Until(StateName::Idle);
    EXPECT_GT(Figure().EvolutionEnergy(), 0);
}
