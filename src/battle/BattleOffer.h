// Asks the player whether he wants to continue his unfinished battle: once after each start of the game, in the home scene. If he declines, the saved
// battle is deleted.
//
// The component is part of the home scene itself, so no panel has to call it.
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
