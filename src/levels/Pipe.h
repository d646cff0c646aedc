// The pipe over the field of the first chapter, the valve that lets it down, and the objects of the chapter's two stages.
#pragma once

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

class ValveBrick;

/// The pipe: comes down step by step through everything in its way. At the bottom the level is won.
class PipeSolid final : public engine::Component {
public:
    float victoryPositionY = 4.46f, initPositionY = 13.47f;
    float bottom = 7.5f;  ///< from its place down to the ledge below the valve

    engine::Vector2 GetBottomPos() const;
    void Rise(float share);  ///< moves up by this share of the way to `Height`
    float Height() const { return goal_; }  ///< its place, or the one to which it moves: y in the world
    void SetHeight(float y);  ///< moves it there at once

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(victoryPositionY, initPositionY, bottom)

private:
    void Init(int stage);
    void OnPipeMovedown(float ratio);
    /// Closes the cells that the pipe has reached: no brick enters them, and big bricks move aside.
    void CloseCells() const;
    float goal_ = 0;
    engine::Tween move_;
};

/// Each hit lets the pipe down a little.
class Valve final : public engine::Component {
public:
    void OnSolidContact(const engine::Contact& contact) override;
};

/// Activates its child objects in stage `stageNum` of the chapter only. Stage 2 begins with the entrance of the boss.
class SetStageActive final : public engine::Component {
public:
    int stageNum = 1;
    std::vector<engine::Ref<engine::Object>> valves;
    float bossGenerateY = 6;
    engine::Ref<PipeSolid> pipe;

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(stageNum, valves, bossGenerateY, pipe)

private:
    void SetActiveStageNum(int stage);
    engine::Routine BossShow();
};

}  // namespace Vantorel
