#include "panels/meta/AgePanel.h"

#include "engine/scene/ClassRegistry.h"

namespace Vantorel {

REGISTER_COMPONENT(AgePanel)

}  // namespace Vantorel
