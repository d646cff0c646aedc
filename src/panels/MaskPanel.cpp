// Covers the screen and takes all touches while `GuideManager` waits to show a step of a tutorial.

#include "engine/scene/ClassRegistry.h"
#include "panels/BasePanel.h"

namespace Vantorel {

class MaskPanel final : public BasePanel {};
REGISTER_COMPONENT(MaskPanel)

}  // namespace Vantorel
