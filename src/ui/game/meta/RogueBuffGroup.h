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
    /// Called when the button's tooltip opens: explains the buff and marks it as viewed, but only if the player has unlocked it.
    void OnTooltip(Lumora::UButton*, Lumora::UComponent* popup);
};

/// A section of the collection: all buffs of one rarity, the unlocked ones first. Hidden if there is none.
class RogueBuffGroup final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UButton>> items;

    /// Shows the buffs of this rarity that have at least one of the tags in `selectTag`, in place of the earlier ones.
    void Init(Rarity rarity, Classify selectTag);
    /// Fills the groups of all rarities in `scroll` with the buffs that have at least one of the tags in `selectTag`.
    static void InitAll(Lumora::UScrollRect& scroll, Classify selectTag);

    FIELDS()
};

}  // namespace Vantorel
