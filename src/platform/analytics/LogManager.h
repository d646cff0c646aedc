// Records of what the player does, for the game's server and the publisher's analytics; and what a crash report tells of the battle.
#pragma once

#include <string>
#include <string_view>

#include "archive/ItemGroup.h"
#include "archive/tables/RandomGroups.h"
#include "core/Singleton.h"

namespace Vantorel {

class LogManager : public PersistentSingleton<LogManager> {
public:
    /// A battle begins.
    void Init();
    void LogBattleRound();
    void LogBattleFinish(GameState state);
    void LogGuidTaskStart(std::string_view guide);
    void LogGuidTaskFinish(std::string_view guide);

    void LogLoginRole();
    void LogLoginOut();
    /// Who comes back between 12 and 72 hours after the first day has begun.
    void LogAfLogin();

    void LogSubItemList(const ItemGroup& bag, std::string_view reason);
    void LogAddItemList(const ItemGroup& bag, std::string_view reason);
    void LogAddItemList(const ItemBuffGroup& bundle, std::string_view reason);
    void LogStaminaChanged(int change, std::string_view reason);
    void LogMallBuyTokenItem(const ItemBuffGroup& goods, const ItemGroup& price);
    void DiamondUse(int num, std::string_view reason);

    /// Where the game stands, for a crash report.
    std::string GetExtraInfo();
    /// A line more in the data folder's "log.txt".
    void SaveLocalLog(const std::string& content);

private:
    int64_t enterTimestamp_ = 0;  ///< of the running battle
};

}  // namespace Vantorel
