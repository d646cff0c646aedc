#include "panels/AccountPanel.h"

#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/BaseLevel.h"
#include "core/EventConst.h"
#include "core/PlatformPort.h"
#include "engine/media/Sound.h"
#include "engine/scene/Scene.h"
#include "panels/GUIConst.h"
#include "panels/RedDotManager.h"
#include "support/archive/Features.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UBaseText.h"
#include "ui/widgets/RedDotMgr.h"

using namespace Vantorel;

namespace {

class AccountPanelTest : public test::BattleUiTest, PlatformPort {
protected:
    AccountPanelTest() { PlatformPort::Install(this); }
    ~AccountPanelTest() override { PlatformPort::Install(nullptr); }
    void LogBattleFinish(GameState state) override { finished = state; }
    void UpdateRankData(LevelType type, int score, int) override { ranked = {type, score}; }
    void LoadAd(int, int reward, std::string message) override { advert = {static_cast<RewardType>(reward), std::move(message)}; }

    void Win() {
        EventCenter::EventTrigger(GAME_VICTORY);
        UntilTrue([this] { return Panels().HasUIIns(GUIConst::ACCOUNT_PANEL); }, 5);
        Step();
    }
    void Lose() {
        EventCenter::EventTrigger(GAME_OVER);
        Step();
    }
    GameAccountMode Shown() { return Panels().GetUIIns(GUIConst::ACCOUNT_PANEL)->Info<GameAccountInfo>()->mode; }
    static int Count(ItemType type) { return ItemUtil::Count(type); }
    /// Returns the texts of the reward cells of a view.
    std::string Rewards(const char* view) {
        std::string all;
        for (const engine::Object* cell : Widget(std::string("AccountPanel/") + view + "/Rewards").GetObject().Children())
            if (cell->Get<Lumora::UButton>()->IsVisible()) all += cell->Get<Lumora::UButton>()->Title()->Text() + ";";
        return all;
    }

    GameState finished{};
    std::pair<RewardType, std::string> advert;
    std::pair<LevelType, int> ranked;
};

TEST_F(AccountPanelTest, AVictoryPaysAndLeadsToTheNextLevel) {
    int coins = Count(ItemType::Coin), opened = ArchiveUtil::GetMaxMainlineIndex();
    Win();
    int earned = Game().rewards.Items.Get(ItemType::Coin);
    EXPECT_GT(earned, 0);
    EXPECT_EQ(Count(ItemType::Coin), coins + earned);
    EXPECT_EQ(ArchiveUtil::GetMaxMainlineIndex(), opened + 1);
    EXPECT_TRUE(Rewards("Victory").starts_with(std::to_string(earned) + ";")) << Rewards("Victory");

    Tap("AccountPanel/Victory/ButtonLayout/CommonSmallPinkButton");
    EXPECT_EQ(advert, std::pair(RewardType::Account, std::string("500002:100")));
    int gems = Count(ItemType::Diamond);
    PaymentUtil::DealWithReward(advert.first, advert.second);
    EXPECT_EQ(Count(ItemType::Diamond), gems + 100);
    Panels().CloseUI(GUIConst::REWARD_PANEL);
    Step();
    EXPECT_FALSE(Widget("AccountPanel/Victory/ButtonLayout/CommonSmallPinkButton").GetObject().IsActive()) << "once";

    Tap("AccountPanel/Victory/ButtonLayout/NextBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::ACCOUNT_PANEL));
    EXPECT_EQ(SceneController::CurrentLevelIndex(), 1);
}

TEST_F(AccountPanelTest, FromOtherLevelsTheWayLeadsHome) {
    SceneController::SelectLevel(LevelType::Bonus, 0);
    Game().InitAllInstance();
    CoinManager::Instance()->totalCoin = 7;
    Win();
    EXPECT_TRUE(Rewards("Victory").starts_with(std::to_string(Game().rewards.Items.Get(ItemType::Coin) + 7) + ";")) << Rewards("Victory");
    Tap("AccountPanel/Victory/ButtonLayout/NextBtn");
    EXPECT_EQ(finished, GameState::Back);
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::ACCOUNT_PANEL)) << "until the white covers it";
}

