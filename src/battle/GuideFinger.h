// Teaches a new player to aim: until his second shot, an animated finger appears over the character whenever the game waits for a shot.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class GuideFinger final : public engine::Component {
public:
    /// Starts the aiming tutorial: until the second shot, the finger appears whenever the game waits for a shot.
    void OpenGuideFinger();
    /// Shows the finger over the character, or beside it near a wall. Moves the parent object, as the finger itself is animated.
    void ShowGuideFinger();
    void HideGuideFinger();
    void CloseGuideFinger();

private:
    void OnStateChange(StateName from, StateName to);
    void Forget();

    int startRound_ = 0;
};

}  // namespace Vantorel
