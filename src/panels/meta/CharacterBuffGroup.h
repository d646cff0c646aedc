// Buttons of the character's lasting buffs, in a group for each rarity. These buffs come from the upgrades in `TalentPanel`, which shows the groups.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class CharacterBuffButton final : public engine::Component {
public:
    BuffData data;  ///< the buff, with the level at which the player owns it

    void Init(const BuffData& owned);

    FIELDS()

private:
    /// Called when the button's tooltip opens: explains the buff, and marks it as viewed by the player.
    void OnTooltip(Lumora::UButton*, Lumora::UComponent* popup);
};

/// A group of buttons, one for each of the character's lasting buffs of one rarity.
class CharacterBuffGroup final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UButton>> items;

    /// Shows a button for each of the character's lasting buffs of this rarity, in place of the earlier buttons.
    void Init(Rarity rarity);

    FIELDS()
};

}  // namespace Vantorel
