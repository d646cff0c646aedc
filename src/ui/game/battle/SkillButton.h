// The energy of the character, and the press that turns it into an element. It beats when it is full.
#pragma once

#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"

namespace Vantorel {

class SkillButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> self;
    engine::Ref<Lumora::UImage> progress;     ///< its filling is the energy
    engine::Ref<Lumora::UImage> empty, full;  ///< the skill's icons while it charges, and when it is ready

    void InitAsGameSkill();
    bool IsLock() const { return isLock_; }
    void SetLock(bool isLocked);
    bool IsFull() const { return isFull_; }
    /// From 0 to 1.
    void SetEnergy(float rate);
    /// Both features behind it open with the first battle; the press is introduced once.
    void CheckGuide();
    void OnClickInGame(Lumora::UContent* content, Lumora::FPointerEventData& data);

    void OnCreated() override;
    FIELDS(progress, empty, full)

private:
    void InitIcon();

    bool isLock_ = false, isFull_ = false;
};

}  // namespace Vantorel
