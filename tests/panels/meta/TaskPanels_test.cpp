// Achievements, rookie tasks and daily tasks: what they list and pay, and where they lead.

#include <algorithm>
#include <nlohmann/json.hpp>

#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/tables/Tables.h"
#include "engine/base/Json.h"
#include "engine/system/Files.h"
#include "panels/GUIConst.h"
#include "panels/meta/AchievementPanel.h"
#include "panels/meta/DailyTaskPanel.h"
#include "panels/meta/MainPanel.h"
#include "panels/meta/RookieTaskPanel.h"
#include "panels/meta/TalentPanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class TaskPanelTest : public test::HomeUiTest {
protected:
    TaskPanelTest() { ArchiveUtil::UpdateActivityUnlock("RookieTask", ArchiveUtil::NOW); }
    ~TaskPanelTest() override { engine::ForgetFileTexts(); }

    /// A task that counts bricks: its id, how many to break, and what differs from the plain form.
    struct Row {
        int id, bricks;
        const char* rest = "{}";
    };
    /// Replaces all tasks of a kind with these. For rookies, only those of the first day.
    static void SetTasks(TaskType type, const std::vector<Row>& rows) {
        engine::ForgetFileTexts();
        constexpr const char* TABLE = "ConfigDatas/GenDatas/json/task_tasktb.json";
        int kind = static_cast<int>(type), day = type == TaskType::SevenDay ? 1 : 0;
        engine::Json table = engine::ParseJson(*engine::ReadFile(engine::FileRoot::Content, TABLE), TABLE);
        std::erase_if(table.get_ref<engine::Json::array_t&>(),
                      [=](const engine::Json& row) { return row["type"] == kind && row["sub_group"] == day; });
        for (const Row& row : rows) {
            engine::Json task = engine::Json::parse(R"({ "comment": "", "complete": { "query": "KillBrick_All", "time": 0, "val": 0, "target": 0 },
                "name_key": "task_KillBrick_All", "description_key": "task_KillBrick_All", "rarity": 0, "priority": 0, "award": { "items": [[500002, 5]], "buffs": [] },
                "unlock": { "query": "0", "time": 0, "val": 0, "target": 0 }, "link": "" })");
            task["id"] = row.id, task["type"] = kind, task["sub_group"] = day, task["complete"]["target"] = row.bricks;
            task.update(engine::Json::parse(row.rest));
            table.push_back(task);
        }
        engine::SetFileText(engine::FileRoot::Content, TABLE, table.dump());
        Tb::LoadAll();
        ArchiveUtil::Task() = {};
    }
    static void BreakBricks(int count) { ArchiveUtil::InsertRecord("KillBrick_All", static_cast<float>(count), true); }

    /// Returns the ids of the tasks that show, from top to bottom.
    static std::vector<int> Listed(const TaskPanel& panel) {
        std::vector<int> ids;
        for (const auto& row : panel.achievementItems)
            if (row->self->IsVisible()) ids.push_back(row->taskId);
        return ids;
    }
    /// Clicks twice in one frame, as two fingers can.
    static void ClickTwice(Lumora::UButton& button) {
        Lumora::FPointerEventData tap;
        for (int finger = 0; finger < 2; ++finger) button.onClick.Invoke(&button, tap);
    }
};

TEST_F(TaskPanelTest, WhatCanBeClaimedComesFirst) {
    BreakBricks(10);
    for (auto [type, id] : {std::pair(TaskType::SevenDay, GUIConst::ROOKIE_TASK_PANEL), std::pair(TaskType::Daily, GUIConst::DAILY_TASK_PANEL)}) {
        SetTasks(type, {{1, 5}, {2, 100}, {3, 50}, {4, 8}, {5, 100}, {6, 7}});
        ArchiveUtil::Task().UpdateTasks();
        ASSERT_TRUE(ArchiveUtil::Task().CompleteTask(1));
        EXPECT_EQ(Listed(Open<TaskPanel>(id)), (std::vector{4, 6, 3, 2, 5, 1}));
        Panels().CloseUI(id);
    }
    SetTasks(TaskType::Achievement, {{1, 100, R"({"rarity": 3})"},
                                     {2, 5, R"({"rarity": 1})"},
                                     {3, 100, R"({"priority": 2})"},
                                     {4, 100, R"({"priority": 2})"},
                                     {5, 100, R"({"unlock": {"query": "KillBrick_All", "time": 0, "val": 0, "target": 9999}})"}});
    EXPECT_EQ(Listed(Open<AchievementPanel>(GUIConst::ACHIEVEMENT_PANEL)), (std::vector{2, 1, 3, 4}));
}

