// Reserved for a question about the player's age. The game never opens it: `PrivacyPanel` already asks for the age.
#pragma once

#include "panels/BasePanel.h"

namespace Vantorel {

class AgePanel final : public BasePanel {};

}  // namespace Vantorel
