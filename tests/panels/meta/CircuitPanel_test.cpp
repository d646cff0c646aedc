#include "panels/meta/CircuitPanel.h"

#include <gmock/gmock.h>

#include "archive/ArchiveUtil.h"
#include "archive/ShopManager.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "core/PlatformPort.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/TabPanel.h"
#include "panels/meta/CircuitPopoutPanel.h"
#include "panels/meta/SkinTabPanel.h"
#include "support/panels/GameUiTest.h"
#include "ui/widgets/GuideMgr.h"

using namespace Vantorel;
using enum ItemType;
using enum CircuitBoardPos;

namespace {

class CircuitPanelTest : public test::HomeUiTest, public PlatformPort {
protected:
    CircuitPanelTest() {
        PlatformPort::Install(this);
        ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Board);
    }
    ~CircuitPanelTest() override { PlatformPort::Install(nullptr); }
    void LoadAd(int type, int reward, std::string message) override {
        adverts.push_back(std::to_string(type) + " " + std::to_string(reward) + " " + message);
    }

    /// Opens the board through the character's tab, as players do. The nodes `lit` are unlocked before.
    CircuitPanel& OpenBoard(std::initializer_list<int> lit = {}) {
        for (int node : lit) Board().allNodes.Add(node);
        Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Skin);
        Run(0.2f);
        return *Panels().Get<CircuitPanel>(GUIConst::CIRCUIT_PANEL);
    }
    static CircuitNode& Node(const CircuitPanel& board, int id) {
        return board.units[static_cast<size_t>(CircuitNodeData::GetLevel(id) - 1)]->At(CircuitNodeData::GetPos(id));
    }
    static int State(const CircuitPanel& board, int id) { return Node(board, id).button->CurrentPage("state"); }
    static int Line(const CircuitPanel& board, int id) { return Node(board, id).lines.front()->CurrentPage("state"); }
    /// Returns how far a node lies above the middle of the view.
    static float Height(const CircuitPanel& board, int id) {
        return board.scroll->GetTransform().ToLocal(Node(board, id).button->GetTransform().Position()).y;
    }
    static CircuitBoardArchive& Board() { return ArchiveUtil::CircuitBoard(); }
    static void Own(ItemType type, int count) { ItemUtil::Get(type, count - ItemUtil::Count(type)); }

    std::vector<std::string> adverts;
    static constexpr int LOCKED = 0, LIT = 1, OPEN = 2;
};

TEST_F(CircuitPanelTest, ANodeIsLitForItsPriceAndOpensThoseBehindIt) {
    auto& board = OpenBoard();
    const int last = Tb::Inst().CircuitBoardTb.MaxLevel();
    EXPECT_EQ(board.level->Text(), "LV:0");
    EXPECT_EQ(board.units.size(), static_cast<size_t>(last));
    EXPECT_EQ(State(board, 101), OPEN);
    EXPECT_EQ(State(board, 102), LOCKED);
    Tap(*Node(board, 102).button);
    EXPECT_EQ(test::NewestToast(), "Light up a node next to it first");
    EXPECT_TRUE(Node(board, last * 100 + 1).button->IsVisible());
    EXPECT_FALSE(Node(board, last * 100 + 1).lines.front()->IsVisible());
    EXPECT_FALSE(Node(board, last * 100 + 2).button->IsVisible());

    Own(Coin, 301);
    Tap(*Node(board, 102).button);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CIRCUIT_POPOUT_PANEL));
    Tap(*Node(board, 101).button);
    EXPECT_LT(Widget("CircuitPopout").RenderOpacity(), 1) << "its parts appear together with its card";
    Run(0.3f);
    Tap("CircuitPopout/ButtonLayout/UpgradeButton");
    EXPECT_EQ(ItemUtil::Count(Coin), 1);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CIRCUIT_POPOUT_PANEL));
    EXPECT_EQ(board.level->Text(), "LV:1");
    EXPECT_EQ(State(board, 101), LIT);
    EXPECT_EQ(Line(board, 101), 1);
    EXPECT_EQ(Line(board, 102), 0);
    for (int node : {102, 103, 105}) EXPECT_EQ(State(board, node), OPEN) << node;
    EXPECT_EQ(State(board, 201), LOCKED);
    Board().UnlockNode(103);
    board.Refresh();
    EXPECT_EQ(State(board, 201), OPEN);

    Tap(*Node(board, 101).button);  // a node that is lit only tells what it does
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CIRCUIT_POPOUT_PANEL));
    EXPECT_TRUE(Node(board, 101).button->Tooltip().IsOpen());
}

