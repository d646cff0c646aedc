// The popup that asks the player to confirm a purchase in the shop. Shows the goods and the price.
#pragma once

#include <functional>

#include "archive/ItemGroup.h"
#include "archive/tables/ShopItems.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

struct PurchaseTanKuangInfo : BaseInfo {
    std::function<void()> okAction;  ///< called when the player confirms: buys the goods, or tells him why he can't
    ItemBuffGroup award;
    ItemGroup price;
    const cfg::Item::ShopItem* shopItem = nullptr;
};

class PurchaseTanKuang final : public BasePanel {
public:
    engine::Ref<Lumora::UComponent> reward;  ///< shows the goods, in the colour of their rarity
    engine::Ref<Lumora::UImage> rewardIcon, priceIcon;
    engine::Ref<Lumora::UText> num, priceNum;
    engine::Ref<Lumora::UButton> toolTipBtn, okButton, closeButton;
    bool canBuy = false;  ///< whether the player can pay the price
    bool limit = false;   ///< true: the offer is not sold out, its limit of purchases isn't reached yet

    void OnCreated() override;
    /// Expects a `PurchaseTanKuangInfo`, which describes the offer. A second call replaces the offer.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void CheckButtons() override;

private:
    void OnOkClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void ShowReward(const ItemBuffGroup& award);
};

}  // namespace Vantorel
