// Keeps touches from the screen while a step of the tutorial is on its way.

#include "ui/game/BasePanel.h"
#include "engine/scene/ClassRegistry.h"

namespace Vantorel {

class MaskPanel final : public BasePanel {};
REGISTER_COMPONENT(MaskPanel)

}  // namespace Vantorel
