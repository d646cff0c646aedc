#include "ui/game/battle/CoinPropButton.h"

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "battle/PropsManager.h"
#include "core/Language.h"
#include "ui/game/Clicks.h"
#include "ui/game/GUIConst.h"
#include "ui/game/UIManager.h"
#include "ui/game/battle/GamePanel.h"

namespace Vantorel {

REGISTER_COMPONENT(CoinPropButton)

void CoinPropButton::OnCreated() {
    self = GetObject().Get<Lumora::UButton>();
    self->onClick.SetListener(this, &CoinPropButton::Use);
}

void CoinPropButton::Refresh() {
    const PropsManager& props = *PropsManager::Instance();
    bool isReplaced = givesWayTo != PropTypeNew::None && !PropsManager::Instance()->GetRT(givesWayTo).isLock;
    bool isThere = ArchiveUtil::HasPropUnlocked(prop) && PropsManager::IsOffered(prop) && !isReplaced;
    self->SetVisibility(isThere ? Lumora::EVisibility::SelfHitTestInvisible : Lumora::EVisibility::Collapsed);
    if (standsFor && isThere) standsFor->SetVisibility(Lumora::EVisibility::Collapsed);
    bool isPaid = ItemUtil::IsEnough(ItemType::Coin, props.GetCost(prop));
    SetUsable(*self, props.CanUse(prop), isPaid ? Language::LimitPropUseTimeHint : Language::CoinNotEnoughHint);
    cost->SetText(std::to_string(props.GetCost(prop)));
}

void CoinPropButton::Use(Lumora::UContent*, Lumora::FPointerEventData&) {
    auto* display = UIManager::Instance()->Get<GamePanel>(GUIConst::GAME_PANEL);
    if (display && !display->TakesPress(*self)) return;
    PropsManager::Instance()->Use(prop);
    if (display) display->Refresh();
}

}  // namespace Vantorel
