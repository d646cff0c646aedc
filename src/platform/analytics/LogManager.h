// Sends reports on the player's actions to the game's server and to the publisher's analytics. Also describes the state of the game for crash
// reports.
#pragma once

#include <string>
#include <string_view>

#include "archive/ItemGroup.h"
#include "archive/tables/RandomGroups.h"
#include "core/Singleton.h"

namespace Vantorel {

class LogManager : public PersistentSingleton<LogManager> {
public:
    /// Called when a battle begins. Stores the time for the report at the battle's end.
    void Init();
    void LogBattleRound();
    void LogBattleFinish(GameState state);
    void LogGuidTaskStart(std::string_view guide);
    void LogGuidTaskFinish(std::string_view guide);

    void LogLoginRole();
    void LogLoginOut();
    /// Called at each login. If it is 12 to 72 hours after the player's first login, reports that he has come back (core/LogAf.h).
    void LogAfLogin();

    void LogSubItemList(const ItemGroup& bag, std::string_view reason);
    void LogAddItemList(const ItemGroup& bag, std::string_view reason);
    void LogAddItemList(const ItemBuffGroup& bundle, std::string_view reason);
    void LogStaminaChanged(int change, std::string_view reason);
    void LogMallBuyTokenItem(const ItemBuffGroup& goods, const ItemGroup& price);
    void DiamondUse(int num, std::string_view reason);

    /// Returns the index of the current scene and, in a battle, the battle's state. For crash reports.
    std::string GetExtraInfo();
    /// Appends a line to "log.txt" in the data folder.
    void SaveLocalLog(const std::string& content);

private:
    int64_t enterTimestamp_ = 0;  ///< start of the running battle, in UTC milliseconds
};

}  // namespace Vantorel
