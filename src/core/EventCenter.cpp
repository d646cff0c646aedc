#include "core/EventCenter.h"

#include "engine/base/Statics.h"

namespace Vantorel {

decltype(EventCenter::eventDic) EventCenter::eventDic;

AT_START = engine::RegisterReset([] { EventCenter::Clear(); });

}  // namespace Vantorel
