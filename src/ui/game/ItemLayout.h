// A row of cells that shows a bundle: its items, then its chips. Each new bundle takes the place of the last one.
#pragma once

#include <vector>

#include "archive/tables/ItemBuffGroup.h"
#include "engine/scene/Component.h"
#include "ui/framework/widgets/ULayoutBox.h"
#include "ui/game/RewardItem.h"

namespace Vantorel {

class ItemLayout final : public engine::Component {
public:
    engine::Ref<RewardItem> cell;  ///< what is copied; never shown itself
    engine::Ref<Lumora::ULayoutBox> layout;

    /// What stands in `extra` has cells of its own, also where both hold the same.
    void SetItems(const ItemBuffGroup& group, const ItemBuffGroup& extra = {});
    const std::vector<engine::Ref<RewardItem>>& Rewards() const { return rewards_; }

    FIELDS(cell, layout)

private:
    std::vector<engine::Ref<RewardItem>> rewards_;
};

}  // namespace Vantorel
