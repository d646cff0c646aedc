// What the game requests from the publisher's kit and reports to it, and how it reacts to the answers.

#include "platform/sdk/SdkMgr.h"

#include <gmock/gmock.h>

#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "core/PanelPort.h"
#include "engine/base/Log.h"
#include "platform/PlatformTest.h"
#include "platform/analytics/LogManager.h"

using namespace Vantorel;
using engine::Json;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

struct SdkMgrTest : test::PlatformTest {
    SdkMgr& sdk = SdkMgr::inst();
    void LogIn() { Say("OnLoginDone", 0, ""); }
    static std::vector<std::string> Keys(const Json& object) {
        std::vector<std::string> keys;
        for (const auto& [key, value] : object.items()) keys.push_back(key);
        return keys;
    }
    /// Returns the types (`log_keyword`) of all log records that the game has sent to its server.
    std::vector<std::string> Kinds() const {
        std::vector<std::string> kinds;
        for (const Sent& record : SentTo("log_common")) kinds.push_back(record.body["log_keyword"]);
        return kinds;
    }
};

TEST_F(SdkMgrTest, TheFirstLoginIsAGuests) {
    Calls();
    sdk.login();
    EXPECT_THAT(Calls(),
                ElementsAre(StartsWith("kqTrackCustomEvent(af_login"), "setPropInt(LOGIN_TYPE, 2)", "setPropStr(AUTH_CHANNEL, guest)", "kqLogin()"));
    sdk.login();
    EXPECT_THAT(Calls(), ElementsAre(StartsWith("kqTrackCustomEvent(af_login"), "setPropInt(LOGIN_TYPE, 0)", "kqLogin()"));
}

TEST_F(SdkMgrTest, TheServerSaysWhoPlays) {
    struct Shop : PanelPort {
        Shop() { Install(this); }
        ~Shop() override { Install(nullptr); }
        std::string country;  // the country that was known when the shop was told to refresh
        void Tell(std::string_view id, PanelRequest) override {
            if (id == PanelIds::SHOP_PANEL) country = PlatformPort::Get().Country();
        }
    } shop;
    kit->results["getPropStr(ACCOUNT_JSON)"] = std::string(R"({"ip": "10.0.0.7", "account": "me"})");
    kit->results["getPropStr(SDK_REGION_INFO)"] = std::string(R"({"country": "CN"})");
    Calls();
    LogIn();
    ASSERT_EQ(SentTo("login_by_account").size(), 1u);
    const Json body = SentTo("login_by_account")[0].body;
    EXPECT_THAT(Keys(body),
                ElementsAre("ip", "account", "deviceid", "server_id", "device_model", "device_height", "device_width", "os_name", "os_ver",
                            "mac_addr", "udid", "isp", "network", "app_channel", "app_ver", "transid", "country_code", "aid", "engine_ver"));
    EXPECT_EQ(body["ip"], "10.0.0.7") << "the account's own values win";
    EXPECT_EQ(body["deviceid"], "device");
    EXPECT_EQ(sdk.aid, 12);
    EXPECT_EQ(sdk.pid, "p-12");
    EXPECT_EQ(sdk.country, "CN");
    EXPECT_EQ(shop.country, "CN") << "it may be open already";
    auto told = Calls();
    EXPECT_THAT(told, Contains("setPropStr(UIN, mira)"));
    EXPECT_THAT(told, Contains("setPropStr(LANGUAGE_CODE, ZH_CN)"));
    EXPECT_THAT(told, Contains("kqGameLoginSuccess()"));
    EXPECT_EQ(SaveUtil::GetString(SaveConst::keyLastPid), "p-12");
}

TEST_F(SdkMgrTest, WhoAgreedBeforeTheLoginIsNotAskedAgain) {
    struct Panels : PanelPort {
        Panels() { Install(this); }
        ~Panels() override { Install(nullptr); }
        int asked = 0;
        bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo>) override { return id == "PrivacyPanel" && ++asked; }
    } panels;
    LogIn();
    EXPECT_EQ(panels.asked, 1);
    EXPECT_FALSE(SaveUtil::HasAgreePrivacy());
    PlatformPort::Install(nullptr);  // so that the new SceneController does not start the services once more
    engine::MakeObject("SceneController").Add<SceneController>().agree = true;
    PlatformPort::Install(&client);
    LogIn();
    EXPECT_TRUE(SaveUtil::HasAgreePrivacy()) << "stored for the account that came";
    LogIn();
    EXPECT_EQ(panels.asked, 1);
}

TEST_F(SdkMgrTest, AnOddWordOnTheAccountChangesNothing) {
    LogIn();
    for (const char* odd : {R"({"result":1,"aid":13,"account_id":"p-13","username":"x","gatevox_login_json":""})", R"({"result":0,"aid":13})",
                            R"({"result":0,"aid":"13","account_id":"p-13","username":"x","gatevox_login_json":""})", "null", "<html>", "[]"}) {
        answers["login_by_account"] = odd;
        ExpectLog("登录失败");
        LogIn();
        EXPECT_EQ(sdk.aid, 12) << odd;
        EXPECT_EQ(sdk.pid, "p-12");
    }
    answers["login_by_account"] = "";
    ExpectLog("连接服务器失败: 设备id:device");
    LogIn();
    EXPECT_EQ(sdk.pid, "p-12");
}

