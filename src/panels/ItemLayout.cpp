#include "panels/ItemLayout.h"

#include "engine/scene/ClassRegistry.h"

namespace Vantorel {

REGISTER_COMPONENT(ItemLayout)

void ItemLayout::SetItems(const ItemBuffGroup& group) {
    for (const engine::Ref<RewardItem>& old : rewards_)
        if (old) old->Button().DestroySafely();
    rewards_.clear();

    auto add = [this](const auto& content) {
        RewardItem& made = RewardItem::Copy(*cell, *layout);
        made.Init(content);
        rewards_.emplace_back(&made);
    };
    for (const RewardItem::Pair& item : group.Items) add(item);
    for (int chip : group.Buffs) add(ChipData::AsOwned(chip));
}

}  // namespace Vantorel
