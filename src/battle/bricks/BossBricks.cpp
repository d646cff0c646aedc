#include "battle/bricks/BossBricks.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>

#include "archive/EventRecord.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/bricks/DeathShow.h"
#include "battle/bricks/PlainBricks.h"
#include "battle/bricks/TrickBricks.h"
#include "battle/combat/EffectManager.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(VictoryBrick)
REGISTER_COMPONENT(EliteBrick)
REGISTER_COMPONENT(BaseBossBrick)
REGISTER_COMPONENT(TreeBossBrick)
REGISTER_COMPONENT(CactusBossBrick)
REGISTER_COMPONENT(DishuBossBrick)
REGISTER_COMPONENT(PumpkinBossBrick)

using engine::Ease, engine::Vector2, engine::Vector2Int, engine::Vector3;

namespace {

/// Refreshes the panel that shows which bricks must be destroyed to win.
void ShowTargets() { PanelPort::Get().Tell(PanelIds::REMAIN_GRID, PanelRequest::Refresh); }

}  // namespace

// --- What all big bricks share ---

void BigBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    auto half = [](float size) { return std::abs(static_cast<int>(std::ceil((size - 1) / 2))); };
    reach_ = {half(info.scale.y), half(info.scale.x)};
    SetAllRendererEnabled(true);
    SetHpTextActive(true);
    if (mainSprite) mainSprite->sortingLayer = engine::SortingLayer::Bricks;
}

template <class F>
bool BigBrick::EveryCell(int row, int col, F&& isRight) const {
    for (int dr = -reach_.x; dr <= reach_.x; ++dr)
        for (int dc = -reach_.y; dc <= reach_.y; ++dc)
            if (!isRight(row + dr, col + dc)) return false;
    return true;
}

void BigBrick::Cover(bool isCovered) {
    auto* field = BrickManager::Instance();
    EveryCell(currRow(), currCol(), [&](int row, int col) {
        isCovered ? field->AddObstacle(row, col, this) : field->RemoveObstacle(row, col, this);
        return true;
    });
}

/// The covered cells follow the brick, whatever moves it.
void BigBrick::SetCell(int row, int col) {
    Cover(false);
    BaseBrick::SetCell(row, col);
    Cover(true);
}

void BigBrick::Enter(bool isAnimated) {
    Vector3 place = PlaceOf(currRow(), currCol());
    GetTransform().SetLocalScale({1, 1, 1});
    if (isAnimated) entrance_ = Start(EnterRoutine(place));
    else {
        GetTransform().SetPosition(place);
        OnEntered();
    }
}

engine::Routine BigBrick::EnterRoutine(Vector3 place) {
    auto hold = BrickManager::Instance()->remainEvent.Take();
    co_await PerformanceOnEnter(place);
}

engine::Routine BigBrick::PerformanceOnEnter(Vector3 place) {
    constexpr float SKY = 13;
    SetAllColliderEnabled(false);
    GetTransform().SetPosition({place.x, SKY});
    co_await engine::Seconds(0.5f);
    SoundManager::Play(BodyConfig().enterSound);
    engine::MoveTo(GetTransform(), place, 1).SetEase(Ease::OutExpo).OnComplete([this, place] {
        SetAllColliderEnabled(true);
        EffectManager::Instance()->ShakeCamera(0.5f, 0.7f, 20, true, false);
        EffectManager::Instance()->SpringAllBricks(Center());
        BodyConfig().enterEffect.Value().Play(place.XY());
        OnLanded();
        OnEntered();
    });
    co_await engine::Seconds(1.5f);
}

void BigBrick::OnLanded() {
    if (mainSprite)
        EffectManager::Instance()->GenerateSpriteEffect(*mainSprite,
                                                        {.zoom = {4, 4, 4}, .finalColor = {1, 1, 1, 0}, .time = 1, .ease = Ease::OutExpo});
}

void BigBrick::AfterMove(bool) { GiveWay(); }