TEST_F(SdkMgrTest, AServerThatWasAwayIsAskedAgain) {
    answers["login_by_account"] = "";
    ExpectLog("连接服务器失败");
    LogIn();
    Run(21);
    EXPECT_EQ(SentTo("login_by_account").size(), 3u) << "every ten seconds, and the log says it once";
    EXPECT_EQ(sdk.pid, "-1");
    answers["login_by_account"] = ACCOUNT;
    Run(10);
    EXPECT_EQ(sdk.pid, "p-12");
    Run(30);
    EXPECT_EQ(SentTo("login_by_account").size(), 4u);

    answers["login_by_account"] = "";
    ExpectLog("连接服务器失败");
    LogIn();
    kit->results["hasLogin"] = false;
    Run(30);
    EXPECT_EQ(SentTo("login_by_account").size(), 5u) << "nobody is logged in any more";
}

TEST_F(SdkMgrTest, TheNamesOfAnswersAreExact) {
    struct Panels : PanelPort {
        Panels() { Install(this); }
        ~Panels() override { Install(nullptr); }
        int refreshed = 0;
        void Tell(std::string_view id, PanelRequest) override { refreshed += id == "SetupPanel"; }
    } panels;
    Say("OnLogoutDone", 0, "");
    EXPECT_EQ(panels.refreshed, 0);
    Say("onLogoutDone", 0, "");
    EXPECT_EQ(panels.refreshed, 1);
    for (const char* broken :
         {"", "null", "[]", R"({"callbackType": "onLogoutDone", "data": ""})", R"({"callbackType": "onLogoutDone", "code": 0, "data": {}})"})
        engine::SendObjectMessage("SdkQz3CBObj", "OnSdkMsgCallback", broken);
    Step(2);
    EXPECT_EQ(panels.refreshed, 1) << "dropped";

    sdk.LoadAd(AdType::Rewarded, RewardType::Items);
    Calls();
    const Json loaded = {{"methodId", "onAdLoaded"}, {"adUnitId", ServiceSettings::Get().adUnits.At(AdType::Rewarded)}, {"orderId", 5}};
    Say("OnExtendFuncCall", 0, loaded);
    EXPECT_THAT(Calls(), ElementsAre()) << "an object is no text";
    SayExtend(loaded);
    EXPECT_THAT(Calls(), ElementsAre(HasSubstr("showAd")));
}

TEST_F(SdkMgrTest, OneAdvertAtATime) {
    const std::string unit = ServiceSettings::Get().adUnits.At(AdType::Rewarded);
    Calls();
    sdk.LoadAd(AdType::Rewarded, RewardType::Items, "500003:15");
    sdk.LoadAd(AdType::Rewarded, RewardType::Upgrade);
    EXPECT_THAT(Calls(), ElementsAre(HasSubstr("loadAd")));
    SayExtend({{"methodId", "onAdLoaded"}, {"adUnitId", "another"}, {"orderId", 1}});
    EXPECT_THAT(Calls(), ElementsAre()) << "nobody asked for that unit";
    SayExtend({{"methodId", "onAdLoaded"}, {"adUnitId", unit}, {"orderId", "o-1"}});
    EXPECT_THAT(Calls(), ElementsAre(HasSubstr(R"("orderId":"o-1","goodsId":"500003:15","goodsCount":1})")));

    sdk.LoadAd(AdType::Rewarded, RewardType::Upgrade);
    SayExtend({{"methodId", "onAdFailedToLoad"}});
    sdk.LoadAd(AdType::Rewarded, RewardType::Revive);
    Calls();
    SayExtend({{"methodId", "onAdLoaded"}, {"adUnitId", unit}, {"orderId", 2}});
    EXPECT_THAT(Calls(), ElementsAre(HasSubstr(R"("goodsCount":4)")));
}

TEST_F(SdkMgrTest, GrantsComeOnceAndEndTheQuestions) {
    answers["query_not_shipped_payment"] = R"({"result":1,"payment_list":{}})";
    LogIn();
    int before = ItemUtil::Count(ItemType::Diamond);
    for (const char* count : {R"(1)", R"("1")"})  // the kit sends this value as a number or as a text
        SayExtend({{"methodId", "onAdRewarded"}, {"goodsCnt", engine::ParseJson(count, "count")}});
    Run(5);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), before);
    answers["query_not_shipped_payment"] =
        R"({"result":1,"payment_list":{"1":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"500002:3"},"2":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"500002:4"}}})";
    Run(2);
    answers["query_not_shipped_payment"] = R"({"result":1,"payment_list":{}})";
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), before + 7);
    size_t questions = SentTo("query_not_shipped_payment").size();
    Run(10);
    EXPECT_EQ(SentTo("query_not_shipped_payment").size(), questions);
    EXPECT_EQ(ArchiveUtil::Record().Query("AdEnd_Items").Query(RecTime::Global, RecVal::Sum), 2);
}

