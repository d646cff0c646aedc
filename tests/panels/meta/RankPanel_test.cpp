#include "panels/meta/RankPanel.h"

#include <array>
#include <nlohmann/json.hpp>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/levels/EndlessEntries.h"
#include "core/Durations.h"
#include "engine/system/Http.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "platform/server/HttpManager.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UImage.h"

using namespace Vantorel;

namespace {

class RankPanelTest : public test::HomeUiTest {
protected:
    static constexpr const char* GO = "RankPanel/BtnBG/CommonBigBtn";

    /// Lets the server answer with this list from now on.
    void Serve(const std::string& rows) {
        reply_ = R"({"result":1,"content":)" + rows + "}";
        if (HttpManager::Instance()) return;
        Make(R"({"name": "HttpManager", "components": {"HttpManager": {}}})");
        engine::AnswerHttp([this](const engine::HttpRequest&) {
            ++requests;
            return std::optional(engine::HttpReply{.status = 200, .text = reply_});
        });
    }
    RankPanel& Open(LevelType mode = LevelType::Endless) {
        return test::HomeUiTest::Open<RankPanel>(GUIConst::RANK_PANEL, std::make_shared<RankPanelInfo>(mode));
    }
    void Close() {
        Panels().CloseUI(GUIConst::RANK_PANEL);
        Step();
    }
    /// Returns the visible rows of the ranking, each as its rank and name.
    std::vector<std::string> Rows() {
        std::vector<std::string> shown;
        for (const engine::Object* row : Widget("RankPanel/RankList/View/Content").GetObject().Children())
            if (const engine::Object* name = row->FindChild("_PlayerName"); name && row->IsActive() && row->Get<Lumora::UWidget>()->IsVisible())
                shown.push_back(row->FindChild("_RankNum")->Get<Lumora::UText>()->Text() + " " + name->Get<Lumora::UText>()->Text());
        return shown;
    }
    std::string Own(const char* part) { return Widget<Lumora::UText>(std::string("RankPanel/BottomCell/") + part).Text(); }
    static std::string OwnId() { return ArchiveUtil::GetBaseMessage()["aid"].get<std::string>(); }
    static int Stamina() { return ItemUtil::Count(ItemType::Vitality); }

    int requests = 0;

private:
    std::string reply_;
};

TEST_F(RankPanelTest, AnEndlessRunNeedsNoServerAndIsPaidOnce) {
    Open();
    EXPECT_FALSE(Widget("RankPanel/Empty").GetObject().IsActive()) << "without a list nobody knows who has played today";
    EXPECT_TRUE(Widget("RankPanel/Unknown").GetObject().IsActive());
    EXPECT_EQ(Own("_RankNum"), "none");
    int before = Stamina();
    engine::Vector2 place = test::PlaceOnScreen(Widget(GO));
    for (int tap = 0; tap < 2; ++tap) {
        Touch(engine::TouchPhase::Began, place);
        Step();
        Touch(engine::TouchPhase::Ended, place);
        Step();
    }
    EXPECT_EQ(Stamina(), before - 5);
    EXPECT_TRUE(SceneController::IsChangingScene());
    EXPECT_EQ(SceneController::CurrentLevelType(), LevelType::Endless);
}

TEST_F(RankPanelTest, WhoHasTooLittleStaminaIsOfferedSome) {
    ItemUtil::Use(ItemType::Vitality, Stamina() - 4);
    RankPanel& panel = Open();
    EXPECT_FALSE(panel.goButton->Interactable());
    Tap(GO);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::VITALITY_PANEL);
    EXPECT_EQ(Stamina(), 4);
    ItemUtil::Get(ItemType::Vitality, 1);
    Step();
    EXPECT_TRUE(panel.goButton->Interactable()) << "without opening the panel again";
}

TEST_F(RankPanelTest, AsksSeldomAndShowsEachRowOnce) {
    Serve(R"([["7","Slime","9"],["8","#cff0000Mole","3"]])");
    const std::vector<std::string> rows = {"1 Slime", "2 #cff0000Mole"};
    Open();
    Step(3);
    EXPECT_EQ(Rows(), rows);
    EXPECT_FALSE(Widget("RankPanel/Empty").IsVisible());
    EXPECT_FALSE(Widget("RankPanel/Unknown").GetObject().IsActive());
    Close();
    Open();
    EXPECT_EQ(Rows(), rows) << "at once";
    Step(3);
    EXPECT_EQ(Rows(), rows);
    EXPECT_EQ(requests, 1);
    Close();

    Run(121);
    Serve(R"([["8","Mole","30"]])");
    Panels().OpenUI(GUIConst::RANK_PANEL)->Init(std::make_shared<RankPanelInfo>(LevelType::Endless));
    EXPECT_EQ(Rows(), rows) << "until the answer is there";
    Step(3);
    EXPECT_EQ(Rows(), std::vector<std::string>{"1 Mole"});
    EXPECT_EQ(requests, 2);
    Close();

    // The panel closes before the answer comes. When the player opens it again, it shows that answer.
    Panels().OpenUI(GUIConst::RANK_PANEL)->Init(std::make_shared<RankPanelInfo>(LevelType::Challenge));
    Panels().CloseUI(GUIConst::RANK_PANEL);
    Open(LevelType::Challenge);
    Step(3);
    EXPECT_EQ(Rows(), std::vector<std::string>{"1 Mole"});
    EXPECT_EQ(requests, 3);
}

TEST_F(RankPanelTest, HasItsRowsFromTheFirstFrameOn) {
    Serve(R"([["7","Slime","9"]])");
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::EndlessMode);
    GuideManager::GoToPanel(GUIConst::FUBEN_PANEL);
    Step(3);
    GuideManager::GoToPanel(GUIConst::RANK_PANEL);
    Step();
    EXPECT_EQ(Rows(), std::vector<std::string>{"1 Slime"});
}

