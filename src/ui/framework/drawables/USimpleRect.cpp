#include "ui/framework/drawables/USimpleRect.h"

#include "engine/scene/ClassRegistry.h"

namespace Lumora {

REGISTER_COMPONENT(USimpleRect)

}  // namespace Lumora
