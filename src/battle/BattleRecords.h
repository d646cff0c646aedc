// What the running battle tells analytics and crash reports; see core/BattleReport.h.
#pragma once

namespace Vantorel {

/// At the battle's creation.
void InstallBattleRecords();

}  // namespace Vantorel
