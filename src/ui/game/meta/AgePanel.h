// Reserved for a question about the player's age. Nothing opens it, because `PrivacyPanel` asks for the age.
#pragma once

#include "ui/game/BasePanel.h"

namespace Vantorel {

class AgePanel final : public BasePanel {};

}  // namespace Vantorel
