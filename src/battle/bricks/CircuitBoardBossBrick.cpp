#include "battle/bricks/CircuitBoardBossBrick.h"

#include "archive/EventRecord.h"
#include "archive/SoundManager.h"
#include "battle/BaseBall.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/DeathShow.h"
#include "battle/combat/CameraPasses.h"
#include "battle/levels/Level3.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/scene/Tween.h"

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
    if (isDestroyed) return;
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
    OnDie();
    if (GameManager::Instance()->isVictory()) return;
    SoundManager::Play(DataManager::global().bossComputerkDie);
    EventCenter::EventTrigger(GAME_VICTORY);
}

/// Lets the console go out like an old screen: it shrinks to a bright line, and the line to a point.
void CircuitBoardBossBrick::OnDie() {
    constexpr float PANIC = 0.8f, LINE = 0.15f, STAYS = 0.15f, POINT = 0.25f, FADES = 0.15f;
    SetAllColliderEnabled(false);
    SetHpTextActive(false);
    AttachDebuff(DebuffType::None, 1);  // else the ice would stay while the console shrinks
    immuneElement = true;
    ShowFrightened();

    auto pictures = Root().GetAllInChildren<engine::SpriteRenderer>();
    GameManager::Instance()->Start(PlayDeathShow(
        {.place = Center(), .pictures = {pictures.begin(), pictures.end()}, .seconds = PANIC + LINE + STAYS + POINT + FADES, .closer = 2}));
    auto scale = [](engine::Transform& shown, engine::Vector3 size, float seconds, float delay) {
        return engine::ScaleTo(shown, size, seconds).SetClock(engine::TweenClock::Unscaled).SetDelay(delay);
    };
    scale(Root().GetTransform(), {1.1f, 0.02f, 1}, LINE, PANIC).OnComplete([this, scale] {
        SoundManager::Play(DataManager::global().tvBrokenAudio);
        Root().SetActive(false);
        beam->SetActive(true);
        scale(beam->GetTransform(), {2.2f, 2.2f, 1}, POINT, STAYS);
        scale(beam->GetTransform(), {0, 0, 1}, FADES, STAYS + POINT).OnComplete([this] {
            Config().dieEffect.Value().Play(Center());
            engine::Destroy(&GetObject());
        });
    });
}

/// Shows the console from outside, with its hurt face, even if the battle takes place inside it.
void CircuitBoardBossBrick::ShowFrightened() {
    for (const auto& picture : {neibu, circuitBoard}) engine::Tweens::Kill(picture.Get());  // they may be fading
    neibu->color.a = 1;
    circuitBoard->color.a = 0;
    ShowHitsOn(*neibu);
    StayHurt();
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