// Of the game's own achievements, not of those that a test has made up.
TEST_F(TaskPanelTest, TheNearestAchievementComesFirst) {
    BreakBricks(900);
    ArchiveUtil::InsertRecord("ItemUse_Coin", 60000, true);
    std::vector<float> progress;
    for (int id : Listed(Open<AchievementPanel>(GUIConst::ACHIEVEMENT_PANEL))) progress.push_back(Tb::Inst().TaskTb.GetOrDefault(id)->GetPercent());
    ASSERT_FALSE(progress.empty());
    EXPECT_FLOAT_EQ(progress.front(), 0.9f);
    EXPECT_TRUE(std::ranges::is_sorted(progress, std::greater()));
}

TEST_F(TaskPanelTest, AnOpenListFollowsTheDay) {
    SetTasks(TaskType::Daily, {{1, 5}});
    BreakBricks(5);
    ArchiveUtil::Task().UpdateTasks();
    ASSERT_TRUE(ArchiveUtil::Task().CompleteTask(1));
    auto& panel = Open<DailyTaskPanel>(GUIConst::DAILY_TASK_PANEL);
    EXPECT_FALSE(panel.achievementItems[0]->button->Interactable());
    SetTime(START + DAY);
    Run(1.1f);
    EXPECT_TRUE(panel.achievementItems[0]->button->Interactable());
}

TEST_F(TaskPanelTest, PaidIsPaid) {
    SetTasks(TaskType::Achievement, {{1, 5}, {2, 100}});
    BreakBricks(10);
    auto& panel = Open<AchievementPanel>(GUIConst::ACHIEVEMENT_PANEL);
    int gems = ItemUtil::Count(ItemType::Diamond);
    ClickTwice(*panel.achievementItems[0]->button);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), gems + 5);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::REWARD_PANEL);
    Panels().CloseUI(GUIConst::REWARD_PANEL);

    EXPECT_EQ(Listed(panel), std::vector{2});
    EXPECT_FALSE(panel.achievementItems[0]->button->Interactable());
    Tap("AchievementPanel/Tab2");
    EXPECT_EQ(Listed(panel), std::vector{1});
    EXPECT_FALSE(panel.achievementItems[0]->button->Interactable());
}

TEST_F(TaskPanelTest, WhatTrainingHasCostCountsWhenItCloses) {
    auto& panel = Open<AchievementPanel>(GUIConst::ACHIEVEMENT_PANEL);
    constexpr int BIG_SPENDER = 100014;
    auto counted = [&] {
        return (*std::ranges::find(panel.achievementItems, BIG_SPENDER, [](const auto& row) { return row->taskId; }))->progressTxt->Text();
    };
    EXPECT_EQ(counted(), "0/100.0K");
    Open<TalentPanel>(GUIConst::TALENT_PANEL);
    ItemUtil::Use(ItemType::Coin, 300);
    Panels().CloseUI(GUIConst::TALENT_PANEL);
    EXPECT_EQ(counted(), "300/100.0K");
}

TEST_F(TaskPanelTest, AClaimMakesNoNewRow) {
    constexpr int TASKS = 40;
    std::vector<Row> rows;
    for (int id = 1; id <= TASKS; ++id) rows.push_back({id, 5});
    SetTasks(TaskType::Daily, rows);
    BreakBricks(10);
    auto& panel = Open<DailyTaskPanel>(GUIConst::DAILY_TASK_PANEL);
    auto before = panel.achievementItems;
    ASSERT_EQ(before.size(), TASKS);
    Tap(*before[0]->button);
    EXPECT_EQ(Listed(panel).back(), 1);
    EXPECT_EQ(panel.achievementItems, before);
}

TEST_F(TaskPanelTest, GoingOnClosesTheListFirst) {
    SetTasks(TaskType::Daily, {{1, 100, R"({"link": "ShopPanel"})"}});
    auto& panel = Open<DailyTaskPanel>(GUIConst::DAILY_TASK_PANEL);
    Tap(*panel.achievementItems[0]->button);
    Step();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::DAILY_TASK_PANEL));
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::SHOP_PANEL));
}

