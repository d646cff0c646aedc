#include "app/PropButton.h"

#include "archive/ArchiveUtil.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"

namespace Vantorel {

REGISTER_COMPONENT(PropButton)

static bool IsPlayersTurn() {
    return StateMachine::Instance()->CurrentState() == StateName::Idle && GameManager::Instance()->allSettlementComplete();
}

void PropButton::OnCreated() { GetObject().Get<engine::Button>()->onClick.Add(this, &PropButton::Use); }

void PropButton::Use() {
    if (!IsPlayersTurn()) return;
    PropsManager& props = *PropsManager::Instance();
    if (slot != PropTypeNew::None) props.GetRT(slot).TryUse();
    else props.Use(prop);
}

void PropButton::OnFrame() { slot != PropTypeNew::None ? ShowSlot() : ShowProp(); }

void PropButton::ShowSlot() {
    const PropRT& state = PropsManager::Instance()->GetRT(slot);
    std::string text;
    switch (state.CheckState()) {
        case PropState::free:
        case PropState::ad: text = "1"; break;
        case PropState::prop: text = std::to_string(ItemUtil::Count(state.itemType())); break;
        case PropState::coin: text = std::to_string(state.cost); break;
        case PropState::used:
        case PropState::locked: break;
    }
    Show(!state.isLock, state.CheckState() != PropState::used, text);
}

void PropButton::ShowProp() {
    PropsManager& props = *PropsManager::Instance();
    bool isReplaced = givesWayTo != PropTypeNew::None && !props.GetRT(givesWayTo).isLock;
    Show(ArchiveUtil::HasPropUnlocked(prop) && !isReplaced, props.CanUse(prop), std::to_string(props.GetCost(prop)));
}

void PropButton::Show(bool isThere, bool isReady, const std::string& text) {
    StateName turn = StateMachine::Instance()->CurrentState();
    picture->SetActive(isThere && turn != StateName::Shooting);
    badge->GetObject().Parent()->SetActive(!text.empty());
    badge->SetText(text);
    GetObject().Get<engine::Button>()->isInteractable = isThere && isReady;
    picture->GetTransform().SetLocalScale(isReady ? engine::Vector3(1, 1, 1) : engine::Vector3(0.86f, 0.86f, 1));
}

}  // namespace Vantorel