TEST_F(SdkMgrTest, OneRecordTwoReceivers) {
    LogIn();
    Calls();
    sent.clear();
    ArchiveUtil::AddVitality(3);
    Step(2);
    ASSERT_EQ(SentTo("log_common").size(), 1u);
    EXPECT_THAT(Keys(SentTo("log_common")[0].body),
                ElementsAre("change_count", "vitality", "reason", "log_keyword", "aid", "username", "server_id", "device_model", "deviceid"));
    auto told = Calls();
    ASSERT_EQ(told.size(), 1u);
    EXPECT_THAT(Keys(engine::ParseJson(told[0].substr(5, told[0].size() - 6), "record")),
                ElementsAre("change_count", "vitality", "reason", "log_keyword", "aid", "username", "server_id", "device_model", "deviceid",
                            "project", "source", "region", "app_ver", "engine_ver", "udid"));
    kit->results["QLMX"] = int32_t{7};
    ExpectLog("qlmx code: 7");
    sdk.loadLog();
}

TEST_F(SdkMgrTest, PurchasesAreToldInOrder) {
    ItemUtil::Get(ItemType::Diamond, 100);
    bool free = false;
    ASSERT_TRUE(ShopManager::CheckBuyItem(*Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEgg), free));
    Step(2);
    EXPECT_THAT(Kinds(), ElementsAre("SubItemList", "DiamondUse", "AddItemList", "AddItemList", "MallBuyTokenItem"));
}

TEST_F(SdkMgrTest, WhoComesBackIsCountedByHours) {
    constexpr int HOUR = 3600;
    struct Case {
        int passed;
        const char* event;
    };
    SaveUtil::SetInt(SaveConst::keyFirstEnterTime, START);
    for (Case one : {Case{12 * HOUR, ""}, {12 * HOUR + 1, "ts_12h"}, {30 * HOUR, "ts_2nd"}, {72 * HOUR, "ts_3rd"}, {72 * HOUR + 1, ""}}) {
        SetTime(START + one.passed);
        Calls();
        LogManager::Instance()->LogAfLogin();
        auto told = Calls();
        if (!*one.event) EXPECT_THAT(told, ElementsAre()) << one.passed;
        else EXPECT_THAT(told, ElementsAre(StartsWith(std::string("kqTrackCustomEvent(") + one.event))) << one.passed;
    }
}

TEST_F(SdkMgrTest, EveryErrorIsReportedAndNoneOfTheReporter) {
    auto posts = [this] {
        int count = 0;
        for (const std::string& call : std::exchange(crashCalls, {})) count += call.starts_with("postFile");
        return count;
    };
    posts();
    ExpectLog("careful");
    engine::LogWarning("careful");
    EXPECT_EQ(posts(), 0);
    ExpectLog("oops");
    engine::LogError("oops");
    EXPECT_THAT(crashCalls, Contains(StartsWith("initWithFile(Engine error, oops\n")));
    EXPECT_THAT(crashCalls, Contains("initWithFile(ExtraInfo.log, SceneIndex: -1, , null)"));
    EXPECT_EQ(posts(), 1);

    crashes->results["initWithFile"] = std::string("broken");
    ExpectLog("oops again");
    engine::LogError("oops again");
    EXPECT_EQ(posts(), 1) << "what goes wrong on the way is no report of its own";
}

TEST_F(SdkMgrTest, NoSecretReachesTheLog) {
    for (const char* secret : {"ACCOUNT_JSON", "SESSION", "SDK_LOG_KEY"})
        kit->results[std::string("getPropStr(") + secret + ")"] = std::string(R"({"account":"marked"})");
    answers["login_by_account"] = R"({"result":0,"aid":12,"account_id":"p-12","username":"mira","gatevox_login_json":"marked"})";
    std::string log;
    int listener = engine::AddLogListener([&](const engine::LogLine& line) { log += line.text + "\n"; });
    LogIn();
    engine::SendObjectMessage("SdkQz3CBObj", "KQ_NOTIFICATION_LOGIN");
    Step(2);
    engine::RemoveLogListener(listener);
    EXPECT_THAT(log, HasSubstr("Session:"));
    EXPECT_THAT(log, Not(HasSubstr("marked")));
}

TEST_F(SdkMgrTest, NotificationsGoToTheGamesChannel) {
    auto& notes = *callbacks->Get<engine::NotificationManager>();
    ASSERT_EQ(notes.Channels().size(), 1u);
    sdk.CreateLocalPush(1, "Tovik", "The toys are awake", 60);
    ASSERT_EQ(notes.Pending().size(), 1u);
    EXPECT_EQ(notes.Pending()[0].group, "game_channel0");
    sdk.RemoveLocalPush(1);
    EXPECT_TRUE(notes.Pending().empty());
}

}  // namespace