TEST_F(CircuitPanelTest, PaidIsPaid) {
    Own(Coin, 1000);
    auto& board = OpenBoard();
    Tap(*Node(board, 101).button);
    Run(0.3f);
    engine::Vector2 place = test::PlaceOnScreen(Widget("CircuitPopout/ButtonLayout/UpgradeButton"));
    for (int finger : {0, 1}) Touch(engine::TouchPhase::Began, place, finger);
    Step();
    for (int finger : {0, 1}) Touch(engine::TouchPhase::Ended, place, finger);
    Step();
    EXPECT_EQ(ItemUtil::Count(Coin), 700);
    EXPECT_EQ(Board().allNodes.size(), 1u);
}

TEST_F(CircuitPanelTest, WhatThePlayerCannotPayStaysDark) {
    Own(Coin, 299);
    Own(SkillUpgrade, 1);
    auto& board = OpenBoard({101, 102, 105, 201, 202, 205, 301, 302, 305, 401});
    for (int node : {402, 405}) {
        Tap(*Node(board, node).button);
        Run(0.3f);
        auto& popout = *Panels().Get<CircuitPopoutPanel>(GUIConst::CIRCUIT_POPOUT_PANEL);
        EXPECT_EQ(popout.upgrade->CurrentPage("grey"), 1);
        EXPECT_EQ(popout.root->CurrentPage("isBig"), node == 405 ? 1 : 0);
        Tap(*popout.upgrade);
        EXPECT_FALSE(Board().IsUnlocked(node));
        EXPECT_EQ(test::NewestToast(), node == 405 ? "Find upgrade parts in the shop and in gifts" : "Not enough coins");
        Run(3);
        Tap(*popout.closeButton);
    }
    EXPECT_EQ(ItemUtil::Count(Coin), 299);
}

// An advert may end late. If the node's panel was closed meanwhile, the advert still lights the node. If the player has lit the node by other means,
// it does nothing, and doesn't count as one of the adverts that the player can watch.
TEST_F(CircuitPanelTest, AnAdvertLightsANode) {
    const auto& offer = *Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::CircuitUpgradeAd);
    const int coins = ItemUtil::Count(Coin), limit = offer.ArchiveData().limit;
    auto& board = OpenBoard();
    Tap(*Node(board, 101).button);
    Run(0.3f);
    Tap("CircuitPopout/ButtonLayout/BtnAD");
    EXPECT_THAT(adverts, testing::ElementsAre("4 7 101"));
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::CIRCUIT_POPOUT_PANEL));
    PaymentUtil::DealWithReward(RewardType::UpgradeCircuit, "101");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CIRCUIT_POPOUT_PANEL));
    EXPECT_EQ(State(board, 101), LIT);

    PaymentUtil::DealWithReward(RewardType::UpgradeCircuit, "102");
    EXPECT_EQ(State(board, 102), LIT);
    PaymentUtil::DealWithReward(RewardType::UpgradeCircuit, "102");
    EXPECT_EQ(offer.ArchiveData().limit, limit - 2);
    EXPECT_EQ(ItemUtil::Count(Coin), coins);

    while (offer.ArchiveData().limit > 0) offer.UpdateArchiveAfterBuy();
    Own(Coin, 300);
    Tap(*Node(board, 103).button);
    Run(0.3f);
    auto& popout = *Panels().Get<CircuitPopoutPanel>(GUIConst::CIRCUIT_POPOUT_PANEL);
    Tap(*popout.upgradeAd);
    EXPECT_EQ(adverts.size(), 1u);
    EXPECT_EQ(test::NewestToast(), "No adverts left for the board") << "for good";
    Tap(*popout.upgrade);
    EXPECT_TRUE(Board().IsUnlocked(103));
}

TEST_F(CircuitPanelTest, OpensWhereThePlayerGoesOn) {
    Own(SkillUpgrade, 1);
    EXPECT_NEAR(Height(OpenBoard({101, 102, 105, 201, 202, 205, 301, 302, 401, 402, 405, 501}), 305), 0, 1);
    Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Home);
    Step();
    Own(SkillUpgrade, 0);
    EXPECT_NEAR(Height(OpenBoard(), 503), 0, 1);
}

