// Asks the player whether to continue the battle that was left: once after each start of the game, when the home scene has appeared.
//
// The component lies in the home scene itself, so no panel has to call it.
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class BattleOffer final : public engine::Component {
public:
    void OnFirstFrame() override;

private:
    engine::Routine Ask();
};

}  // namespace Vantorel
