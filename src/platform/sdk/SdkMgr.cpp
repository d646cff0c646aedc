#include "platform/sdk/SdkMgr.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <memory>
#include <nlohmann/json.hpp>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "core/HttpConst.h"
#include "core/LogAf.h"
#include "core/PanelPort.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Screen.h"
#include "platform/analytics/LogManager.h"
#include "platform/crash/CrashHandler.h"
#include "platform/download/MonoObject.h"
#include "platform/sdk/ConstProp.h"
#include "platform/sdk/SdkQz3.h"
#include "platform/server/HttpManager.h"
#include "platform/server/HttpMgr.h"

namespace Vantorel {

using engine::Json;

static std::unique_ptr<SdkMgr> sdkMgr;
AT_START = engine::RegisterReset([] { sdkMgr.reset(); });

static constexpr int SUCCESS = 0, CHECK_TIMEOUT = 5;

SdkMgr& SdkMgr::inst() {
    if (!sdkMgr) sdkMgr = std::make_unique<SdkMgr>();
    return *sdkMgr;
}

// --- Start ---

void SdkMgr::Init() {
    const ServiceSettings& settings = ServiceSettings::Get();
    engine::LogInfo("version:{}", engine::App::VERSION);
    engine::LogInfo("ServerName:{}", settings.serverName);
    if (finishInit_) return;
    constexpr const char* CALLBACK_OBJECT = "SdkQz3CBObj";
    engine::Object* callbacks = engine::FindObject(CALLBACK_OBJECT);
    if (callbacks) callbacks->KeepThroughSceneChanges();
    else engine::LogError("sdk_manager Error No SdkQz3CBObj");

    SdkQz3& kit = SdkQz3::inst();
    kit.setCallbackModule(CALLBACK_OBJECT);
    kit.setPropStr(ConstProp::LANGUAGE_CODE, "EN");
    kit.setPropStr(ConstProp::GATEVOX_GATE3, "1");
    kit.setPropStr(ConstProp::GATEVOX_GATE3_URL, settings.gateway);
    kit.setPropStr(ConstProp::SDK_LOG_KEY, ServiceSettings::Key("SDK_LOG_KEY"));
    kit.setPropStr(ConstProp::SDK_GAMEID, settings.gameId);
    kit.init();
    InitSnagward();
    if (callbacks) InitNotifications(*callbacks);
}

void SdkMgr::OnFinishInit(int code, const std::string& /*message*/) {
    if (code != SUCCESS) return;
    finishInit_ = true;
    SdkQz3::inst().setPropStr(ConstProp::GATEVOX_GATE3_URL, ServiceSettings::Get().gateway);
}

// --- Login ---

void SdkMgr::login() {
    LogAfCommon("af_login");
    SdkQz3& kit = SdkQz3::inst();
    bool isFirst = !SaveUtil::HasKey(SaveConst::keyFirstLogin);
    kit.setPropInt(ConstProp::LOGIN_TYPE, isFirst ? 2 : 0);
    if (isFirst) {
        kit.setPropStr(ConstProp::AUTH_CHANNEL, "guest");
        SaveUtil::SetBool(SaveConst::keyFirstLogin, true);
    }
    kit.kqLogin();
}

void SdkMgr::logout() {
    hasLoggedOut_ = true;
    if (auto* logger = LogManager::Instance()) logger->LogLoginOut();
    SdkQz3::inst().kqLogout();
}

bool SdkMgr::hasLogin() { return SdkQz3::inst().hasLogin(); }
void SdkMgr::openManager() { SdkQz3::inst().kqOpenManager(); }

void SdkMgr::OnLoginDone(int code, const std::string& /*message*/) {
    if (code != SUCCESS) return;
    LogAfCommon("af_complete_login");
    if (!SaveUtil::HasKey(SaveConst::keyFirstEnterTime)) SaveUtil::SetInt(SaveConst::keyFirstEnterTime, GameUtil::GetUtcSecondTimestamp());
    PanelPort::Get().CloseUI(PanelIds::SETUP_PANEL);
    engine::LogInfo("deviceid:{}", SdkQz3::inst().getPropStr(ConstProp::DEVICE_ID));
    ++login_;
    if (std::exchange(hasLoggedOut_, false))
        PanelPort::Get().OpenFlyHint("privacy_title", true, 2);  // the press on "Play" has only logged the player in
    hasAccountProblem_ = false;
    ServerAccountCheck();
    if (auto* logger = LogManager::Instance()) {
        logger->LogLoginRole();
        logger->LogAfLogin();
    }
}

void SdkMgr::OnLogoutDone(int code, const std::string& /*message*/) {
    constexpr int ALREADY_OUT = 3;
    if (code == SUCCESS || code == ALREADY_OUT) PanelPort::Get().Tell(PanelIds::SETUP_PANEL, PanelRequest::Refresh);
}

void SdkMgr::OnProtocolFinish(int code) {
    if (code == 1) LogAfCommon("af_complete_protocol");
}

// --- The account on the game's server ---

/// Returns the IPv4 address of the first network interface that isn't the loopback. A look-up of the machine's own host name could take seconds.
std::string SdkMgr::GetLocalIp() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return "127.0.0.1";
    std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(first, freeifaddrs);
    for (const ifaddrs* one = first; one; one = one->ifa_next) {
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || (one->ifa_flags & IFF_LOOPBACK)) continue;
        char text[INET_ADDRSTRLEN];
        return inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof text);
    }
    return "127.0.0.1";
}

