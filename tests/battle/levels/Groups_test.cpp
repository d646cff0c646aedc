// Endless and bonus runs: their groups of waves, their bosses, and the change of maps.

#include <set>

#include "archive/SceneController.h"
#include "battle/MessageControl.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/LevelRuleGenerater.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using SubLevel::LevelRuleGenerater;

namespace {

/// Pretends to open the choice of a buff (`ChooseSkillPanel`), and leaves it open until the game closes it.
struct OpenPick : PanelPort {
    OpenPick() { Install(this); }
    ~OpenPick() override { Install(nullptr); }
    bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo>) override { return isOpen = isOpen || id == "ChooseSkillPanel"; }
    void CloseUI(std::string_view id) override { isOpen &= id != "ChooseSkillPanel"; }
    bool IsActive(std::string_view id) override { return isOpen && id == "ChooseSkillPanel"; }
    bool isOpen = false;
};

class Groups : public test::BattleTest {
protected:
    void Begin(LevelType type) {
        SceneController::SelectLevel(type, 0);
        Game().InitAllInstance();
        Until(StateName::Idle);
        Game().SetChooseSkillCount(0);  // as if the player had picked the buffs that a run begins with
    }
    static std::string Kinds(const std::vector<BrickInfo>& layer) {
        std::string text;
        for (const BrickInfo& brick : layer)
            text += std::string(engine::NameOf(brick.brickType)) + std::to_string(brick.row) + std::to_string(brick.col) + " ";
        return text;
    }
    static int Bosses(const std::vector<BrickInfo>& layer) {
        return static_cast<int>(
            std::ranges::count_if(layer, [](const BrickInfo& brick) { return engine::NameOf(brick.brickType).ends_with("BossBrick"); }));
    }
};

}  // namespace

TEST_F(Groups, AClearFieldBringsTheNextWave) {
    Begin(LevelType::Endless);
    int balls = Balls().CurrentBallCount();
    EXPECT_GT(Field().NotPropsBrickCount(), 5);
    EXPECT_EQ(Layout().run.endlessGroupCntRT, 1);
    SettleOnce();
    EXPECT_EQ(Layout().run.endlessGroupCntRT, 1) << "the first wave still stands";
    Field().ClearBricksAni();
    SettleOnce();
    EXPECT_EQ(Layout().run.endlessGroupCntRT, 2);
    EXPECT_GT(Field().NotPropsBrickCount(), 5);
    EXPECT_EQ(Balls().CurrentBallCount(), balls + 2);
}

TEST_F(Groups, TheMapChangesWhileTheLastBrickFliesIntoTheCharacter) {
    Begin(LevelType::Endless);
    OpenPick panels;
    Field().ClearBricksAni();
    Put(BrickType::SimpleBrick, 10, 4);
    Layout().run.endlessGroupCntRT = 4;
    Field().bossDeadCount = 2;
    Field().fakeDamage = 3;
    engine::Ref<BaseLevel> before = LevelManager::Instance()->CurBaseLevel();
    int health = Character::Instance()->PlayerHealth();

    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return panels.isOpen; });
    EXPECT_LT(Character::Instance()->PlayerHealth(), health) << "the last brick has hurt, and no card hid it";
    EXPECT_FALSE(before) << "a new chapter stands there";
    ASSERT_TRUE(LevelManager::Instance()->CurBaseLevel());
    Run(5);
    EXPECT_GT(Field().NotPropsBrickCount(), 5);
    EXPECT_EQ(Field().bossDeadCount, 2);
    EXPECT_EQ(Field().fakeDamage, 3);
    EXPECT_EQ(State(), StateName::Idle) << "the battle is saved while its player thinks, and a revival with it";
    MessageControl::Instance()->CloseChooseSkillMenu();
    for (int row = 1; row <= BrickManager::ROWS; ++row)
        for (int col = 1; col <= BrickManager::COLUMNS; ++col)
            if (BaseBrick* brick = Field().GetBrickByCoordinate(row, col))
                EXPECT_EQ(std::ranges::count(Field().Bricks(), brick), 1) << row << ", " << col;
}

TEST_F(Groups, NoCardsComeToWhoLeavesDuringTheLastBlow) {
    Begin(LevelType::Endless);
    OpenPick panels;
    Field().ClearBricksAni();
    Put(BrickType::SimpleBrick, 10, 4);
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    Until(StateName::MoveSettlement);
    EventCenter::EventTrigger(LEAVE_BATTLE);
    Run(0.5f);
    EXPECT_FALSE(panels.isOpen);
}

TEST_F(Groups, CardsDoNotHideABossWhoComes) {
    Begin(LevelType::Endless);
    OpenPick panels;
    Layout().run.endlessGroupCntRT = 3;
    Field().ClearBricksAni();
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return panels.isOpen; });
    EXPECT_TRUE(std::ranges::any_of(Field().Bricks(), &BaseBrick::isBoss));
    EXPECT_EQ(Field().remainEvent.n(), 1) << "the pick alone: he has landed";
}

