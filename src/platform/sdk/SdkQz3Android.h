// The publisher's SDK on Android. Nearly every function calls the Java method with the same name. On desktops, app/publisher/LocalSdk.h stands in for
// the Java classes.
#pragma once

#include <nlohmann/json.hpp>
#include <string>

#include "engine/base/Json.h"
#include "engine/system/JavaBridge.h"
#include "platform/sdk/SdkQz3.h"

namespace Vantorel {

class SdkQz3Android : public SdkQz3 {
public:
    static constexpr const char *SDK_JAVA_CLASS = "com.keldrune.sdk.SdkQz3", *SDK_INIT_CLASS = "com.keldrune.engine.AndroidPlugin",
                                *SDK_NATIVE_PUSH_CLASS = "com.keldrune.push.NativePushManager";

    void init() override { CallClassStaticMethod(SDK_INIT_CLASS, "init"); }
    void setCallbackModule(const std::string& module) override { engine::CallJava(JavaClass(), "setCallbackModule", module); }
    void setDebugMode(bool v) override { CallSdkApi("setDebugMode", v); }
    void kqLogin() override { CallSdkApi("kqLogin"); }
    void kqLogout() override { CallSdkApi("kqLogout"); }
    void exit() override { CallSdkApi("exit"); }
    void kqSetFloatBtnVisible(bool v) override { CallSdkApi("kqSetFloatBtnVisible", v); }
    void kqOpenManager() override { CallSdkApi("kqOpenManager"); }
    void kqOpenPauseView() override { CallSdkApi("kqOpenPauseView"); }
    void kqOpenExitView() override { CallSdkApi("kqOpenExitView"); }
    std::string getPropStr(const std::string& prop) override { return CallSdkApiReturn<std::string>("getPropStr", prop); }
    void setPropStr(const std::string& prop, const std::string& val) override { CallSdkApi("setPropStr", prop, val); }
    int32_t getPropInt(const std::string& prop, int32_t defaultVal) override { return CallSdkApiReturn<int32_t>("getPropInt", prop, defaultVal); }
    void setPropInt(const std::string& prop, int32_t val) override { CallSdkApi("setPropInt", prop, val); }
    void resetCommonProp() override { CallSdkApi("resetCommonProp"); }
    bool hasFeature(const std::string& feature) override { return CallSdkApiReturn<bool>("hasFeature", feature); }
    bool hasLogin() override { return CallSdkApiReturn<bool>("hasLogin"); }
    std::string getChannel() override { return CallSdkApiReturn<std::string>("getChannel"); }
    std::string getPlatform() override { return CallSdkApiReturn<std::string>("getPlatform"); }
    std::string getAppChannel() override { return CallSdkApiReturn<std::string>("getAppChannel"); }
    std::string getUdid() override { return CallSdkApiReturn<std::string>("getUdid"); }
    std::string getSDKVersion(const std::string& channel) override { return CallSdkApiReturn<std::string>("getSDKVersion", channel); }
    void kqUpLoadUserInfo() override { CallSdkApi("kqUpLoadUserInfo"); }
    void setUserInfo(const std::string& prop, const std::string& val) override { CallSdkApi("setUserInfo", prop, val); }
    std::string getUserInfo(const std::string& prop) override { return CallSdkApiReturn<std::string>("getUserInfo", prop); }
    void kqAntiAddiction(const std::string& accessToken) override { CallSdkApi("kqAntiAddiction", accessToken); }
    void kqDoSdkRealNameRegister() override { CallSdkApi("kqDoSdkRealNameRegister"); }
    void kqGuestBind() override { CallSdkApi("kqGuestBind"); }
    void kqApplyFriend(const std::string& accountId) override { CallSdkApi("kqApplyFriend", accountId); }
    void kqQueryFriendList() override { CallSdkApi("kqQueryFriendList"); }
    void kqQueryAvailablesInvitees() override { CallSdkApi("kqQueryAvailablesInvitees"); }
    void kqQueryMyAccount() override { CallSdkApi("kqQueryMyAccount"); }
    void kqQueryRank(const QueryRankInfo& queryRank) override {
        engine::CallJava(JavaClass(), "kqQueryRank", engine::JsonText(queryRank.ToJsonData()));
    }
    void kqUpdateRank(const std::string& rankType, double score) override { CallSdkApi("kqUpdateRank", rankType, score); }
    void kqShare(const ShareInfo& shareInfo) override { engine::CallJava(JavaClass(), "kqShare", engine::JsonText(shareInfo.ToJsonData())); }
    void kqGameLoginSuccess() override { CallSdkApi("kqGameLoginSuccess"); }
    std::string getSubChannel() override { return CallSdkApiReturn<std::string>("getSubChannel"); }
    std::string getSubChannelByPid(const std::string& pid) override { return CallSdkApiReturn<std::string>("getSubChannelByPid", pid); }
    int32_t getAuthType() override { return CallSdkApiReturn<int32_t>("getAuthType"); }
    std::string getChannelByImsi() override { return CallSdkApiReturn<std::string>("getChannelByImsi"); }
    void handleOnPause() override { CallSdkApi("handleOnPause"); }
    void handleOnResume() override { CallSdkApi("handleOnResume"); }
    void kqShowWeb(const std::string& url) override { CallSdkApi("kqShowWeb", url); }
    void kqCollectEvent(const std::string& eventId) override { CallSdkApi("kqCollectEvent", eventId); }
    void kqGetAnnouncementInfo() override { CallSdkApi("kqGetAnnouncementInfo"); }
    void kqExtendFunc(const std::string& jsonStr) override { CallSdkApi("kqExtendFunc", jsonStr); }
    void kqGetNotice(bool isforce) override { CallSdkApi("kqGetNotice", isforce); }
    void kqvGenericFunctionCall(const std::string& specs) override { CallSdkApi("kqvGenericFunctionCall", specs); }
    std::string getAuthTypeName() override { return CallSdkApiReturn<std::string>("getAuthTypeName"); }
    void kqRecStopService() override { CallSdkApi("kqRecStopService"); }
    void kqShowFAQs() override { CallSdkApi("kqShowFAQs"); }
    std::string getRecTypeByImsi() override { return CallSdkApiReturn<std::string>("getRecTypeByImsi"); }
    bool isRecRecording() override { return CallSdkApiReturn<bool>("isRecRecording"); }
    void kqShowConversation() override { CallSdkApi("kqShowConversation"); }
    void kqSetUserIdentifier(const std::string& userIdentifier) override { CallSdkApi("kqSetUserIdentifier", userIdentifier); }
    std::string getChannelByImsiEx() override { return CallSdkApiReturn<std::string>("getChannelByImsiEx"); }
    void kqPresentQRCodeScanner(const std::string& extra, int32_t requestCode) override { CallSdkApi("kqPresentQRCodeScanner", extra, requestCode); }
    void kqPresentQRCodeScanner() override { CallSdkApi("kqPresentQRCodeScanner"); }
    int32_t QLMX(const std::string& strJson) override { return CallSdkApiReturn<int32_t>("QLMX", strJson); }
    void kqCallbackFail(const std::string& method) override { CallSdkApi("kqCallbackFail", method); }
    std::string kqGetChannelID() override { return CallSdkApiReturn<std::string>("kqGetChannelID"); }
    void kqUpdateEvent(const std::string& eventId, int32_t incrementAmount) override { CallSdkApi("kqUpdateEvent", eventId, incrementAmount); }
    void kqUpdateAchievement(const std::string& achievenmentId, int32_t step) override { CallSdkApi("kqUpdateAchievement", achievenmentId, step); }
    void kqDisplayLeaderboard(const std::string& leaderboardId) override { CallSdkApi("kqDisplayLeaderboard", leaderboardId); }
    void kqOpenNearby() override { CallSdkApi("kqOpenNearby"); }
    void kqDisplayAchievement() override { CallSdkApi("kqDisplayAchievement"); }
    int32_t getRecWindowState() override { return CallSdkApiReturn<int32_t>("getRecWindowState"); }
    void kqCallbackSuccess(const std::string& method) override { CallSdkApi("kqCallbackSuccess", method); }
    void kqOpenWebView(const std::string& url) override { CallSdkApi("kqOpenWebView", url); }
    void kqShowCompactView(bool isRead) override { CallSdkApi("kqShowCompactView", isRead); }
    bool isRecRecordMic() override { return CallSdkApiReturn<bool>("isRecRecordMic"); }
    void kqTrackCustomEvent(const std::string& eventName, const std::string& json) override { CallSdkApi("kqTrackCustomEvent", eventName, json); }
    void kqSwitchAccount() override { CallSdkApi("kqSwitchAccount"); }
    void kqMoreGame() override { CallSdkApi("kqMoreGame"); }
    int32_t getRecPerformance() override { return CallSdkApiReturn<int32_t>("getRecPerformance"); }
    void kqRecStartService() override { CallSdkApi("kqRecStartService"); }
    void kqFlushCustomEvents() override { CallSdkApi("kqFlushCustomEvents"); }
    void kqSendProfile(const std::string& json, bool isUpdate) override { CallSdkApi("kqSendProfile", json, isUpdate); }
    void kqVerifyMobile(int32_t requestCode) override { CallSdkApi("kqVerifyMobile", requestCode); }
    void kqQueryFriendListInGame() override { CallSdkApi("kqQueryFriendListInGame"); }
    void kqCloseFlash() override { CallSdkApi("kqCloseFlash"); }
    bool kqHasPlatform(const std::string& platform) override { return CallSdkApiReturn<bool>("kqHasPlatform", platform); }
    bool isBinded(const std::string& authName) override { return CallSdkApiReturn<bool>("isBinded", authName); }
    void kqUpdateApi(const std::string& key, const std::string& platform) override { CallSdkApi("kqUpdateApi", key, platform); }
    void kqPushGameVoice(const void* pcmData, uint32_t size, uint32_t, uint32_t, uint32_t) override {
        CallSdkApi("kqExtendFunc", engine::JsonText({{"methodId", "pushGameVoiceData"}, {"size", size}}), pcmData);
    }
    void initDL() override { CallClassStaticMethod(SDK_JAVA_CLASS, "initDL"); }
    void extendFuncDL(const std::string& json) override { CallClassStaticMethod(SDK_JAVA_CLASS, "extendFuncDL", json); }
    void removeLocalPush(const std::string& identifier) override { CallClassStaticMethod(SDK_NATIVE_PUSH_CLASS, "removeAlarm", identifier); }
    void removeAllLocalPush() override { CallClassStaticMethod(SDK_NATIVE_PUSH_CLASS, "removeAllAlarms"); }
    void createLocalPushAfterTime(const std::string& identifier, const std::string& title, const std::string& body, int32_t seconds) override {
        CallClassStaticMethod(SDK_INIT_CLASS, "createLocalPushAfterTime", identifier, title, body, seconds);
    }

