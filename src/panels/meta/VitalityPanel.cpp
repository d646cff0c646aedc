#include "panels/meta/VitalityPanel.h"

#include <fmt/core.h>

#include "archive/PanelInfos.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "panels/Advert.h"
#include "panels/Clicks.h"
#include "panels/ColorPrice.h"

namespace Vantorel {

REGISTER_COMPONENT(VitalityPanel)

static constexpr int PRICE = 200, BOUGHT = 60, WATCHED = 15;

void VitalityPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(closeButton, "CommonCloseBtn");
    Bind(buyButton, "TanKuang1/button");
    Bind(costIcon, "TanKuang1/button/layout/Icon");
    Bind(costNum, "TanKuang1/button/layout/Title");
    Bind(buyNum, "TanKuang1/num");
    Bind(adButton, "TanKuang2/button");
    Bind(adNum, "TanKuang2/num");
}

void VitalityPanel::OnFirstFrame() {
    cost.Add(ItemType::Diamond, PRICE);
    if (const ItemConfig* gem = DataManager::resource().GetConfig(ItemType::Diamond)) costIcon->SetSprite(gem->Icon.Get());
    costNum->SetText(fmt::format("x{}", PRICE));
    buyNum->SetText(fmt::format("x{}", BOUGHT));
    adNum->SetText(fmt::format("x{}", WATCHED));
    closeButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
    OnClick(*buyButton, this, &VitalityPanel::OnBuyButtonClick);
    OnClick(*adButton, this, &VitalityPanel::OnAdButtonClick);
    if (cost.IsEnough()) return;
    ColorPrice(*costNum, false);  // the button only looks disabled: a press shows that the player has too few gems
    buyButton->TryChangePage("grey", 1, true);
}

void VitalityPanel::OnBuyButtonClick() {
    if (!cost.IsEnough()) return PanelPort::Get().OpenFlyHint(Language::DiamondNotEnoughHint, true, 2);
    cost.Use("Use");
    ItemUtil::Get(ItemType::Vitality, BOUGHT);
    ItemBuffGroup got;
    got.Add(ItemType::Vitality, BOUGHT);
    Close();  // first: panels are closed from the top
    ShowReward(std::move(got));
}

void VitalityPanel::OnAdButtonClick() {
    ItemGroup promised;
    promised.Add(ItemType::Vitality, WATCHED);
    LoadRewardedAd(RewardType::Items, promised.ToString());
}

}  // namespace Vantorel