void BigBrick::GiveWay() {
    auto* field = BrickManager::Instance();
    auto isOpen = [field](int row, int col) { return !field->IsClosed(row, col); };
    if (!canMove || isDestroyed || entrance_.IsRunning() || EveryCell(currRow(), currCol(), isOpen)) return;
    auto isFree = [this, field](int row, int col) { return field->IsEmptyExceptSelf(row, col, this); };
    Vector2Int nearest;  // 0, 0 is outside of the field: no place found
    int shortest = std::numeric_limits<int>::max();
    for (int row = currRow(); row >= BrickInfo::ENTRY_ROW; --row)
        for (int col = 1; col <= BrickManager::COLUMNS; ++col) {
            int way = currRow() - row + std::abs(col - currCol());
            if (way < shortest && EveryCell(row, col, isFree)) nearest = {row, col}, shortest = way;
        }
    if (field->MoveBrick(*this, nearest.x, nearest.y)) MoveTo(nearest.x, nearest.y);
}

void BigBrick::Flinch(float strength) {
    engine::Object& moved = body ? *body : Root();
    engine::Tweens::Kill(&moved, true);
    engine::ShakePosition(moved.GetTransform(), {.duration = 0.15f, .strength = {0.06f * strength, 0.04f * strength, 0}, .vibrato = 20});
}

void BigBrick::OnHit(HitContext& hit, float damage) {
    if (isDestroyed) return;
    Flinch();
    BaseBrick::OnHit(hit, damage);
}

void BigBrick::OnDie() {
    SetAllColliderEnabled(false);
    SetHpTextActive(false);  // else a 0 would appear on its face after the flash
    AttachDebuff(DebuffType::None, 1);  // else the ice would lie below the brick while it dies
    Wince();
    StartFlash(BodyConfig().dieFlash);
    // `GameManager` runs the routine: one of the brick's own would stop when the brick goes to its pool.
    GameManager::Instance()->Start(DieRoutine());
    if (WinsBattle()) EventCenter::EventTrigger(GAME_VICTORY);
}

/// A dying brick only fades its flash, so it keeps its hurt face until the end.
void BigBrick::OnFrame() {
    if (isDestroyed) FadeFlash(engine::Time::UnscaledDelta());
    else BaseBrick::OnFrame();
}

engine::Routine BigBrick::DieRoutine() {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    int life = LifeNumber();
    co_await PerformanceOnDie();
    if (LifeNumber() == life) BaseBrick::OnDie();  // else the death of another big brick has cleared the field meanwhile
    AfterDie();
}

engine::Routine BigBrick::PerformanceOnDie() {
    SoundManager::Play(BodyConfig().dieSound);
    return PlayDeathShow({.place = Center(), .pictures = {mainSprite}, .seconds = BodyConfig().dieFlash.FlashTime()});
}

// --- Victory and elite ---

void VictoryBrick::DoBeforeMove(bool endByClock) {
    BigBrick::DoBeforeMove(endByClock);
    Cover(false);
}

void VictoryBrick::AfterMove(bool endByClock) {
    Cover(true);
    BigBrick::AfterMove(endByClock);
}

void VictoryBrick::OnLanded() {
    BigBrick::OnLanded();
    GameManager::Instance()->SetCurBossEnter(true);
    ShowTargets();
}

void VictoryBrick::AfterDie() { EffectManager::Instance()->BombBreakAllBricks(Center()); }

engine::Routine EliteBrick::PerformanceOnDie() {
    return PlayDeathShow({.place = Center(), .pictures = {mainSprite}, .seconds = BodyConfig().dieFlash.FlashTime(), .isSlow = false});
}

void EliteBrick::AfterDie() {
    GameManager::Instance()->DoAfterTime([hold = BrickManager::Instance()->remainEvent.Take()] { GameManager::Instance()->OfferBuff(); }, 0.5f);
}

// --- Bosses ---

void BaseBossBrick::Init(const BrickInfo& info) {
    BigBrick::Init(info);
    spawnRound_ = GameManager::Instance()->CurrentRounds();
}

void BaseBossBrick::OnCreated() {
    SetOutline(outline);
    BigBrick::OnCreated();
}

void BaseBossBrick::OnStep() {
    // The outline of the block that `effects/frozen` draws.
    static const std::vector<Vector2> ICE{{0.33f, -0.47f}, {0.46f, -0.34f}, {0.46f, 0.34f},   {0.3f, 0.47f},
                                          {-0.3f, 0.47f},  {-0.46f, 0.34f}, {-0.46f, -0.34f}, {-0.33f, -0.47f}};
    BigBrick::OnStep();
    bool isInIce = AttachedDebuff() == DebuffType::Freezing;
    if (std::exchange(isInIce_, isInIce) != isInIce) SetOutline(isInIce ? ICE : outline);
}

