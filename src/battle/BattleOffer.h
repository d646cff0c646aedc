// Asks the player whether he wants to continue his unfinished battle: once after each start of the game, in the home scene. If he declines, the saved
// battle is deleted. Until he has answered, no new battle can begin, and the home announces no new features. If something else closes the
// question, it opens again.
//
// The component is part of the home scene itself, so no panel has to call it.
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class BattleOffer final : public engine::Component {
public:
    /// Whether there is an unfinished battle about which the player still has to be asked, or to answer.
    static bool IsDue();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    engine::Routine WaitForAnswer();
    engine::Routine Ask();  ///< ends when the question is shown, or when there is no battle to continue
};

}  // namespace Vantorel
