// A cell that shows one thing to get: an item and how many of it, a buff, or a chip. A tap tells what it is good for.
//
// Its template is ui/reward. Containers copy it: `RewardItem::Copy(cell, layout).Init(pair)`.
#pragma once

#include <utility>

#include "archive/ChipArchive.h"
#include "archive/tables/ItemBuffGroup.h"
#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class RewardItem final : public engine::Component {
public:
    using Pair = std::pair<ItemType, int>;

    // What it shows: set by the `Init` of its kind.
    ItemType itemType{};
    int buffId = 0;
    ChipData chipData;

    Lumora::UButton& Button() const { return *GetObject().Get<Lumora::UButton>(); }

    void Init(const Pair& pair);
    void Init(int buff);
    void Init(const ChipData& chip);
    /// Where there is one cell for a whole bundle: the last thing of it. Without any it is hidden.
    void Init(const ItemBuffGroup& bundle);
    /// The tick of what the player has already.
    void SetDone(bool isDone);

    /// Shown, also when the cell is not.
    static RewardItem& Copy(const RewardItem& cell, Lumora::UWidget& container);

    FIELDS()

private:
    void Show(const engine::AssetRef<engine::Sprite>& icon, Rarity rarity, int count = 1);
};

/// The same with stars, as levels of a challenge give it.
class RewardItemWithStar final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< its controller "stars" has a page for each number
    engine::Ref<RewardItem> rewardItem;

    void Init(const RewardItem::Pair& pair, int star);
    void Init(const ChipData& chip, int star);

    FIELDS(self, rewardItem)
};

}  // namespace Vantorel
