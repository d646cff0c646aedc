#include "battle/SightingLine.h"

#include "archive/SoundManager.h"
#include "battle/InputManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/LevelManager.h"
#include "battle/levels/Portals.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

REGISTER_COMPONENT(SightingLine)

using engine::Vector2, engine::Vector3;

namespace {

/// Links the copies of the chapter's own bosses to their bricks, so that they count for the score like any brick.
void MarkBricks(const engine::Object& chapter, engine::Object& copy) {
    if (auto* brick = chapter.Get<BaseBrick>()) copy.Add<BrickGhost>().brick = brick;
    for (size_t i = 0; i < chapter.Children().size(); ++i) MarkBricks(*chapter.Children()[i], *copy.Children()[i]);
}

/// Returns whether the component can change the path of a ball: a collider, a body, a portal or its suction.
bool IsSolid(const engine::Component& component) {
    return dynamic_cast<const engine::Collider*>(&component) || dynamic_cast<const engine::Body*>(&component) ||
           dynamic_cast<const PortalMouth*>(&component) || dynamic_cast<const Inhale*>(&component);
}

}  // namespace

void SightingLine::OnCreated() {
    Singleton::OnCreated();
    EventCenter::AddEventListener(START_AIM, this, &SightingLine::StartAim);
    EventCenter::AddEventListener(END_AIM, this, &SightingLine::EndAim);
}

void SightingLine::OnFirstFrame() {
    StateMachine::Instance()->OnEnter[static_cast<size_t>(StateName::Shooting)].Add(this, &SightingLine::ClearBricks);
    scene_ = &engine::MakeScene("Simulation");
    engine::Object& ball = engine::Copy(*simulationBallPrefab);
    engine::MoveToScene(ball, *scene_);
    ball_ = ball.Get<SimulationBall>();
    EndAim();
}

void SightingLine::OnDestroyed() {
    if (scene_) engine::UnloadScene(*scene_);
    Singleton::OnDestroyed();
}

void SightingLine::StartAim() {
    root->SetActive(true);
    ball_->GetObject().SetActive(true);
    SoundManager::Play(DataManager::global().startAim);
    RefreshObstacles();
    RefreshBricks();
}

void SightingLine::EndAim() {
    root->SetActive(false);
    if (ball_) ball_->GetObject().SetActive(false);
    for (EffectBinder& marker : markers_) marker.UnBind();
}

std::vector<SightingLine::Obstacle> SightingLine::FindObstacles(const engine::Object& chapter) {
    std::vector<Obstacle> found;
    for (auto* collider : chapter.GetAllInChildren<engine::Collider>()) {
        auto* mouth = collider->GetObject().Get<PortalMouth>();
        const engine::Transform& transform = collider->GetTransform();
        found.push_back({collider->InstanceId(), transform.Position(), transform.Angle(), mouth && mouth->exit ? mouth->exit->InstanceId() : 0});
    }
    return found;
}

/// Copies what balls rebound from. All bodies become static: nothing in the copy moves, and the physics needn't check that at every step.
static engine::Object& CopySolids(const engine::Object& original, engine::Object* parent) {
    engine::Object& copy = engine::CopyParts(original, parent, IsSolid);
    for (auto* body : copy.GetAllInChildren<engine::Body>(engine::Inactive::Included)) body->kind = engine::BodyKind::Static;
    return copy;
}

void SightingLine::RefreshObstacles() {
    BaseLevel* level = LevelManager::Instance()->CurBaseLevel();
    std::vector<Obstacle> now = level ? FindObstacles(level->GetObject()) : std::vector<Obstacle>();
    if (walls_ && now == obstacles_) return;
    obstacles_ = std::move(now);
    engine::Destroy(walls_.Get());
    if (!level) return;
    walls_ = &CopySolids(level->GetObject(), nullptr);
    MarkBricks(level->GetObject(), *walls_);
    engine::MoveToScene(*walls_, *scene_);
}

void SightingLine::RefreshBricks() {
    ClearBricks();
    bricks_ = &engine::MakeObject("SimulationBricks");
    engine::MoveToScene(*bricks_, *scene_);
    for (BaseBrick* brick : BrickManager::Instance()->Bricks()) {
        engine::Object& ghost = CopySolids(brick->GetObject(), bricks_.Get());
        ghost.GetTransform().SetPosition(brick->GetTransform().Position());
        auto& link = ghost.Add<BrickGhost>();
        link.brick = brick;
        link.seenAt = brick->Center();
    }
}

void SightingLine::FollowBricks() {
    if (!bricks_) return;
    for (engine::Object* ghost : bricks_->Children()) {
        auto& link = *ghost->Get<BrickGhost>();
        if (!link.brick || link.brick->Center() == link.seenAt) continue;
        Vector2 now = link.brick->Center(), before = std::exchange(link.seenAt, now);
        ghost->GetTransform().SetPosition(ghost->GetTransform().Position() + Vector3(now - before));
    }
}

