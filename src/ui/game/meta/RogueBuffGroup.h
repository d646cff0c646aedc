// The collection of buffs that battles offer, by rarity. The name and the effect of a buff are hidden until the player has unlocked it.
#pragma once

#include <vector>

#include "core/data/BuffTypes.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/widgets/UScrollRect.h"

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
    /// Fills the tooltip, and marks an unlocked buff as viewed.
    void OnTooltip(Lumora::UButton*, Lumora::UComponent* popup);
};

/// The buffs of one rarity, the unlocked ones first. Hidden if there is none.
class RogueBuffGroup final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UButton>> items;

    /// Replaces the buttons by those of the buffs with one of these tags.
    void Init(Rarity rarity, Classify selectTag);
    /// The same for the groups of all rarities, which `scroll` shows.
    static void InitAll(Lumora::UScrollRect& scroll, Classify selectTag);

    FIELDS()
};

}  // namespace Vantorel
