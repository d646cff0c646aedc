// Draws the aiming line: where the shot will go, up to some rebounds.
//
// It doesn't calculate reflections. It copies the field's colliders into a scene of its own, lets a `SimulationBall` fly there, one fixed step after
// the other, and draws its way.
#pragma once

#include <vector>

#include "battle/SimulationBall.h"
#include "combat/EffectManager.h"
#include "core/Singleton.h"
#include "engine/render/LineRenderer.h"

namespace Vantorel {

class SightingLine : public Singleton<SightingLine> {
public:
    engine::AssetRef<engine::Template> simulationBallPrefab;
    std::vector<engine::Ref<engine::LineRenderer>> m_Lines;  ///< one for each stretch between two rebounds
    int m_MaxSimulationFrame = 75, m_MaxReboundSimulationFrame = 75;
    engine::Ref<engine::Object> root;  ///< parent of all that is shown; inactive while nobody aims

    void SimulationTrajectory(engine::Vector2 position, engine::Vector2 velocity);
    /// Returns how much such a shot would be worth. Only between `StartAim` and `EndAim`.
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
        int32_t exit;  ///< instance id of a portal's exit; 0 for all others
        bool operator==(const Obstacle&) const = default;
    };
    static std::vector<Obstacle> FindObstacles(const engine::Object& chapter);
    /// Copies the chapter's walls and mechanisms again if they have changed: portals open, close and move during an aim.
    void RefreshObstacles();
    void RefreshBricks();
    /// Moves the copies of bricks that have moved: some sway while the player aims, and big ones make room for moving portals.
    void FollowBricks();
    void ClearBricks();
    engine::Color LineColor() const;
    /// Moves the ball by one step; returns true if a portal took it elsewhere.
    bool Advance(int step);
    engine::Vector2 TurningPoint(engine::Vector2 before, engine::Vector2 velocityBefore) const;
    void ShowMarker(size_t index, engine::Vector2 position);
    /// Draws a ring wherever the ball rebounds.
    void ShowRebounds();

    engine::Ref<engine::Scene> scene_;
    engine::Ref<SimulationBall> ball_;
    engine::Ref<engine::Object> walls_, bricks_;
    std::vector<Obstacle> obstacles_;  ///< what `walls_` is a copy of
    std::vector<EffectBinder> markers_;
};

}  // namespace Vantorel