void SightingLine::ClearBricks() {
    engine::Destroy(bricks_.Get());
    bricks_ = nullptr;
}

void SightingLine::OnFrame() {
    if (!root->IsActiveSelf()) return;
    RefreshObstacles();
    FollowBricks();
    const ShootingInfo& aim = InputManager::Instance()->ShootRay();
    SimulationTrajectory(aim.position, aim.direction * DataManager::global().launchVelocity);
}

engine::Color SightingLine::LineColor() const {
    if (InputManager::Instance()->isFoco) return {1, 0, 0, 1};
    return DataManager::global().sightingLineColor.GetValue(ElementManager::Instance()->usedElement);
}

/// Returns where the ball rebounded within the last step: the point where its ways before and after the rebound cross.
Vector2 SightingLine::TurningPoint(Vector2 before, Vector2 velocityBefore) const {
    Vector2 turn = velocityBefore - ball_->Velocity();
    Vector2 gap = ball_->Position() - before - ball_->Velocity() * engine::Time::FIXED_STEP;
    float seconds = turn.SquaredLength() > 0 ? engine::Dot(gap, turn) / turn.SquaredLength() : 0;
    return before + velocityBefore * engine::Clamp(seconds, 0.0f, engine::Time::FIXED_STEP);
}

bool SightingLine::Advance(int step) {
    constexpr float LONGEST_STEP = 1;
    Vector2 before = ball_->Position();
    ball_->BeginStep();
    if (step == 0) scene_->Physics().Step();
    else scene_->Physics().StepOn();  // only the ball moves
    return (ball_->Position() - before).SquaredLength() > LONGEST_STEP * LONGEST_STEP;
}

int SightingLine::TryScore(Vector2 position, Vector2 velocity) {
    ball_->Begin(position, velocity);
    for (int step = 0; step < m_MaxSimulationFrame; ++step) Advance(step);
    return ball_->score;
}

void SightingLine::SimulationTrajectory(Vector2 position, Vector2 velocity) {
    constexpr int STEPS_TO_MARKER = 5;
    int shownRebounds = DataManager::buffRT->reflactCnt;
    int steps = m_MaxSimulationFrame * std::max(shownRebounds, 2) / 2;  // a player who may see more rebounds also sees farther
    ball_->Begin(position, velocity);
    for (auto& line : m_Lines) line->points.clear();
    size_t markers = 0;
    int afterLast = 0;  // steps since the last rebound that is shown
    size_t stretch = 0;
    Vector2 start = position;  // where the stretch begins
    for (int step = 0; step < steps && afterLast < m_MaxReboundSimulationFrame && !ball_->endSimulation; ++step) {
        if (step % STEPS_TO_MARKER == 0) ShowMarker(markers++, ball_->Position());
        if (stretch >= m_Lines.size()) break;

        Vector2 before = ball_->Position(), velocityBefore = ball_->Velocity();
        bool hasJumped = Advance(step), hasTurned = ball_->simulationNum == 0;
        Vector2 end = hasJumped ? before : hasTurned ? TurningPoint(before, velocityBefore) : ball_->Position();
        engine::LineRenderer& line = *m_Lines[stretch];
        line.points = {start, end};
        if (hasTurned || hasJumped) {
            start = hasJumped ? ball_->Position() : end;
            ++stretch;
        }
        engine::Color color = LineColor();
        line.startColor = color.WithAlpha(line.startColor.a);
        line.endColor = color.WithAlpha(line.endColor.a);
        if (ball_->reboundNum == shownRebounds && shownRebounds != 0) ++afterLast;
        if (ball_->reboundNum > shownRebounds) break;
    }
    for (; markers < markers_.size(); ++markers) markers_[markers].UnBind();
    ShowRebounds();
}

void SightingLine::ShowRebounds() {
    for (size_t i = 1; i < m_Lines.size(); ++i) {
        const engine::LineRenderer& line = *m_Lines[i];
        auto* ring = line.GetObject().GetInChildren<engine::SpriteRenderer>(engine::Inactive::Included);
        if (!ring) continue;
        ring->GetObject().SetActive(!line.points.empty());
        if (line.points.empty()) continue;
        ring->GetTransform().SetPosition(line.points.front());
        ring->color = line.startColor;
    }
}

void SightingLine::ShowMarker(size_t index, Vector2 position) {
    const auto& marker = DataManager::global().sightingLineEffect.GetValue(ElementManager::Instance()->usedElement);
    if (!marker) return;
    if (index >= markers_.size()) markers_.emplace_back();
    if (!markers_[index].Effect()) markers_[index].Bind(marker.Get(), *root);
    if (engine::Object* effect = markers_[index].Effect()) effect->GetTransform().SetPosition(position);
}

}  // namespace Vantorel
