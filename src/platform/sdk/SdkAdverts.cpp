// The part of `SdkMgr` for rewarded adverts and local notifications.

#include <nlohmann/json.hpp>

#include "archive/EventRecord.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"
#include "platform/sdk/SdkMgr.h"
#include "platform/sdk/SdkQz3.h"
#include "platform/server/HttpManager.h"

namespace Vantorel {

using engine::Json;

static constexpr const char* CHANNEL = "game_channel0";

void SdkMgr::LoadAd(AdType type, RewardType rewardType, const std::string& message) {
    if (!hasLogin()) return login();  // without an account the reward could not be delivered
    if (std::exchange(isLoadingAd_, true)) return;
    const std::string* known = ServiceSettings::Get().adUnits.Find(type);
    std::string unit = known ? *known : "";
    rewardsCache_[unit] = {message, static_cast<int>(rewardType)};
    SdkQz3::inst().kqExtendFunc(engine::JsonText({{"methodId", "loadAd"},
                                                  {"type", "rewardedVideo"},
                                                  {"channel", "admob"},
                                                  {"adUnitId", unit},
                                                  {"userip", GetLocalIp()},
                                                  {"testDeviceIds", ServiceSettings::Get().testDevices}}));
    engine::LogInfo("LoadAd");
}

void SdkMgr::OnLoadAdDone(const Json& json) {
    isLoadingAd_ = false;
    auto unit = json.at("adUnitId").get<std::string>();
    auto request = rewardsCache_.find(unit);
    if (request == rewardsCache_.end()) return;  // the game hasn't requested this advert
    SdkQz3::inst().kqExtendFunc(engine::JsonText({{"methodId", "showAd"},
                                                  {"type", "rewardedVideo"},
                                                  {"channel", "admob"},
                                                  {"adUnitId", unit},
                                                  {"orderId", json.at("orderId")},
                                                  {"goodsId", request->second.first},
                                                  {"goodsCount", request->second.second}}));
    engine::LogInfo("OnLoadAdDone");
}

void SdkMgr::OnLoadAdFail() {
    isLoadingAd_ = false;
    PanelPort::Get().OpenFlyHint(Language::AdNotReady, true, 2);
}

/// Returns the name of the reward's `RewardType`, or its number if it has no name. The SDK sends the number as a number or as a text.
static std::string RewardName(const Json& json) {
    const Json& count = json.at("goodsCnt");
    int number = count.is_string() ? static_cast<int>(engine::ParseInteger(count.get<std::string>()).value_or(0)) : count.get<int>();
    return engine::NameOf(static_cast<RewardType>(number));
}

void SdkMgr::OnAdStart(const Json& json) { EventRecord::OnAdPlay(RewardName(json)); }

void SdkMgr::OnAdPlayDone(const Json& json) {
    engine::LogInfo("OnAdPlayDone");
    EventRecord::OnAdEnd(RewardName(json));
    if (auto* server = HttpManager::Instance()) server->PollPayment();
}

// --- Local notifications ---

void SdkMgr::InitNotifications(const engine::Object& callbacks) {
    GNManager_ = callbacks.Get<engine::NotificationManager>();
    if (!GNManager_) return;
    GNManager_->Initialise({{.id = CHANNEL,
                             .name = "Default Game Channel",
                             .description = "Generic notifications",
                             .showsBadge = true,
                             .vibrates = true,
                             .style = engine::NotificationChannel::Style::PopUp}});
}

void SdkMgr::CreateLocalPush(int id, const std::string& title, const std::string& body, int seconds) {
    if (!GNManager_) return;
    engine::LogInfo("trigger local push");
    static_cast<void>(GNManager_->Schedule(
        {.id = id, .title = title, .body = body, .group = CHANNEL, .deliveryTime = engine::Time::DeviceUtc() + seconds, .isRescheduled = true}));
}

void SdkMgr::RemoveLocalPush(int id) {
    if (GNManager_) GNManager_->Cancel(id);
}
void SdkMgr::RemoveAllLocalPush() {
    if (GNManager_) GNManager_->CancelAll();
}

}  // namespace Vantorel
