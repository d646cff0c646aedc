#include "panels/battle/BuyPropButton.h"

#include <fmt/core.h>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "panels/ColorPrice.h"
#include "panels/CommonBubble.h"
#include "panels/UIManager.h"

namespace Vantorel {

REGISTER_COMPONENT(BuyPropButton)

using Lumora::EVisibility;

void BuyPropButton::OnCreated() {
    auto bind = [this]<class T>(engine::Ref<T>& part, const char* path) { part = GetObject().FindChild(path)->Get<T>(); };
    bind(item, "item");
    bind(icon, "Button/icon");
    bind(bg, "Button/Background");
    bind(title, "Button/Title");
    bind(soldout, "Button/Soldout");
    bind(button, "Button");
    bind(tooltipBtn, "item/tooltip");
    // A disabled button reports an invalid click: the listener then tells why the player can't buy.
    for (auto* press : {&button->onClick, &button->onInvalidClick}) press->SetListener(this, &BuyPropButton::OnButtonClick);
    ArchiveUtil::onItemsChanged.Add(this, &BuyPropButton::ShowWhetherPayable);
}

void BuyPropButton::Init(ItemType getItem, ItemType buyItem, int cost) {
    Clear();
    getItem_ = getItem;
    buyItem_ = buyItem;
    buyCost_ = cost;
    auto show = [](Lumora::UImage& picture, ItemType type) {
        const ItemConfig* config = DataManager::resource().GetConfig(type);
        picture.SetSprite(config ? config->Icon.Get() : nullptr);
    };
    show(*item, getItem);
    show(*icon, buyItem);
    title->SetText(fmt::format("x{}", cost));
    CommonBubble::ShowAt(*tooltipBtn, getItem);
    ShowWhetherPayable();
}

void BuyPropButton::Clear() {
    isBought_ = false;
    buyCost_ = 0;
    icon->SetVisibility(EVisibility::SelfHitTestInvisible);
    title->SetVisibility(EVisibility::SelfHitTestInvisible);
    soldout->SetVisibility(EVisibility::Hidden);
    ShowWhetherPayable();
}

bool BuyPropButton::CanPay() const { return buyCost_ == 0 || ItemUtil::IsEnough(buyItem_, buyCost_); }

void BuyPropButton::ShowWhetherPayable() {
    if (isBought_) return;
    ColorPrice(*title, CanPay());
    bg->SetGrayed(!CanPay());
    button->SetInteractable(CanPay());
}

void BuyPropButton::OnButtonClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    auto refuse = [](const char* key) { UIManager::Instance()->OpenFlyHint(key, true, 2); };
    if (isBought_) return refuse(Language::AlreadyBought);
    if (!CanPay()) return refuse(Language::DiamondNotEnoughHint);
    isBought_ = true;
    bg->SetGrayed(true);
    icon->SetVisibility(EVisibility::Hidden);
    title->SetVisibility(EVisibility::Hidden);
    soldout->SetVisibility(EVisibility::SelfHitTestInvisible);

    ItemGroup price;
    price.Add(buyItem_, buyCost_);
    price.Use("Use");
    ItemBuffGroup goods;
    goods.Add(getItem_, 1);
    ShowReward(goods);
    goods.Get("Get");
}

}  // namespace Vantorel
