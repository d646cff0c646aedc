#include "panels/battle/CoinPropButton.h"

#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/UnlockArchive.h"
#include "battle/GameManager.h"
#include "battle/PropsManager.h"
#include "battle/StateMachine.h"
#include "battle/levels/AutoPlay.h"
#include "core/EventConst.h"
#include "core/Language.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/UIManager.h"
#include "panels/battle/GamePanel.h"
#include "panels/battle/PropButton.h"

namespace Vantorel {

REGISTER_COMPONENT(CoinPropButton)

void CoinPropButton::OnCreated() {
    self = GetObject().Get<Lumora::UButton>();
    self->onClick.SetListener(this, &CoinPropButton::Use);
    EventCenter::AddEventListener(SHOW_GUIDE, this, &CoinPropButton::OnIntroduced);
}

/// Returns whether the button of the power-up `givesWayTo` is shown instead. That power-up costs gems, and the player would pay them by habit,
/// because a press here has always cost coins. Therefore the first use in this place is free: in the tutorial, or with a power-up that the player
/// owns.
bool CoinPropButton::IsReplaced() const {
    if (givesWayTo == PropTypeNew::None) return false;
    PropState next = PropsManager::Instance()->GetRT(givesWayTo).CheckState();
    bool isUnknown = next == PropState::coin && UnlockUtil::IsGuiding(UnlockUtil::ToSystem(givesWayTo));
    return next != PropState::locked && !isUnknown;
}

void CoinPropButton::Refresh() {
    const PropsManager& props = *PropsManager::Instance();
    bool isThere = ArchiveUtil::HasPropUnlocked(prop) && PropsManager::IsOffered(prop) && !IsReplaced();
    self->SetVisibility(isThere ? Lumora::EVisibility::SelfHitTestInvisible : Lumora::EVisibility::Collapsed);
    if (standsFor && isThere) standsFor->SetVisibility(Lumora::EVisibility::Collapsed);
    bool isPaid = ItemUtil::IsEnough(ItemType::Coin, props.GetCost(prop));
    const PropState state = props.CanUse(prop) ? PropState::coin : PropState::used;
    SetUsable(*self, state == PropState::coin, isPaid ? Language::LimitPropUseTimeHint : Language::CoinNotEnoughHint);
    self->TryChangePage("state", isPaid ? static_cast<int>(state) : PropButton::TOO_DEAR);
    cost->SetText(std::to_string(props.GetCost(prop)));
    if (isThere && GetObject().IsActive() && std::exchange(isIntroduced_, false)) Start(Explain());
}

void CoinPropButton::OnIntroduced(PropsType type) { isIntroduced_ |= type == prop && !PlaysByItself(); }

/// Opens the tooltip when the player can shoot and nothing covers the button. Gives up when he has shot before that.
engine::Routine CoinPropButton::Explain() {
    while (!GameManager::Instance()->IsFreeForGuide() || !GuideManager::IsWithinReach(*self)) co_await engine::NextFrame();
    if (StateMachine::Instance()->CurrentState() == StateName::Idle) self->Tooltip().Open();
}

void CoinPropButton::Use(Lumora::UContent*, Lumora::FPointerEventData&) {
    auto* display = UIManager::Instance()->Get<GamePanel>(GUIConst::GAME_PANEL);
    if (display && !display->TakesPress(*self)) return;
    PropsManager::Instance()->Use(prop);
    if (display) display->Refresh();
}

}  // namespace Vantorel
