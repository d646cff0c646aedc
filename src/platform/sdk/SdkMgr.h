// The game's one way to the publisher: start, login and account, reports, legal pages, adverts, notifications.
//
// It speaks to the kit (SdkQz3.h), which answers later with messages (SdkQz3CallbackMessage.h). A login is over when the game's own
// server has accepted the account, too.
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

/// The kinds of records about the player's doings.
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

    // --- Account; the last one's identity stays after a logout ---
    void login();
    void logout();
    bool hasLogin();
    void OnLoginDone(int code, const std::string& message);
    void OnLogoutDone(int code, const std::string& message);
    void OnProtocolFinish(int code);
    void openManager();

    int aid = -1;
    std::string username = "Unknown", pid = "-1";
    std::string country = "null";  ///< two letters

    // --- Reports ---
    /// To the game's server and to the publisher.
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

    // --- Adverts: one at a time. `message` comes back with the reward ---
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
    /// Asks the game's server who has logged in, until it says so.
    void ServerAccountCheck();
    void OnAccountChecked(const std::string& reply, const std::string& deviceId);
    /// The account that the answer names plays from now on; returns its text for the kit. Nothing, and nothing has changed, when it names none.
    std::optional<std::string> TakeAccount(const std::string& reply);
    void AskForAccountLater(const char* problem, const std::string& deviceId);
    static engine::Routine AskForAccountAgain(int login);
    void TellKitWhoPlays(const std::string& loginJson);
    void ReadCountry();
    void ServerLog(engine::Json& record);
    void qlmx(engine::Json& record);
    void Report(const char* type);

    bool finishInit_ = false;
    int login_ = 0;                   ///< counts them: an answer to an earlier one is void
    bool hasLoggedOut_ = false;       ///< and not come back yet
    bool hasAccountProblem_ = false;  ///< with this login; it is in the log
    int logListener_ = 0;
    std::string aimInfo_ = "null";  ///< JSON about the player's region
    bool isLoadingAd_ = false;
    LegalPages legalPages_ = ServiceSettings::Get().legalPages;
    std::map<std::string, std::pair<std::string, int>> rewardsCache_;  ///< by advert unit: message and reward of its last request
    engine::Ref<engine::NotificationManager> GNManager_;
};

}  // namespace Vantorel
