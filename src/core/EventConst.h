// All events of the event bus (EventCenter.h). The comments tell who raises an event, with which argument, and who handles it. `Level1` to `Level4`
// are the four chapters (arenas), see src/battle/levels/.
#pragma once

#include "core/EventCenter.h"
#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace engine {
class Object;
}

namespace Vantorel {

class BaseBall;
class BaseBrick;
class RemainEvent;

inline constexpr Event<BaseBrick*> DESTROY_BRICK{"DestroyBrick"};  ///< raise it to kill a brick: `BrickManager` then removes the brick
inline constexpr Event<> ELIMINATE_BRICK{"EliminateBrick"};  ///< not used
/// Raised by a ball that has landed or is lost, with the seconds that its flight back to the character takes; handled by `BallManager`.
inline constexpr Event<BaseBall*, float> DESTROY_BALL{"DestroyBall"};
inline constexpr Event<int> ADD_BALL_COUNT{"AddBallCount"};  ///< handled by `BallManager`, but never raised
/// Raised by `ShootingState`; handled by `BallManager`, `Level4`, the character and its label.
inline constexpr Event<> START_SHOOT{"StartShoot"};
/// Raised by each ball that lands, with its x position. After the volley the character walks to where the first ball has landed.
inline constexpr Event<float> BALL_FALL{"BallFall"};
/// Moves the pipe of chapter 1 down. The argument is the distance: 1 for a quarter of the pipe's whole way, 4 for all of it. When the pipe reaches
/// the bottom, the level is won, except in endless and bonus runs. Raised when a ball hits a valve of the pipe, when the boss appears, and at the end
/// of the chapter.
inline constexpr Event<float> PIPE_MOVEDOWN{"PipeMovedown"};
inline constexpr Event<> GET_NEW_SKILL{"GetNewSkill"};  ///< not used
inline constexpr Event<int> CHECK_LEVEL_EVENT{"CheckRound"};  ///< raised by `BossActionState`, with the number of the round; handled by `Level3`
/// Raised by `Level1`, with 1 when the chapter starts and 2 when its boss appears; handled by the components `PipeSolid` and `SetStageActive`.
inline constexpr Event<int> SET_ACTIVE_STAGE{"SetActiveStage"};
/// Raised by `LastRow` when the character has no health left, or when a thief (`VictoryBrick`) escapes from the last row; handled by `GameManager`.
inline constexpr Event<> GAME_OVER{"GameOver"};
/// Raised when the level is won, for example by the death of its last boss; handled by `GameManager`. One victory may raise it several times.
inline constexpr Event<> GAME_VICTORY{"GameVictory"};
inline constexpr Event<> LEAVE_BATTLE{"LeaveBattle"};  ///< raised by `GameUtil::BackToMenu`; handled by `GameManager`
inline constexpr Event<> RESTART_BATTLE{"RestartBattle"};  ///< raised by `GameUtil::Restart`; handled by `GameManager`
inline constexpr Event<> REVIVE_CHARACTER{"ReviveCharacter"};  ///< raised by `GameUtil::Revive`; handled by `GameManager`
inline constexpr Event<> START_AIM{"StartAim"};  ///< raised by `AimingState`; `SightingLine` then shows the aiming line
inline constexpr Event<> END_AIM{"EndAim"};  ///< raised by `AimingState`; `SightingLine` then hides the aiming line
inline constexpr Event<StateName> STATE_CHANGE{"StateChange"};  ///< raised by `StateMachine`, with the new state; handled by `GameManager`
/// Raised by `AimingState` in every frame in which the player aims; `InputManager` then updates the direction of the shot.
inline constexpr Event<> UPDATE_SHOOT_RAY{"UpdateShootRay"};
inline constexpr Event<> SET_COL_ACTIVE{"SetColActive"};  ///< not used
inline constexpr Event<engine::Object*, engine::Vector3, float> COLLISION_EFFECT{"CollisionEffect"};  ///< not used
inline constexpr Event<> GENERATE_BALLS{"GenerateBalls"};  ///< not used
/// Raised by a `FieldSwitch` that a ball has pressed, with its `ButtonType`; handled by every `BaseButtonBlock`.
inline constexpr Event<int> ON_SWITCH_BUTTON_ACTIVE{"SwitchButtonDown"};
inline constexpr Event<BaseBall*, engine::Object*> BIND_BALL_EFFECT{"BindBallEffect"};  ///< not used: balls show their effects themselves
inline constexpr Event<engine::Object*, engine::Object*> UNBIND_BALL_EFFECT{"UnbindBallEffect"};  ///< not used: balls show their effects themselves
inline constexpr Event<> BOSS_ACTION{"BossAction"};  ///< not used
/// Raised by the clock button of chapter 2, with the direction in which all balls then fly; handled by `BallManager`.
inline constexpr Event<engine::Vector2> SET_ALL_BALL_DIRECTION{"SetAllBallDirection"};
/// Raised by a dying clock brick and by the clock button of chapter 2; `ClockBoss` then moves its pieces apart.
inline constexpr Event<> SPLIT_BOSS_BODY{"SplitBossBody"};
/// Raised by `Level2`; `ClockBoss` then moves its pieces together. The argument is the counter that makes the turn wait for this animation.
inline constexpr Event<RemainEvent*> GATHER_BOSS_BODY{"GatherBossBody"};
/// Raised by `Level2` when its boss comes; the component `SetBossActive` then activates the boss.
inline constexpr Event<> SET_BOSS_ACTIVE{"SetBossActive"};
/// Raised by a dying `PowerBrick`, with its position. `Level3` then moves the battle inside the chapter's big games console for some seconds.
inline constexpr Event<engine::Vector3> ENTER_INSIDE_WORLD{"EnterInsideWorld"};
/// Raised by the pendulum of chapter 2 at each swing; handled by the clock button.
inline constexpr Event<> CLOCK_PENDULUM_SWITCH{"ClockPendulumSwitch"};
/// Raised by `PropsManager` in the round that introduces a power-up; handled by the power-up's button, which explains it.
inline constexpr Event<PropsType> SHOW_GUIDE{"ShowGuide"};
inline constexpr Event<PropsType> CHECK_PROPS_BUTTON_SHOW{"CheckPropsButtonShow"};  ///< raised by `PropsManager`, but handled by nobody
inline constexpr Event<PropsType, bool> HIGHLIGHT_PROPS_BUTTON{"HighlightPropsButton"};  ///< raised by `PropsManager`, but handled by nobody
inline constexpr Event<> FLASH_PROPS_BUTTON{"FlashPropsButton"};  ///< not used
/// Raised by `GameManager` whenever a battle starts, restarts or is continued. Hints and tutorials from the last battle then disappear.
inline constexpr Event<> ON_GAME_INIT{"OnGameInit"};

}  // namespace Vantorel