TEST_F(TaskPanelTest, ARowShowsWhatItsTaskPays) {
    SetTasks(TaskType::SevenDay, {{1, 100, R"({"award": {"items": [[500701, 10]], "buffs": []}})"},
                                  {2, 100, R"({"award": {"items": [[500001, 50], [500701, 20]], "buffs": []}})"}});
    auto& panel = Open<RookieTaskPanel>(GUIConst::ROOKIE_TASK_PANEL);
    EXPECT_EQ(panel.achievementItems[0]->pointNum->Text(), "10");
    EXPECT_FALSE(panel.achievementItems[0]->reward->Button().IsVisible());
    EXPECT_EQ(panel.achievementItems[1]->pointNum->Text(), "20");
    EXPECT_TRUE(panel.achievementItems[1]->reward->Button().IsVisible());
    EXPECT_EQ(panel.achievementItems[1]->reward->itemType, ItemType::Coin);
}

// --- The first week ---

TEST_F(TaskPanelTest, DaysOpenOneAfterAnother) {
    SetTime(START + 2 * DAY);
    auto& panel = Open<RookieTaskPanel>(GUIConst::ROOKIE_TASK_PANEL);
    Tap("RookieTaskPanel/buttonselected/Button4");
    EXPECT_EQ(panel.root->CurrentPage("tab"), 0);
    Tap("RookieTaskPanel/buttonselected/Button3");
    EXPECT_EQ(panel.root->CurrentPage("tab"), 2);
    EXPECT_EQ(ArchiveUtil::Task().allTasks.At(Listed(panel).front()).Entry()->SubGroup, 3);
}

TEST_F(TaskPanelTest, TheLastChestIsPaidOnce) {
    const auto& last = Tb::Inst().SevenDayBoxTb.DataList().back();
    ItemUtil::Get(ItemType::SevenDayPoint, last.Cost - 1);
    auto& panel = Open<RookieTaskPanel>(GUIConst::ROOKIE_TASK_PANEL);
    int chip = last.Rewards.Buffs.at(0);
    ClickTwice(panel.boxReward->Button());
    EXPECT_FALSE(ArchiveUtil::Chip().CheckContainChip(chip));
    ItemUtil::Get(ItemType::SevenDayPoint, 1);
    panel.Refresh();
    ClickTwice(panel.boxReward->Button());
    ASSERT_TRUE(ArchiveUtil::Chip().CheckContainChip(chip));
    EXPECT_EQ(ArchiveUtil::Chip().GetChipData(chip)->level, 0) << "once, not twice";
    EXPECT_FALSE(panel.CanGetStageReward());
}

TEST_F(TaskPanelTest, TheWeekEndsWhenNothingLiesAboveIt) {
    SetTime(START + Tb::Inst().Global.SevenDayDisplay * DAY - 1);
    auto& panel = Open<RookieTaskPanel>(GUIConst::ROOKIE_TASK_PANEL);
    EXPECT_EQ(panel.closeTimeTxt->Text(), "00M 01S");
    Panels().OpenUI(GUIConst::SETUP_PANEL);
    Run(4);
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::ROOKIE_TASK_PANEL));
    Panels().CloseUI(GUIConst::SETUP_PANEL);
    Run(2);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::ROOKIE_TASK_PANEL));
}

TEST_F(TaskPanelTest, TheWeekTakesItsButtonWithIt) {
    SetTime(START + Tb::Inst().Global.SevenDayDisplay * DAY - 2);
    ArchiveUtil::CheckFirstUnlockActivity("RookieTask");  // so that its panel doesn't open by itself
    auto& home = *Panels().Get<MainPanel>(GUIConst::MAIN_PANEL);
    home.RefreshBtnActive();
    home.StartRefresh();
    const auto& button = Widget("MainPanel/BtnLayoutRight/BtnRookieTask");
    EXPECT_TRUE(button.IsVisible());
    Run(5);
    EXPECT_FALSE(button.IsVisible());
}

TEST_F(TaskPanelTest, TellsTheTwoLargestUnits) {
    const std::pair<int, const char*> TIMES[] = {{-5, "00M 00S"},    {3599, "59M 59S"},  {3600, "01H 00M"},
                                                 {86399, "23H 59M"}, {86400, "01D 00H"}, {388800, "04D 12H"}};
    for (auto [seconds, text] : TIMES) EXPECT_EQ(RookieTaskPanel::DeltaTimeDHMS(seconds), text);
}

}  // namespace
