// Shows where the shot will go, up to some rebounds.
//
// It does not calculate reflections: it copies the field's colliders into a scene of its own, flies a ball there, one fixed step after the
// other, and draws its way.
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
    engine::Ref<engine::Object> root;  ///< all that is shown; off between two aims

    void SimulationTrajectory(engine::Vector2 position, engine::Vector2 velocity);
    /// How much such a shot would be worth; asked between the start and the end of an aim.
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
        int32_t exit;  ///< of a portal
        bool operator==(const Obstacle&) const = default;
    };
    static std::vector<Obstacle> FindObstacles(const engine::Object& chapter);
    /// Copies the chapter's walls and mechanisms, when they are no longer as they were: portals open, close and move during an aim.
    void RefreshObstacles();
    void RefreshBricks();
    /// Some sway while the player aims, and big ones make room for portals that move.
    void FollowBricks();
    void ClearBricks();
    engine::Color LineColor() const;
    /// One step of the ball; true when a portal took it elsewhere.
    bool Advance(int step);
    engine::Vector2 TurningPoint(engine::Vector2 before, engine::Vector2 velocityBefore) const;
    void ShowMarker(size_t index, engine::Vector2 position);
    /// A ring wherever the ball turns.
    void ShowRebounds();

    engine::Ref<engine::Scene> scene_;
    engine::Ref<SimulationBall> ball_;
    engine::Ref<engine::Object> walls_, bricks_;
    std::vector<Obstacle> obstacles_;  ///< as they are in `walls_`
    std::vector<EffectBinder> markers_;
};

}  // namespace Vantorel
