#include "battle/StatisticsManager.h"

#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

using StatisticsTest = test::GameTest;

TEST_F(StatisticsTest, TellInOrderAndNested) {
    auto& statistics = engine::MakeObject("Statistics").Add<StatisticsManager>();
    std::vector<std::string> told;
    statistics.OnLevelEnd.Add(engine::Callback<>([&] { told.push_back("level"); }));
    statistics.OnRoundEnd.Add(engine::Callback<>([&] { told.push_back("round"); }));
    statistics.OnRoundEndAfterMerge.Add(engine::Callback<>([&] { told.push_back("merged"); }));
    StatisticableEvent kill{.type = StatisticsType::Kill, .brick = BrickType::SimpleBrick};
    statistics.OnStatisticsEventEnd.Add(engine::Callback<const StatisticableEvent&>([&](const StatisticableEvent& event) {
        if (event.type == StatisticsType::Kill) statistics.TriggerStatisticsEvent({.type = StatisticsType::Damage}, 7.9f);
    }));
    statistics.TriggerStatisticsEvent(kill, 0);
    using enum StatisticsManager::QueryType;
    EXPECT_EQ(statistics.Query(kill, Round), 1);
    EXPECT_EQ(statistics.Query({.type = StatisticsType::Damage}, Round), 7);
    EXPECT_EQ(statistics.Query(kill, Level), 0);
    statistics.LevelEnd();
    EXPECT_EQ(told, (std::vector<std::string>{"level", "round", "merged"}));
    EXPECT_EQ(statistics.Query(kill, Global), 1);
    EXPECT_FALSE(StatisticsUtil::Compare(10, 0, CompareType::Mod));
    EXPECT_TRUE(StatisticsUtil::Compare(12.0f, 5.0f, CompareType::Mod, 3));
    EXPECT_FALSE(StatisticsUtil::Compare(12.0f, 5.0f, CompareType::Mod, 1));
}

}  // namespace
