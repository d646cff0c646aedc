// The battle's words to the player: the guiding finger, and the choice of a buff.
#pragma once

#include "battle/RemainEvent.h"
#include "core/Singleton.h"

namespace Vantorel {

class MessageControl : public Singleton<MessageControl> {
public:
    engine::Ref<engine::Object> guideFinger;

    void Init();
    void ShowGuideFinger();
    void HideGuideFinger();

    /// The turn waits until the player has picked. Nothing happens behind a won battle.
    void ShowChooseSkillMenu();
    /// Drops the picks that are left.
    void CloseChooseSkillMenu();
    /// From the menu: the pick is made.
    void OnSkillChosen() { pick_ = nullptr; }

    FIELDS(guideFinger)

private:
    RemainEvent::Hold pick_;
};

}  // namespace Vantorel
