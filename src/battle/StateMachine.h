// The turn: the player waits, aims and shoots; then everything settles, one state after the other, until the next shot.
//
// Almost every state ends when `GameManager::allSettlementComplete` is true. The states themselves are in TurnStates.cpp.
#pragma once

#include <array>
#include <memory>

#include "core/GameTypes.h"
#include "core/Singleton.h"
#include "engine/base/Signal.h"

namespace Vantorel {

class State {
public:
    virtual ~State() = default;
    virtual StateName name() const = 0;
    virtual void Enter() {}
    virtual void LogicUpdate() = 0;
    virtual void Exit() {}
};

struct GameData;

class StateMachine : public Singleton<StateMachine> {
public:
    /// Called when a battle starts. A new battle begins with `EnterState`, one that is continued with `Idle`.
    void Init(const GameData* saved = nullptr);
    /// Leaves the current state and enters this one. A state may call it from its own functions: the object lives until they return.
    void ChangeState(StateName target);
    /// `End` until the first battle starts.
    StateName CurrentState() const { return current_ ? current_->name() : StateName::End; }

    std::array<engine::Signal<>, static_cast<size_t>(StateName::End)> OnEnter, OnExit;
    engine::Signal<StateName, StateName> OnBeforeChangeState;  ///< from, to

    /// True from the end of a shot until `ClockSettlement` is over: further moves of the field are caused by clock bricks.
    bool firstSettlement = false;
    bool hadRevive = false;  ///< `GameManager::hasRevive` as it was before the states that follow the last shot
    int begunRound = 0;  ///< last round whose special event was applied: after a cancelled aim it isn't applied again

    void OnFrame() override;

private:
    std::shared_ptr<State> current_;
};

/// Returns a new object, as states are used only once. Null for `End`.
std::shared_ptr<State> MakeState(StateName name);

}  // namespace Vantorel
