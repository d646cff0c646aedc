// The character's lasting buffs, which come from the player's upgrades, by rarity.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class CharacterBuffButton final : public engine::Component {
public:
    BuffData data;  ///< the buff at the character's present level

    void Init(const BuffData& owned);

    FIELDS()

private:
    /// Fills the tooltip, and marks the buff as viewed.
    void OnTooltip(Lumora::UButton*, Lumora::UComponent* popup);
};

/// The character's lasting buffs of one rarity.
class CharacterBuffGroup final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UButton>> items;

    /// Replaces the buttons by those of this rarity.
    void Init(Rarity rarity);

    FIELDS()
};

}  // namespace Vantorel
