#include "panels/meta/PurchaseTanKuang.h"

#include <fmt/core.h>

#include "archive/ChipArchive.h"
#include "archive/ShopManager.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/ColorPrice.h"
#include "panels/CommonBubble.h"

namespace Vantorel {

REGISTER_COMPONENT(PurchaseTanKuang)

void PurchaseTanKuang::OnCreated() {
    BasePanel::OnCreated();
    Bind(reward, "reward");
    Bind(rewardIcon, "reward/__icon");
    Bind(toolTipBtn, "reward/ToopTipBtn");
    Bind(num, "num");
    Bind(okButton, "CommonPurchaseBtn");
    Bind(priceIcon, "CommonPurchaseBtn/layout/Icon");
    Bind(priceNum, "CommonPurchaseBtn/layout/Title");
    Bind(closeButton, "CommonCloseBtn");
    closeButton->onClick.SetListener(this, &BasePanel::OnCloseClick);
    okButton->onClick.SetListener(this, &PurchaseTanKuang::OnOkClick);
}

void PurchaseTanKuang::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* offer = Info<PurchaseTanKuangInfo>();
    if (!offer || !offer->shopItem) return;
    CheckButtons();
    CommonBubble::ShowAt(*toolTipBtn, offer->award);
    if (!offer->price.Dict.empty()) {
        const auto& [type, count] = *offer->price.Dict.begin();
        if (const ItemConfig* item = DataManager::resource().GetConfig(type)) priceIcon->SetSprite(item->Icon.Get());
        priceNum->SetText(std::to_string(count));
    }
    ShowReward(offer->award);
}

/// Shows whether the player can buy the offer, which may change while the panel is open: the reward of an advert may arrive late.
void PurchaseTanKuang::CheckButtons() {
    const auto* offer = Info<PurchaseTanKuangInfo>();
    if (!offer || !offer->shopItem) return;
    canBuy = ShopManager::CheckPrice(ItemGroup(offer->shopItem->GetFinalGroup().NewPrice), false);
    limit = ShopManager::CheckLimit(*offer->shopItem, false);
    okButton->TryChangePage("grey", canBuy && limit ? 0 : 1, true);  // only looks disabled: a press shows the reason
    ColorPrice(*priceNum, canBuy);
}

void PurchaseTanKuang::ShowReward(const ItemBuffGroup& award) {
    if (!award.Items.empty()) {
        const auto& [type, count] = *award.Items.begin();
        if (const ItemConfig* item = DataManager::resource().GetConfig(type)) {
            rewardIcon->SetSprite(item->Icon.Get());
            reward->TryChangePage("rarity", static_cast<int>(item->rarity), true);
        }
        num->SetText(fmt::format("x{}", count));
    } else if (!award.Buffs.empty()) {
        ChipData chip = ChipData::AsOwned(award.Buffs.front());
        rewardIcon->SetSprite(chip.icon().Get());
        reward->TryChangePage("rarity", static_cast<int>(chip.rarity()), true);
        num->SetText("");
    }
}

void PurchaseTanKuang::OnOkClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    const auto* offer = Info<PurchaseTanKuangInfo>();
    if (!offer || !offer->okAction) return;
    std::function<void()> buy = offer->okAction;
    CheckButtons();
    if (canBuy && limit) Close();  // first: panels are closed from the top
    buy();
}

}  // namespace Vantorel