void BaseBossBrick::SetOutline(const std::vector<Vector2>& corners) {
    for (auto* collider : GetObject().GetAllInChildren<engine::PolygonCollider>(engine::Inactive::Included)) collider->points = corners;
}

/// Returns the bosses that the player still has to kill. A boss that is dying isn't one of them.
static std::vector<BaseBrick*> StandingBosses() {
    std::vector<BaseBrick*> bosses;
    std::ranges::copy_if(BrickManager::Instance()->Bricks(), std::back_inserter(bosses),
                         [](const BaseBrick* brick) { return brick->isBoss() && !brick->isDestroyed; });
    return bosses;
}

void BaseBossBrick::OnDie() {
    if (spawnRound_ == GameManager::Instance()->CurrentRounds()) EventRecord::KillBossInOneRound();
    if (Info().isFinalBoss)
        for (BaseBrick* boss : StandingBosses()) boss->MakeFinalBoss();  // the death of the last one decides
    BigBrick::OnDie();
}

bool BaseBossBrick::WinsBattle() const { return Info().isFinalBoss && StandingBosses().empty(); }

void BaseBossBrick::Enter(bool isAnimated) {
    AdjustEnterPosition();
    BreakWhatItLandsOn();
    Cover(true);
    BigBrick::Enter(isAnimated);
    GameManager::Instance()->SetCurBossEnter(true);
}

/// Moves the boss to the next cell, row by row, where no other big brick and no mechanism is in its way. If it fits nowhere, it stays.
void BaseBossBrick::AdjustEnterPosition() {
    auto* field = BrickManager::Instance();
    int row = currRow(), col = currCol();
    while (row <= BrickManager::ROWS && !EveryCell(row, col, [&](int r, int c) { return field->CanEnter(r, c); }))
        if (++col > BrickManager::COLUMNS) ++row, col = 1;
    if (row > BrickManager::ROWS || (row == currRow() && col == currCol())) return;
    if (BaseBrick* other = field->GetBrickByCoordinate(row, col)) field->DestroyBrick(other);
    if (field->MoveBrick(*this, row, col)) SetCell(row, col);
}

/// Destroys the bricks on which the boss is about to land, except for big ones.
void BaseBossBrick::BreakWhatItLandsOn() {
    auto* field = BrickManager::Instance();
    EveryCell(currRow(), currCol(), [this, field](int row, int col) {
        BaseBrick* other = field->GetBrickByCoordinate(row, col);
        if (other && other != this && !dynamic_cast<BigBrick*>(other)) field->DestroyBrick(other);
        return true;
    });
}

void BaseBossBrick::OnLanded() { ShowTargets(); }  // without the growing copy of the sprite that other big bricks show: a boss is too big for it

bool BaseBossBrick::IsEmpty(int row, int col) const {
    return EveryCell(row, col, [this](int r, int c) { return BrickManager::Instance()->IsEmptyExceptSelf(r, c, this); });
}

void BaseBossBrick::Move() {
    if (AttachedDebuff() == DebuffType::Freezing) return;
    Vector2Int target = GetMovePosition();
    if (BrickManager::Instance()->MoveBrick(*this, target.x, target.y)) MoveTo(target.x, target.y);
}

Vector2Int BaseBossBrick::FarthestPlace() const {
    Vector2Int best{currRow(), currCol()};
    int farthest = 0;
    for (int row = 2; row <= 7; ++row)
        for (int col = 1; col <= BrickManager::COLUMNS; ++col) {
            int distance = std::abs(row - currRow()) + std::abs(col - currCol());
            if (distance > farthest && IsEmpty(row, col)) best = {row, col}, farthest = distance;
        }
    return best;
}

