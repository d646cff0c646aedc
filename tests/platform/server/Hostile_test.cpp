// A server that answers nonsense, or not at all, costs the player nothing.

#include <gtest/gtest.h>

#include <map>
#include <string>
#include <vector>

#include "archive/ArchiveUtil.h"
#include "archive/SaveUtil.h"
#include "engine/system/Files.h"
#include "platform/PlatformTest.h"

using namespace Vantorel;

namespace {

struct HostileServer : test::PlatformTest {
    /// Returns all files of the data folder with their texts. Leaves out the preferences, because each login may change them.
    static std::map<std::string, std::string> Files() {
        std::map<std::string, std::string> files;
        for (const std::string& name : engine::ListFiles(engine::FileRoot::Data, "", true))
            if (name != "preferences.json") files[name] = engine::ReadFile(engine::FileRoot::Data, name).value_or("");
        return files;
    }
};

TEST_F(HostileServer, ChangesNothingOnTheDisk) {
    ArchiveUtil::SetCoinNumber(77);
    ASSERT_TRUE(engine::WriteSafely("gamedata", "a battle"));
    PlayerData theirs;
    theirs.sync_timestamp = START;
    theirs.CoinNumber = 1;
    engine::Json half = theirs.ToJson();
    half["result"] = 1;
    half.erase("TaskData");
    engine::Json never = theirs.ToJson();
    never["result"] = 1;
    never["sync_timestamp"] = 0;
    engine::Json broken = theirs.ToJson();
    broken["result"] = 1;
    broken["Items"] = "a:b";

    SaveUtil::SetString(SaveConst::keyLastPid, "another");  // so that the game would take over a valid record without asking the player
    std::map<std::string, std::string> before = Files();
    ExpectLog("");
    const std::vector<std::string> ODD = {"",
                                          "null",
                                          "[]",
                                          "{}",
                                          "0",
                                          R"("")",
                                          "true",
                                          R"({"result":1})",
                                          R"({"result":"1"})",
                                          R"({"result":null})",
                                          R"({"result":0})",
                                          R"({"result":1,"payment_list":7})",
                                          R"({"result":1,"payment_list":{"1":null}})",
                                          R"({"result":1,"payment_list":{"1":{"order_type":2}}})",
                                          "<html>welcome</html>",
                                          "\xFF\xFE",
                                          std::string(100'000, '['),
                                          std::string(100'000, '{'),
                                          engine::JsonText(half),
                                          engine::JsonText(never),
                                          engine::JsonText(broken)};
    for (const std::string& odd : ODD) {
        for (const char* path :
             {"login_by_account", "query_account_data", "query_server_time", "query_not_shipped_payment", "log_common", "update_account_data"}) {
            for (auto& [known, answer] : answers) answer = known == "login_by_account" ? ACCOUNT : R"({"result":2})";
            answers[path] = odd;
            Say("OnLoginDone", 0, "");
            Run(2);
            ASSERT_TRUE(Files() == before) << path << ": " << odd.substr(0, 80);
        }
    }
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 77);

    engine::Json good = theirs.ToJson();
    good["result"] = 1;
    answers["query_account_data"] = engine::JsonText(good);
    Say("OnLoginDone", 0, "");
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 1);
}

}  // namespace
