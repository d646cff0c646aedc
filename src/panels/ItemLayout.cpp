#include "panels/ItemLayout.h"

#include "engine/scene/ClassRegistry.h"

namespace Vantorel {

REGISTER_COMPONENT(ItemLayout)

void ItemLayout::SetItems(const ItemBuffGroup& group, const ItemBuffGroup& extra) {
    for (const engine::Ref<RewardItem>& old : rewards_)
        if (old) old->Button().DestroySafely();
    rewards_.clear();

    auto add = [this](const auto& content) {
        RewardItem& made = RewardItem::Copy(*cell, *layout);
        made.Init(content);
        rewards_.emplace_back(&made);
    };
    for (const ItemBuffGroup* bundle : {&group, &extra}) {
        for (const RewardItem::Pair& item : bundle->Items) add(item);
        for (int chip : bundle->Buffs) add(ChipData::AsOwned(chip));
    }
}

}  // namespace Vantorel
