#include "core/EventCenter.h"

#include "engine/base/Statics.h"

namespace Vantorel {

decltype(EventCenter::eventDic) EventCenter::eventDic;

static const bool registered = engine::RegisterReset([] { EventCenter::Clear(); });

}  // namespace Vantorel
