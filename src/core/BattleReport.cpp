#include "core/BattleReport.h"

#include "engine/base/Statics.h"

namespace Vantorel {

static BattleReport report;
static const bool registered = engine::RegisterReset([] { report = {}; });

BattleReport& BattleReport::Get() { return report; }

}  // namespace Vantorel