    void kqScannerQRCode(const std::string& qrCodeFile) { CallSdkApi("kqScannerQRCode", qrCodeFile); }
    void kqShowBoard(const std::string& category, const std::string& termId, const std::string& title) {
        CallSdkApi("kqShowBoard", category, termId, title);
    }
    void kqOpenFeedback() { CallSdkApi("kqOpenFeedback"); }
    void kqCreateQRCode(const std::string& content, int32_t width, int32_t height, const std::string& fileName, const std::string& logo) {
        CallSdkApi("kqCreateQRCode", content, width, height, fileName, logo);
    }
    void kqCreateQRCode(const std::string& content, int32_t width, int32_t height, const std::string& fileName) {
        CallSdkApi("kqCreateQRCode", content, width, height, fileName);
    }

private:
    /// Returns the SDK's Java class, which is looked up at the first use.
    const engine::JavaHandle& JavaClass();
    /// Returns the only instance of the SDK's Java class, which is looked up at the first use.
    const engine::JavaHandle& JavaInst();

    template <class... Arguments>
    void CallSdkApi(const char* name, const Arguments&... arguments) {
        engine::CallJava(JavaInst(), name, arguments...);
    }
    template <class Result, class... Arguments>
    Result CallSdkApiReturn(const char* name, const Arguments&... arguments) {
        return engine::CallJava<Result>(JavaInst(), name, arguments...);
    }
    template <class... Arguments>
    static void CallClassStaticMethod(const char* javaClass, const char* name, const Arguments&... arguments) {
        engine::CallJava(engine::FindJavaClass(javaClass), name, arguments...);
    }

    engine::JavaHandle javaClass_, javaInst_;
};

}  // namespace Vantorel
