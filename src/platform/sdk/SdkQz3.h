// Interface of the publisher's SDK. The functions here do nothing or return a fixed value; `SdkQz3Android` overrides most of them. To log in, send
// reports or show adverts, use `SdkMgr`.
//
// Most functions don't return their results: the SDK sends these later, as messages to a callback object (SdkQz3CallbackMessage.h).
#pragma once

#include <cstdint>
#include <string>

#include "platform/sdk/SdkRecords.h"

namespace Vantorel {

class SdkQz3 {
public:
    virtual ~SdkQz3() = default;
    /// Returns the only instance, an `SdkQz3Android`.
    static SdkQz3& inst();
    static void log(const std::string& text);

    virtual void SetAppIdAndChannel(const std::string& /*appId*/, const std::string& /*appChannel*/) {}
    virtual void init() {}
    virtual void setCallbackModule(const std::string& /*module*/) {}
    virtual void setSdk(const std::string& /*sdk*/) {}
    virtual void setDebugMode(bool /*v*/) {}
    virtual void kqLogin() { log("this is base method"); }
    virtual void kqLogout() {}
    virtual void exit() {}
    virtual void kqSetFloatBtnVisible(bool /*v*/) {}
    virtual void kqOpenManager() {}
    virtual void kqOpenPauseView() {}
    virtual void kqOpenExitView() {}
    virtual std::string getPropStr(const std::string& /*prop*/) { return "propStr"; }
    virtual void setPropStr(const std::string& /*prop*/, const std::string& /*val*/) {}
    virtual int32_t getPropInt(const std::string& /*prop*/, int32_t defaultVal) { return defaultVal; }
    virtual void setPropInt(const std::string& /*prop*/, int32_t /*val*/) {}
    virtual void resetCommonProp() {}
    virtual bool hasFeature(const std::string& /*feature*/) { return false; }
    virtual bool hasLogin() { return false; }
    virtual std::string getChannel() { return "channel"; }
    virtual std::string getPlatform() { return "platform"; }
    virtual std::string getAppChannel() { return "appchannel"; }
    virtual std::string getUdid() { return "udid"; }
    virtual std::string getSDKVersion(const std::string& /*channel*/) { return "sdkVersion"; }
    virtual void kqUpLoadUserInfo() {}
    virtual void setUserInfo(const std::string& /*prop*/, const std::string& /*val*/) {}
    virtual std::string getUserInfo(const std::string& /*prop*/) { return {}; }
    virtual void kqAntiAddiction(const std::string& /*accessToken*/) {}
    virtual void kqDoSdkRealNameRegister() {}
    virtual void kqGuestBind() {}
    virtual void kqApplyFriend(const std::string& /*accountId*/) {}
    virtual void kqQueryFriendList() {}
    virtual void kqQueryAvailablesInvitees() {}
    virtual void kqQueryMyAccount() {}
    virtual void kqQueryRank(const QueryRankInfo& /*queryRank*/) {}
    virtual void kqUpdateRank(const std::string& /*rankType*/, double /*score*/) {}
    virtual void kqShare(const ShareInfo& /*shareInfo*/) {}
    virtual void kqGameLoginSuccess() {}
    virtual std::string getSubChannel() { return {}; }
    virtual std::string getSubChannelByPid(const std::string& /*pid*/) { return {}; }
    virtual bool kqHasNotification() { return false; }
    virtual int32_t getAuthType() { return 1; }
    virtual std::string getChannelByImsi() { return {}; }
    virtual void startCrashReporter() {}
    virtual void setCrashReporterUserInfo() {}
    virtual std::string postScriptDump(const std::string& /*identify*/, const std::string& /*content*/) { return "ok"; }
    virtual std::string postMessage(const std::string& /*title*/, const std::string& /*msg*/) { return "ok"; }
    virtual void handleOnPause() {}
    virtual void handleOnResume() {}
    virtual void kqShowWeb(const std::string& /*url*/) {}
    virtual void kqCollectEvent(const std::string& /*eventId*/) {}
    virtual void kqGetAnnouncementInfo() {}
    virtual void kqExtendFunc(const std::string& /*jsonStr*/) {}
    virtual void kqGetNotice(bool /*isforce*/) {}
    virtual void kqvGenericFunctionCall(const std::string& /*specs*/) {}
    virtual std::string getAuthTypeName() { return "native"; }
    virtual void kqRecStopService() {}
    virtual void kqShowFAQs() {}
    virtual std::string getRecTypeByImsi() { return "CHANNEL_UNKNOW"; }
    virtual bool isRecRecording() { return false; }
    virtual void kqShowConversation() {}
    virtual void kqSetUserIdentifier(const std::string& /*userIdentifier*/) {}
    virtual std::string getChannelByImsiEx() { return "CHANNEL_UNKNOW"; }
    virtual void kqPresentQRCodeScanner(const std::string& /*extra*/, int32_t /*requestCode*/) {}
    virtual void kqPresentQRCodeScanner() {}
    virtual int32_t QLMX(const std::string& /*strJson*/) { return -1; }
    virtual void kqCallbackFail(const std::string& /*method*/) {}
    virtual std::string kqGetChannelID() { return {}; }
    virtual void kqUpdateEvent(const std::string& /*eventId*/, int32_t /*incrementAmount*/) {}
    virtual void kqUpdateAchievement(const std::string& /*achievenmentId*/, int32_t /*step*/) {}
    virtual void kqDisplayLeaderboard(const std::string& /*leaderboardId*/) {}
    virtual void kqOpenNearby() {}
    virtual void kqDisplayAchievement() {}
    virtual int32_t getRecWindowState() { return 0; }
    virtual void kqCallbackSuccess(const std::string& /*method*/) {}
    virtual void kqOpenWebView(const std::string& /*url*/) {}
    virtual void kqShowCompactView(bool /*isRead*/) {}
    virtual bool isRecRecordMic() { return false; }
    virtual void kqTrackCustomEvent(const std::string& /*eventName*/, const std::string& /*json*/) {}
    virtual void kqSwitchAccount() {}
    virtual void kqMoreGame() {}
    virtual int32_t getRecPerformance() { return -1; }
    virtual void kqRecStartService() {}
    virtual void kqFlushCustomEvents() {}
    virtual void kqSendProfile(const std::string& /*json*/, bool /*isUpdate*/) {}
    virtual void kqVerifyMobile(int32_t /*requestCode*/) {}
    virtual void kqQueryFriendListInGame() {}
    virtual void kqCloseFlash() {}
    virtual bool kqHasPlatform(const std::string& /*platform*/) { return false; }
    virtual bool isBinded(const std::string& /*authName*/) { return false; }
    virtual void kqUpdateApi(const std::string& /*key*/, const std::string& /*platform*/) {}
    virtual void setAccountCheckWithKey(const std::string& /*key*/, const std::string& /*value*/, bool /*urlencode*/) {}
    virtual void kqPushGameVoice(const void* /*pcmData*/, uint32_t /*size*/, uint32_t /*sampleRate*/, uint32_t /*bitsPerSample*/,
                                 uint32_t /*channels*/) {}
    virtual void kqOpenGMView(const std::string& /*url*/) {}
    // `kqOpenFeedback` and `kqCreateQRCode` are not virtual, so they do nothing if they are called through an `SdkQz3`. Call them through an
    // `SdkQz3Android`.
    void kqOpenFeedback() {}
    void kqCreateQRCode(const std::string& /*content*/, int32_t /*width*/, int32_t /*height*/, const std::string& /*fileName*/,
                        const std::string& /*logo*/) {}
    void kqCreateQRCode(const std::string& /*content*/, int32_t /*width*/, int32_t /*height*/, const std::string& /*fileName*/) {}
    virtual void initDL() {}
    virtual void extendFuncDL(const std::string& /*json*/) {}
    virtual void kqRunLoop(float /*deltaTime*/) {}
    virtual void removeLocalPush(const std::string& /*identifier*/) {}
    virtual void removeAllLocalPush() {}
    virtual void createLocalPushAfterTime(const std::string& /*identifier*/, const std::string& /*title*/, const std::string& /*body*/,
                                          int32_t /*seconds*/) {}
};

}  // namespace Vantorel