TEST_F(AccountPanelTest, TheClosingFollowsTheLastLevelOnce) {
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    auto last = static_cast<int>(levels.size()) - 2;
    for (bool isSeen : {false, true}) {
        SceneController::SelectLevel(LevelType::MainLine, last);
        Game().InitAllInstance();
        Win();
        finished = {};
        Tap("AccountPanel/Victory/ButtonLayout/NextBtn");
        EXPECT_EQ(SceneController::CurrentLevelIndex(), isSeen ? last : last + 1);
        EXPECT_EQ(finished == GameState::Back, isSeen) << "home";
        ArchiveUtil::LevelVictory(levels.back().name);
    }
}

TEST_F(AccountPanelTest, ABadgeTellsThatAChestWaitsAtHome) {
    auto isMarked = [this] {
        Game().InitAllInstance();
        Win();
        RedDotManager::CheckRedDot();
        const std::string& badge = Widget<Lumora::UButton>("AccountPanel/Victory/ButtonLayout/BackBtn").RedKey();
        return !badge.empty() && Lumora::RedDotMgr::GetRedDotIsShown(badge);
    };
    EXPECT_FALSE(isMarked()) << "the shop is locked";
    test::WinUntil(ExternalSystem::Shop);
    EXPECT_TRUE(isMarked()) << "the first chest is free";
    ArchiveUtil::PlayerData().metaData.rareEggCnt = 1;
    EXPECT_FALSE(isMarked()) << "chests for adverts are there every day";
    ItemUtil::Get(ItemType::NormalEgg, 1);
    EXPECT_TRUE(isMarked());
}

TEST_F(AccountPanelTest, AnEndlessRunIsRankedByItsRounds) {
    SceneController::SelectLevel(LevelType::Endless, 0);
    Game().InitAllInstance();
    Game().SetCurrentRounds(23);
    Game().hasRevive = true;
    Lose();
    EXPECT_EQ(ranked, std::pair(LevelType::Endless, 23));
    EXPECT_EQ(Shown(), GameAccountMode::Victory);
    EXPECT_EQ(Widget("AccountPanel/Victory/Level").GetObject().Get<Lumora::UBaseText>()->Text(), "Round 23");
}

TEST_F(AccountPanelTest, ARefusedReviveStaysRefused) {
    ItemUtil::Get(ItemType::Diamond, 149);
    Lose();
    ASSERT_EQ(Shown(), GameAccountMode::Revive);
    Run(0.7f);
    Tap("AccountPanel/Revive/ButtonLayout/ReviveBtn");
    EXPECT_EQ(Shown(), GameAccountMode::Revive) << "one gem is missing";
    EXPECT_EQ(Count(ItemType::Diamond), 149);
    Tap("AccountPanel/Revive/ButtonLayout/ReviveBtn1");
    Tap("AccountPanel/CommonCloseBtn");
    ASSERT_EQ(Shown(), GameAccountMode::Fail);
    int coins = Count(ItemType::Coin);
    PaymentUtil::DealWithReward(advert.first, advert.second);  // the reward of an advert that was being watched
    EXPECT_EQ(Shown(), GameAccountMode::Fail);
    EXPECT_TRUE(Game().isDead());
    EXPECT_EQ(Count(ItemType::Coin), coins);
}

TEST_F(AccountPanelTest, ABoughtLifeGoesOnOnce) {
    ItemUtil::Get(ItemType::Diamond, 150);
    Lose();
    for (const char* button : {"Revive/ButtonLayout/ReviveBtn", "Revive/ButtonLayout/ReviveBtn1", "CommonCloseBtn"})
        Tap(std::string("AccountPanel/") + button);
    EXPECT_EQ(Shown(), GameAccountMode::Revive) << "these taps were meant for the toys below the offer";
    EXPECT_EQ(advert.second, "");
    Run(0.7f);
    Tap("AccountPanel/Revive/ButtonLayout/ReviveBtn");
    EXPECT_EQ(Count(ItemType::Diamond), 0);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::ACCOUNT_PANEL));
    EXPECT_FALSE(Game().isDead());
    Lose();
    EXPECT_EQ(Shown(), GameAccountMode::Fail);
}

