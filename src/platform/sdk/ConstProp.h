// Names of the properties of the publisher's SDK, for `SdkQz3::getPropStr`, `setPropStr` and `setPropInt`. Also the results of `SdkQz3::getAuthType`.
#pragma once

namespace Vantorel {

struct ConstProp {
    // Names of properties that the game sets before it starts the SDK or a login.
    static constexpr const char *LANGUAGE_CODE = "LANGUAGE_CODE", *GATEVOX_GATE3 = "GATEVOX_GATE3", *GATEVOX_GATE3_URL = "GATEVOX_GATE3_URL",
                                *SDK_LOG_KEY = "SDK_LOG_KEY", *SDK_GAMEID = "SDK_GAMEID", *LOGIN_TYPE = "LOGIN_TYPE", *AUTH_CHANNEL = "AUTH_CHANNEL";
    // Names of properties with the SDK's own data on the account, except `UID`: the game sets it after a login.
    static constexpr const char *ACCOUNT_JSON = "ACCOUNT_JSON", *SESSION = "SESSION", *UID = "UIN", *USR_NAME = "USR_NAME", *TRANS_ID = "TRANS_ID",
                                *COUNTRY_CODE = "COUNTRY_CODE", *SDK_REGION_INFO = "SDK_REGION_INFO";
    // Names of properties that the game sets after a login. They describe the player's account on the game's server.
    static constexpr const char *GATEVOX_LOGIN_JSON = "GATEVOX_LOGIN_JSON", *USERINFO_AID = "USERINFO_AID", *USERINFO_UID = "USERINFO_UID",
                                *USERINFO_NAME = "USERINFO_NAME", *USERINFO_GRADE = "USERINFO_GRADE", *USERINFO_HOSTID = "USERINFO_HOSTID",
                                *USERINFO_HOSTNAME = "USERINFO_HOSTNAME", *USERINFO_ROLE_TYPE_ID = "USERINFO_ROLE_TYPE_ID",
                                *USERINFO_ROLE_TYPE_NAME = "USERINFO_ROLE_TYPE_NAME", *USERINFO_CAPABILITY = "USERINFO_CAPABILITY",
                                *USERINFO_VIP = "USERINFO_VIP";
    // Names of properties that describe the device and the installed app.
    static constexpr const char *DEVICE_ID = "DEVICE_ID", *UDID = "UDID", *SDC_LOG_DEVICE_MODEL = "SDC_LOG_DEVICE_MODEL",
                                *SDC_LOG_OS_VER = "SDC_LOG_OS_VER", *SDC_LOG_MAC_ADDR = "SDC_LOG_MAC_ADDR", *SDC_LOG_UDID = "SDC_LOG_UDID",
                                *SDC_LOG_APP_ISP = "SDC_LOG_APP_ISP", *SDC_LOG_APP_NETWORK = "SDC_LOG_APP_NETWORK",
                                *SDC_LOG_APP_VER = "SDC_LOG_APP_VER";

    static constexpr int AUTH_UNLOGIN = 0, AUTH_NATIVE = 1, AUTH_GUEST = 2;
};

}  // namespace Vantorel
