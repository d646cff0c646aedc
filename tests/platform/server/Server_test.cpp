// The server program: what it answers to requests that the tests write by hand.

#include <fmt/core.h>
#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "archive/PlayerData.h"
#include "engine/base/PackedText.h"
#include "support/archive/LocalServer.h"

namespace {

using test::COMMON, test::FILES, test::GRANTS, test::RANK;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

struct ServerTest : testing::Test {
    test::LocalServer server;
};

TEST_F(ServerTest, RecordsOutliveAKilledServer) {
    EXPECT_THAT(server.Post(COMMON, "login_by_account", R"({"account": "tovik"})"), HasSubstr(R"("result":0,"aid":1,"account_id":"tovik")"));
    EXPECT_THAT(server.Post(COMMON, "login_by_account", R"({"account": "moth"})"), HasSubstr(R"("aid":2)"));
    EXPECT_THAT(server.Post(COMMON, "query_account_data", R"({"aid": "1"})"), EndsWith(R"({"result": 0, "no_record": true})"));

    std::string record = R"({"aid": "1", "CoinNumber": 1.50, "note": "a \"}\" b'); DROP TABLE records"})";
    EXPECT_THAT(server.Post(COMMON, "update_account_data", record), EndsWith(R"({"result":1})"));
    server.Kill();
    server.Start();
    EXPECT_THAT(server.Post(COMMON, "query_account_data", R"({"aid": "1"})"), EndsWith(record.substr(0, record.size() - 1) + R"(, "result": 1})"))
        << "to the letter";
    EXPECT_THAT(server.Post(COMMON, "query_account_data", R"({"aid": "2"})"), HasSubstr("no_record")) << "another account's";
    EXPECT_THAT(server.Post(COMMON, "login_by_account", R"({"account": "tovik"})"), HasSubstr(R"("aid":1)"));

    for (const char* stranger : {"-1", "7"}) {
        std::string body = fmt::format(R"({{"aid": "{}"}})", stranger);
        EXPECT_THAT(server.Post(COMMON, "update_account_data", body), EndsWith(R"({"result":0})"));
        EXPECT_THAT(server.Post(COMMON, "query_account_data", body), EndsWith(R"({"result":0})")) << "not known is not \"no record\"";
    }
}