TEST_F(AccountPanelTest, AResultIsHeardAndTheAlarmIsNot) {
    auto heard = [](const std::vector<std::string>& played) {
        return std::array{std::ranges::count(played, "ui/victory"), std::ranges::count(played, "ui/defeat"),
                          std::ranges::count(played, "brick/warning")};
    };
    using Counts = std::array<long, 3>;
    BaseLevel::Instance()->SetShowWarning(true);
    Run(0.1f);
    EXPECT_EQ(heard(engine::Sounds::TakePlayed()), (Counts{0, 0, 1}));
    Lose();
    Run(3);
    EXPECT_EQ(heard(engine::Sounds::TakePlayed()), (Counts{0, 0, 0})) << "the offer to be revived";
    Tap("AccountPanel/CommonCloseBtn");
    Run(3);
    EXPECT_EQ(heard(engine::Sounds::TakePlayed()), (Counts{0, 1, 0}));
    Game().InitAllInstance();
    Win();
    Run(3);
    EXPECT_EQ(heard(engine::Sounds::TakePlayed()), (Counts{1, 0, 0}));
}

TEST_F(AccountPanelTest, TheResultStaysUntilTheNewBattleIsPaid) {
    ItemUtil::Use(ItemType::Vitality, Count(ItemType::Vitality) - 4);
    Game().SetCurrentRounds(7);
    Game().hasRevive = true;
    int coins = Count(ItemType::Coin);
    Lose();
    EXPECT_GT(Count(ItemType::Coin), coins) << "for what was reached";
    EXPECT_EQ(Rewards("Failure"), std::to_string(Count(ItemType::Coin) - coins) + ";");
    Tap("AccountPanel/Failure/ButtonLayout/RetryBtn");
    Tap("VitalityPanel/CommonCloseBtn");
    EXPECT_EQ(Shown(), GameAccountMode::Fail);
    ItemUtil::Get(ItemType::Vitality, 1);
    Tap("AccountPanel/Failure/ButtonLayout/RetryBtn");
    EXPECT_EQ(Count(ItemType::Vitality), 0);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::ACCOUNT_PANEL));
    EXPECT_FALSE(Game().isDead());
    EXPECT_EQ(Game().CurrentRounds(), 1);
}

TEST_F(AccountPanelTest, WhoHasLostIsLedToTheBoardOnceItIsOpen) {
    constexpr const char* STRENGTHEN = "AccountPanel/Failure/ButtonLayout/StrengthenBtn";
    auto& scenes = engine::MakeObject("SceneController").Add<SceneController>();
    Game().hasRevive = true;
    Lose();
    EXPECT_FALSE(Widget(STRENGTHEN).IsVisible());
    test::WinUntil(ExternalSystem::Board);  // the player hasn't been at home since, so the board wasn't announced yet
    Game().InitAllInstance();
    Game().hasRevive = true;
    Lose();
    Tap(STRENGTHEN);
    EXPECT_EQ(finished, GameState::Back);
    EXPECT_EQ(scenes.launchTab, TabType::Skin);
    EXPECT_EQ(scenes.skinTab, SkinTabType::Circuit);
    for (ExternalSystem feature : {ExternalSystem::Role, ExternalSystem::Board}) EXPECT_TRUE(UnlockUtil::IsUnlock(feature));
    EXPECT_TRUE(UnlockUtil::IsGuiding(ExternalSystem::Board));
}

TEST_F(AccountPanelTest, ABattleThatBeginsAnewLeavesNoOfferBehind) {
    Lose();
    GameUtil::Restart();  // as from the pause menu
    Step();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::ACCOUNT_PANEL));
    EXPECT_TRUE(Game().allSettlementComplete());
}

TEST_F(AccountPanelTest, TheAutomaticPlayerIsRevivedOnceAndGoesOnToTheNextLevel) {
    AutoTestGame::isAuto = true;
    int gems = Count(ItemType::Diamond);
    Lose();
    EXPECT_EQ(Shown(), GameAccountMode::Revive);
    Run(3);
    EXPECT_TRUE(Game().hasRevive);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::ACCOUNT_PANEL));
    EXPECT_EQ(Count(ItemType::Diamond), gems);
    Win();
    Run(3);
    EXPECT_EQ(AutoTestGame::CurrentLog().dieTime, 0) << "of the next level";
    EXPECT_EQ(SceneController::CurrentLevelIndex(), 1);
}

}  // namespace
