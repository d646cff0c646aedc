// The push service on Android, which has two Java classes: one for messages and one for alarms. On desktops, app/publisher/LocalPush.h stands in for
// both.
#pragma once

#include "engine/system/JavaBridge.h"
#include "platform/push/Beacora.h"

namespace Vantorel {

class BeacoraAndroid : public Beacora {
public:
    static constexpr const char *BEACORA_JAVA_CLASS = "com.keldrune.push.PushQz3", *NATIVE_PUSH_JAVA_CLASS = "com.keldrune.push.NativePushManager";

    /// Initialises the push service. Ignores the product's id and key, because the Java class already knows them.
    void init(Text, Text) override { engine::CallJava(Bridge(), "init", engine::JavaActivity()); }
    std::string getToken() override { return CallStaticSdkApiReturn<std::string>("getToken"); }
    void setCoreDomain(Text domain) override { engine::CallJava(Bridge(), "setVylPushAddr", domain); }
    void setMinorDomain(Text domain) override { engine::CallJava(Bridge(), "setSdkgate", domain); }
    void goToNotificationSetting() override { engine::CallJava(Bridge(), "goToNotificationSetting"); }
    bool checkNotifySetting() override { return CallStaticSdkApiReturn<bool>("checkNotifySetting"); }
    void createPushChannel(Text groupId, Text groupName, Text channelId, Text channelName, bool enableVibration, bool enableLights, bool enableSound,
                           Text uriString) override {
        engine::CallJava(Bridge(), "createPushChannel", groupId, groupName, channelId, channelName, enableVibration, enableLights, enableSound,
                         uriString);
    }
    void bindAccount(Text account, bool unbind, bool cover) override { engine::CallJava(Bridge(), "bindAccount", account, unbind, cover); }
    void unbindAccount(Text account) override { engine::CallJava(Bridge(), "bindAccount", account, true, false); }
    void reportClickNotification(Text push_id, Text plan_id, Text receive_channel) override {
        engine::CallJava(Bridge(), "reportClickNotification", engine::JavaActivity(), push_id, plan_id, receive_channel);
    }
    bool isOnFront() override { return CallStaticSdkApiReturn<bool>("isOnFront"); }
    void setOnFront(bool onFront) override { engine::CallJava(Bridge(), "setOnFront", onFront); }
    void setSupportForegroundMode(bool supports) override { engine::CallJava(Bridge(), "setForceShowMsgOnFront", supports); }

    bool newAlarm(Text alarmID, Text title, Text msg, Text ext) override { return Alarm("newAlarm", alarmID, title, msg, ext); }
    bool newAlarm(Text alarmID, Text title, Text msg, Text ext, Text sound) override { return Alarm("newAlarm", alarmID, title, msg, ext, sound); }
    bool newAlarm(Text alarmID, Text title, Text msg, Text ext, Text sound, Text groupId, Text groupName, Text channelId, Text channelName) override {
        return Alarm("newAlarm", alarmID, title, msg, ext, sound, groupId, groupName, channelId, channelName);
    }
    bool setAlarmTime(Text alarmID, int32_t hour, int32_t minute) override { return Alarm("setAlarmTime", alarmID, hour, minute); }
    bool setAlarmTime(Text alarmID, int32_t hour, int32_t minute, int32_t second, Text tz) override {
        return Alarm("setAlarmTime", alarmID, hour, minute, second, tz);
    }
    bool setWeekRepeat(Text alarmID, int32_t weekday) override { return Alarm("setWeekRepeat", alarmID, weekday); }
    bool setMonthRepeat(Text alarmID, int32_t monthday) override { return Alarm("setMonthRepeat", alarmID, monthday); }
    bool setMonthRepeatBackwards(Text alarmID, int32_t monthMode) override { return Alarm("setMonthRepeatBackwards", alarmID, monthMode); }
    bool setOnce(Text alarmID, int32_t year, int32_t month, int32_t day) override { return Alarm("setOnce", alarmID, year, month, day); }
    bool setOnceUnixtime(Text alarmID, int64_t ut) override { return Alarm("setOnceUnixtime", alarmID, ut); }
    bool setOnceLater(Text alarmID, int32_t delaySecond) override { return Alarm("setOnceLater", alarmID, delaySecond); }
    bool startAlarm(Text alarmID) override { return Alarm("startAlarm", alarmID); }
    bool stopPush(Text alarmID) override { return Alarm("stopPush", alarmID); }
    bool removeAlarm(Text alarmID) override { return Alarm("removeAlarm", alarmID); }
    bool removeAllAlarms() override { return Alarm("removeAllAlarms"); }
    std::string getPackageName() override { return engine::CallJava<std::string>(engine::JavaActivity(), "getPackageName"); }

private:
    /// Returns the Java class for push messages, which is looked up at the first use.
    const engine::JavaHandle& Bridge() { return bridge_ ? bridge_ : bridge_ = engine::FindJavaClass(BEACORA_JAVA_CLASS); }

    template <class Result>
    Result CallStaticSdkApiReturn(const char* apiName) {
        log(std::string("[Beacora] ") + apiName);
        return engine::CallJava<Result>(Bridge(), apiName);
    }
    template <class... Arguments>
    bool Alarm(const char* name, const Arguments&... arguments) {
        if (!alarms_) alarms_ = engine::FindJavaClass(NATIVE_PUSH_JAVA_CLASS);
        return engine::CallJava<bool>(alarms_, name, arguments...);
    }

    engine::JavaHandle bridge_, alarms_;
};

}  // namespace Vantorel
