// The turn: wait, aim, shoot, then everything that settles between two shots, one phase after the other.
//
// Almost every phase ends when the driver's gate is open. The phases themselves are in TurnStates.cpp.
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
    /// Battle start: a fresh battle enters the field, a resumed one waits for the player.
    void Init(const GameData* left = nullptr);
    /// A state may ask for its own replacement: it lives on until its running call returns.
    void ChangeState(StateName target);
    /// `End` before the first battle start.
    StateName CurrentState() const { return current_ ? current_->name() : StateName::End; }

    std::array<engine::Signal<>, static_cast<size_t>(StateName::End)> OnEnter, OnExit;
    engine::Signal<StateName, StateName> OnBeforeChangeState;  ///< from, to

    /// From the end of a shot until the clocks have been asked: further moves of the field are their doing.
    bool firstSettlement = false;
    bool hadRevive = false;  ///< before the phases that follow the last shot
    int begunRound = 0;  ///< the round whose special event has been: a cancelled aim does not bring it again

    void OnFrame() override;

private:
    std::shared_ptr<State> current_;
};

/// A new state; they are never used twice. Null for `End`.
std::shared_ptr<State> MakeState(StateName name);

}  // namespace Vantorel
