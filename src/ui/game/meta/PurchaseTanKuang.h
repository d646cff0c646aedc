// Asks the player to confirm a purchase in the shop, and shows the goods and the price.
#pragma once

#include <functional>

#include "archive/ItemGroup.h"
#include "archive/tables/ShopItems.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

struct PurchaseTanKuangInfo : BaseInfo {
    std::function<void()> okAction;  ///< called when the player confirms: buys the goods, or tells him what is missing
    ItemBuffGroup award;
    ItemGroup price;
    const cfg::Item::ShopItem* shopItem = nullptr;
};

class PurchaseTanKuang final : public BasePanel {
public:
    engine::Ref<Lumora::UComponent> reward;  ///< cell of the goods; its controller "rarity" has a page for each rarity
    engine::Ref<Lumora::UImage> rewardIcon, priceIcon;
    engine::Ref<Lumora::UText> num, priceNum;
    engine::Ref<Lumora::UButton> toolTipBtn, okButton, closeButton;
    bool canBuy = false;  ///< the player has enough to pay the price
    bool limit = false;   ///< the offer isn't sold out

    void OnCreated() override;
    /// Expects a `PurchaseTanKuangInfo`: the goods and the price. A second call replaces the first offer.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void OnOkClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void ShowReward(const ItemBuffGroup& award);
};

}  // namespace Vantorel
