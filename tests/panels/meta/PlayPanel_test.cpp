#include "panels/meta/PlayPanel.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>

#include "archive/LevelCatalogue.h"
#include "battle/BattleOffer.h"
#include "engine/canvas/EventSystem.h"
#include "engine/system/Files.h"
#include "panels/GUIConst.h"
#include "panels/meta/ChoosePanel.h"
#include "panels/meta/LevelStart.h"
#include "support/archive/Account.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

using namespace Vantorel;

namespace {

class PlayPanelTest : public test::HomeUiTest {
protected:
    static int Stamina() { return ItemUtil::Count(ItemType::Vitality); }
    std::vector<std::string> Toys() {
        std::vector<std::string> shown;
        for (engine::Object* entry : Widget("PlayPanel/tankuangcommon/tongyong/Enemy").GetObject().Children())
            if (entry->IsActive()) shown.push_back(entry->FindChild("icon")->Get<Lumora::UImage>()->GetSprite()->Path());
        return shown;
    }
    static constexpr const char* PLAY = "PlayPanel/tankuangcommon/tongyong/playBtn";
    test::Account account{false};
};

TEST_F(PlayPanelTest, OneStartIsPaidOnce) {
    Tap("MainPanel/MissionGameBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::PLAY_PANEL)) << "the login comes first";
    Tap("MainPanel/MissionGameBtn");
    Step();
    engine::Vector2 place = test::PlaceOnScreen(Widget(PLAY));
    int before = Stamina();
    for (int i = 0; i < 4; ++i) {
        Touch(engine::TouchPhase::Began, place);
        Step(3);
        Touch(engine::TouchPhase::Ended, place);
        Step(3);
    }
    EXPECT_EQ(Stamina(), before - 5);
    EXPECT_TRUE(SceneController::IsChangingScene());
    EXPECT_FALSE(LevelStart::Enter(LevelType::MainLine, 0));
    Tap("PlayPanel/tankuangcommon/tongyong/CloseBtn");  // the button lies under the white fade
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::PLAY_PANEL));
}

TEST_F(PlayPanelTest, WithoutStaminaItCanBeBought) {
    account.isIn = true;
    ItemUtil::Use(ItemType::Vitality, Stamina() - 4);
    Tap("MainPanel/MissionGameBtn");
    Step();
    auto priceColor = [this] { return Widget<Lumora::UButton>(PLAY).GetChildWithPath<Lumora::UText>("tili_text")->GetColor(); };
    const engine::Color red(1, 0, 0, 1);
    EXPECT_EQ(priceColor(), red);
    Tap(PLAY);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::VITALITY_PANEL);
    EXPECT_EQ(Stamina(), 4);
    ItemUtil::Get(ItemType::Vitality, 1);
    Step();
    EXPECT_NE(priceColor(), red);
    EXPECT_FALSE(SceneController::IsChangingScene());
    EXPECT_FALSE(LevelStart::Enter(LevelType::MainLine, 99)) << "there is no such level";
}

TEST_F(PlayPanelTest, ShowsWhoWaitsThere) {
    using enum BrickType;
    LevelNumber level = SceneController::GetLevels(LevelType::MainLine)[0];
    level.metaData.bricks = {SimpleBrick, AddBallBrick, SlimeBrick, ClockBrick, AroundBreakBrick, VirusBrick};
    auto info = std::make_shared<PlayInfo>(LevelType::MainLine, 0, level);
    Open<PlayPanel>(GUIConst::PLAY_PANEL, info);
    std::vector<std::string> toys = {"bricks/slime", "bricks/clock", "bricks/around", "bricks/virus1"};
    EXPECT_EQ(Toys(), toys);
    EXPECT_EQ(info->level.metaData.bricks.size(), 6u);
    Panels().GetUIIns(GUIConst::PLAY_PANEL)->Init(info);
    Step();
    EXPECT_EQ(Toys(), toys) << "filled anew, not once more";
}

TEST_F(PlayPanelTest, RunsWithoutRoundsShowTheirWavesAndPay) {
    auto open = [this](LevelType mode) {
        return Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(mode, 0, SceneController::GetLevels(mode)[0])), Toys();
    };
    EXPECT_EQ(open(LevelType::Bonus), (std::vector<std::string>{"bricks/bonus", "bricks/bonus_slime"}));
    auto& rewards = Widget("PlayPanel/tankuangcommon/Rewards");
    EXPECT_EQ(rewards.GetObject().Children().size(), 2u) << "coins, and the hidden cell that they are copied from";
    EXPECT_EQ(open(LevelType::Endless), (std::vector<std::string>{"bosses/brain", "bosses/stump", "bosses/mole", "bosses/pumpkin"}));
}

