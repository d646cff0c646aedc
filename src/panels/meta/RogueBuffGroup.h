// Buttons of the buffs that battles offer, in a group for each rarity. The name and the effect of a buff are hidden until the player has unlocked it.
#pragma once

#include <vector>

#include "core/data/BuffTypes.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/widgets/UScrollRect.h"

namespace Vantorel {

struct BuffEntity;

class RogueBuffButton final : public engine::Component {
public:
    const BuffEntity* buff = nullptr;
    engine::Ref<Lumora::UButton> button;
    bool unlocked = false;

    void Init(const BuffEntity& data);

    FIELDS()

private:
    /// Called when the button's tooltip opens. If the player has unlocked the buff, explains it and marks it as viewed.
    void OnTooltip(Lumora::UButton*, Lumora::UComponent* popup);
};

/// A group of buttons: one for each buff that battles offer, if it has the group's rarity and a chosen tag. Unlocked buffs come first. Hidden if it
/// has no buffs.
class RogueBuffGroup final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UButton>> items;

    /// Replaces the buttons: shows one for each buff that battles offer, if it has this rarity and at least one of the tags in `selectTag`.
    void Init(Rarity rarity, Classify selectTag);
    /// Fills the groups of all rarities with the buffs that have at least one of the tags in `selectTag`. `scroll`: the widget whose content has
    /// these groups.
    static void InitAll(Lumora::UScrollRect& scroll, Classify selectTag);

    FIELDS()
};

}  // namespace Vantorel
