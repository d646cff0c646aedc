#include "app/publisher/LocalSdk.h"

#include <fmt/core.h>

#include <iterator>
#include <nlohmann/json.hpp>
#include <random>

#include "app/publisher/OfflineAnswers.h"
#include "app/publisher/Publisher.h"
#include "app/publisher/PublisherCard.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "core/Durations.h"
#include "core/HttpConst.h"
#include "core/Language.h"
#include "core/PlatformPort.h"
#include "core/ServiceSettings.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/system/App.h"
#include "engine/system/Preferences.h"
#include "platform/download/HashUtils.h"
#include "platform/download/MonoObject.h"
#include "platform/sdk/ConstProp.h"
#include "platform/server/HttpMgr.h"

namespace Vantorel {

using engine::JavaValue;
using engine::Json;

/// Returns a name for this machine, which stays the same after a reinstall. It is made from a hash, so it tells nothing else about the machine.
static std::string MachineName() {
    Md5 digest;
    digest.Add("Vantorel");
    digest.Add(SaveUtil::MachineId());
    return "loft-" + digest.Text().substr(0, 12);
}

LocalSdk::LocalSdk(std::string account) {
    if (account.empty()) account = HttpConst::HasServer() ? MachineName() : "offline";
    properties_ = {{ConstProp::ACCOUNT_JSON, engine::JsonText({{"account", account}})},
                   {ConstProp::USR_NAME, account},
                   {ConstProp::DEVICE_ID, MachineName()},
                   {ConstProp::UDID, MachineName()},
                   {ConstProp::SDC_LOG_UDID, MachineName()},
                   {ConstProp::SDC_LOG_DEVICE_MODEL, engine::App::DeviceModel()},
                   {ConstProp::SDC_LOG_OS_VER, engine::App::SystemText()},
                   {ConstProp::SDC_LOG_APP_VER, engine::App::VERSION}};
}

JavaValue LocalSdk::Call(std::string_view method, const Arguments& arguments) {
    auto text = [&](size_t place) { return std::get<std::string>(arguments.at(place)); };
    if (method == "getInst") return shared_from_this();
    if (method == "setCallbackModule") module_ = text(0);
    else if (method == "init") Answer("OnFinishInit", 0, "");
    else if (method == "getPropStr") return properties_[text(0)];
    else if (method == "setPropStr") properties_[text(0)] = text(1);
    else if (method == "getPropInt")
        return static_cast<int32_t>(engine::ParseInteger(properties_[text(0)]).value_or(std::get<int32_t>(arguments.at(1))));
    else if (method == "setPropInt") properties_[text(0)] = std::to_string(std::get<int32_t>(arguments.at(1)));
    else if (method == "hasLogin") return isLoggedIn_;
    else if (method == "getPlatform") return std::string("android");
    else if (method == "getAppChannel") return ServiceSettings::Get().channel;
    else if (method == "getAuthType") return static_cast<int32_t>(ConstProp::AUTH_GUEST);
    else if (method == "QLMX") return int32_t{0};
    else if (method == "kqLogin") Login();
    else if (method == "kqLogout") Logout();
    else if (method == "kqOpenManager") ShowAccount();
    else if (method == "kqExtendFunc") ExtendFunc(text(0));
    return {};
}

void LocalSdk::Answer(const char* type, int code, const Json& data) const {
    if (module_.empty()) return;  // the game hasn't named the object for the answers yet
    engine::SendObjectMessage(module_, "OnSdkMsgCallback", engine::JsonText({{"callbackType", type}, {"code", code}, {"data", data}}));
}
void LocalSdk::AnswerExtendFunc(const Json& answer) const { Answer("OnExtendFuncCall", 0, engine::JsonText(answer)); }

// --- Account ---

void LocalSdk::Login() {
    const PublisherMoods& moods = PublisherMoods::Get();
    if (moods.login == LoginMood::Silent) return;
    auto answer = [self = shared_from_this()] {
        auto mood = PublisherMoods::Get().login;
        bool isRefused = mood == LoginMood::Refused;
        self->isLoggedIn_ = !isRefused;
        const std::string& country = PublisherMoods::Get().country;
        self->properties_[ConstProp::SDK_REGION_INFO] = engine::JsonText({{"country", country}});
        self->properties_[ConstProp::COUNTRY_CODE] = country;
        for (int i = 0; i < (mood == LoginMood::Twice ? 2 : 1); ++i) self->Answer("OnLoginDone", isRefused ? 1 : 0, "");
        if (self->isLoggedIn_ && HttpConst::HasServer()) self->ReportOrders();
    };
    if (moods.loginDelay > 0) MonoObject::Inst()->After(moods.loginDelay, answer);
    else answer();
}

void LocalSdk::Logout() {
    constexpr int ALREADY_OUT = 3;
    Answer("onLogoutDone", std::exchange(isLoggedIn_, false) ? 0 : ALREADY_OUT, "");
}

void LocalSdk::ShowAccount() const {
    PublisherCard::Open({.title = Language::GetTextByKey("account_title"),
                         .text = Language::Texts().Format("account_text", {PlatformPort::Get().Username()}),
                         .picture = "tovik/menu"});
}

// --- Pages and adverts ---

void LocalSdk::ExtendFunc(const std::string& text) {
    Json request = engine::ParseJson(text, "an extend function");
    auto method = request.at("methodId").get<std::string>();
    if (method == "ZvWebViewOpenURL") ShowPage(request.at("URLString").get<std::string>());
    if (method == "loadAd") LoadAd(request);
    if (method == "showAd") ShowAd(request);
}

/// Shows a text of the game instead of a web page. The URL ".../latest_v204.html" shows the text with the key "latest_v204".
void LocalSdk::ShowPage(const std::string& address) {
    std::string name = address.substr(address.rfind('/') + 1);
    name = name.substr(0, name.find('.'));
    PublisherCard::Open({.title = Language::GetTextByKey(name + "_title"), .text = Language::GetTextByKey(name)});
}

/// Whether the server has confirmed that it has saved the order. False for any other text, such as the error page of a proxy.
static bool IsKept(const std::string& reply) {
    Json answer = Json::parse(reply, nullptr, false);
    return answer.is_object() && answer.value("result", Json()) == 1;
}

/// Counts an advert of today. Returns false if the player has already had the maximum of eight.
static bool TakeAdvertOfToday() {
    constexpr int MOST = 8;
    constexpr const char *DAY_KEY = "PublisherAdvertDay", *COUNT_KEY = "PublisherAdvertCount";
    int today = static_cast<int>(GameUtil::UtcSecondTimestamp2Date(GameUtil::GetUnsafeUtcSecondTimestamp()).ToSeconds() / DAY);
    int count = engine::Preferences::GetInt(DAY_KEY) == today ? engine::Preferences::GetInt(COUNT_KEY) : 0;
    if (count >= MOST) return false;
    engine::Preferences::Set(DAY_KEY, today);
    engine::Preferences::Set(COUNT_KEY, count + 1);
    return true;
}

void LocalSdk::LoadAd(const Json& request) const {
    AdvertMood mood = PublisherMoods::Get().advert;
    if (mood == AdvertMood::Silent) return;
    if (mood == AdvertMood::Missing || !TakeAdvertOfToday()) return AnswerExtendFunc({{"methodId", "onAdFailedToLoad"}});
    Json unit = mood == AdvertMood::ForAnotherUnit ? Json("another") : request.at("adUnitId");
    AnswerExtendFunc({{"methodId", "onAdLoaded"}, {"adUnitId", unit}, {"orderId", engine::LooksRandom().Range(1, 1 << 30)}});
}

void LocalSdk::ShowAd(const Json& request) {
    struct Joke {
        const char *key, *picture;
    };
    constexpr Joke JOKES[] = {{"advert_slime", "bricks/slime"},
                              {"advert_clock", "icons/timer"},
                              {"advert_mole", "bricks/mole"},
                              {"advert_potion", "bricks/potion"},
                              {"advert_pillow", "tovik/menu_asleep"}};
    const Joke& joke = JOKES[engine::LooksRandom().Range(0, static_cast<int>(std::size(JOKES)))];
    TellOfAdvert("onAdOpened", request.at("goodsCount"));
    constexpr int SECONDS = 5;
    PublisherCard::Open(
        {.title = Language::GetTextByKey("advert_title"), .text = Language::GetTextByKey(joke.key), .picture = joke.picture, .seconds = SECONDS},
        [self = shared_from_this(), request] { self->Grant(request); });
}

void LocalSdk::TellOfAdvert(const char* event, const Json& count) const {
    AnswerExtendFunc({{"methodId", event}, {"goodsCnt", PublisherMoods::Get().writesCountsAsText ? Json(engine::JsonText(count)) : count}});
}

void LocalSdk::Grant(const Json& request) {
    // The order's id. A repeated report has the same id, so that the server pays the reward only once.
    std::string order = fmt::format("{:08x}{:08x}", std::random_device()(), std::random_device()());
    if (!HttpConst::HasServer()) {
        OfflineAnswers::AddGrant(order, request.at("goodsCount").get<int>(), request.at("goodsId").get<std::string>());
        return TellOfAdvert("onAdRewarded", request.at("goodsCount"));
    }
    Json orders = OpenOrders();
    orders.push_back({{"order", order}, {"reward_goodscount", request.at("goodsCount")}, {"reward_goodsid", request.at("goodsId")}});
    KeepOrders(orders);
    ReportOrders();
}

std::string LocalSdk::OrdersKey() { return "PublisherOrders" + properties_[ConstProp::USR_NAME]; }
Json LocalSdk::OpenOrders() { return engine::ParseJson(engine::Preferences::GetText(OrdersKey(), "[]"), "the open orders"); }
void LocalSdk::KeepOrders(const Json& orders) {
    engine::Preferences::Set(OrdersKey(), engine::JsonText(orders));
    engine::Preferences::Save();
}

engine::Routine LocalSdk::ReportLater(std::shared_ptr<LocalSdk> self) {
    constexpr float PAUSE = 2;
    co_await engine::RealSeconds(PAUSE);  // game time stands still if the advert covers a paused battle
    self->ReportOrders();
}

void LocalSdk::ReportOrders() {
    Json orders = OpenOrders();
    if (isReporting_ || orders.empty()) return;
    isReporting_ = true;
    Json order = orders.front();
    order["aid"] = properties_[ConstProp::USERINFO_AID];  // not known before the game's server has accepted the login
    std::string address = HttpConst::paymentUrl();
    address.replace(address.rfind('/') + 1, std::string::npos, "add_payment");
    constexpr int TIMEOUT = 5;
    HttpMgr::HttpAsyncPostJson(
        address, engine::JsonText(order),
        [self = shared_from_this(), count = order.at("reward_goodscount")](const std::string& reply) {
            self->isReporting_ = false;
            if (!IsKept(reply)) return static_cast<void>(MonoObject::Inst()->Start(ReportLater(self)));
            Json left = self->OpenOrders();
            left.erase(0);
            self->KeepOrders(left);
            self->TellOfAdvert("onAdRewarded", count);
            self->ReportOrders();
        },
        TIMEOUT);
}

}  // namespace Vantorel
