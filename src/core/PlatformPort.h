// The interface by which the game uses the publisher's services: login, records on the server, adverts, analytics, downloads.
//
// `PlatformClient` implements it, and the app installs that at its start. Without it, as in most tests, nobody is logged in and nothing is sent.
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

    /// Initialises the publisher's libraries. Called once, while the first scene is created.
    virtual void Init() {}

    // --- Account ---
    virtual int Aid() { return -1; }
    virtual std::string Pid() { return {}; }
    virtual std::string Username() { return "Unknown"; }
    virtual bool HasLogin() { return false; }
    /// Starts the login. When it is complete, `ArchiveUtil::OnLoginFinished` is called.
    virtual void Login() {}
    /// Starts the logout. When it is complete, the panel of the settings is refreshed, if it is open.
    virtual void Logout() {}
    /// Returns the two-letter code of the player's country; "null" as long as it is not known.
    virtual std::string Country() { return "null"; }
    virtual void OpenAccountCentre() {}
    virtual void OpenUserAgreement() {}
    virtual void OpenPrivacyProtocol() {}

    // --- The player record on the server; `reply` is called with the text of the answer, `failure` if there is none ---
    virtual void UpdatePlayerData(std::string /*json*/, std::function<void(std::string)> /*reply*/, std::function<void()> /*failure*/) {}
    virtual void QueryPlayerData(std::string /*json*/, std::function<void(std::string)> /*reply*/, std::function<void()> /*failure*/) {}

    /// Sends the player's new score to the rankings. `time`: trusted UTC seconds.
    virtual void UpdateRankData(LevelType /*type*/, int /*value*/, int /*time*/) {}

    // --- Adverts ---
    virtual void LoadAd(int /*type*/, int /*rewardType*/, std::string /*message*/) {}

    // --- Attribution and analytics ---
    virtual void Track(std::string_view /*event*/) {}  ///< reports an event for attribution; core/LogAf.h has the names
    virtual void ReportScreen(std::string_view /*type*/) {}  ///< reports that the player has reached a screen: "LoginUI" or "Load"
    virtual void StartBattle() {}
    virtual void LogBattleRound() {}  ///< call it at the end of a round, before the round's counts are reset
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
    /// Downloads a file. `onComplete` is called with its full local path and its path relative to the data folder.
    virtual void Download(std::string /*url*/, std::string /*relativePath*/, std::function<void(std::string, std::string)> /*onComplete*/,
                          std::function<void()> onFailure) {
        if (onFailure) onFailure();
    }
};

}  // namespace Vantorel
