#include "combat/BuffKinds.h"

namespace Vantorel {

REGISTER_RECORD(GloabalBuffInst)

}  // namespace Vantorel
