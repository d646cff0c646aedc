// The base of tests of the battle: the real scene and rules, but no panels. Each test starts with an empty field, when the player can shoot.
#pragma once

#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/levels/LevelManager.h"
#include "core/data/DataManager.h"
#include "support/archive/GameTest.h"

namespace test {

class BattleTest : public GameTest {
protected:
    explicit BattleTest(const engine::EngineSettings& settings = Settings());
    ~BattleTest() override;

    Vantorel::GameManager& Game() { return *Vantorel::GameManager::Instance(); }
    Vantorel::BrickManager& Field() { return *Vantorel::BrickManager::Instance(); }
    Vantorel::BallManager& Balls() { return *Vantorel::BallManager::Instance(); }
    Vantorel::GlobalGroup& Run_() { return *Vantorel::DataManager::buffRT; }
    Vantorel::SubLevel::SubLevelLayoutConfig& Layout() { return Vantorel::LevelManager::Instance()->SubLevelConfig(); }
    Vantorel::StateName State() { return Vantorel::StateMachine::Instance()->CurrentState(); }

    /// Puts a brick on the field, with exactly these hit points. Throws if there is no room.
    Vantorel::BaseBrick& Put(Vantorel::BrickType type, int row, int col, float hp = 10);
    Vantorel::BaseBrick& Put(Vantorel::BrickInfo info);
    template <class T>
    T& PutAs(Vantorel::BrickType type, int row, int col, float hp = 10) {
        return static_cast<T&>(Put(type, row, col, hp));
    }
    /// Returns a hit of the brick as by a plain ball from below, but without a ball.
    Vantorel::HitContext Hit(Vantorel::BaseBrick& brick, Vantorel::DamageType type = Vantorel::DamageType::BallHit);

    /// Shoots with this many balls. `angle`: in degrees; 0 is straight up, positive angles are to the right.
    void Shoot(int balls, float angle = 0);
    /// Runs frames until the turn is in this state. The test fails if that takes longer than `seconds`.
    void Until(Vantorel::StateName state, float seconds = 60);
    /// Runs frames until the condition holds. The test fails if that takes longer than `seconds`.
    void UntilTrue(const std::function<bool()>& condition, float seconds = 60);
    /// Runs the settlement (all that happens between two shots), without a shot before it.
    void SettleOnce();
};

}  // namespace test
