// What the player's upgrades have made of the character: the buffs that last, by rarity.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class CharacterBuffButton final : public engine::Component {
public:
    BuffData data;  ///< as the character has it

    void Init(const BuffData& owned);

    FIELDS()

private:
    /// Whoever has read what it does has seen it.
    void OnTooltip(Lumora::UButton*, Lumora::UComponent* popup);
};

/// Those of one rarity.
class CharacterBuffGroup final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UButton>> items;

    /// In place of what it showed before.
    void Init(Rarity rarity);

    FIELDS()
};

}  // namespace Vantorel