TEST_F(PlayPanelTest, RewardsHaveTheColoursOfTheirRarities) {
    auto [type, index] = *SceneController::FindLevel("MainLine_1_12");
    const LevelNumber& level = SceneController::GetLevels(type)[static_cast<size_t>(index)];
    Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(type, index, level));
    std::vector<int> colours;
    for (engine::Object* cell : Widget("PlayPanel/tankuangcommon/Rewards").GetObject().Children())
        if (cell->IsActive()) colours.push_back(cell->Get<Lumora::UComponent>()->CurrentPage("rarity"));
    EXPECT_EQ(colours, (std::vector<int>{0, 1, 2})) << "coins, gems and a rare chest";
}

TEST_F(PlayPanelTest, AChallengeShowsItsRulesInPlaceOfToys) {
    const LevelNumber& level = SceneController::GetLevels(LevelType::Challenge)[0];
    Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(LevelType::Challenge, 0, level));
    EXPECT_TRUE(Toys().empty());
    ASSERT_EQ(level.metaData.levelEntry.size(), 2u) << "one that helps, one that hinders";
    const auto& rules = Widget("PlayPanel/tankuangcommon/tongyong/EntriesLayout").GetObject().Children();
    EXPECT_EQ(rules.size(), 3u) << "and the hidden one that they are copied from";
    std::vector<bool> pointUp;
    for (const engine::Object* rule : rules)
        if (rule->IsActive()) pointUp.push_back(std::abs(rule->FindChild("Thumb")->GetTransform().LocalAngle()) < 90);
    EXPECT_EQ(pointUp, (std::vector<bool>{true, false}));
}

TEST_F(PlayPanelTest, OffersTheDearestAidsFirst) {
    const LevelNumber& level = SceneController::GetLevels(LevelType::MainLine)[0];
    auto& panel = Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(LevelType::MainLine, 0, level));
    EXPECT_FALSE(Widget("PlayPanel/tankuangcommon/Items").IsVisible());
    auto prices = [this] {
        std::vector<int> shown;
        for (const char* cell : {"First", "Second", "Third"}) {
            std::string path = std::string("PlayPanel/tankuangcommon/Items/reward/") + cell;
            if (Widget(path).IsVisible()) shown.push_back(std::stoi(Widget<Lumora::UText>(path + "/Button/Title").Text().substr(1)));
        }
        return shown;
    };
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::ClearBricks);
    panel.Init(panel.info);
    EXPECT_EQ(prices().size(), 1u);
    Step();
    EXPECT_NEAR(test::PlaceOnScreen(Widget("PlayPanel/tankuangcommon/Items/reward/First")).x, 540, 1) << "alone it stands in the middle";
    for (ExternalSystem system : {ExternalSystem::SightingLine, ExternalSystem::LegendBuffs, ExternalSystem::GetProp})
        ArchiveUtil::UnlockSystemData().Unlock(system);
    panel.Init(panel.info);
    Step();
    EXPECT_EQ(prices().size(), 3u);
    EXPECT_TRUE(std::ranges::is_sorted(prices(), std::greater()));

    int price = prices().back();
    ArchiveUtil::AddItem(ItemType::Diamond, price - ItemUtil::Count(ItemType::Diamond));
    auto owned = [] {
        int count = 0;
        for (ItemType aid : {ItemType::PropSightingLine, ItemType::PropLegendBuffs, ItemType::PropClearBricks, ItemType::PropGetProp})
            count += ItemUtil::Count(aid);
        return count;
    };
    int before = owned();
    Step();
    Tap("PlayPanel/tankuangcommon/Items/reward/Third/Button/Title");
    EXPECT_EQ(owned(), before) << "this tap was meant for the map below the card";
    Run(0.7f);
    Tap("PlayPanel/tankuangcommon/Items/reward/Third/Button");
    EXPECT_EQ(owned(), before) << "the middle of the cell belongs to the picture, which explains the power-up";
    Tap("PlayPanel/tankuangcommon/Items/reward/Third/Button/Title");
    EXPECT_EQ(owned(), before) << "this tap only closes the explanation";
    Run(0.4f);  // so that the next tap is no double tap
    for (int i = 0; i < 2; ++i) {  // there is money for one, and it can be bought only once
        Tap("PlayPanel/tankuangcommon/Items/reward/Third/Button/Title");
        if (Panels().HasUIIns(GUIConst::REWARD_PANEL)) Panels().CloseUI(GUIConst::REWARD_PANEL);
        Step();
    }
    Tap("PlayPanel/tankuangcommon/Items/reward/First/Button/Title");
    EXPECT_EQ(owned(), before + 1);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 0);
}