TEST_F(RankPanelTest, ANewDayBringsItsListAndItsRules) {
    Serve(R"([["7","Slime","9"]])");
    SetTime(START / DAY * DAY + DAY - 5);
    auto rules = [] {
        std::vector<const engine::Sprite*> icons;
        for (const BuffData& rule : EndlessEntries(GameUtil::DailySeed())) icons.push_back(rule.description().Icon().Get());
        return icons;
    };
    auto shown = [this] {
        std::vector<const engine::Sprite*> icons;
        for (const engine::Object* entry : Widget("RankPanel/Banner/EntriesLayout").GetObject().Children())
            if (entry->IsActive()) icons.push_back(dynamic_cast<Lumora::UImage&>(*entry->Get<Lumora::UButton>()->Icon()).GetSprite());
        return icons;
    };
    const auto before = rules();
    Open();
    Step(3);
    EXPECT_EQ(shown(), before);
    Serve("[]");
    Run(6);
    ASSERT_NE(rules(), before);
    EXPECT_EQ(shown(), rules()) << "the run that it leads to";
    EXPECT_EQ(Rows(), std::vector<std::string>());
    EXPECT_TRUE(Widget("RankPanel/Empty").IsVisible());
}

TEST_F(RankPanelTest, AnOwnScoreIsInTheNextList) {
    Serve("[]");
    Open();
    Step(3);
    Close();
    RankUtils::UpdateRankData(LevelType::Endless, 9, START);
    Serve("[[\"" + OwnId() + R"(","me","9"]])");
    Open();
    Step(3);
    EXPECT_EQ(Own("_ScoreNum"), "9");
}

TEST_F(RankPanelTest, TheOwnPlaceStandsOutAndEachNewRankCountsOnce) {
    auto counted = [](int rank) {
        return ArchiveUtil::Record().Query("RankEnter_Endless_" + std::to_string(rank)).Query(RecTime::Global, RecVal::Sum);
    };
    const RankUtils::Row own{OwnId(), "me", "5"}, other{"other", "Mole", "4"};
    RankPanel& panel = Open();
    for (int look = 0; look < 2; ++look) panel.InitRankList(std::array{std::vector{own, other}}.data());
    EXPECT_EQ(counted(1), 1);
    panel.InitRankList(std::array{std::vector{other, other, other, own, other}}.data());
    EXPECT_EQ(counted(4), 1);
    EXPECT_EQ(Own("_RankNum"), "4");
    EXPECT_EQ(Own("_ScoreNum"), "5");

    std::vector<std::pair<int, int>> looks;
    for (const engine::Object* row : panel.layout->GetObject().Children())
        if (const auto* cell = row->Get<Lumora::UComponent>(); cell && cell->IsVisible())
            looks.emplace_back(cell->CurrentPage("bgColor"), cell->CurrentPage("numColor"));
    EXPECT_EQ(looks, (std::vector<std::pair<int, int>>{{0, 0}, {1, 1}, {0, 2}, {2, 3}, {0, 3}}));
    panel.InitRankList(nullptr);
    EXPECT_EQ(Own("_RankNum"), "none");
    EXPECT_EQ(Own("_ScoreNum"), "0");
}

TEST_F(RankPanelTest, ALinkLeadsToTheEndlessRun) {
    GuideManager::GoToPanel(GUIConst::RANK_PANEL);
    Step();
    EXPECT_EQ(Own("_RankNum"), "none");
    Tap("RankPanel/CommonBackBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::RANK_PANEL));
}

TEST_F(RankPanelTest, CountsDownToTheEndOfTheDay) {
    SetTime(START / DAY * DAY + DAY - 5 * 3600 - 7 * 60 - 9);
    Open();
    EXPECT_EQ(Widget<Lumora::UText>("RankPanel/Banner/TimeInfo_2/Time").Text().substr(0, 5), "05:07");
    EXPECT_EQ(RankPanel::TimeLeft(DAY), "1.00:00:00");
}

TEST_F(RankPanelTest, ShowsTheRulesOfTheDayThatBegins) {
    auto rulesOfToday = [] {
        std::vector<engine::Sprite*> rules;
        for (const BuffData& rule : EndlessEntries(GameUtil::DailySeed())) rules.push_back(rule.description().Icon().Get());
        return rules;
    };
    int lastSecond = START / DAY * DAY - 1;
    std::vector<engine::Sprite*> before;
    do {  // some days have the same rules
        SetTime(lastSecond += DAY);
        before = rulesOfToday();
        SetTime(lastSecond + 1);
    } while (before == rulesOfToday());
    SetTime(lastSecond - 3);
    const RankPanel& panel = Open();
    Run(5);
    std::vector<engine::Sprite*> shown;
    for (const engine::Object* rule : panel.entriesLayout->GetObject().Children())
        if (rule->IsActive()) shown.push_back(dynamic_cast<Lumora::UImage&>(*rule->Get<Lumora::UButton>()->Icon()).GetSprite());
    EXPECT_EQ(shown, rulesOfToday());
}

}  // namespace