std::string SdkMgr::AccountJsonAddIpAndDeviceID(const std::string& account, const std::string& ip, const std::string& deviceId) {
    SdkQz3& kit = SdkQz3::inst();
    Json body = engine::ParseJson(account, "the account");
    if (!body.contains("ip")) body["ip"] = ip;
    if (!body.contains("deviceid")) body["deviceid"] = deviceId;
    body["server_id"] = HttpConst::GetServerId();
    body["device_model"] = kit.getPropStr(ConstProp::SDC_LOG_DEVICE_MODEL);
    body["device_height"] = engine::Screen::Size().y;
    body["device_width"] = engine::Screen::Size().x;
    body["os_name"] = kit.getPlatform();
    body["os_ver"] = kit.getPropStr(ConstProp::SDC_LOG_OS_VER);
    body["mac_addr"] = kit.getPropStr(ConstProp::SDC_LOG_MAC_ADDR);
    body["udid"] = kit.getPropStr(ConstProp::SDC_LOG_UDID);
    body["isp"] = kit.getPropStr(ConstProp::SDC_LOG_APP_ISP);
    body["network"] = kit.getPropStr(ConstProp::SDC_LOG_APP_NETWORK);
    body["app_channel"] = kit.getAppChannel();
    body["app_ver"] = kit.getPropStr(ConstProp::SDC_LOG_APP_VER);
    body["transid"] = kit.getPropStr(ConstProp::TRANS_ID);
    body["country_code"] = kit.getPropStr(ConstProp::COUNTRY_CODE);
    body["aid"] = kit.getPropStr(ConstProp::USERINFO_AID);
    body["engine_ver"] = engine::App::ENGINE_VERSION;
    return engine::JsonText(body);
}

void SdkMgr::ServerAccountCheck() {
    SdkQz3& kit = SdkQz3::inst();
    std::string device = kit.getPropStr(ConstProp::DEVICE_ID);
    std::string body = AccountJsonAddIpAndDeviceID(kit.getPropStr(ConstProp::ACCOUNT_JSON), GetLocalIp(), device);
    HttpMgr::HttpAsyncPostJson(
        HttpConst::AccountCheckUrl(), std::move(body),
        [device, login = login_](const std::string& reply) {
            if (login == inst().login_) inst().OnAccountChecked(reply, device);
        },
        CHECK_TIMEOUT);
}