/// Players press "Play" without looking. Nothing that costs gems may lie where "Play" was on the home page or on another level's card.
TEST_F(PlayPanelTest, PlayIsWhereItWasOnEveryCard) {
    constexpr engine::Vector2Int SCREENS[] = {{1080, 1920}, {1080, 2340}, {1440, 1920}};
    auto isForSale = [this](engine::Vector2 place) {
        engine::PointerEvent finger;
        finger.position = place;
        auto hits = engine::EventSystem::Get().RaycastAll(finger);
        return !hits.empty() && hits.front().object->IsChildOf(Widget("PlayPanel/tankuangcommon/Items").GetObject());
    };
    std::map<int, engine::Vector2> places;  // where "Play" was first, by screen
    for (bool hasOffers : {false, true}) {
        for (ExternalSystem system : {ExternalSystem::SightingLine, ExternalSystem::LegendBuffs, ExternalSystem::ClearBricks})
            if (hasOffers) ArchiveUtil::UnlockSystemData().Unlock(system);
        for (int screen = 0; screen < 3; ++screen) {
            engine::Screen::SetSize(SCREENS[screen]);
            Step(2);
            const engine::Vector2 home = test::PlaceOnScreen(Widget("MainPanel/MissionGameBtn"));
            for (LevelType type : {LevelType::MainLine, LevelType::Challenge, LevelType::Endless, LevelType::Bonus}) {
                const auto& levels = SceneController::GetLevels(type);
                for (size_t i = 0; i < levels.size(); ++i) {
                    SCOPED_TRACE(levels[i].name + " on screen " + std::to_string(screen));
                    Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(type, static_cast<int>(i), levels[i]));
                    if (i == 0) Run(0.4f);  // the card opens
                    const engine::Vector2 play = test::PlaceOnScreen(Widget(PLAY));
                    EXPECT_LT(engine::Distance(play, places.emplace(screen, play).first->second), 1);
                    EXPECT_FALSE(isForSale(home));
                }
                Panels().CloseUI(GUIConst::PLAY_PANEL);
                Step();
            }
        }
    }
}

TEST_F(PlayPanelTest, TheClosingSellsNothing) {
    for (ExternalSystem system : {ExternalSystem::SightingLine, ExternalSystem::ClearBricks}) ArchiveUtil::UnlockSystemData().Unlock(system);
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    for (bool isClosing : {false, true}) {
        auto index = static_cast<int>(levels.size()) - (isClosing ? 1 : 2);
        Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(LevelType::MainLine, index, levels[static_cast<size_t>(index)]));
        EXPECT_EQ(Widget("PlayPanel/tankuangcommon/Items").IsVisible(), !isClosing);
    }
}

struct AfterABattle : test::BattleUiTest {
    test::Account account{false};
};

TEST_F(AfterABattle, TheNextOneBeginsInPlace) {
    account.isIn = true;
    ArchiveUtil::SetMaxLevel(1, 2);
    Open<ChoosePanel>(GUIConst::CHOOSE_PANEL);
    ASSERT_TRUE(PlayPanel::OpenLevel(LevelType::MainLine, 1));
    int stamina = ItemUtil::Count(ItemType::Vitality);
    Game().SetCurrentRounds(7);
    Step();
    Tap("PlayPanel/tankuangcommon/tongyong/playBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::PLAY_PANEL));
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHOOSE_PANEL));
    EXPECT_EQ(ItemUtil::Count(ItemType::Vitality), stamina - 5);
    EXPECT_EQ(SceneController::CurrentLevelIndex(), 1);
    EXPECT_LT(Game().CurrentRounds(), 7);
}

using LevelStartTest = test::GameTest;

TEST_F(LevelStartTest, AnUnfinishedBattleIsNotReplacedUnasked) {
    engine::MakeObject("SceneController").Add<SceneController>();
    ASSERT_TRUE(engine::WriteSafely("gamedata", "{}"));
    engine::Object& home = engine::MakeObject("Home");
    home.Add<BattleOffer>();
    EXPECT_FALSE(LevelStart::Enter(LevelType::MainLine, 0)) << "the question is about to come";
    engine::DestroyNow(&home);
    EXPECT_TRUE(LevelStart::Enter(LevelType::MainLine, 0));
}

}  // namespace
