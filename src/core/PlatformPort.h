// The interface by which the game uses the publisher's services: login, player records on the server, rankings, adverts, analytics, downloads.
//
// `PlatformClient` implements the interface, and the app installs it when it starts. Without an implementation, as in most tests, nobody is logged in
// and nothing is sent.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/GameTypes.h"

namespace cfg::Item {
struct ItemBuffGroup;
struct ShopGroup;
}  // namespace cfg::Item

namespace Vantorel {

struct ItemGroup;
using cfg::Item::ItemBuffGroup;

class PlatformPort {
public:
    virtual ~PlatformPort() = default;

    static PlatformPort& Get();
    static void Install(PlatformPort* port);

    /// Initialises the publisher's libraries. Called once, when the first scene is created.
    virtual void Init() {}

    // --- Account ---
    virtual int Aid() { return -1; }
    virtual std::string Pid() { return {}; }
    virtual std::string Username() { return "Unknown"; }
    virtual bool HasLogin() { return false; }
    /// Starts the login, and returns immediately. When the player is logged in, `ArchiveUtil::OnLoginFinished` is called.
    virtual void Login() {}
    /// Starts the logout, and returns immediately. When the player is logged out, the settings panel is refreshed if it is open.
    virtual void Logout() {}
    /// Returns the two-letter code of the player's country, or the text "null" if the country is not known.
    virtual std::string Country() { return "null"; }
    virtual void OpenAccountCentre() {}
    virtual void OpenUserAgreement() {}
    virtual void OpenPrivacyProtocol() {}

    // --- The player record on the server; `reply` is called with the text of the answer, `failure` if there is none ---
    virtual void UpdatePlayerData(std::string /*json*/, std::function<void(std::string)> /*reply*/, std::function<void()> /*failure*/) {}
    virtual void QueryPlayerData(std::string /*json*/, std::function<void(std::string)> /*reply*/, std::function<void()> /*failure*/) {}

    /// Sends the player's new score to the ranking of this type of level. `time`: time of the trusted clock, in UTC seconds.
    virtual void UpdateRankData(LevelType /*type*/, int /*value*/, int /*time*/) {}

    // --- Adverts ---
    virtual void LoadAd(int /*type*/, int /*rewardType*/, std::string /*message*/) {}

    // --- Reports for advertising and analytics ---
    virtual void Track(std::string_view /*event*/) {}  ///< reports an event to the advertising service; see core/LogAf.h
    virtual void ReportScreen(std::string_view /*type*/) {}  ///< reports that the player has reached a screen: "LoginUI" or "Load"
    virtual void StartBattle() {}
    /// Reports the round that is ending, or the start of a battle. Must be called before the counters of the round are reset.
    virtual void LogBattleRound() {}
    virtual void LogBattleFinish(GameState /*state*/) {}
    virtual void LogGuidTaskStart(std::string_view /*guide*/) {}
    virtual void LogGuidTaskFinish(std::string_view /*guide*/) {}
    virtual void LogAddItemList(const ItemGroup& /*bag*/, std::string_view /*reason*/) {}
    virtual void LogAddItemList(const ItemBuffGroup& /*bundle*/, std::string_view /*reason*/) {}
    virtual void LogSubItemList(const ItemGroup& /*bag*/, std::string_view /*reason*/) {}
    virtual void LogShopPurchase(int /*item*/, const cfg::Item::ShopGroup& /*goodsAndPrice*/) {}
    virtual void LogDiamondUse(int /*count*/, std::string_view /*reason*/) {}
    virtual void LogStaminaChanged(int /*change*/, std::string_view /*reason*/) {}

    // --- Downloads into the data folder ---
    /// Downloads a file into the data folder. `onComplete` is called with the absolute path of the file and with `relativePath`.
    virtual void Download(std::string /*url*/, std::string /*relativePath*/, std::function<void(std::string, std::string)> /*onComplete*/,
                          std::function<void()> onFailure) {
        if (onFailure) onFailure();
    }
};

}  // namespace Vantorel
