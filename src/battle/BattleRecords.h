// Describes the running battle for analytics and crash reports; see core/BattleReport.h.
#pragma once

namespace Vantorel {

/// Sets the callbacks of `BattleReport`, with which analytics and crash reports ask for data about the battle. Called when the battle scene is
/// created.
void InstallBattleRecords();

}  // namespace Vantorel
