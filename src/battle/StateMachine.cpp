#include "battle/StateMachine.h"

#include <stdexcept>
#include <string>

#include "battle/GameData.h"
#include "core/EventConst.h"
#include "engine/base/Log.h"
#include "engine/system/Probe.h"

namespace Vantorel {

REGISTER_COMPONENT(StateMachine)

AT_START = engine::RegisterProbe("state", [] {
    return StateMachine::Instance() ? std::string(engine::NameOf(StateMachine::Instance()->CurrentState())) : std::string();
});

void StateMachine::Init(const GameData* saved) {
    SetEnabled(true);  // the closing chapter stops the turn for its film, but the player may restart the level before the film begins
    firstSettlement = false;  // the last battle may have ended in the middle of a turn
    isJustRevived = saved && saved->hasRevive && !saved->hadRevive;
    begunRound = saved ? saved->round : 0;
    current_ = MakeState(saved ? StateName::Idle : StateName::EnterState);
    if (!saved) current_->Enter();
}

void StateMachine::ChangeState(StateName target) {
    auto next = MakeState(target);
    if (!next) throw std::logic_error("Can't find target state!");
    OnBeforeChangeState(CurrentState(), target);
    if (auto left = current_) {
        left->Exit();
        OnExit[static_cast<size_t>(left->name())]();
    }
    current_ = next;
    next->Enter();
    // `Enter` may have changed the state once more: the signals below announce the one that is current.
    StateName now = CurrentState();
    OnEnter[static_cast<size_t>(now)]();
    engine::LogDebug("State change to {}", engine::NameOf(now));
    EventCenter::EventTrigger(STATE_CHANGE, now);
}

void StateMachine::OnFrame() {
    if (auto running = current_) running->LogicUpdate();
}

}  // namespace Vantorel