TEST_F(Groups, PortalsOpenForTheFirstRoundOfEachMap) {
    auto& maps = const_cast<SubLevelConfig&>(SubLevelConfig::Get()).allEndlessMap;
    std::erase_if(maps, [](const auto& map) { return map.templateIdx != 0 || map.featrue.specialEvents.empty(); });
    ASSERT_FALSE(maps.empty());
    Begin(LevelType::Endless);
    auto hasPortals = [] { return LevelManager::Instance()->CurBaseLevel()->Save().portals.update; };
    EXPECT_TRUE(hasPortals());
    Layout().run.endlessGroupCntRT = 4;
    Field().ClearBricksAni();
    engine::Ref<BaseLevel> before = LevelManager::Instance()->CurBaseLevel();
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return !before; });
    const MainCameraRender& passes = CameraManager::Instance()->Passes();
    EXPECT_TRUE(passes.Has(PostProcessEnum::OneLevelEnd)) << "the new map opens in a growing hole";
    EXPECT_FALSE(passes.Has(PostProcessEnum::Cov)) << "it begins in white: a flash in the middle of a battle";
    Until(StateName::Idle);
    EXPECT_TRUE(hasPortals());
}

TEST_F(Groups, BossesAndMapsComeInTheirGroups) {
    LevelRuleGenerater run(LevelType::Endless, 3, SubLevelConfig::Get());
    std::set<int> maps;
    for (int group = 1; group <= 20; ++group) {
        EXPECT_EQ(run.CheckChangeMap(group), group % 5 == 0);
        maps.insert(run.ChangeMap(group).templateIdx);
        auto layer = run.GetBricks(group, 1, true, group);
        int bosses = group % 5 != 4 ? 0 : group % 10 == 9 ? 2 : 1;
        EXPECT_EQ(Bosses(layer), bosses) << "group " << group;
        EXPECT_EQ(run.GetTishi(group, true) == TishiType::Boss, bosses > 0);
        EXPECT_EQ(run.GetTishi(group, false), TishiType::None);
        for (const BrickInfo& brick : layer)
            if (Bosses({brick})) EXPECT_TRUE(brick.clearOnNoBoss && brick.isFinalBoss == (group == 19)) << "group " << group;
        auto later = run.GetBricks(group, 3, false, group);
        EXPECT_EQ(later.empty(), bosses == 0) << "a boss is never alone";
        if (bosses > 0) EXPECT_NE(Kinds(later), Kinds(run.GetBricks(group, 3, false, group)));
    }
    EXPECT_EQ(maps.size(), 3u);
}

// A boss that finds no room would never come, and its wave would never end.
TEST_F(Groups, ABossComesBesideAClosedColumn) {
    Begin(LevelType::Endless);
    Layout().run.endlessGroupCntRT = 3;
    Field().ClearBricksAni();
    for (int row = 1; row <= BrickManager::ROWS; ++row) Field().ForbidBrickGenerate(row, 4);
    SettleOnce();
    EXPECT_TRUE(std::ranges::any_of(Field().Bricks(), &BaseBrick::isBoss));
}

TEST_F(Groups, EverybodyMeetsTheSameWaveOnADay) {
    auto shape = [](LevelType type, int seed) {
        LevelRuleGenerater run(type, 3, SubLevelConfig::Get());
        std::set<std::pair<int, int>> cells;
        for (const BrickInfo& brick : run.GetBricks(1, 1, true, seed)) cells.emplace(brick.row, brick.col);
        return cells;
    };
    EXPECT_EQ(shape(LevelType::Endless, 11), shape(LevelType::Endless, 11));
    EXPECT_NE(shape(LevelType::Endless, 11), shape(LevelType::Endless, 12));
    EXPECT_NE(shape(LevelType::Bonus, 0), shape(LevelType::Bonus, 0));
}

TEST_F(Groups, ABonusRunIsAllAboutCoins) {
    Begin(LevelType::Bonus);
    EXPECT_GT(Field().Bricks().size(), 3u);
    for (const BaseBrick* brick : Field().Bricks())
        EXPECT_TRUE(brick->brickType() == BrickType::BonusBrick || brick->brickType() == BrickType::BonusSlimeBrick);
}

TEST_F(Groups, AHoopAmongTheChestsLeavesThemTheirCoins) {
    auto& maps = const_cast<SubLevelConfig&>(SubLevelConfig::Get()).allBonusMap;
    std::erase_if(maps, [](const auto& map) { return map.featrue.cycleEvents.empty(); });
    Begin(LevelType::Bonus);
    int coins = CoinManager::Instance()->perCoinCount;
    SettleOnce();
    EXPECT_TRUE(std::ranges::any_of(Field().Bricks(), &BaseBrick::isProp));
    EXPECT_EQ(CoinManager::Instance()->perCoinCount, coins);
}

TEST_F(Groups, EachGroupIsDealtItsOwnSpecialEvent) {
    SubLevel::SpecialEventInfo weak, strong;
    weak.fakeDamage = 2;
    strong.fakeDamage = 3;
    auto& config = const_cast<SubLevelConfig&>(SubLevelConfig::Get());
    for (auto& map : config.allEndlessMap) map.featrue.specialEvents = {{.randomEvent = RandomList(std::vector{weak, strong})}};
    Begin(LevelType::Endless);
    auto dealt = [&] { return Layout().GetSpecialEvent(1)->fakeDamage; };
    float first = dealt();
    EXPECT_EQ(dealt(), first) << "asked twice";
    Field().ClearBricksAni();
    SettleOnce();
    EXPECT_NE(dealt(), first) << "the group is new, its round has the same number";
}
