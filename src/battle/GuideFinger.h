// Shows a new player how to aim: a finger over the character whenever the turn waits for a shot, until the second shot.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class GuideFinger final : public engine::Component {
public:
    /// Starts the aiming tutorial: from now on the finger appears whenever the turn waits for the player.
    void OpenGuideFinger();
    /// Shows the finger over the character, or beside it near a wall. Moves the parent object, as the finger itself is animated.
    void ShowGuideFinger();
    void HideGuideFinger();
    void CloseGuideFinger();

    void OnDestroyed() override { Forget(); }

private:
    void OnStateChange(StateName from, StateName to);
    void Forget();

    bool isOpen_ = false;
    int startRound_ = 0;
};

}  // namespace Vantorel