void BaseBossBrick::AfterDie() {
    auto* field = BrickManager::Instance();
    auto* game = GameManager::Instance();
    bool wasLast = std::ranges::none_of(field->Bricks(), &BaseBrick::isBoss);
    if (wasLast && (game->isVictory() || Info().clearOnNoBoss)) {
        EffectManager::Instance()->BombBreakAllBricks(Center());
        field->ClearBricksAni();
    }
    if (game->isVictory()) return;
    game->OfferBuff();
    if (wasLast) game->SetCurBossEnter(false);
}

void BaseBossBrick::ActFor(float seconds, std::function<void()> then) {
    Flinch(2);
    AfterInThisLife(seconds, [then = std::move(then), hold = BrickManager::Instance()->remainEvent.Take()] { then(); });
}

// --- Tree ---

void TreeBossBrick::DoAction() {
    if (AttachedDebuff() == DebuffType::Freezing) return;
    BaseBrick::DoAction();
    ActFor(0.5f, [this] {
        std::vector<SimpleBrick*> bare;
        for (BaseBrick* brick : BrickManager::Instance()->Bricks())
            if (auto* simple = dynamic_cast<SimpleBrick*>(brick); simple && brick->brickType() == BrickType::SimpleBrick && !brick->HasShield())
                bare.push_back(simple);
        Utils::RandomList(bare);
        const auto& config = ConfigAs<TreeBossBrickConfig>();
        bare.resize(std::min(bare.size(), static_cast<size_t>(config.toughNum)));
        for (SimpleBrick* brick : bare) brick->Strong(config.shieldOther, config.remainRounds);
        AfterInThisLife(0.7f, [hold = BrickManager::Instance()->remainEvent.Take()] {});
    });
}

// --- Cactus ---

void CactusBossBrick::DoAction() {
    if (AttachedDebuff() == DebuffType::Freezing) return;
    BaseBrick::DoAction();
    ActFor(0.8f, [this] {
        BrickManager::Instance()->HealingAllBricks(0, ConfigAs<CactusBossBrickConfig>().healRate);
        AfterInThisLife(0.4f, [hold = BrickManager::Instance()->remainEvent.Take()] {});
    });
}

void CactusBossBrick::MoveTo(int row, int col) {
    if (row == currRow() && col == currCol()) return;
    SetCell(row, col);
    Start(Blink(PlaceOf(row, col)));
}

engine::Routine CactusBossBrick::Blink(Vector3 place) {
    auto hold = BrickManager::Instance()->remainEvent.Take();
    const auto& config = ConfigAs<CactusBossBrickConfig>();
    engine::Transform& shown = Root().GetTransform();
    SetAllColliderEnabled(false);
    config.blinkInEffect.Value().Play(Center());
    engine::ScaleTo(shown, {0, 0, 1}, 0.3f).SetEase(Ease::InExpo);
    co_await engine::Seconds(1.1f);
    config.blinkOutEffect.Value().Play(place.XY());
    co_await engine::Seconds(0.1f);
    GetTransform().SetPosition(place);
    engine::ScaleTo(shown, Info().scale, 0.3f).SetEase(Ease::OutExpo);
    co_await engine::Seconds(0.6f);
    SetAllColliderEnabled(true);
}

// --- Mole ---

void DishuBossBrick::Init(const BrickInfo& info) {
    BaseBossBrick::Init(info);
    isHiding_ = true;
}

void DishuBossBrick::SetHiding(bool isHiding) {
    isHiding_ = isHiding;
    const auto& config = ConfigAs<DishuBossBrickConfig>();
    SetAllColliderEnabled(!isHiding);
    SetHpTextActive(!isHiding);
    ShowDebuff(!isHiding);
    (isHiding ? config.switchOutEffect : config.switchInEffect).Value().Play(Center());
    if (body) engine::ScaleTo(body->GetTransform(), isHiding ? Vector3(1, 0.35f, 1) : Vector3(1, 1, 1), 0.3f).SetEase(Ease::OutBack);
}

engine::Routine DishuBossBrick::PerformanceOnEnter(Vector3 place) {
    SetAllColliderEnabled(false);
    Root().GetTransform().SetLocalScale({0, 0, 1});
    SoundManager::Play(BodyConfig().enterSound);
    GetTransform().SetPosition(place);
    engine::ScaleTo(Root().GetTransform(), Info().scale, 1).SetEase(Ease::OutExpo).OnComplete([this] {
        SetHiding(false);
        OnEntered();
    });
    co_await engine::Seconds(1.5f);
}

