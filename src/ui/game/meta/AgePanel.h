// Reserved for a question of its own about the age. The privacy panel asks it for now.
#pragma once

#include "ui/game/BasePanel.h"

namespace Vantorel {

class AgePanel final : public BasePanel {};

}  // namespace Vantorel
