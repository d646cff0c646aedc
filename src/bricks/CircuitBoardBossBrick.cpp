#include "bricks/CircuitBoardBossBrick.h"

#include "archive/EventRecord.h"
#include "archive/SoundManager.h"
#include "battle/BaseBall.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "combat/CameraPasses.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/scene/Tween.h"
#include "levels/Level3.h"
#include "levels/LevelManager.h"

namespace Vantorel {

REGISTER_COMPONENT(CircuitBoardBossBrick)
REGISTER_COMPONENT(Gamepad)

using engine::Vector2, engine::Vector2Int;

namespace {

constexpr float SLIDE = 0.5f;

engine::Tween FadeTo(engine::SpriteRenderer& picture, float alpha) {
    return engine::TweenTo([&picture] { return picture.color.a; }, [&picture](float now) { picture.color.a = now; }, alpha, SLIDE).SetOwner(&picture);
}

}  // namespace

void CircuitBoardBossBrick::OnFirstFrame() {
    constexpr float PLAIN_HP = 1000;
    Begin(BrickType::CircuitBoardBossBrick, PLAIN_HP);
    immuneElement = true;
    Root().SetActive(false);
}

void CircuitBoardBossBrick::SetBossActive(RemainEvent::Hold hold) {
    constexpr float PAD_PLACE = 1.7f;
    constexpr int HALF_WIDTH = 2, HEIGHT = 2, BEFORE_ALL = 20;
    std::vector<Vector2Int> cells;
    for (int row = 0; row < HEIGHT; ++row)
        for (int col = -HALF_WIDTH; col <= HALF_WIDTH; ++col) cells.push_back({Level3::BOSS_ROW + row, Level3::BOSS_COL + col});
    TakeCells(std::move(cells));

    Root().SetActive(true);
    engine::LocalMoveTo(leftPad->GetTransform(), {-PAD_PLACE, 0, 0}, SLIDE);
    engine::LocalMoveTo(rightPad->GetTransform(), {PAD_PLACE, 0, 0}, SLIDE);
    mengban->sortingLayer = engine::SortingLayer::Bricks;
    mengban->order = BEFORE_ALL;
    FadeTo(*mengban, 0).OnComplete([hold] {
        SoundManager::Play(DataManager::global().bossComputerAppear);
        EffectManager::Instance()->ShakeCamera(1, 1.5f, 20, true, false);
        EffectManager::Instance()->TVBrokenForBoss();
    });
}

// --- Hits and damage ---

bool CircuitBoardBossBrick::IsHard(const HitContext&, Vector2) const { return !Level3::IsPlayedInside(); }

void CircuitBoardBossBrick::OnHit(HitContext& hit, float damage) {
    bool isReal = Any(hit.damageType & DamageType::RealDamage);
    if (isReal) SetDamage(damage, hit, 1);
    IsHard(hit, hit.hitPoint) ? ShowInvalidHit(hit, ConfigAs<CircuitBoardBossBrickConfig>(), !isReal) : PlayHitFlash(hit);
}

void CircuitBoardBossBrick::SetDamage(float value, HitContext& hit, int count) {
    if (Level3::IsPlayedInside() || Any(hit.damageType & DamageType::RealDamage)) LevelBrick::SetDamage(value, hit, count);
}

void CircuitBoardBossBrick::OnHpZeroByDamage(HitContext& hit) {
    isDestroyed = true;
    if (hit.ball) ++hit.ball->Shooting.kill;
    StatisticsManager::Instance()->TriggerKillBrickEvent(*this, hit, true);
    EventRecord::OnBrickDie(Counted(), false);
    GiveBackCells();
    if (auto* game = GameManager::Instance(); !game->isVictory) {
        SoundManager::Play(DataManager::global().bossComputerkDie);
        game->isVictory = true;
        EventCenter::EventTrigger(GAME_VICTORY);
    }
    OnDie();
}

/// It goes out like an old screen: a line, a point, nothing.
void CircuitBoardBossBrick::OnDie() {
    constexpr float LINE = 0.18f, POINT = 0.15f;
    ShowInside(false);
    Config().dieEffect.Value().Play(Center());
    SetAllColliderEnabled(false);
    engine::Transform& picture = Root().GetTransform();
    engine::ScaleTo(picture, {1.1f, 0.04f, 1}, LINE).OnComplete([this, &picture] {
        engine::ScaleTo(picture, {0, 0.04f, 1}, POINT).OnComplete([this] { engine::Destroy(&GetObject()); });
    });
}

// --- Inside the console ---

/// Lets the flashes of hits appear on this picture.
void CircuitBoardBossBrick::ShowHitsOn(engine::SpriteRenderer& picture) {
    EndFlash();
    mainSprite = &picture;
}

const engine::Sprite* CircuitBoardBossBrick::Picture() const { return mainSprite == neibu ? LevelBrick::Picture() : nullptr; }

void CircuitBoardBossBrick::ShowInside(bool isInside) {
    immuneElement = !isInside;
    DrawOnLayer(Root(), isInside ? engine::Layer::Character : engine::Layer::Brick);
}

void CircuitBoardBossBrick::EnterInside() {
    if (isDestroyed) return;
    ShowInside(true);
    ShowHitsOn(*circuitBoard);
    FadeTo(*neibu, 0);
    FadeTo(*circuitBoard, 1);
}

void CircuitBoardBossBrick::ExitInside() {
    if (isDestroyed) return;
    AttachDebuff(DebuffType::None, 1);
    immuneElement = true;
    ShowHitsOn(*neibu);
    FadeTo(*neibu, 1);
    // The board keeps its layer, and so its colours, until it has faded. It stays there if the battle has gone inside again
    // meanwhile.
    FadeTo(*circuitBoard, 0).OnComplete([this] {
        if (immuneElement) ShowInside(false);
    });
}

// --- The controllers ---

static const CircuitBoardBossBrickConfig& Settings() {
    return static_cast<const CircuitBoardBossBrickConfig&>(*DataManager::brickTable().GetConfig(BrickType::CircuitBoardBossBrick));
}

void Gamepad::OnSolidContact(const engine::Contact& contact) {
    Vector2 middle;
    for (Vector2 point : contact.points) middle += point / static_cast<float>(contact.points.size());
    Flash(contact, middle);
}

void Gamepad::OnTriggerContact(const engine::Contact& contact) { Flash(contact, contact.otherObject.GetTransform().Position().XY()); }

void Gamepad::Flash(const engine::Contact& contact, Vector2 place) {
    if (contact.otherObject.LayerNumber() != static_cast<int>(engine::Layer::Ball)) return;
    auto* picture = GetObject().GetInChildren<engine::SpriteRenderer>();
    if (flash_ <= 0) picture->SetSharedMaterial(engine::Load<engine::Material>("flash"));
    Settings().hitFlash.Value().InitMaterial(picture->GetMaterial());
    flash_ = 1;
    Settings().hitEffect.Value().Play(place);
}

void Gamepad::OnFrame() {
    if (flash_ <= 0) return;
    auto* picture = GetObject().GetInChildren<engine::SpriteRenderer>();
    Settings().hitFlash.Value().FlashUpdate(picture->GetMaterial(), engine::Time::Delta(), flash_);
    if (flash_ <= 0) picture->SetSharedMaterial(nullptr);
}

}  // namespace Vantorel
