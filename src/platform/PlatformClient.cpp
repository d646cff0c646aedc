#include "platform/PlatformClient.h"

#include <memory>

#include "core/HttpConst.h"
#include "core/Language.h"
#include "platform/analytics/LogManager.h"
#include "platform/download/AssetTask.h"
#include "platform/download/MonoObject.h"
#include "platform/download/ThreadJobManager.h"
#include "platform/sdk/SdkMgr.h"
#include "platform/server/HttpManager.h"
#include "platform/server/RankUtils.h"

namespace Vantorel {

void PlatformClient::Init() {
    MonoObject::Init();
    ThreadJobManager::Init();
    MonoObject::Inst()->OnUpdate.Add(&ThreadJobManager::OnUpdate);
    SdkMgr::inst().Init();
}

// --- Account ---

int PlatformClient::Aid() { return SdkMgr::inst().aid; }
std::string PlatformClient::Pid() { return SdkMgr::inst().pid; }
std::string PlatformClient::Username() {
    // Without a server the player has no name. The UI then shows a general word, in the selected language.
    return HttpConst::HasServer() ? SdkMgr::inst().username : Language::GetTextByKey("account_offline");
}
bool PlatformClient::HasLogin() { return SdkMgr::inst().hasLogin(); }
void PlatformClient::Login() { SdkMgr::inst().login(); }
void PlatformClient::Logout() { SdkMgr::inst().logout(); }
std::string PlatformClient::Country() { return SdkMgr::inst().country; }
void PlatformClient::OpenAccountCentre() { SdkMgr::inst().openManager(); }
void PlatformClient::OpenUserAgreement() { SdkMgr::inst().OpenUserAgreement(); }
void PlatformClient::OpenPrivacyProtocol() { SdkMgr::inst().showCompactView(); }

// --- Server ---

void PlatformClient::UpdatePlayerData(std::string json, std::function<void(std::string)> reply, std::function<void()> failure) {
    if (auto* server = HttpManager::Instance()) server->UpdatePlayerData(std::move(json), std::move(reply), std::move(failure));
}
void PlatformClient::QueryPlayerData(std::string json, std::function<void(std::string)> reply, std::function<void()> failure) {
    if (auto* server = HttpManager::Instance()) server->QueryPlayerDate(std::move(json), std::move(reply), std::move(failure));
}
void PlatformClient::UpdateRankData(LevelType type, int value, int time) { RankUtils::UpdateRankData(type, value, time); }

void PlatformClient::LoadAd(int type, int rewardType, std::string message) {
    SdkMgr::inst().LoadAd(static_cast<AdType>(type), static_cast<RewardType>(rewardType), message);
}

// --- Analytics; without a `LogManager` in the scene most of it is not sent ---

void PlatformClient::Track(std::string_view event) { SdkMgr::inst().appsflyerTrack(event); }
void PlatformClient::ReportScreen(std::string_view type) {
    if (type == "LoginUI") SdkMgr::inst().loginLog();
    if (type == "Load") SdkMgr::inst().loadLog();
}
void PlatformClient::StartBattle() {
    if (auto* logger = LogManager::Instance()) logger->Init();
}
void PlatformClient::LogBattleRound() {
    if (auto* logger = LogManager::Instance()) logger->LogBattleRound();
}
void PlatformClient::LogBattleFinish(GameState state) {
    if (auto* logger = LogManager::Instance()) logger->LogBattleFinish(state);
}
void PlatformClient::LogGuidTaskStart(std::string_view guide) {
    if (auto* logger = LogManager::Instance()) logger->LogGuidTaskStart(guide);
}
void PlatformClient::LogGuidTaskFinish(std::string_view guide) {
    if (auto* logger = LogManager::Instance()) logger->LogGuidTaskFinish(guide);
}
void PlatformClient::LogAddItemList(const ItemGroup& bag, std::string_view reason) {
    if (auto* logger = LogManager::Instance()) logger->LogAddItemList(bag, reason);
}
void PlatformClient::LogAddItemList(const ItemBuffGroup& bundle, std::string_view reason) {
    if (auto* logger = LogManager::Instance()) logger->LogAddItemList(bundle, reason);
}
void PlatformClient::LogSubItemList(const ItemGroup& bag, std::string_view reason) {
    if (auto* logger = LogManager::Instance()) logger->LogSubItemList(bag, reason);
}
void PlatformClient::LogShopPurchase(int /*item*/, const cfg::Item::ShopGroup& goodsAndPrice) {
    if (auto* logger = LogManager::Instance()) logger->LogMallBuyTokenItem(goodsAndPrice.Goods, ItemGroup(goodsAndPrice.NewPrice));
}
void PlatformClient::LogDiamondUse(int count, std::string_view reason) {
    if (auto* logger = LogManager::Instance()) logger->DiamondUse(count, reason);
}
void PlatformClient::LogStaminaChanged(int change, std::string_view reason) {
    if (auto* logger = LogManager::Instance()) logger->LogStaminaChanged(change, reason);
}

// --- Downloads ---

void PlatformClient::Download(std::string url, std::string relativePath, std::function<void(std::string, std::string)> onComplete,
                              std::function<void()> onFailure) {
    auto task = std::make_shared<AssetTask>(std::move(url), std::move(relativePath));
    task->onComplete = std::move(onComplete);
    task->onFailure = std::move(onFailure);
    task->Load();
}

}  // namespace Vantorel
