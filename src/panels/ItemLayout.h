// A row of cells that shows a reward: its items, then its chips, which are the character's equipment.
#pragma once

#include <vector>

#include "archive/tables/ItemBuffGroup.h"
#include "engine/scene/Component.h"
#include "panels/RewardItem.h"
#include "ui/widgets/ULayoutBox.h"

namespace Vantorel {

class ItemLayout final : public engine::Component {
public:
    engine::Ref<RewardItem> cell;  ///< the hidden cell of which all shown cells are copies
    engine::Ref<Lumora::ULayoutBox> layout;

    /// Replaces all cells: shows the items and chips of `group`.
    void SetItems(const ItemBuffGroup& group);
    const std::vector<engine::Ref<RewardItem>>& Rewards() const { return rewards_; }

    FIELDS(cell, layout)

private:
    std::vector<engine::Ref<RewardItem>> rewards_;
};

}  // namespace Vantorel
