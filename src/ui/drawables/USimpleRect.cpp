#include "ui/drawables/USimpleRect.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/core/Defines.h"

namespace Lumora {

REGISTER_COMPONENT(USimpleRect)

engine::Texture* USimpleRect::MainTexture() const { return &Defines::WhiteTexture(); }

}  // namespace Lumora