void SdkMgr::AskForAccountLater(const char* problem, const std::string& deviceId) {
    if (!std::exchange(hasAccountProblem_, true)) engine::LogError("{}: 设备id:{}", problem, deviceId);
    if (MonoObject* host = MonoObject::Inst()) host->Start(AskForAccountAgain(login_));
}

engine::Routine SdkMgr::AskForAccountAgain(int login) {
    constexpr float PAUSE = 10;
    co_await engine::RealSeconds(PAUSE);
    if (login == inst().login_ && inst().hasLogin()) inst().ServerAccountCheck();
}

std::optional<std::string> SdkMgr::TakeAccount(const std::string& reply) {
    try {
        // Read everything before changing anything: if the data of two accounts were mixed, one would save into the other's player record.
        Json account = engine::ParseJson(reply, "the account check");
        if (account.at("result").get<int>() != SUCCESS) return {};
        auto number = account.at("aid").get<int>();
        auto id = account.at("account_id").get<std::string>(), name = account.at("username").get<std::string>();
        auto loginJson = account.at("gatevox_login_json").get<std::string>();
        aid = number;
        pid = std::move(id);
        username = std::move(name);
        return loginJson;
    } catch (const std::exception&) {
        return {};
    }
}

void SdkMgr::OnAccountChecked(const std::string& reply, const std::string& deviceId) {
    if (reply.empty()) return AskForAccountLater("连接服务器失败", deviceId);
    std::optional<std::string> loginJson = TakeAccount(reply);
    if (!loginJson) return AskForAccountLater("登录失败", deviceId);

    TellKitWhoPlays(*loginJson);
    aimInfo_ = SdkQz3::inst().getPropStr(ConstProp::SDK_REGION_INFO);
    engine::LogInfo("登录成功:pid:{} aiminfo:{}!", pid, aimInfo_);
    if (SdkQz3::inst().getAuthType() != ConstProp::AUTH_GUEST) identiLog();

    auto* controller = SceneController::Instance();
    if (controller && std::exchange(controller->agree, false)) SaveUtil::OnAgreePrivacy();
    else if (!SaveUtil::HasAgreePrivacy()) static_cast<void>(PanelPort::Get().OpenUI(PanelIds::PRIVACY_PANEL));
    ArchiveUtil::OnLoginFinished();
    if (auto* server = HttpManager::Instance()) server->QueryPayment();  // rewards that were not delivered before the game was closed
    ReadCountry();
    PanelPort::Get().Tell(PanelIds::SHOP_PANEL, PanelRequest::Refresh);  // the shop's legal notices depend on the country
}

void SdkMgr::TellKitWhoPlays(const std::string& loginJson) {
    SdkQz3& kit = SdkQz3::inst();
    kit.setPropInt(ConstProp::USERINFO_AID, aid);
    kit.setPropStr(ConstProp::UID, username.substr(0, username.find('@')));
    kit.setPropStr(ConstProp::USERINFO_UID, pid);
    kit.setPropInt(ConstProp::USERINFO_HOSTID, HttpConst::GetServerId());
    kit.setPropStr(ConstProp::GATEVOX_LOGIN_JSON, loginJson);
    kit.setPropStr(ConstProp::USERINFO_NAME, "玩家名");
    kit.setPropStr(ConstProp::USERINFO_GRADE, "1");
    kit.setPropStr(ConstProp::USERINFO_HOSTNAME, HttpConst::GetServerName());
    kit.setPropStr(ConstProp::USERINFO_ROLE_TYPE_ID, "1");
    kit.setPropStr(ConstProp::USERINFO_ROLE_TYPE_NAME, "默认角色");
    kit.setPropStr(ConstProp::USERINFO_CAPABILITY, "100");
    kit.setPropStr(ConstProp::USERINFO_VIP, "1");
    CrashHandler::GetInstance().SetParam(CrashHandler::KEY_UID, pid);
    CrashHandler::GetInstance().SetParam(CrashHandler::KEY_USER_NAME, username);
    kit.kqUpLoadUserInfo();
    kit.kqGameLoginSuccess();
}

