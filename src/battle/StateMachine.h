// The states of a turn: the game waits for the player, who aims and shoots. Then everything settles, one state after the other, until the next shot.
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
    /// Called when a battle starts. A new battle begins in the state `EnterState`, a continued one in `Idle`.
    void Init(const GameData* saved = nullptr);
    /// Leaves the current state and enters `target`. A state may call this from its own functions: its object lives until they return.
    void ChangeState(StateName target);
    /// Returns the current state of the turn; `End` until the first battle starts.
    StateName CurrentState() const { return current_ ? current_->name() : StateName::End; }

    std::array<engine::Signal<>, static_cast<size_t>(StateName::End)> OnEnter, OnExit;
    engine::Signal<StateName, StateName> OnBeforeChangeState;  ///< arguments: the state that is left, and the one that is entered

    /// True after a shot until the bricks have moved down once. If a clock brick rings, they move down once more: then this is false.
    bool firstSettlement = false;
    bool isJustRevived = false;  ///< the player was revived after the last shot: he shoots again before anything can hurt him
    bool isFirstAfterRevive = false;  ///< this turn's shot is the first one after a revive
    int begunRound = 0;  ///< last round whose special event was applied, so that a cancelled aim doesn't apply the event twice

    void OnFrame() override;

private:
    std::shared_ptr<State> current_;
};

/// Returns a new object for this state, as the turn needs one each time it enters a state. Null for `End`.
std::shared_ptr<State> MakeState(StateName name);

}  // namespace Vantorel
