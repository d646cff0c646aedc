// The signals of the game, in one list: who raises -> who listens. Chapters 2 to 4 raise and hear some that others do not.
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

inline constexpr Event<BaseBrick*> DESTROY_BRICK{"DestroyBrick"};  ///< whoever has killed a brick -> BrickManager, which alone takes it off the field
inline constexpr Event<> ELIMINATE_BRICK{"EliminateBrick"};  ///< nobody
inline constexpr Event<BaseBall*, float> DESTROY_BALL{"DestroyBall"};  ///< a landed or lost ball, with the seconds of its way home -> BallManager
inline constexpr Event<int> ADD_BALL_COUNT{"AddBallCount"};  ///< nobody -> BallManager
inline constexpr Event<> START_SHOOT{"StartShoot"};  ///< ShootingState -> BallManager, the character, chapter 4
inline constexpr Event<float> BALL_FALL{"BallFall"};  ///< a ball that has landed, with its place -> the character, which walks to the first
inline constexpr Event<float> PIPE_MOVEDOWN{"PipeMovedown"};  ///< chapter 1: its valve, its ending -> its pipe
inline constexpr Event<> GET_NEW_SKILL{"GetNewSkill"};  ///< nobody
inline constexpr Event<int> CHECK_LEVEL_EVENT{"CheckRound"};  ///< BossActionState, with the round -> chapter 3
inline constexpr Event<int> SET_ACTIVE_STAGE{"SetActiveStage"};  ///< chapter 1, at its start and when its boss comes -> its pipe
inline constexpr Event<> GAME_OVER{"GameOver"};  ///< LastRow: a thief has got away, or nothing is left of the health -> GameManager
inline constexpr Event<> GAME_VICTORY{"GameVictory"};  ///< whatever wins a level: bosses, victory bricks, the turn -> GameManager
inline constexpr Event<> LEAVE_BATTLE{"LeaveBattle"};  ///< GameUtil -> GameManager
inline constexpr Event<> RESTART_BATTLE{"RestartBattle"};  ///< GameUtil -> GameManager
inline constexpr Event<> REVIVE_CHARACTER{"ReviveCharacter"};  ///< GameUtil -> GameManager
inline constexpr Event<> START_AIM{"StartAim"};  ///< AimingState -> the aiming line
inline constexpr Event<> END_AIM{"EndAim"};  ///< AimingState -> the aiming line
inline constexpr Event<StateName> STATE_CHANGE{"StateChange"};  ///< StateMachine -> GameManager
inline constexpr Event<> UPDATE_SHOOT_RAY{"UpdateShootRay"};  ///< AimingState -> InputManager
inline constexpr Event<> SET_COL_ACTIVE{"SetColActive"};  ///< nobody
inline constexpr Event<engine::Object*, engine::Vector3, float> COLLISION_EFFECT{"CollisionEffect"};  ///< nobody
inline constexpr Event<> GENERATE_BALLS{"GenerateBalls"};  ///< nobody
inline constexpr Event<int> ON_SWITCH_BUTTON_ACTIVE{"SwitchButtonDown"};  ///< a switch -> the blocks of its group
inline constexpr Event<BaseBall*, engine::Object*> BIND_BALL_EFFECT{"BindBallEffect"};  ///< nobody: balls show their effects themselves
inline constexpr Event<engine::Object*, engine::Object*> UNBIND_BALL_EFFECT{"UnbindBallEffect"};  ///< nobody: balls show their effects themselves
inline constexpr Event<> BOSS_ACTION{"BossAction"};  ///< nobody
inline constexpr Event<engine::Vector2> SET_ALL_BALL_DIRECTION{"SetAllBallDirection"};  ///< chapter 2: its clock button -> BallManager
inline constexpr Event<> SPLIT_BOSS_BODY{"SplitBossBody"};  ///< a dying clock brick, the clock button -> chapter 2: its boss
inline constexpr Event<RemainEvent*> GATHER_BOSS_BODY{"GatherBossBody"};  ///< chapter 2 -> its boss
inline constexpr Event<> SET_BOSS_ACTIVE{"SetBossActive"};  ///< chapter 2, when its boss comes -> what shows then
inline constexpr Event<engine::Vector3> ENTER_INSIDE_WORLD{"EnterInsideWorld"};  ///< a power brick, with its place -> chapter 3
inline constexpr Event<> CLOCK_PENDULUM_SWITCH{"ClockPendulumSwitch"};  ///< chapter 2: a pendulum, once a swing -> the clock button
inline constexpr Event<PropsType> SHOW_GUIDE{"ShowGuide"};  ///< PropsManager -> nobody: the battle's screen asks it
inline constexpr Event<PropsType> CHECK_PROPS_BUTTON_SHOW{"CheckPropsButtonShow"};  ///< PropsManager -> nobody: the battle's screen asks it
inline constexpr Event<PropsType, bool> HIGHLIGHT_PROPS_BUTTON{"HighlightPropsButton"};  ///< PropsManager -> nobody: the battle's screen asks it
inline constexpr Event<> FLASH_PROPS_BUTTON{"FlashPropsButton"};  ///< nobody
inline constexpr Event<> ON_GAME_INIT{"OnGameInit"};  ///< GameManager, at every start of a battle -> the hints on the field, the guide to a portal

}  // namespace Vantorel
