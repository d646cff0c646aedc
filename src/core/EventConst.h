// The signals of the game, in one list. Which class raises and which listens is said where it happens.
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

inline constexpr Event<BaseBrick*> DESTROY_BRICK{"DestroyBrick"};
inline constexpr Event<> ELIMINATE_BRICK{"EliminateBrick"};
inline constexpr Event<BaseBall*, float> DESTROY_BALL{"DestroyBall"};
inline constexpr Event<int> ADD_BALL_COUNT{"AddBallCount"};
inline constexpr Event<> START_SHOOT{"StartShoot"};
inline constexpr Event<float> BALL_FALL{"BallFall"};
inline constexpr Event<float> PIPE_MOVEDOWN{"PipeMovedown"};
inline constexpr Event<> GET_NEW_SKILL{"GetNewSkill"};
inline constexpr Event<int> CHECK_LEVEL_EVENT{"CheckRound"};
inline constexpr Event<int> SET_ACTIVE_STAGE{"SetActiveStage"};
inline constexpr Event<> GAME_OVER{"GameOver"};
inline constexpr Event<> GAME_VICTORY{"GameVictory"};
inline constexpr Event<> LEAVE_BATTLE{"LeaveBattle"};
inline constexpr Event<> RESTART_BATTLE{"RestartBattle"};
inline constexpr Event<> REVIVE_CHARACTER{"ReviveCharacter"};
inline constexpr Event<> START_AIM{"StartAim"};
inline constexpr Event<> END_AIM{"EndAim"};
inline constexpr Event<StateName> STATE_CHANGE{"StateChange"};
inline constexpr Event<> UPDATE_SHOOT_RAY{"UpdateShootRay"};
inline constexpr Event<> SET_COL_ACTIVE{"SetColActive"};
inline constexpr Event<engine::Object*, engine::Vector3, float> COLLISION_EFFECT{"CollisionEffect"};
inline constexpr Event<> GENERATE_BALLS{"GenerateBalls"};
inline constexpr Event<int> ON_SWITCH_BUTTON_ACTIVE{"SwitchButtonDown"};
inline constexpr Event<BaseBall*, engine::Object*> BIND_BALL_EFFECT{"BindBallEffect"};
inline constexpr Event<engine::Object*, engine::Object*> UNBIND_BALL_EFFECT{"UnbindBallEffect"};
inline constexpr Event<> BOSS_ACTION{"BossAction"};
inline constexpr Event<engine::Vector2> SET_ALL_BALL_DIRECTION{"SetAllBallDirection"};
inline constexpr Event<> SPLIT_BOSS_BODY{"SplitBossBody"};
inline constexpr Event<RemainEvent*> GATHER_BOSS_BODY{"GatherBossBody"};
inline constexpr Event<> SET_BOSS_ACTIVE{"SetBossActive"};
inline constexpr Event<engine::Vector3> ENTER_INSIDE_WORLD{"EnterInsideWorld"};
inline constexpr Event<> CLOCK_PENDULUM_SWITCH{"ClockPendulumSwitch"};
inline constexpr Event<PropsType> SHOW_GUIDE{"ShowGuide"};
inline constexpr Event<PropsType> CHECK_PROPS_BUTTON_SHOW{"CheckPropsButtonShow"};
inline constexpr Event<PropsType, bool> HIGHLIGHT_PROPS_BUTTON{"HighlightPropsButton"};
inline constexpr Event<> FLASH_PROPS_BUTTON{"FlashPropsButton"};
inline constexpr Event<> ON_GAME_INIT{"OnGameInit"};

}  // namespace Vantorel
