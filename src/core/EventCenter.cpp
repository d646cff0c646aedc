#include "core/EventCenter.h"

#include "core/Statics.h"

namespace Vantorel {

decltype(EventCenter::eventDic) EventCenter::eventDic;

static const bool registered = RegisterReset([] { EventCenter::Clear(); });

}  // namespace Vantorel