void DishuBossBrick::Move() {
    // It doesn't move down with the field, but digs to another place in its own action.
    if (StateMachine::Instance()->CurrentState() != StateName::MoveSettlement) BaseBossBrick::Move();
}

void DishuBossBrick::MoveTo(int row, int col) {
    if (row == currRow() && col == currCol()) return;
    SetCell(row, col);
    Start(Dig(PlaceOf(row, col)));
}

engine::Routine DishuBossBrick::Dig(Vector3 place) {
    auto hold = BrickManager::Instance()->remainEvent.Take();
    SetAllColliderEnabled(false);
    engine::ScaleTo(Root().GetTransform(), {0, 0, 1}, 0.6f).SetEase(Ease::OutExpo);
    co_await engine::Seconds(1);
    GetTransform().SetPosition(place);
    engine::ScaleTo(Root().GetTransform(), Info().scale, 0.6f).SetEase(Ease::OutExpo);
    co_await engine::Seconds(0.6f);
    SetAllColliderEnabled(!isHiding_);
}

void DishuBossBrick::DoAction() {
    if (AttachedDebuff() == DebuffType::Freezing) return;
    BaseBrick::DoAction();
    Start(Act());
}

engine::Routine DishuBossBrick::Act() {
    constexpr float SHARE_OF_SMALL_ONES = 0.1f;
    auto hold = BrickManager::Instance()->remainEvent.Take();
    SetHiding(!isHiding_);
    co_await engine::Seconds(0.8f);
    if (isHiding_) {
        Move();
        co_await engine::Seconds(0.8f);
    }
    auto cells = BrickManager::Instance()->GetEmptyCoordinates(7);
    Utils::RandomList(cells);
    cells.resize(std::min(cells.size(), static_cast<size_t>(ConfigAs<DishuBossBrickConfig>().summonNum)));
    for (Vector2Int cell : cells) {
        BrickInfo info(BrickType::DishuBrick, cell.x, cell.y, InitialHp() * SHARE_OF_SMALL_ONES);
        info.isFinalHpExact = true;
        BrickManager::Instance()->GenerateBrick(info, true);
    }
    co_await engine::Seconds(0.8f);
}

// --- Pumpkin ---

void PumpkinBossBrick::Init(const BrickInfo& info) {
    isClosed_ = false;
    BaseBossBrick::Init(info);
    SetShutter(false);
}

void PumpkinBossBrick::SetShutter(bool isClosed) {
    const auto& config = ConfigAs<PumpkinBossBrickConfig>();
    if (std::exchange(isClosed_, isClosed) != isClosed) SoundManager::Play(isClosed ? config.shieldOn : config.shieldOff);
    if (isClosed) SetShield(&config.shieldSelf, FOREVER);
    else SetShield(config.hasInitShield ? &config.initShield : nullptr, FOREVER);
    if (shutter) shutter->SetActive(isClosed);
}

void PumpkinBossBrick::OnShieldChange(int old, int now) {
    BaseBossBrick::OnShieldChange(old, now);
    const auto& config = ConfigAs<PumpkinBossBrickConfig>();
    if (old > 0 && now == 0) SoundManager::Play(config.shieldDisappear);
    if (old == 0 && now > 0) SoundManager::Play(config.shieldSpawn);
}

bool PumpkinBossBrick::IsHard(const HitContext& hit, Vector2 position) const {
    return Any(hit.damageType & DamageType::BallHit) && NearestSide(*this, position, {Info().scale.x, Info().scale.y}) == Side::Bottom;
}

void PumpkinBossBrick::OnHit(HitContext& hit, float damage) {
    if (isDestroyed || (isClosed_ && IsHard(hit, hit.hitPoint))) return;
    if (isClosed_) ConfigAs<PumpkinBossBrickConfig>().shieldHit.Play(hit.hitPoint, hit.hitDirection);
    BaseBossBrick::OnHit(hit, damage);
}

void PumpkinBossBrick::DoAction() {
    if (AttachedDebuff() == DebuffType::Freezing) return;
    BaseBrick::DoAction();
    SetShutter(!isClosed_);
    ActFor(0.8f, [] {});
}

}  // namespace Vantorel
