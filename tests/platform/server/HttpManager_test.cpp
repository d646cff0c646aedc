// Requests to the game's server: for the time, for orders (rewards of adverts), and for rankings.

#include "platform/server/HttpManager.h"

#include <gmock/gmock.h>

#include <set>

#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "engine/scene/Time.h"
#include "platform/PlatformTest.h"
#include "platform/server/RankUtils.h"

using namespace Vantorel;
using testing::ElementsAre;

namespace {

using HttpManagerTest = test::PlatformTest;

TEST_F(HttpManagerTest, TheTimeIsAskedForUntilItComes) {
    answers.erase("query_server_time");
    ExpectLog("the server does not answer: nobody is there");
    Run(2.5f);
    answers["query_server_time"] = R"({"result":0})";
    Run(2);
    answers["query_server_time"] = R"({"result":1,"server_timestamp":1800000000})";
    Run(5);
    auto asked = SentTo("query_server_time");
    ASSERT_EQ(asked.size(), 6u);
    std::set<std::string> addresses;
    for (const Sent& one : asked) {
        EXPECT_EQ(one.body["aid"], "-1");
        addresses.insert(one.url);
    }
    EXPECT_GT(addresses.size(), 1u) << "each goes to a port of its own";
    EXPECT_NEAR(GameUtil::GetUtcSecondTimestamp(), 1800000005, 1);
}

TEST_F(HttpManagerTest, OrdersArePaidIntoTheRecordThatCounts) {
    const std::string record = std::exchange(answers["query_account_data"], "<html>");
    answers["query_not_shipped_payment"] = R"({"result":1,"payment_list":{"1":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"500002:3"}}})";
    auto settle = [this] {
        Run(10);
        ArchiveUtil::CheckSave();
        Run(3);
    };
    ExpectLog("Reload PlayerData Error");
    Say("OnLoginDone", 0, "");
    Run(5);
    EXPECT_TRUE(SentTo("query_not_shipped_payment").empty()) << "the account may have another one";
    answers["query_account_data"] = record;
    ArchiveUtil::MakeModify();
    settle();
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 3);

    answers["query_not_shipped_payment"] = R"({"result":1,"payment_list":{"2":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"500002:4"}}})";
    HttpManager::Instance()->PollPayment();
    ArchiveUtil::OnReturn();
    Run(5);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 3) << "an answer from before the question came up";
    settle();
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 7);
}

TEST_F(HttpManagerTest, AnOrderThatComesLateIsPaidOverAPausedBattle) {
    answers["query_not_shipped_payment"] = R"({"result":1,"payment_list":{}})";
    Say("OnLoginDone", 0, "");
    Run(5);
    engine::Time::SetScale(0);
    HttpManager::Instance()->PollPayment();
    Run(1);
    answers["query_not_shipped_payment"] = R"({"result":1,"payment_list":{"1":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"500003:15"}}})";
    const int stamina = ItemUtil::Count(ItemType::Vitality);
    Run(3);
    EXPECT_EQ(ItemUtil::Count(ItemType::Vitality), stamina + 15);
}

TEST_F(HttpManagerTest, ScoresAreSignedAndTheListIsKeptForTwoMinutes) {
    SdkMgr::inst().aid = 12;
    RankUtils::UpdateRankData(LevelType::Endless, 34, 5678);
    EXPECT_EQ(SentTo("update_rank").at(0).body["hash"], HashText("12345678"));
    EXPECT_FALSE(SentTo("update_rank")[0].body.contains("server_id"));

    answers["query_rank"] = R"({"result":1,"content":[[12,"mira",34],["7","slime","3"]]})";
    std::vector<std::string> shown;
    auto ask = [&] {
        RankUtils::QueryRankData(LevelType::Endless, [&](const std::vector<RankUtils::Row>* rows) {
            shown.clear();
            if (rows)
                for (const auto& row : *rows) shown.push_back(row.aid + row.username + row.score);
        });
        Step(3);
    };
    const std::string list = std::exchange(answers["query_rank"], "<html>");
    ExpectLog("the server does not answer");
    ask();
    EXPECT_THAT(shown, ElementsAre());
    answers["query_rank"] = list;
    sent.clear();
    ask();
    EXPECT_THAT(shown, ElementsAre("12mira34", "7slime3"));
    answers["query_rank"] = R"({"result":0})";
    Run(119);
    ask();
    EXPECT_THAT(shown, ElementsAre("12mira34", "7slime3"));
    EXPECT_EQ(SentTo("query_rank").size(), 1u);
    Run(5);
    ask();
    EXPECT_EQ(SentTo("query_rank").size(), 2u);
    EXPECT_THAT(shown, ElementsAre("12mira34", "7slime3")) << "a refusal leaves the last list";

    using enum RankUtils::Area;
    for (auto [country, area] :
         {std::pair{"JP", Asia}, {"UM", Asia}, {"US", NorthAmerica}, {"NA", SouthAmericaAndAfrica}, {"DE", Europe}, {"null", Europe}})
        EXPECT_EQ(RankUtils::AreaOf(country), area) << country;
}

}  // namespace
