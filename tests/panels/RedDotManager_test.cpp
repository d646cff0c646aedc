#include "panels/RedDotManager.h"

#include <fmt/core.h>

#include "archive/ItemGroup.h"
#include "archive/SaveUtil.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/data/BuffTable.h"
#include "panels/GuideConst.h"
#include "panels/RedDotConst.h"
#include "support/panels/GameUiTest.h"
#include "ui/widgets/RedDotMgr.h"

using namespace Vantorel;

namespace {

class RedDotManagerTest : public test::HomeUiTest {
protected:
    template <class... T>
    static bool Waits(std::string_view key, const T&... parts) {
        return Lumora::RedDotMgr::GetRedDotIsShown(fmt::format(fmt::runtime(key), parts...));
    }
    static void Finish(const cfg::Task::TaskEntry& task) { ArchiveUtil::InsertRecord(task.Complete.Query, task.Complete.Target, true); }
};

TEST_F(RedDotManagerTest, ThingsAreNewUntilTheyWereSeen) {
    int plain = 0, equipment = 0;
    for (const auto& [id, buff] : Tb::buffTb().Buffs()) (buff.owner == OwnerGroup::Equipment ? equipment : plain) = id;
    ASSERT_TRUE(plain && equipment);
    ArchiveUtil::UnlockBuff(plain);
    ArchiveUtil::UnlockBuff(equipment);
    EXPECT_TRUE(Waits(RedDotConst::RogueBuffKey, plain));
    EXPECT_FALSE(Waits(RedDotConst::RogueBuffKey, equipment));
    EXPECT_TRUE(Waits("RogueSwitch"));
    ArchiveUtil::ViewBuff(plain);
    EXPECT_FALSE(Waits(RedDotConst::RogueBuffKey, plain));
    constexpr int NODE = 305, MELT = 203;
    ArchiveUtil::CircuitBoard().UnlockNode(NODE);
    EXPECT_TRUE(Waits(RedDotConst::RogueBuffKey, MELT)) << "the node gives this power";

    int chip = Tb::Inst().ChipTb.DataList().front().Id;
    ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
    EXPECT_TRUE(Waits(RedDotConst::ChipKey, chip));
    EXPECT_TRUE(Waits("SkinTab"));
    ArchiveUtil::Chip().ViewChip(chip);
    EXPECT_FALSE(Waits(RedDotConst::ChipKey, chip));
    EXPECT_FALSE(Waits("SkinTab"));
}

TEST_F(RedDotManagerTest, NothingOfAnotherRecordWaits) {
    const int chip = Tb::Inst().ChipTb.DataList().front().Id, node = Tb::Inst().CircuitBoardTb.DataList().front().Id;
    ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
    ArchiveUtil::UnlockSkin(CharacterSkin::FemaleDeath);
    for (const auto& [id, buff] : Tb::buffTb().Buffs()) ArchiveUtil::UnlockBuff(id);
    ArchiveUtil::CircuitBoard().UnlockNode(305);  // it gives a power, which counts as an unlocked buff, too
    ArchiveUtil::FinishGuide(GuideConst::CIRCUIT);
    ItemGroup(Tb::Inst().CircuitBoardTb.Get(node).Cost).Get(false, "");
    const std::string BADGES[] = {fmt::format(RedDotConst::ChipKey, chip), fmt::format(RedDotConst::CircuitNodeKey, node), "SkinFemaleDeath",
                                  "RogueSwitch"};
    for (const std::string& badge : BADGES) EXPECT_TRUE(Waits(badge)) << badge;
    ArchiveUtil::ReplaceLocalSaving(PlayerData());  // as after a login of a player who has just begun
    for (const std::string& badge : BADGES) EXPECT_FALSE(Waits(badge)) << badge;
    EXPECT_FALSE(Waits("SkinTab"));
}

TEST_F(RedDotManagerTest, TasksWaitForTheirDay) {
    const cfg::Task::TaskEntry& task = *Tb::Inst().TaskTb.Get(TaskType::SevenDay, 3).front();
    ArchiveUtil::UpdateActivityUnlock("RookieTask", ArchiveUtil::NOW);
    Finish(task);
    SetTime(START + DAY + 3600);
    ArchiveUtil::MakeModify();
    Step();
    EXPECT_FALSE(Waits(RedDotConst::RookieTaskEntryKey, task.Id));
    SetTime(START + 2 * DAY + 3600);
    ArchiveUtil::MakeModify();
    EXPECT_FALSE(Waits(RedDotConst::RookieTaskEntryKey, task.Id)) << "once a frame is often enough";
    Step();
    EXPECT_TRUE(Waits(RedDotConst::RookieTaskEntryKey, task.Id));
    EXPECT_TRUE(Waits(RedDotConst::RookieTaskTabKey, 3));

    EXPECT_TRUE(ArchiveUtil::Task().CompleteTask(task.Id));
    Step();
    EXPECT_FALSE(Waits(RedDotConst::RookieTaskEntryKey, task.Id));
}

TEST_F(RedDotManagerTest, FinishedTasksWaitUntilTheyAreClaimed) {
    const std::pair<TaskType, const char*> KINDS[] = {{TaskType::Achievement, RedDotConst::AchievementKey},
                                                      {TaskType::Daily, RedDotConst::DailyTaskEntryKey},
                                                      {TaskType::Weekly, RedDotConst::DailyTaskEntryKey}};
    for (const auto& [type, key] : KINDS) {
        const cfg::Task::TaskEntry& task = *Tb::Inst().TaskTb.Get(type, 0).front();
        EXPECT_FALSE(Waits(key, task.Id)) << task.Id;
        Finish(task);
        Step();
        EXPECT_TRUE(Waits(key, task.Id)) << task.Id;
        EXPECT_TRUE(ArchiveUtil::Task().CompleteTask(task.Id));
        Step();
        EXPECT_FALSE(Waits(key, task.Id)) << task.Id;
    }
}

TEST_F(RedDotManagerTest, ALateLoginIsATaskThatIsDone) {
    constexpr int GOOD_TO_SEE_YOU = 200005;
    SetTime(START + DAY);
    Run(1.5f);
    EXPECT_FALSE(Waits(RedDotConst::DailyTaskEntryKey, GOOD_TO_SEE_YOU));
    ArchiveUtil::OnLogin();
    Step();
    EXPECT_TRUE(Waits(RedDotConst::DailyTaskEntryKey, GOOD_TO_SEE_YOU));
}

TEST_F(RedDotManagerTest, BoxesOpenAtTheirPoints) {
    ArchiveUtil::UpdateActivityUnlock("RookieTask", ArchiveUtil::NOW);
    const auto& boxes = Tb::Inst().SevenDayBoxTb.DataList();
    auto gain = [](int points) {
        ArchiveUtil::AddItem(ItemType::SevenDayPoint, points);
        RedDotManager::CheckRookieTask();
    };
    gain(boxes.front().Cost - 1);
    EXPECT_FALSE(Waits("RookieTaskBox"));
    gain(1);
    EXPECT_TRUE(Waits("RookieTaskBox"));
    EXPECT_FALSE(Waits(RedDotConst::RookieTaskStageRewardKey));
    gain(boxes.back().Cost);
    EXPECT_TRUE(Waits(RedDotConst::RookieTaskStageRewardKey));
    for (size_t i = 1; i <= boxes.size(); ++i) ArchiveUtil::SetBActivityData("RookieTaskBox" + std::to_string(i), true);
    gain(1);
    EXPECT_FALSE(Waits("RookieTask"));
}

TEST_F(RedDotManagerTest, TheBoardWaitsForItsIntroduction) {
    int node = Tb::Inst().CircuitBoardTb.DataList().front().Id;
    const ItemGroup cost(Tb::Inst().CircuitBoardTb.Get(node).Cost);
    cost.Get(false, "");
    EXPECT_FALSE(Waits(RedDotConst::CircuitNodeKey, node));
    ArchiveUtil::FinishGuide(GuideConst::CIRCUIT);
    ItemUtil::Get(ItemType::Coin, 1);
    EXPECT_TRUE(Waits(RedDotConst::CircuitNodeKey, node));
    cost.Use("");
    ItemUtil::Use(ItemType::Coin, ItemUtil::Count(ItemType::Coin));
    EXPECT_FALSE(Waits(RedDotConst::CircuitNodeKey, node));
}

TEST_F(RedDotManagerTest, ACalendarOpensByItselfForThoseWhoKnowTheGame) {
    EXPECT_TRUE(Waits(RedDotConst::Signin));
    EXPECT_FALSE(ArchiveUtil::HasBActivityData("OpenSevenDaySignin"));
    ArchiveUtil::Signin(1, false);
    EXPECT_FALSE(Waits(RedDotConst::Signin));

    SaveUtil::SetBool(SaveConst::keyEverEnterGame, true);
    SetTime(START + 16 * 3600 - 2);
    Run(1.5f);
    EXPECT_FALSE(Waits(RedDotConst::Signin));
    Run(2);  // over midnight
    EXPECT_TRUE(Waits(RedDotConst::Signin));
    EXPECT_TRUE(ArchiveUtil::HasBActivityData("OpenSevenDaySignin"));
}

TEST_F(RedDotManagerTest, OfflinePayWaitsWhenItIsFull) {
    EXPECT_TRUE(Waits(RedDotConst::OfflinePay)) << "it begins when the player first opens its panel";
    AfkData& afk = ArchiveUtil::afkData();
    afk.Init();
    Run(1.1f);
    EXPECT_FALSE(Waits(RedDotConst::OfflinePay));
    afk.timestamp -= Tb::Inst().Global.AfkMaxTimeHour * HOUR;
    Run(1.1f);
    EXPECT_TRUE(Waits(RedDotConst::OfflinePay));
}

TEST_F(RedDotManagerTest, FreeChestsWaitUntilTheyAreTaken) {
    const cfg::Item::ShopItem* chest = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEggByAd);
    ASSERT_TRUE(chest);
    EXPECT_TRUE(Waits("ChestAdNormalEggByAd"));
    for (int i = 0; i < chest->Limit; ++i) chest->UpdateArchiveAfterBuy();
    PanelPort::Get().Tell("ShopPanel", PanelRequest::CheckBadges);  // the shop is closed
    EXPECT_FALSE(Waits("ChestAdNormalEggByAd"));
}

}  // namespace