/// The tutorial of the board has begun, and has led the player to the character's tab.
class BoardIntroduced : public CircuitPanelTest {
protected:
    BoardIntroduced() {
        ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::Board);
        GuideManager::Instance()->DoGuide(GuideConst::CIRCUIT, 0, nullptr, 0);
    }
    /// Returns whether a finger can scroll the board.
    bool Scrolls(const CircuitPanel& board) {
        float before = Height(board, 101);
        Drag(*board.scroll, {-100, -300}, {-100, 100});
        Run(1);
        return std::abs(Height(board, 101) - before) > 50;
    }
    static constexpr float SHOWN = 1.2f;
};

TEST_F(BoardIntroduced, GivesTheFirstNode) {
    Own(Coin, 0);
    auto& board = OpenBoard();
    Run(SHOWN);
    EXPECT_EQ(Lumora::GuideMgr::ActiveGuideID(), "CircuitNode");
    EXPECT_FALSE(Scrolls(board));
    Tap(*Node(board, 101).button);
    Run(SHOWN);
    EXPECT_EQ(Widget<Lumora::UText>("CircuitPopout/ButtonLayout/UpgradeButton/CommonIconNum/Title").Text(), "FREE");
    Tap("CircuitPopout/ButtonLayout/UpgradeButton");
    EXPECT_TRUE(Board().IsUnlocked(101));
    EXPECT_TRUE(GuideManager::GuideKeyDone(GuideConst::CIRCUIT));
    Step();
    EXPECT_TRUE(Scrolls(board));

    board.RefreshPos();
    Tap(*Node(board, 102).button);
    Run(0.3f);
    EXPECT_EQ(Widget<Lumora::UText>("CircuitPopout/ButtonLayout/UpgradeButton/CommonIconNum/Title").Text(), "300") << "one is free";
}

// After a defeat, the button "Get stronger" opens the board without the tutorial's first step, which points at the tab.
TEST_F(CircuitPanelTest, TheTutorialCanBeginOnTheBoard) {
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::Board);
    auto& board = OpenBoard();
    Run(1.2f);
    EXPECT_EQ(Lumora::GuideMgr::ActiveGuideID(), "CircuitNode");
    Tap(*Node(board, 101).button);
    Run(1.2f);
    Tap("CircuitPopout/ButtonLayout/UpgradeButton");
    EXPECT_TRUE(Board().IsUnlocked(101));
    EXPECT_FALSE(UnlockUtil::IsGuiding(ExternalSystem::Board));
}

TEST_F(BoardIntroduced, MayBeSkipped) {
    auto& board = OpenBoard();
    Run(4);
    Tap("SkipGuidePanel/SkipButton");
    EXPECT_TRUE(Scrolls(board));
    EXPECT_FALSE(Board().IsUnlocked(101));
}

// The next tutorial waits until the node's panel is closed, because it would point at something behind that panel.
TEST_F(BoardIntroduced, LeavesTheNextOneToWaitForItsWindow) {
    auto& features = ArchiveUtil::UnlockSystemData();
    for (auto feature : {ExternalSystem::Mode, ExternalSystem::ChallengeMode}) features.Unlock(feature);
    features.StartGuide(ExternalSystem::ChallengeMode);
    auto& board = OpenBoard();
    Run(SHOWN);
    Tap(*Node(board, 101).button);
    Run(4);
    Tap("SkipGuidePanel/SkipButton");
    Run(SHOWN);
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    Tap("CircuitPopout/CommonTanKuangBg/CommonCloseBtn");
    Run(SHOWN);
    EXPECT_TRUE(GuideManager::GuideKeyRunning(GuideConst::CHALLENGE));
}

TEST_F(BoardIntroduced, EndsWhenThereIsNothingToLight) {
    for (const auto& node : Tb::Inst().CircuitBoardTb.DataList()) Board().allNodes.Add(node.Id);
    auto& board = OpenBoard();
    EXPECT_TRUE(GuideManager::GuideKeyDone(GuideConst::CIRCUIT));
    EXPECT_TRUE(Scrolls(board));
}

// After a defeat, the button "Get stronger" asks for the board. The character's tab then opens the board once, instead of the chips.
TEST_F(CircuitPanelTest, TheTabOpensWhatWasAskedForOnce) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Chip);
    auto open = [this] {
        Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Skin);
        Run(0.2f);
        std::string opened = Panels().GetCurrentPanel();
        Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Home);
        Step();
        return opened;
    };
    SceneController::Instance()->skinTab = SkinTabType::Circuit;
    EXPECT_EQ(open(), GUIConst::CIRCUIT_PANEL);
    EXPECT_EQ(open(), GUIConst::CHIP_PANEL);
}

}  // namespace
