// All events of the event bus (EventCenter.h). The comments tell who raises an event, with which arguments, and who handles it. Chapters are the
// arenas in src/levels/: `Level1` to `Level4`.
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

inline constexpr Event<BaseBrick*> DESTROY_BRICK{"DestroyBrick"};  ///< raised by any code that kills a brick; `BrickManager` then removes the brick
inline constexpr Event<> ELIMINATE_BRICK{"EliminateBrick"};  ///< not used
/// Raised by a landed or lost ball, with the seconds until it is back; handled by `BallManager`.
inline constexpr Event<BaseBall*, float> DESTROY_BALL{"DestroyBall"};
inline constexpr Event<int> ADD_BALL_COUNT{"AddBallCount"};  ///< handled by `BallManager`, but never raised
inline constexpr Event<> START_SHOOT{"StartShoot"};  ///< raised by `ShootingState`; handled by `BallManager`, the character and `Level4`
inline constexpr Event<float> BALL_FALL{"BallFall"};  ///< raised by a landed ball, with its x position; the character walks to the first one
/// Raised by the valve of chapter 1 and by the chapter's ending, with a number of steps; the pipe then moves down by them.
inline constexpr Event<float> PIPE_MOVEDOWN{"PipeMovedown"};
inline constexpr Event<> GET_NEW_SKILL{"GetNewSkill"};  ///< not used
inline constexpr Event<int> CHECK_LEVEL_EVENT{"CheckRound"};  ///< raised by `BossActionState`, with the number of the round; handled by `Level3`
/// Raised by `Level1`, with 1 at its start and 2 when its boss comes; handled by its pipe.
inline constexpr Event<int> SET_ACTIVE_STAGE{"SetActiveStage"};
/// Raised by `LastRow` when the character has no health left or a thief has escaped; handled by `GameManager`.
inline constexpr Event<> GAME_OVER{"GameOver"};
/// Raised when the level is won, by bosses, victory bricks or the turn; handled by `GameManager`.
inline constexpr Event<> GAME_VICTORY{"GameVictory"};
inline constexpr Event<> LEAVE_BATTLE{"LeaveBattle"};  ///< raised by `GameUtil`; handled by `GameManager`
inline constexpr Event<> RESTART_BATTLE{"RestartBattle"};  ///< raised by `GameUtil`; handled by `GameManager`
inline constexpr Event<> REVIVE_CHARACTER{"ReviveCharacter"};  ///< raised by `GameUtil`; handled by `GameManager`
inline constexpr Event<> START_AIM{"StartAim"};  ///< raised by `AimingState`; the aiming line appears
inline constexpr Event<> END_AIM{"EndAim"};  ///< raised by `AimingState`; the aiming line disappears
inline constexpr Event<StateName> STATE_CHANGE{"StateChange"};  ///< raised by `StateMachine`, with the new state; handled by `GameManager`
inline constexpr Event<> UPDATE_SHOOT_RAY{"UpdateShootRay"};  ///< raised by `AimingState`; handled by `InputManager`
inline constexpr Event<> SET_COL_ACTIVE{"SetColActive"};  ///< not used
inline constexpr Event<engine::Object*, engine::Vector3, float> COLLISION_EFFECT{"CollisionEffect"};  ///< not used
inline constexpr Event<> GENERATE_BALLS{"GenerateBalls"};  ///< not used
/// Raised by a switch, with the number of its group; handled by the group's blocks.
inline constexpr Event<int> ON_SWITCH_BUTTON_ACTIVE{"SwitchButtonDown"};
inline constexpr Event<BaseBall*, engine::Object*> BIND_BALL_EFFECT{"BindBallEffect"};  ///< not used: balls show their effects themselves
inline constexpr Event<engine::Object*, engine::Object*> UNBIND_BALL_EFFECT{"UnbindBallEffect"};  ///< not used: balls show their effects themselves
inline constexpr Event<> BOSS_ACTION{"BossAction"};  ///< not used
/// Raised by the clock button of chapter 2; handled by `BallManager`.
inline constexpr Event<engine::Vector2> SET_ALL_BALL_DIRECTION{"SetAllBallDirection"};
inline constexpr Event<> SPLIT_BOSS_BODY{"SplitBossBody"};  ///< raised by a dying clock brick and by the clock button; handled by `ClockBoss`
/// Raised by `Level2`, with a counter to hold during the animation; handled by `ClockBoss`.
inline constexpr Event<RemainEvent*> GATHER_BOSS_BODY{"GatherBossBody"};
inline constexpr Event<> SET_BOSS_ACTIVE{"SetBossActive"};  ///< raised by `Level2` when its boss comes; handled by objects that appear with the boss
inline constexpr Event<engine::Vector3> ENTER_INSIDE_WORLD{"EnterInsideWorld"};  ///< raised by a power brick, with its position; handled by `Level3`
/// Raised by the pendulum of chapter 2 at each swing; handled by the clock button.
inline constexpr Event<> CLOCK_PENDULUM_SWITCH{"ClockPendulumSwitch"};
inline constexpr Event<PropsType> SHOW_GUIDE{"ShowGuide"};  ///< raised by `PropsManager`, but handled by nobody
inline constexpr Event<PropsType> CHECK_PROPS_BUTTON_SHOW{"CheckPropsButtonShow"};  ///< raised by `PropsManager`, but handled by nobody
inline constexpr Event<PropsType, bool> HIGHLIGHT_PROPS_BUTTON{"HighlightPropsButton"};  ///< raised by `PropsManager`, but handled by nobody
inline constexpr Event<> FLASH_PROPS_BUTTON{"FlashPropsButton"};  ///< not used
/// Raised by `GameManager` at every start of a battle; handled by hints and guides on the field.
inline constexpr Event<> ON_GAME_INIT{"OnGameInit"};

}  // namespace Vantorel
