// Parts of chapter 1: the pipe over the field, the valve that lowers the pipe when a ball hits it, and a component that shows objects only before or
// only after the boss has come. Normally the player wins when the pipe has come all the way down.
#pragma once

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

class ValveBrick;

/// The pipe that comes down over the field: a little each time a ball hits a `Valve`. The pipe destroys small bricks in its way. When it has come all
/// the way down, the player wins the level, except in endless and bonus runs.
class PipeSolid final : public engine::Component {
public:
    float victoryPositionY = 4.46f, initPositionY = 13.47f;
    float bottom = 7.5f;  ///< distance from the object's position down to the pipe's lower end

    engine::Vector2 GetBottomPos() const;
    void Rise(float share);  ///< raises the pipe towards `Height()`; `share`: part of the remaining way, from 0 to 1
    float Height() const { return goal_; }  ///< returns the y in world space where the pipe stands, or will stand after its movement
    void SetHeight(float y);  ///< moves the pipe to the height `y` immediately, without an animation

    void OnCreated() override;

    FIELDS(victoryPositionY, initPositionY, bottom)

private:
    void Init(int stage);
    void OnPipeMovedown(float ratio);
    /// Closes the cells of the pipe's column down to the pipe's lower end, and opens the cells below, because the boss may have lifted the pipe. Big
    /// bricks leave the closed cells. Other code must not use `ForbidBrickGenerate` in this column: `RefreshCells` may open the cell again.
    void RefreshCells() const;
    float goal_ = 0;
    engine::Tween move_;
};

/// The valve beside the pipe: each hit on it lets the pipe down a little.
class Valve final : public engine::Component {
public:
    void OnSolidContact(const engine::Contact& contact) override;
};

/// Shows its child objects only in the stage `stageNum` of chapter 1. Stage 1 begins with the level, stage 2 when the boss comes. The component for
/// stage 2 also plays the entrance of the boss.
class SetStageActive final : public engine::Component {
public:
    int stageNum = 1;
    std::vector<engine::Ref<engine::Object>> valves;
    float bossGenerateY = 6;
    engine::Ref<PipeSolid> pipe;

    void OnCreated() override;

    FIELDS(stageNum, valves, bossGenerateY, pipe)

private:
    void SetActiveStageNum(int stage);
    engine::Routine BossShow();
};

}  // namespace Vantorel
