// A cell that shows one reward: an item with its count, a buff, or a chip. A tap explains it.
//
// Its template is ui/reward. Containers copy it: `RewardItem::Copy(cell, layout).Init(pair)`.
#pragma once

#include <utility>

#include "archive/ChipArchive.h"
#include "archive/tables/ItemBuffGroup.h"
#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class RewardItem final : public engine::Component {
public:
    using Pair = std::pair<ItemType, int>;

    /// The item that the cell shows. If the cell shows a buff or a chip, `buffId` or `chipData` is set instead.
    ItemType itemType{};
    int buffId = 0;
    ChipData chipData;

    Lumora::UButton& Button() const { return *GetObject().Get<Lumora::UButton>(); }

    void Init(const Pair& pair);
    void Init(int buff);
    void Init(const ChipData& chip);
    /// Shows only one part of a bundle: its last chip or, if it has no chips, its last item. Hides the cell if the bundle is empty.
    void Init(const ItemBuffGroup& bundle);
    /// Shows or hides the tick that marks a reward as received.
    void SetDone(bool isDone);

    /// Adds a copy of `cell` to `container` and returns it. The copy is visible even if `cell` is hidden.
    static RewardItem& Copy(const RewardItem& cell, Lumora::UWidget& container);

    FIELDS()

private:
    void Show(const engine::AssetRef<engine::Sprite>& icon, Rarity rarity, int count = 1);
};

/// A cell with a reward of a challenge, and the number of stars that the player has to win for that reward.
class RewardItemWithStar final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< widget of this reward cell; shows how many stars the player has to win for the reward
    engine::Ref<RewardItem> rewardItem;

    void Init(const RewardItem::Pair& pair, int star);
    void Init(const ChipData& chip, int star);

    FIELDS(self, rewardItem)
};

}  // namespace Vantorel
