// The button that shows the character's energy. When the energy is full the button pulses, and a press gives the character the element of its skill.
#pragma once

#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"

namespace Vantorel {

class SkillButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> self;
    engine::Ref<Lumora::UImage> progress;     ///< its fill amount is the energy
    engine::Ref<Lumora::UImage> empty, full;  ///< the skill's icons while it charges, and when it is ready

    void InitAsGameSkill();
    bool IsLock() const { return isLock_; }
    void SetLock(bool isLocked);
    bool IsFull() const { return isFull_; }
    /// From 0 to 1.
    void SetEnergy(float rate);
    /// Opens the two features behind this button if they are due, the skill and its use, and starts the introduction of the latter.
    void CheckGuide();
    void OnClickInGame(Lumora::UContent* content, Lumora::FPointerEventData& data);

    void OnCreated() override;
    FIELDS(progress, empty, full)

private:
    void InitIcon();

    bool isLock_ = false, isFull_ = false;
};

}  // namespace Vantorel