void SdkMgr::ReadCountry() {
    country = "null";
    try {
        country = engine::ParseJson(aimInfo_, "the region").at("country").get<std::string>();
    } catch (const std::exception& problem) {
        engine::LogInfo("{}", problem.what());
    }
    engine::LogInfo("国家代码:{}", country);
    const ServiceSettings& settings = ServiceSettings::Get();
    if (const LegalPages* pages = settings.legalPagesOfCountries.Find(country)) legalPages_ = *pages;
    if (const std::string* language = settings.languages.Find(country)) SdkQz3::inst().setPropStr(ConstProp::LANGUAGE_CODE, *language);
    CrashHandler::GetInstance().SetParam(CrashHandler::KEY_RES_VER, settings.gameId + "." + country + "." + engine::App::VERSION);
}

// --- Reports ---

void SdkMgr::gameLog(Json record, LogInfoType type) {
    record["log_keyword"] = engine::NameOf(type);
    engine::LogDebug("{}", engine::JsonText(record));
    ServerLog(record);
    qlmx(record);
}

void SdkMgr::ServerLog(Json& record) {
    SdkQz3& kit = SdkQz3::inst();
    record["aid"] = aid;
    record["username"] = kit.getPropStr(ConstProp::UID);
    record["server_id"] = HttpConst::GetServerId();
    record["device_model"] = kit.getPropStr(ConstProp::SDC_LOG_DEVICE_MODEL);
    record["deviceid"] = kit.getPropStr(ConstProp::DEVICE_ID);
    if (HttpConst::HasServer())
        HttpMgr::HttpAsyncPostJson(HttpConst::LogCommonUrl(), engine::JsonText(record), [](const std::string&) {}, CHECK_TIMEOUT);
}

void SdkMgr::qlmx(Json& record) {
    const ServiceSettings& settings = ServiceSettings::Get();
    record["project"] = settings.project;
    record["source"] = settings.gameId;
    record["region"] = country;
    record["aid"] = aid;
    record["app_ver"] = engine::App::VERSION;
    record["engine_ver"] = engine::App::ENGINE_VERSION;
    record["udid"] = SdkQz3::inst().getPropStr(ConstProp::UDID);
    std::string text = engine::JsonText(record);
    if (int result = SdkQz3::inst().QLMX(text)) engine::LogError("qlmx code: {} json:{}", result, text);
}

void SdkMgr::Report(const char* type) {
    Json record = {{"type", type}};
    qlmx(record);
}

void SdkMgr::testUploadGameLog(const std::string& text) {
    Json record = {{"testLog", text}};
    ServerLog(record);
}

void SdkMgr::appsflyerTrack(std::string_view name) {
    engine::LogInfo("af: {}", name);
    trackCustomEvent(std::string(name), {{"appsflyer", ""}, {"firebase", ""}});
}

void SdkMgr::trackCustomEvent(const std::string& name, const Json& parameters) {
    SdkQz3::inst().kqTrackCustomEvent(name, engine::JsonText(parameters));
}

// --- Pages ---

static void CallExtendFunc(const Json& message) { SdkQz3::inst().kqExtendFunc(engine::JsonText(message)); }

void SdkMgr::OpenWebUrl(const std::string& url) {
    engine::LogInfo("OpenWebUrl: {}", url);
    CallExtendFunc(
        {{"methodId", "ZvWebViewOpenURL"}, {"URLString", url}, {"navigationBarVisible", "1"}, {"isFullScreen", "1"}, {"orientation", "1"}});
}

void SdkMgr::setLanguage() { CallExtendFunc({{"methodId", "setLanguage"}}); }
void SdkMgr::showAtt() { CallExtendFunc({{"methodId", "fetchIDFAPermission"}}); }

}  // namespace Vantorel
