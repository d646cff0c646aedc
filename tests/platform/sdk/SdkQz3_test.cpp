// The calls to the publisher's kits: their methods, arguments and results.

#include <gmock/gmock.h>

#include <memory>

#include "platform/crash/CrashHandlerAndroid.h"
#include "platform/crash/CrashHandlerWindows.h"
#include "platform/push/BeacoraAndroid.h"
#include "platform/sdk/SdkQz3Android.h"
#include "support/archive/JavaRecorder.h"
#include "support/engine/EngineTest.h"

using namespace Vantorel;
using test::JavaRecorder;
using testing::ElementsAre;

namespace {

struct KitTest : test::EngineTest {
    std::vector<std::string> calls;

    std::shared_ptr<JavaRecorder> Provide(const char* javaClass) {
        auto recorder = std::make_shared<JavaRecorder>(calls);
        engine::ProvideJavaClass(javaClass, recorder);
        return recorder;
    }
    std::vector<std::string> Taken() { return std::exchange(calls, {}); }
};

}  // namespace

// CALLS expects that the operation calls the kit's method of the same name. ASKS also expects that it returns the method's result.
#define CALLS(operation, ...)   \
    sdk.operation(__VA_ARGS__); \
    EXPECT_THAT(Taken(), ElementsAre(JavaRecorder::Call(#operation __VA_OPT__(, ) __VA_ARGS__)))
#define ASKS(operation, answer, ...)                   \
    kit->results[#operation] = engine::ToJava(answer); \
    EXPECT_EQ(sdk.operation(__VA_ARGS__), answer);     \
    EXPECT_THAT(Taken(), ElementsAre(JavaRecorder::Call(#operation __VA_OPT__(, ) __VA_ARGS__)))

TEST_F(KitTest, TheSdkHearsEveryOperationUnderItsName) {
    auto sdkClass = Provide(SdkQz3Android::SDK_JAVA_CLASS);
    auto kit = std::make_shared<JavaRecorder>(calls);
    sdkClass->results["getInst"] = kit;
    SdkQz3Android android;
    SdkQz3& sdk = android;
    sdk.kqLogin();
    sdk.kqLogin();
    EXPECT_THAT(Taken(), ElementsAre("getInst()", "kqLogin()", "kqLogin()"));

    // clang-format off
    CALLS(setDebugMode, true); CALLS(kqLogin); CALLS(kqLogout); CALLS(exit); CALLS(kqSetFloatBtnVisible, true); CALLS(kqOpenManager);
    CALLS(kqOpenPauseView); CALLS(kqOpenExitView); CALLS(setPropStr, "a", "b"); CALLS(setPropInt, "a", 7); CALLS(resetCommonProp);
    CALLS(kqUpLoadUserInfo); CALLS(setUserInfo, "a", "b"); CALLS(kqAntiAddiction, "a"); CALLS(kqDoSdkRealNameRegister); CALLS(kqGuestBind);
    CALLS(kqApplyFriend, "a"); CALLS(kqQueryFriendList); CALLS(kqQueryAvailablesInvitees); CALLS(kqQueryMyAccount);
    CALLS(kqUpdateRank, "a", 1.5); CALLS(kqGameLoginSuccess); CALLS(handleOnPause); CALLS(handleOnResume); CALLS(kqShowWeb, "a");
    CALLS(kqCollectEvent, "a"); CALLS(kqGetAnnouncementInfo); CALLS(kqExtendFunc, "a"); CALLS(kqGetNotice, true);
    CALLS(kqvGenericFunctionCall, "a"); CALLS(kqRecStopService); CALLS(kqShowFAQs); CALLS(kqShowConversation);
    CALLS(kqSetUserIdentifier, "a"); CALLS(kqPresentQRCodeScanner, "a", 7); CALLS(kqPresentQRCodeScanner); CALLS(kqCallbackFail, "a");
    CALLS(kqUpdateEvent, "a", 7); CALLS(kqUpdateAchievement, "a", 7); CALLS(kqDisplayLeaderboard, "a"); CALLS(kqOpenNearby);
    CALLS(kqDisplayAchievement); CALLS(kqCallbackSuccess, "a"); CALLS(kqOpenWebView, "a"); CALLS(kqShowCompactView, true);
    CALLS(kqTrackCustomEvent, "a", "b"); CALLS(kqSwitchAccount); CALLS(kqMoreGame); CALLS(kqRecStartService); CALLS(kqFlushCustomEvents);
    CALLS(kqSendProfile, "a", true); CALLS(kqVerifyMobile, 7); CALLS(kqQueryFriendListInGame); CALLS(kqCloseFlash);
    CALLS(kqUpdateApi, "a", "b");

    ASKS(getPropStr, "answer", "a"); ASKS(getPropInt, 3, "a", 7); ASKS(hasFeature, true, "a"); ASKS(hasLogin, true);
    ASKS(getChannel, "answer"); ASKS(getPlatform, "answer"); ASKS(getAppChannel, "answer"); ASKS(getUdid, "answer");
    ASKS(getSDKVersion, "answer", "a"); ASKS(getUserInfo, "answer", "a"); ASKS(getSubChannel, "answer");
    ASKS(getSubChannelByPid, "answer", "a"); ASKS(getAuthType, 3); ASKS(getChannelByImsi, "answer"); ASKS(getAuthTypeName, "answer");
    ASKS(getRecTypeByImsi, "answer"); ASKS(isRecRecording, true); ASKS(getChannelByImsiEx, "answer"); ASKS(QLMX, 3, "a");
    ASKS(kqGetChannelID, "answer"); ASKS(getRecWindowState, 3); ASKS(isRecRecordMic, true); ASKS(getRecPerformance, 3);
    ASKS(kqHasPlatform, true, "a"); ASKS(isBinded, true, "a");
    // clang-format on

    Provide(SdkQz3Android::SDK_INIT_CLASS);
    Provide(SdkQz3Android::SDK_NATIVE_PUSH_CLASS);
    sdk.init(), sdk.setCallbackModule("a"), sdk.initDL(), sdk.extendFuncDL("{}");
    EXPECT_THAT(Taken(), ElementsAre("init()", "setCallbackModule(a)", "initDL()", "extendFuncDL({})"));
    sdk.removeLocalPush("a"), sdk.removeAllLocalPush(), sdk.createLocalPushAfterTime("a", "b", "c", 7);
    EXPECT_THAT(Taken(), ElementsAre("removeAlarm(a)", "removeAllAlarms()", "createLocalPushAfterTime(a, b, c, 7)"));
    sdk.kqPushGameVoice("voice", 5, 44100, 16, 1);
    EXPECT_THAT(Taken(), ElementsAre(R"(kqExtendFunc({"methodId":"pushGameVoiceData","size":5}, data))"));
    sdk.kqQueryRank({"QUERY_RANK_TYPE_SCORE", "QUERY_RANK_SCOPE_ALL"});
    EXPECT_THAT(Taken(), ElementsAre(R"(kqQueryRank({"queryRankType":"QUERY_RANK_TYPE_SCORE","queryRankScope":"QUERY_RANK_SCOPE_ALL"}))"));
    sdk.kqShare({.shareScope = "SCOPE_CIRCLE", .type = "TYPE_LINK", .toUserList = {"x", "y"}, .shareChannel = 102});
    EXPECT_THAT(Taken(), ElementsAre(R"(kqShare({"toUser":"","title":"","desc":"","image":"","text":"","link":"","videoUrl":"",)"
                                     R"("toUserList":"[\"x\",\"y\"]","scope":"SCOPE_CIRCLE","type":"TYPE_LINK","shareChannel":102,)"
                                     R"("qz3shareThumb":"","qz3ShareBitmap":""}))"));

    sdk.kqOpenFeedback(), sdk.kqCreateQRCode("a", 1, 2, "b"), sdk.setSdk("a"), sdk.kqRunLoop(1);
    EXPECT_FALSE(sdk.kqHasNotification());
    EXPECT_THAT(Taken(), ElementsAre()) << "the kit has none of these";
    android.kqOpenFeedback(), android.kqCreateQRCode("a", 1, 2, "b");
    EXPECT_THAT(Taken(), ElementsAre("kqOpenFeedback()", "kqCreateQRCode(a, 1, 2, b)"));
}

TEST_F(KitTest, AccountsAreReadFromNumbersAndTexts) {
    auto json = engine::ParseJson(R"([{"accountId": 12, "idType": "a", "nickname": "Mira", "icon": "", "inGame": "True", "rankScore": "1.5",
                                       "rank": 5000000000, "remark": "my sister"}])",
                                  "test");
    auto accounts = AccountInfo::ListFromJsonData(json);
    EXPECT_EQ(engine::JsonText(accounts.at(0).toJsonData()),
              R"({"accountId":"12","idType":"a","nickname":"Mira","icon":"","inGame":true,"rankScore":1.5,"rank":5000000000})");
}

TEST_F(KitTest, CrashReportsCarryTheirFiles) {
    auto kitClass = Provide(CrashHandlerAndroid::KIT_CLASS);
    auto kit = std::make_shared<JavaRecorder>(calls), list = std::make_shared<JavaRecorder>(calls);
    kitClass->results["sharedKit"] = kit;
    kit->results["initWithFile"] = kit;
    Provide(CrashHandlerAndroid::LIST_CLASS)->results["new"] = list;
    CrashHandlerAndroid android;
    android.init(), android.SetParam("branch", "x"), android.SetParam("url", "y"), android.SetParam("uid", "z"), android.StartSnagward();
    EXPECT_THAT(Taken(), ElementsAre("sharedKit()", "init(object)", "setBranch(x)", "setUrl(y)", "setParam(uid, z)", "startSnagward()"));
    android.PostFile({"main", "", "text"}, {{"minor", "/path", ""}}, "OTHER");
    EXPECT_THAT(Taken(), ElementsAre("initWithFile(main, text, , null)", "new()", "initWithFile(minor, , /path, null)", "add(object)",
                                     "postFile(object, object, OTHER)"));
    android.PostFile({"main", "", "text"}, {}, "OTHER");
    EXPECT_THAT(Taken(), ElementsAre("initWithFile(main, text, , null)", "new()", "postFile(object, object, OTHER)"));

    auto library = Provide(CrashHandlerWindows::LIBRARY);
    library->results["initWithFile"] = kit;
    CrashHandlerWindows windows;
    windows.SetParam("branch", "x"), windows.SetParam("url", "y"), windows.SetParam("appkey", "z"), windows.SetDebugMode(true);
    EXPECT_THAT(Taken(), ElementsAre("setBranch(x)", "setUrl(y)", "setParam(appkey, z)", "setDebugMode(true)"));
    windows.PostFile({"main", "", "text"}, {{"minor", "/path", ""}}, "OTHER");
    EXPECT_THAT(Taken(), ElementsAre("initWithFile(main, text, )", "initWithFile(minor, , /path)", "postFileEx(object, 1 objects, 1, OTHER)"));
    EXPECT_FALSE(windows.isLastTimeAnr());
    EXPECT_THAT(Taken(), ElementsAre());
}

TEST_F(KitTest, AlarmsAndMessagesReachThePushService) {
    Provide(BeacoraAndroid::BEACORA_JAVA_CLASS)->results["getToken"] = std::string("token");
    Provide(BeacoraAndroid::NATIVE_PUSH_JAVA_CLASS)->results["startAlarm"] = true;
    BeacoraAndroid push;
    push.init("product", "key"), push.unbindAccount("me"), push.setCoreDomain("a"), push.setMinorDomain("b");
    push.reportClickNotification("a", "b", "c"), push.setSupportForegroundMode(true),
        push.createPushChannel("a", "b", "c", "d", true, false, true, "e");
    EXPECT_EQ(push.getToken(), "token");
    EXPECT_EQ(push.getPackageName(), "com.keldrune.vantorel");
    EXPECT_THAT(Taken(), ElementsAre("init(object)", "bindAccount(me, true, false)", "setVylPushAddr(a)", "setSdkgate(b)",
                                     "reportClickNotification(object, a, b, c)", "setForceShowMsgOnFront(true)",
                                     "createPushChannel(a, b, c, d, true, false, true, e)", "getToken()"));
    push.newAlarm("id", "title", "text", ""), push.setAlarmTime("id", 16, 43, 30, "UTC"), push.setOnceUnixtime("id", 5);
    EXPECT_TRUE(push.startAlarm("id"));
    EXPECT_FALSE(push.setDayRepeat());
    EXPECT_THAT(Taken(),
                ElementsAre("newAlarm(id, title, text, )", "setAlarmTime(id, 16, 43, 30, UTC)", "setOnceUnixtime(id, 5L)", "startAlarm(id)"));
}