TEST_F(ServerTest, IsNoDoorIntoTheMachine) {
    std::string program = std::filesystem::canonical("/proc/self/exe").parent_path() / "server";
    for (const char* address : {"0.0.0.0", "192.0.2.1", "::", "localhost.invalid"})
        EXPECT_EQ(WEXITSTATUS(std::system(fmt::format("timeout 5 '{}' --address {} 2>/dev/null", program, address).c_str())), 2) << address;

    EXPECT_THAT(server.Post(COMMON, "login_by_account", R"({"account": "web page"})", "text/plain"), StartsWith("HTTP/1.1 415"));
    for (auto [host, status] : {std::pair("page.invalid:52000", 403), {"127.0.0.1.invalid", 403}, {"localhost:52000", 200}, {"[::1]:52000", 200}}) {
        std::string request = fmt::format("POST /query_server_time HTTP/1.1\r\nHost: {}\r\nContent-Type: application/json\r\n", host);
        EXPECT_THAT(server.Talk(COMMON, request + "Content-Length: 2\r\n\r\n{}"), StartsWith(fmt::format("HTTP/1.1 {}", status))) << host;
    }
    EXPECT_THAT(server.Talk(COMMON, "POST /login_by_account HTTP/1.1\r\nContent-Length: 20000000\r\n\r\n"), StartsWith("HTTP/1.1 413"));
    EXPECT_THAT(server.Post(RANK, "login_by_account", "{}"), StartsWith("HTTP/1.1 404")) << "another service's port";
    EXPECT_THAT(server.Post(COMMON, "query_server_time", std::string(100'000, '[')), StartsWith("HTTP/1.1 400"));

    server.Offer("levels/plan.json", "0123456789");
    auto get = [&](std::string_view path, std::string_view more = "") {
        return server.Talk(FILES, fmt::format("GET /{} HTTP/1.1\r\n{}\r\n", path, more));
    };
    EXPECT_THAT(get("levels/plan.json"), EndsWith("\r\n\r\n0123456789"));
    EXPECT_THAT(get("levels/plan.json", "Range: bytes=7-\r\n"),
                testing::AllOf(StartsWith("HTTP/1.1 206"), HasSubstr("bytes 7-9/10"), EndsWith("\r\n\r\n789")));
    EXPECT_THAT(get("levels/plan.json", "Range: bytes=10-\r\n"), StartsWith("HTTP/1.1 416"));
    for (const char* path : {"../server.db", "%2e%2e/server.db", "/etc/hostname", "levels/..%2f..%2fserver.db"})
        EXPECT_THAT(get(path), StartsWith("HTTP/1.1 40")) << path;

    static_cast<void>(get("%1b[2J%0aforged"));
    EXPECT_THAT(server.Lines(), testing::AllOf(HasSubstr(R"(\x1b[2J\x0aforged)"), Not(HasSubstr("\x1b"))));
}

TEST_F(ServerTest, GrantsArriveOnce) {
    static_cast<void>(server.Post(COMMON, "login_by_account", R"({"account": "tovik"})"));
    EXPECT_THAT(server.Post(GRANTS, "add_payment", R"({"aid": "1", "reward_goodscount": 3, "reward_goodsid": "normal"})"),
                EndsWith(R"({"result":1})"));
    auto ask = [&] { return server.Post(GRANTS, "query_not_shipped_payment", R"({"aid": "1"})"); };
    server.Order(R"({"path": "query_not_shipped_payment", "bodyCut": 20})");
    EXPECT_THAT(ask(), Not(EndsWith("}"))) << "cut on the way";
    EXPECT_THAT(ask(), EndsWith(R"("payment_list":{"1":{"order_type":2,"reward_goodscount":3,"reward_goodsid":"normal"}}})")) << "so it comes again";
    EXPECT_THAT(ask(), EndsWith(R"("payment_list":{}})"));

    auto pay = [&](std::string mark) {
        std::string body = fmt::format(R"({{"aid": "1", "order": "{}", "reward_goodscount": 3, "reward_goodsid": "{}"}})", mark, mark);
        EXPECT_THAT(server.Post(GRANTS, "add_payment", body), EndsWith(R"({"result":1})"));
    };
    for (const char* order : {"a", "a", "b"}) pay(order);
    EXPECT_THAT(ask(), EndsWith(R"("payment_list":{"2":{"order_type":2,"reward_goodscount":3,"reward_goodsid":"a"},)"
                                R"("4":{"order_type":2,"reward_goodscount":3,"reward_goodsid":"b"}}})"));
    pay("a");
    EXPECT_THAT(ask(), EndsWith(R"("payment_list":{}})")) << "told again after it was paid";

    pay("c");
    auto tell = [&](std::string_view delivered) {
        return server.Post(GRANTS, "query_not_shipped_payment", fmt::format(R"({{"aid": "1", "delivered": [{}]}})", delivered));
    };
    for (int time = 0; time < 2; ++time)
        EXPECT_THAT(tell(""), HasSubstr(R"("6":{"order_type":2,"reward_goodscount":3,"reward_goodsid":"c"})")) << "until the game names it";
    EXPECT_THAT(tell(R"("6")"), EndsWith(R"("payment_list":{}})"));
}

TEST_F(ServerTest, ADatabaseOfAnOlderServerGoesOn) {
    constexpr const char* OLDER =  // a packed database: its orders have no column `mark`, and one of them is not delivered
        "H4sIAAAAAAACA+2WS0vDQBCAZ5IaW0U8eAgFC3NssfjAs2DUVYppWmsC9lRis2qwTTQP9ap/zr/iXVBP4iZtFL3owYPYfGw2M7PZ3dmd3TCHB7ob"
        "cTrxg6Ed0TpIgAibRABQEI8CH8hjWwbC9xRguY9TiSSlugI5f4q5JJD4BKLkTAxFlEGN/Cv3fCaN/zOIkjNBB0BWS2n8k/sv4QPgo6hy/i0lSS6X"
        "/MDhQTiLcqVk9/t+7EXh6P//KOKf79GEMIsKzONCcU32B84cvogkrQfYxnt4FcLvcrtYmFbLZbxbiOzjAR8dwFE9td1hmsnI1LZ0RiMbVb14eMwD"
        "ahgm22MdancaTa3TpX3WJc0yWw1D9Goyw6yT7TpksiMhBfzaDpysT52GPAztUz5udcPDM/figr9/QDtsV7N0k1ZrbVlRl5awmzoXXg5EKtwL+WXM"
        "vf5XtfDJ3S+NVc8e8rrQajFOq5UK3m6kQ2a3LHtLnwbJrFRN1vKDJSezpKsiy2gcWIyMlkmGpeu1FUlRtysIrufwm7Fzdhz5qd7LJuqtZVKSyxeT"
        "AL0BP64DjQAMAAA=";
    server.Kill();
    std::ofstream(server.Folder() + "/server.db", std::ios::binary) << engine::Unpack(OLDER, "server.db");
    server.Start();
    EXPECT_THAT(server.Post(GRANTS, "add_payment", R"({"aid": "1", "order": "a", "reward_goodscount": 3, "reward_goodsid": "new"})"),
                EndsWith(R"({"result":1})"));
    EXPECT_THAT(server.Post(GRANTS, "query_not_shipped_payment", R"({"aid": "1"})"), testing::AllOf(HasSubstr(R"("old")"), HasSubstr(R"("new")")));
}

TEST_F(ServerTest, TheBestScoreOfTheDayCounts) {
    auto send = [&](std::string aid, int score, int area, int64_t wrong = 0) {
        int64_t hash = Vantorel::HashText(aid + std::to_string(score) + "5") + wrong;
        return server.Post(RANK, "update_rank",
                           fmt::format(R"({{"aid": "{}", "username": "P{}", "levelType": 301, "score": {}, "time": 5, "area": {}, "hash": {}}})", aid,
                                       aid, score, area, hash));
    };
    static_cast<void>(send("1", 20, 0));
    static_cast<void>(send("2", 30, 0));
    static_cast<void>(send("1", 30, 0));
    static_cast<void>(send("1", 10, 0));
    static_cast<void>(send("3", 90, 1));
    EXPECT_THAT(send("2", 99, 0, 1), EndsWith(R"({"result":0})")) << "a hash that does not fit";
    EXPECT_THAT(server.Post(RANK, "query_rank", R"({"aid": "1", "levelType": 301, "area": 0, "maxRank": 10})"),
                EndsWith(R"("content":[["2","P2",30],["1","P1",30]]})"))
        << "of equal ones the earlier first";
}

}  // namespace
