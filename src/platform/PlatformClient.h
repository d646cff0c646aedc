// Implements `PlatformPort`, through which the game uses the publisher's services. Passes each call to the class that does the work, in one of the
// folders beside this file.
#pragma once

#include "core/PlatformPort.h"

namespace Vantorel {

class PlatformClient final : public PlatformPort {
public:
    void Init() override;

    int Aid() override;
    std::string Pid() override;
    std::string Username() override;
    bool HasLogin() override;
    void Login() override;
    void Logout() override;
    std::string Country() override;
    void OpenAccountCentre() override;
    void OpenUserAgreement() override;
    void OpenPrivacyProtocol() override;

    void UpdatePlayerData(std::string json, std::function<void(std::string)> reply, std::function<void()> failure) override;
    void QueryPlayerData(std::string json, std::function<void(std::string)> reply, std::function<void()> failure) override;
    void UpdateRankData(LevelType type, int value, int time) override;

    void LoadAd(int type, int rewardType, std::string message) override;

    void Track(std::string_view event) override;
    void ReportScreen(std::string_view type) override;
    void StartBattle() override;
    void LogBattleRound() override;
    void LogBattleFinish(GameState state) override;
    void LogGuidTaskStart(std::string_view guide) override;
    void LogGuidTaskFinish(std::string_view guide) override;
    void LogAddItemList(const ItemGroup& bag, std::string_view reason) override;
    void LogAddItemList(const ItemBuffGroup& bundle, std::string_view reason) override;
    void LogSubItemList(const ItemGroup& bag, std::string_view reason) override;
    void LogShopPurchase(int item, const cfg::Item::ShopGroup& goodsAndPrice) override;
    void LogDiamondUse(int count, std::string_view reason) override;
    void LogStaminaChanged(int change, std::string_view reason) override;

    void Download(std::string url, std::string relativePath, std::function<void(std::string, std::string)> onComplete,
                  std::function<void()> onFailure) override;
};

}  // namespace Vantorel
