// Reports what the player does to the game's server and to the publisher's analytics. Also describes the state of the game for crash reports.
#pragma once

#include <string>
#include <string_view>

#include "archive/ItemGroup.h"
#include "archive/tables/RandomGroups.h"
#include "core/Singleton.h"

namespace Vantorel {

class LogManager : public PersistentSingleton<LogManager> {
public:
    /// Notes the start time of a battle. Called when a battle begins.
    void Init();
    void LogBattleRound();
    void LogBattleFinish(GameState state);
    void LogGuidTaskStart(std::string_view guide);
    void LogGuidTaskFinish(std::string_view guide);

    void LogLoginRole();
    void LogLoginOut();
    /// Reports to attribution that a player has come back 12 to 72 hours after his first login.
    void LogAfLogin();

    void LogSubItemList(const ItemGroup& bag, std::string_view reason);
    void LogAddItemList(const ItemGroup& bag, std::string_view reason);
    void LogAddItemList(const ItemBuffGroup& bundle, std::string_view reason);
    void LogStaminaChanged(int change, std::string_view reason);
    void LogMallBuyTokenItem(const ItemBuffGroup& goods, const ItemGroup& price);
    void DiamondUse(int num, std::string_view reason);

    /// Returns the current scene and the state of the battle, for crash reports.
    std::string GetExtraInfo();
    /// Appends a line to "log.txt" in the data folder.
    void SaveLocalLog(const std::string& content);

private:
    int64_t enterTimestamp_ = 0;  ///< start of the running battle, in UTC milliseconds
};

}  // namespace Vantorel
