// Describes the running battle for analytics and crash reports; see core/BattleReport.h.
#pragma once

namespace Vantorel {

/// Installs the callbacks of `BattleReport`. Called when the battle scene is created.
void InstallBattleRecords();

}  // namespace Vantorel
