// Shows a new player how to aim: a finger over the character while the turn waits, until the second shot.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class GuideFinger final : public engine::Component {
public:
    /// From now on it comes whenever the turn waits for the player.
    void OpenGuideFinger();
    /// Over the character, or beside it at a wall. Its parent goes there: the finger has a way of its own.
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
