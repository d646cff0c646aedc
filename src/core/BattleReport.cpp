#include "core/BattleReport.h"

#include "engine/base/Statics.h"

namespace Vantorel {

static BattleReport report;
AT_START = engine::RegisterReset([] { report = {}; });

BattleReport& BattleReport::Get() { return report; }

}  // namespace Vantorel
