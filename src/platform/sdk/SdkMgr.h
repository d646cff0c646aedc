// The game's access to the publisher's SDK: start, login and account, reports, legal pages, adverts, notifications.
//
// It calls the SDK (SdkQz3.h), which answers later with messages. `SdkQz3CallbackMessage` receives these and calls the `On...` functions here. A
// login is complete when the SDK has logged the player in and the game's own server has accepted the account.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "archive/ShopManager.h"
#include "core/ServiceSettings.h"
#include "engine/base/Json.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/system/Notifications.h"

namespace Vantorel {

/// The kinds of reports on the player's actions, which `SdkMgr::gameLog` sends.
enum class LogInfoType : int32_t {
    BattleRound = 0,
    BattleFinish,
    GuidTaskStart,
    GuidTaskFinish,
    LoginOut,
    LoginRole,
    SubItemList,
    AddItemList,
    StaminaChanged,
    MallBuyTokenItem,
    DiamondUse = 15,
};
ENUM_NAMES(LogInfoType, BattleRound, BattleFinish, GuidTaskStart, GuidTaskFinish, LoginOut, LoginRole, SubItemList, AddItemList, StaminaChanged,
           MallBuyTokenItem, DiamondUse)

class SdkMgr {
public:
    static SdkMgr& inst();
    SdkMgr() = default;
    SdkMgr(const SdkMgr&) = delete;
    ~SdkMgr();

    // --- Start ---
    void Init();
    void OnFinishInit(int code, const std::string& message);

    // --- Login and account ---
    void login();
    void logout();
    bool hasLogin();
    void OnLoginDone(int code, const std::string& message);
    void OnLogoutDone(int code, const std::string& message);
    void OnProtocolFinish(int code);
    void openManager();

    // The account of the last login; these values stay after a logout. The game's server identifies the account by the number `aid` and the text
    // `pid`.
    int aid = -1;
    std::string username = "Unknown", pid = "-1";
    std::string country = "null";  ///< two-letter code of the player's country; "null" until it is known

    // --- Reports ---
    /// Sends a report on an action of the player, both to the game's server and to the publisher.
    void gameLog(engine::Json record, LogInfoType type);
    void loginLog() { Report("LoginUI"); }
    void loadLog() { Report("Load"); }
    void identiLog() { Report("Identification"); }
    void activationLog() { Report("Activation"); }
    void updateLog() { Report("Update"); }
    void downloadLog() { Report("Download"); }
    void testUploadGameLog(const std::string& text);
    void appsflyerTrack(std::string_view name);
    void trackCustomEvent(const std::string& name, const engine::Json& parameters);

    // --- Pages ---
    void OpenWebUrl(const std::string& url);
    void OpenUserAgreement() { OpenWebUrl(legalPages_.userAgreement); }
    void OpenPrivacyProtocol() { OpenWebUrl(legalPages_.privacyProtocol); }
    void showCompactView() { OpenPrivacyProtocol(); }
    void setLanguage();
    void showAtt();

    // --- Adverts ---
    /// Loads an advert and then shows it. A no-op while another advert is loading. If nobody is logged in, only starts a login. `rewardType`: the
    /// kind of reward for watching the advert. `message`: details of the reward, such as the items, see `PaymentUtil::DealWithReward`.
    void LoadAd(AdType type, RewardType rewardType, const std::string& message = "1");
    void OnLoadAdDone(const engine::Json& json);
    void OnLoadAdFail();
    void OnAdStart(const engine::Json& json);
    void OnAdPlayDone(const engine::Json& json);

    // --- Local notifications ---
    void CreateLocalPush(int id, const std::string& title, const std::string& body, int seconds);
    void RemoveLocalPush(int id);
    void RemoveAllLocalPush();

private:
    void InitSnagward();
    static void HandleLog(const std::string& text, const std::string& stackTrace);
    void InitNotifications(const engine::Object& callbacks);
    static std::string GetLocalIp();
    static std::string AccountJsonAddIpAndDeviceID(const std::string& account, const std::string& ip, const std::string& deviceId);
    /// Asks the game's server to accept the account that has logged in. Repeats the request every ten seconds until the server has accepted it.
    void ServerAccountCheck();
    void OnAccountChecked(const std::string& reply, const std::string& deviceId);
    /// Sets `aid`, `pid` and `username` from the server's answer. Returns the text about the account that the SDK needs. If the answer contains no
    /// account, returns nothing and changes nothing.
    std::optional<std::string> TakeAccount(const std::string& reply);
    void AskForAccountLater(const char* problem, const std::string& deviceId);
    static engine::Routine AskForAccountAgain(int login);
    void TellKitWhoPlays(const std::string& loginJson);
    void ReadCountry();
    void ServerLog(engine::Json& record);
    void qlmx(engine::Json& record);
    void Report(const char* type);

    bool finishInit_ = false;
    int login_ = 0;  ///< number of logins; answers to requests of an earlier login are ignored
    bool hasLoggedOut_ = false;  ///< whether the player has logged out and not logged in again
    bool hasAccountProblem_ = false;  ///< whether the log already says that this account check has failed; further failures aren't logged
    int logListener_ = 0;
    std::string aimInfo_ = "null";  ///< the SDK's JSON text about the player's region; "null" until it is known
    bool isLoadingAd_ = false;
    LegalPages legalPages_ = ServiceSettings::Get().legalPages;
    /// Maps the id of an advert unit to the arguments `message` and `rewardType` of its last `LoadAd`.
    std::map<std::string, std::pair<std::string, int>> rewardsCache_;
    engine::Ref<engine::NotificationManager> GNManager_;
};

}  // namespace Vantorel
