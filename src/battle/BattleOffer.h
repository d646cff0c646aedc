// Asks whether a battle that was left shall go on: once after each start of the game, when the home scene has appeared.
//
// It stands in that scene, so no screen has to know of it.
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
