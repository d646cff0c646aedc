#include "archive/GameUtil.h"

#include "engine/scene/Time.h"
#include "support/game/GameTest.h"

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

TEST_F(ClockTest, DaysWeeksAndMonths) {
    int noon = START + 4 * 3600;  // Monday, 5 January
    struct {
        int then, now;
        bool day, week, month;
    } cases[] = {
        {noon, noon + 3600, false, false, false},     {noon, noon + DAY, true, false, false},
        {noon, noon + 6 * DAY, true, false, false},   {noon, noon + 7 * DAY, true, true, false},
        {noon + 26 * DAY, noon + 27 * DAY, true, true, true},    // 31 January, 1 February
        {noon + 27 * DAY, noon + 26 * DAY, false, false, false},  // a stamp ahead of the clock
    };
    for (const auto& entry : cases) {
        SetTime(entry.now);
        EXPECT_EQ(GameUtil::CheckNewDay(entry.then), entry.day) << entry.now;
        EXPECT_EQ(GameUtil::CheckNewWeek(entry.then), entry.week) << entry.now;
        EXPECT_EQ(GameUtil::CheckNewMonth(entry.then), entry.month) << entry.now;
    }
}

}  // namespace
