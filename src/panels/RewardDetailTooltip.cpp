#include "panels/RewardDetailTooltip.h"

#include "engine/scene/ClassRegistry.h"
#include "panels/Words.h"
#include "ui/drawables/UBaseText.h"

namespace Vantorel {

REGISTER_COMPONENT(RewardDetailTooltip)

void RewardDetailTooltip::OnCreated() {
    layout_ = GetObject().FindChild("layout")->Get<Lumora::ULayoutBox>();
    cell_ = layout_->GetObject().FindChild("RewardItem")->Get<RewardItem>();
}

void RewardDetailTooltip::Init(const ItemBuffGroup& items) {
    for (const RewardItem::Pair& item : items.Items) {
        RewardItem& made = RewardItem::Copy(*cell_, *layout_);
        made.Init(item);
        SetWords(*made.Button().Title(), [count = item.second] { return std::to_string(count); });  // `Init` hides the count of a single item
    }
    for (int chip : items.Buffs) RewardItem::Copy(*cell_, *layout_).Init(ChipData::AsOwned(chip));
    cell_->Button().SetVisibility(Lumora::EVisibility::Collapsed);
}

}  // namespace Vantorel
