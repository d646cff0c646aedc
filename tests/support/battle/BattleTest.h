// A battle without panels: the real scene and rules, an empty field, and the player's turn to shoot.
#pragma once

#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "bricks/BrickManager.h"
#include "combat/BuffManager.h"
#include "combat/ElementManager.h"
#include "core/data/DataManager.h"
#include "levels/LevelManager.h"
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

    /// Puts a brick on the field at once, with exactly these hit points.
    Vantorel::BaseBrick& Put(Vantorel::BrickType type, int row, int col, float hp = 10);
    Vantorel::BaseBrick& Put(Vantorel::BrickInfo info);
    template <class T>
    T& PutAs(Vantorel::BrickType type, int row, int col, float hp = 10) {
        return static_cast<T&>(Put(type, row, col, hp));
    }
    /// Returns a hit like that of a plain ball from below. No ball takes part.
    Vantorel::HitContext Hit(Vantorel::BaseBrick& brick, Vantorel::DamageType type = Vantorel::DamageType::BallHit);

    /// Shoots with this many balls. 0 degrees is straight up, and positive angles are to the right.
    void Shoot(int balls, float angle = 0);
    /// Run frames until the turn is in this state, or the condition holds. Fail if that takes longer than `seconds`.
    void Until(Vantorel::StateName state, float seconds = 60);
    void UntilTrue(const std::function<bool()>& condition, float seconds = 60);
    /// Runs the settlement that follows a shot, without a shot.
    void SettleOnce();
};

}  // namespace test
