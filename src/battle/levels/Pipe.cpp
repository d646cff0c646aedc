#include "battle/levels/Pipe.h"

#include <algorithm>

#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/Level1.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"

namespace Vantorel {

REGISTER_COMPONENT(PipeSolid)
REGISTER_COMPONENT(Valve)
REGISTER_COMPONENT(SetStageActive)

using engine::Axis, engine::Ease, engine::Vector2;

// --- The pipe ---

void PipeSolid::OnCreated() {
    goal_ = initPositionY;
    EventCenter::AddEventListener(PIPE_MOVEDOWN, this, &PipeSolid::OnPipeMovedown);
    EventCenter::AddEventListener(SET_ACTIVE_STAGE, this, &PipeSolid::Init);
}

void PipeSolid::Init(int) {
    goal_ = initPositionY;
    RefreshCells();
}

void PipeSolid::RefreshCells() const {
    auto* field = BrickManager::Instance();
    engine::Vector2Int cell = BrickManager::GetCoordinateByPosition(GetBottomPos());
    for (int row = 1; row <= BrickManager::ROWS; ++row)
        row <= cell.x ? field->ForbidBrickGenerate(row, cell.y) : field->PermitBrickGenerate(row, cell.y);
    field->MoveBigBricksAside();
}

Vector2 PipeSolid::GetBottomPos() const { return GetTransform().Position().XY() - Vector2(0, bottom); }

void PipeSolid::SetHeight(float y) {
    goal_ = y;
    move_.Kill();
    engine::Vector3 place = GetTransform().Position();
    GetTransform().SetPosition({place.x, y, place.z});
    RefreshCells();
}

void PipeSolid::Rise(float share) {
    float now = GetTransform().Position().y;
    engine::MoveAxisTo(GetTransform(), Axis::Y, engine::Lerp(now, goal_, share), 0.2f).SetEase(Ease::OutExpo);
}

void PipeSolid::OnPipeMovedown(float ratio) {
    constexpr int STEPS = 4;
    constexpr float CLOSE = 0.01f;
    float step = std::abs(initPositionY - victoryPositionY) / STEPS;
    goal_ = std::max(victoryPositionY, goal_ - step * ratio);
    move_ = engine::MoveAxisTo(GetTransform(), Axis::Y, goal_, 0.3f).SetEase(ratio >= 1 ? Ease::OutBack : Ease::OutExpo).OnComplete([this] {
        RefreshCells();
        LevelType type = SceneController::CurrentLevelType();
        bool isRun = type == LevelType::Endless || type == LevelType::Bonus;  // these aren't won by the pipe
        if (!isRun && GetTransform().Position().y <= victoryPositionY + CLOSE) EventCenter::EventTrigger(GAME_VICTORY);
    });
}

void Valve::OnSolidContact(const engine::Contact& contact) {
    if (contact.otherObject.LayerNumber() == static_cast<int>(engine::Layer::SimulationBall)) return;
    SoundManager::Play(DataManager::global().hitValve);
    GetTransform().SetLocalAngle(GetTransform().LocalAngle() + 10);
    EventCenter::EventTrigger(PIPE_MOVEDOWN, 0.01f);
}

// --- Stages ---

void SetStageActive::OnCreated() { EventCenter::AddEventListener(SET_ACTIVE_STAGE, this, &SetStageActive::SetActiveStageNum); }

void SetStageActive::SetActiveStageNum(int stage) {
    auto children = GetObject().Children();
    for (engine::Object* child : children) child->SetActive(stage == stageNum);
    if (stage == stageNum && stageNum == 2) Start(BossShow());
}

engine::Routine SetStageActive::BossShow() {
    constexpr float SKY = 10;
    auto hold = LevelManager::Instance()->remainEvent.Take();  // the player shoots when the valves have arrived
    for (auto& valve : valves) valve->GetTransform().SetPosition({valve->GetTransform().Position().x, SKY});
    co_await engine::Seconds(0.4f);
    for (float share : {0.6f, 1.0f}) {
        pipe->Rise(share);
        EffectManager::Instance()->ShakeCamera(0.3f, 0.8f, 15, true, false);
        SoundManager::Play(DataManager::global().bossPipeAppear);
        if (auto* level = LevelManager::Instance()->GetLevel<Level1>()) level->ShakeBackGround(0.9f, {0.4f, 0.4f});
        co_await engine::Seconds(0.6f);
    }
    for (auto& valve : valves)
        if (valve) engine::MoveAxisTo(valve->GetTransform(), Axis::Y, bossGenerateY, 0.6f).SetEase(Ease::OutBounce);
    EventCenter::EventTrigger(PIPE_MOVEDOWN, 0.01f);
    co_await engine::Seconds(0.6f);
    auto* level = LevelManager::Instance()->GetLevel<Level1>();
    // In a continued battle the valves acted before the battle was left. Acting twice in a round would open portals that were closed.
    const bool hasActed = level && level->saved && level->saved->hasStageSwitched;
    if (level && !hasActed) level->DoBossAction();
}

}  // namespace Vantorel
