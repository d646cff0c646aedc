#include "panels/meta/EggItemCell.h"

#include <fmt/core.h>

#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/LogAf.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Advert.h"
#include "panels/CommonBubble.h"
#include "panels/RedDotConst.h"
#include "panels/RedDotManager.h"

namespace Vantorel {

REGISTER_COMPONENT(EggItemCell)

void EggItemCell::Init() {
    NormalItemCell::Init();
    if (!adButton) return;
    adButton->onClick.SetListener(this, &EggItemCell::AdClick);
    adButton->SetRedKey(fmt::format(RedDotConst::ChestAdKey, engine::NameOf(adType)));
}

void EggItemCell::UpdateItems() {
    NormalItemCell::UpdateItems();
    curAdItem = Tb::Inst().ShopItemTb.SelectFinalItem(adType);
    if (!adButton) return;
    self->TryChangePage("advert", curAdItem ? 1 : 0, true);
    if (!curAdItem) return;
    int left = curAdItem->ArchiveData().limit;
    adButton->Title()->SetText(fmt::format("{}/{}", left, curAdItem->Limit));
    adButton->TryChangePage("grey", left > 0 ? 0 : 1, true);  // only looks disabled: a press shows the reason
}

void EggItemCell::ShowTooltip() { CommonBubble::ShowAt(*tooltipButton, type == DisplayAreaType::RareEgg ? ItemType::RareEgg : ItemType::NormalEgg); }

void EggItemCell::BuyClick() {
    UpdateItems();
    Buy();
    RedDotManager::CheckChest();
    LogAfTest("costdiamond_box");
}

void EggItemCell::AdClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    LogAfClickAd("shop");
    if (!curAdItem || !ShopManager::CheckLimit(*curAdItem, true)) return;
    LoadRewardedAd(adType == DisplayAreaType::RareEggByAd ? RewardType::RareEgg : RewardType::NormalEgg, std::to_string(curAdItem->Id));
}

}  // namespace Vantorel
