// The button that shows the character's energy. When the energy is full the button pulses, and a press transforms the character: it gets the element
// of the selected skill.
#pragma once

#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

class SkillButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> self;
    engine::Ref<Lumora::UImage> progress;     ///< ring that fills up with the character's energy
    engine::Ref<Lumora::UImage> empty, full;  ///< the skill's icon while the energy grows, and when it is full

    void InitAsGameSkill();
    bool IsLock() const { return isLock_; }
    void SetLock(bool isLocked);
    bool IsFull() const { return isFull_; }
    /// Shows the character's energy. The button can only be used while the energy is full. `rate`: 0 (none) to 1 (full).
    void SetEnergy(float rate);
    /// Unlocks the character's skill if the player now meets the condition for it. Does the same for the tutorial of the skill's first use, which
    /// appears when the energy is full.
    void CheckGuide();
    void OnClickInGame(Lumora::UContent* content, Lumora::FPointerEventData& data);

    void OnCreated() override;
    FIELDS(progress, empty, full)

private:
    void InitIcon();

    bool isLock_ = false, isFull_ = false;
};

}  // namespace Vantorel
