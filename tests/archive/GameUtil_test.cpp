#include "archive/GameUtil.h"

#include "archive/tables/Tables.h"

#include "engine/scene/Time.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

using ClockTest = test::GameTest;

TEST_F(ClockTest, TheServersTimeCountsFromItsArrival) {
    Step(1, 3 * 3600);
    GameUtil::SetServerTime(START + DAY);
    EXPECT_NEAR(GameUtil::GetUtcSecondTimestamp(), START + DAY, 1) << "three hours without a server are not added";
    GameUtil::SetServerTime(0);
    Step(1, 60);
    EXPECT_NEAR(GameUtil::GetUtcSecondTimestamp(), START + DAY + 60, 1);
    engine::Clock::SetDeviceUtc(START + 90 * DAY);
    EXPECT_NEAR(GameUtil::GetUtcSecondTimestamp(), START + DAY + 60, 1) << "the device's clock changes nothing";
}

// For an evening the device's date was far in the future. When it is right again, nothing may wait for that date.
TEST_F(ClockTest, AClockThatWasAheadStopsNothing) {
    const int task = Tb::Inst().TaskTb.Get(TaskType::SevenDay, 1).front()->Id;
    auto update = [&] {
        ArchiveUtil::Task().UpdateTasks();
        return ArchiveUtil::Task().allTasks.Find(task)->curState;
    };
    ArchiveUtil::UpdateActivityUnlock("RookieTask", ArchiveUtil::NOW);
    ASSERT_NE(update(), TaskState::Closed);
    SetTime(START + 200 * DAY);
    ArchiveUtil::ActivitySignin();
    ArchiveUtil::Signin(1, false);
    ArchiveUtil::UpdateActivityUnlock("DailyTask", ArchiveUtil::NOW);
    const auto* offer = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::DaliyShop5);
    int left = offer->ArchiveData().limit;
    offer->UpdateArchiveAfterBuy();
    EXPECT_EQ(update(), TaskState::Closed) << "its week is over";
    ArchiveUtil::SaveLocally(true);

    Restart();
    SetTime(START + DAY);
    EXPECT_NE(update(), TaskState::Closed) << "it is not";
    EXPECT_TRUE(ArchiveUtil::CheckActivityUnlock("DailyTask"));
    SetTime(START + 2 * DAY);
    EXPECT_TRUE(ArchiveUtil::CanActivitySignin());
    EXPECT_TRUE(ArchiveUtil::CanSignin().canNormalSignin);
    EXPECT_EQ(Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::DaliyShop5)->ArchiveData().limit, left);
}

TEST_F(ClockTest, WhatWasClaimedAheadOfTimePaysOnce) {
    const int task = Tb::Inst().TaskTb.Get(TaskType::SevenDay, 3).front()->Id;
    ArchiveUtil::UpdateActivityUnlock("RookieTask", ArchiveUtil::NOW);
    ArchiveUtil::Task().UpdateTasks();
    TaskData& data = *ArchiveUtil::Task().allTasks.Find(task);
    for (int day : {3, 200, 1, 4}) {
        SetTime(START + day * DAY);
        if (day == 3) data.curState = TaskState::Complete;
        ArchiveUtil::Task().UpdateTasks();
        EXPECT_EQ(data.curState, TaskState::Complete) << day;
    }
}

TEST_F(ClockTest, AFlatBatteryKnowsNoDate) {
    GameUtil::SetServerTime(3600);
    EXPECT_NEAR(GameUtil::GetUtcSecondTimestamp(), START, 1);
    Restart();
    engine::Clock::SetDeviceUtc(3600);  // the device believes that it is 1970, and no server tells it the date
    ArchiveUtil::UpdateActivityUnlock("RookieTask", ArchiveUtil::NOW);
    SetTime(START);
    EXPECT_EQ(ArchiveUtil::RookieTaskUnlockDay(), 1) << "his first week lies before him";
}

TEST_F(ClockTest, AllLayoutsOfAnUtcDayShareASeed) {
    constexpr int NEW_YEAR = 1798761600;  // 1 January 2027, 00:00
    SetTime(NEW_YEAR - DAY);
    int seed = GameUtil::DailySeed();
    SetTime(NEW_YEAR - 1);
    EXPECT_EQ(GameUtil::UtcNextDay(), NEW_YEAR);
    EXPECT_EQ(GameUtil::DailySeed(), seed);
    SetTime(NEW_YEAR);
    EXPECT_NE(GameUtil::DailySeed(), seed);
}

TEST_F(ClockTest, SummerTimeTakesNobodysSunday) {
    constexpr int MIDNIGHT = 1774738800;  // 29 March 2026, 00:00 in Berlin. At 02:00 summer time begins
    engine::Clock::SetZoneOffset(3600);
    engine::Clock::SetSummerTime(MIDNIGHT + 2 * 3600);
    SetTime(MIDNIGHT + 9 * 3600);
    EXPECT_TRUE(GameUtil::CheckNewDay(MIDNIGHT - 120));
    EXPECT_FALSE(GameUtil::CheckNewDay(MIDNIGHT + 120));
}

TEST_F(ClockTest, DaysWeeksAndMonths) {
    int noon = START + 4 * 3600;  // Monday, 5 January
    struct {
        int then, now;
        bool day, week, month;
    } cases[] = {
        {noon, noon + 3600, false, false, false},
        {noon, noon + DAY, true, false, false},
        {noon, noon + 6 * DAY, true, false, false},
        {noon, noon + 7 * DAY, true, true, false},
        {noon + 26 * DAY, noon + 27 * DAY, true, true, true},    // 31 January, 1 February
        {noon + 27 * DAY, noon + 26 * DAY, false, false, false},  // `then` lies after `now`
    };
    for (const auto& entry : cases) {
        SetTime(entry.now);
        EXPECT_EQ(GameUtil::CheckNewDay(entry.then), entry.day) << entry.now;
        EXPECT_EQ(GameUtil::CheckNewWeek(entry.then), entry.week) << entry.now;
        EXPECT_EQ(GameUtil::CheckNewMonth(entry.then), entry.month) << entry.now;
    }
}

}  // namespace
