// Interface of the publisher's push service: messages from a server, and alarms, which are notifications that the device shows at a set time, without
// a server. The functions here do nothing; `BeacoraAndroid` overrides most of them.
//
// To set an alarm, create it with `newAlarm`, set its time and its days, and start it:
//
//     push.newAlarm(id, title, text, ""), push.setAlarmTime(id, 16, 43), push.setWeekRepeat(id, 3), push.startAlarm(id);
#pragma once

#include <cstdint>
#include <string>

namespace Vantorel {

class Beacora {
public:
    enum class LogLevel : int32_t { LogLevelClose = -1, LogLevelTTY = 2, LogLevelTTYAndFile = 4 };
    using Text = const std::string&;

    virtual ~Beacora() = default;
    static Beacora& GetInstance();
    static void log(const std::string& msg);

    virtual void init(Text /*productId*/, Text /*clientKey*/) {}
    virtual std::string getToken() { return {}; }
    virtual void setCoreDomain(Text /*domain*/) {}
    virtual void setMinorDomain(Text /*domain*/) {}
    virtual void goToNotificationSetting() {}
    virtual bool checkNotifySetting() { return false; }
    virtual void createPushChannel(Text /*groupId*/, Text /*groupName*/, Text /*channelId*/, Text /*channelName*/, bool /*enableVibration*/,
                                   bool /*enableLights*/, bool /*enableSound*/, Text /*uriString*/) {}
    virtual void bindAccount(Text /*account*/, bool /*unbind*/, bool /*cover*/) {}
    virtual void unbindAccount(Text /*account*/) {}
    virtual void reportClickNotification(Text /*push_id*/, Text /*plan_id*/, Text /*receive_channel*/) {}
    virtual bool isOnFront() { return false; }
    virtual void setOnFront(bool /*onFront*/) {}
    virtual void setLogLevel(LogLevel /*level*/) {}
    virtual void setSupportForegroundMode(bool /*supportForegroundMode*/) {}

    virtual bool newAlarm(Text /*alarmID*/, Text /*title*/, Text /*msg*/, Text /*ext*/) { return false; }
    virtual bool newAlarm(Text /*alarmID*/, Text /*title*/, Text /*msg*/, Text /*ext*/, Text /*sound*/) { return false; }
    virtual bool newAlarm(Text /*alarmID*/, Text /*title*/, Text /*msg*/, Text /*ext*/, Text /*sound*/, Text /*groupId*/, Text /*groupName*/,
                          Text /*channelId*/, Text /*channelName*/) {
        return false;
    }
    virtual bool setAlarmTime(Text /*alarmID*/, int32_t /*hour*/, int32_t /*minute*/) { return false; }
    virtual bool setAlarmTime(Text /*alarmID*/, int32_t /*hour*/, int32_t /*minute*/, int32_t /*second*/, Text /*tz*/) { return false; }
    virtual bool setDayRepeat() { return false; }
    virtual bool setWeekRepeat(Text /*alarmID*/, int32_t /*weekday*/) { return false; }
    virtual bool setMonthRepeat(Text /*alarmID*/, int32_t /*monthday*/) { return false; }
    virtual bool setMonthRepeatBackwards(Text /*alarmID*/, int32_t /*monthMode*/) { return false; }
    virtual bool setOnce(Text /*alarmID*/, int32_t /*year*/, int32_t /*month*/, int32_t /*day*/) { return false; }
    virtual bool setOnceUnixtime(Text /*alarmID*/, int64_t /*ut*/) { return false; }
    virtual bool setOnceLater(Text /*alarmID*/, int32_t /*delaySecond*/) { return false; }
    virtual bool startAlarm(Text /*alarmID*/) { return false; }
    virtual bool stopPush(Text /*alarmID*/) { return false; }
    virtual bool removeAlarm(Text /*alarmID*/) { return false; }
    virtual bool removeAllAlarms() { return false; }
    virtual std::string getPackageName() { return {}; }
};

}  // namespace Vantorel
