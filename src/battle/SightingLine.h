// Draws the aiming line: the path that the shot will take, up to its first few rebounds.
//
// It doesn't calculate reflections. It copies the field's colliders into a scene of its own, lets a `SimulationBall` fly there step by step, and
// draws the path of that ball.
#pragma once

#include <vector>

#include "battle/SimulationBall.h"
#include "battle/combat/EffectManager.h"
#include "core/Singleton.h"
#include "engine/render/LineRenderer.h"

namespace Vantorel {

class SightingLine : public Singleton<SightingLine> {
public:
    engine::AssetRef<engine::Template> simulationBallPrefab;
    std::vector<engine::Ref<engine::LineRenderer>> m_Lines;  ///< draw the aiming line, each one straight part of it; their number limits its length
    int m_MaxSimulationFrame = 75, m_MaxReboundSimulationFrame = 75;
    engine::Ref<engine::Object> root;  ///< parent of all visible parts of the aiming line; inactive while the player doesn't aim

    void SimulationTrajectory(engine::Vector2 position, engine::Vector2 velocity);
    /// Simulates a shot and returns its score, so that an automatic player can compare shots. Call it only between `StartAim` and `EndAim`.
    int TryScore(engine::Vector2 position, engine::Vector2 velocity);
    void StartAim();
    void EndAim();

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    FIELDS(simulationBallPrefab, m_Lines, m_MaxSimulationFrame, m_MaxReboundSimulationFrame, root)

private:
    struct Obstacle {
        int32_t id;
        engine::Vector3 place;
        float angle;
        int32_t exit;  ///< if the obstacle is a portal: instance id of the portal where balls come out; else 0
        bool operator==(const Obstacle&) const = default;
    };
    static std::vector<Obstacle> FindObstacles(const engine::Object& chapter);
    /// Copies the chapter's walls and mechanisms again if they have changed: portals open, close and move during an aim.
    void RefreshObstacles();
    void RefreshBricks();
    /// Moves the simulated copies of bricks that have moved during the aim: some bricks sway, and big ones make room for moving portals.
    void FollowBricks();
    void ClearBricks();
    engine::Color LineColor() const;
    /// Moves the simulated ball by one physics step. `step`: how many steps it has made so far. Returns true if a portal has taken it elsewhere.
    bool Advance(int step);
    engine::Vector2 TurningPoint(engine::Vector2 before, engine::Vector2 velocityBefore) const;
    void ShowMarker(size_t index, engine::Vector2 position);
    /// Draws a ring wherever a new straight part of the aiming line begins, such as at a rebound.
    void ShowRebounds();

    engine::Ref<engine::Scene> scene_;
    engine::Ref<SimulationBall> ball_;
    engine::Ref<engine::Object> walls_, bricks_;
    /// The chapter's obstacles at the time when they were last copied into the scene of the simulation. If they have changed, they are copied again.
    std::vector<Obstacle> obstacles_;
    std::vector<EffectBinder> markers_;
};

}  // namespace Vantorel
