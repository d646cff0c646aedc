// Keeps touches from the screen while a step of the tutorial is on its way.

#include "engine/scene/ClassRegistry.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class MaskPanel final : public BasePanel {};
REGISTER_COMPONENT(MaskPanel)

}  // namespace Vantorel
