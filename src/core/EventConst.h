// All events of the event bus (EventCenter.h). The comments read "who raises the event, with its arguments -> who listens to it".
// Chapters are the arenas in src/levels/: `Level1` to `Level4`.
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

inline constexpr Event<BaseBrick*> DESTROY_BRICK{"DestroyBrick"};  ///< any code that kills a brick -> BrickManager, which removes it
inline constexpr Event<> ELIMINATE_BRICK{"EliminateBrick"};  ///< not used
inline constexpr Event<BaseBall*, float> DESTROY_BALL{"DestroyBall"};  ///< a landed or lost ball, with the seconds until it is back -> BallManager
inline constexpr Event<int> ADD_BALL_COUNT{"AddBallCount"};  ///< never raised -> BallManager
inline constexpr Event<> START_SHOOT{"StartShoot"};  ///< ShootingState -> BallManager, the character, chapter 4
inline constexpr Event<float> BALL_FALL{"BallFall"};  ///< a landed ball, with its x position -> the character, which walks to the first one
inline constexpr Event<float> PIPE_MOVEDOWN{"PipeMovedown"};  ///< valve and ending of chapter 1, with the number of steps -> its pipe
inline constexpr Event<> GET_NEW_SKILL{"GetNewSkill"};  ///< not used
inline constexpr Event<int> CHECK_LEVEL_EVENT{"CheckRound"};  ///< BossActionState, with the round -> chapter 3
inline constexpr Event<int> SET_ACTIVE_STAGE{"SetActiveStage"};  ///< chapter 1, with 1 at its start and 2 when its boss comes -> its pipe
inline constexpr Event<> GAME_OVER{"GameOver"};  ///< LastRow, when the character has no health left or a thief has escaped -> GameManager
inline constexpr Event<> GAME_VICTORY{"GameVictory"};  ///< all that can win a level: bosses, victory bricks, the turn -> GameManager
inline constexpr Event<> LEAVE_BATTLE{"LeaveBattle"};  ///< GameUtil -> GameManager
inline constexpr Event<> RESTART_BATTLE{"RestartBattle"};  ///< GameUtil -> GameManager
inline constexpr Event<> REVIVE_CHARACTER{"ReviveCharacter"};  ///< GameUtil -> GameManager
inline constexpr Event<> START_AIM{"StartAim"};  ///< AimingState -> the aiming line
inline constexpr Event<> END_AIM{"EndAim"};  ///< AimingState -> the aiming line
inline constexpr Event<StateName> STATE_CHANGE{"StateChange"};  ///< StateMachine -> GameManager
inline constexpr Event<> UPDATE_SHOOT_RAY{"UpdateShootRay"};  ///< AimingState -> InputManager
inline constexpr Event<> SET_COL_ACTIVE{"SetColActive"};  ///< not used
inline constexpr Event<engine::Object*, engine::Vector3, float> COLLISION_EFFECT{"CollisionEffect"};  ///< not used
inline constexpr Event<> GENERATE_BALLS{"GenerateBalls"};  ///< not used
inline constexpr Event<int> ON_SWITCH_BUTTON_ACTIVE{"SwitchButtonDown"};  ///< a switch -> the blocks of its group
inline constexpr Event<BaseBall*, engine::Object*> BIND_BALL_EFFECT{"BindBallEffect"};  ///< not used: balls show their effects themselves
inline constexpr Event<engine::Object*, engine::Object*> UNBIND_BALL_EFFECT{"UnbindBallEffect"};  ///< not used: balls show their effects themselves
inline constexpr Event<> BOSS_ACTION{"BossAction"};  ///< not used
inline constexpr Event<engine::Vector2> SET_ALL_BALL_DIRECTION{"SetAllBallDirection"};  ///< the clock button of chapter 2 -> BallManager
inline constexpr Event<> SPLIT_BOSS_BODY{"SplitBossBody"};  ///< a dying clock brick, the clock button -> the boss of chapter 2
inline constexpr Event<RemainEvent*> GATHER_BOSS_BODY{"GatherBossBody"};  ///< chapter 2, with the counter for its animation -> its boss
inline constexpr Event<> SET_BOSS_ACTIVE{"SetBossActive"};  ///< chapter 2, when its boss comes -> objects that appear with it
inline constexpr Event<engine::Vector3> ENTER_INSIDE_WORLD{"EnterInsideWorld"};  ///< a power brick, with its position -> chapter 3
inline constexpr Event<> CLOCK_PENDULUM_SWITCH{"ClockPendulumSwitch"};  ///< the pendulum of chapter 2, at each swing -> the clock button
inline constexpr Event<PropsType> SHOW_GUIDE{"ShowGuide"};  ///< PropsManager -> nobody: screens ask PropsManager
inline constexpr Event<PropsType> CHECK_PROPS_BUTTON_SHOW{"CheckPropsButtonShow"};  ///< PropsManager -> nobody: screens ask PropsManager
inline constexpr Event<PropsType, bool> HIGHLIGHT_PROPS_BUTTON{"HighlightPropsButton"};  ///< PropsManager -> nobody: screens ask PropsManager
inline constexpr Event<> FLASH_PROPS_BUTTON{"FlashPropsButton"};  ///< not used
inline constexpr Event<> ON_GAME_INIT{"OnGameInit"};  ///< GameManager, at every start of a battle -> the hints on the field, the guide to a portal

}  // namespace Vantorel
