#include "battle/bricks/PlainBricks.h"

#include <cmath>
#include <utility>

#include "archive/SoundManager.h"
#include "battle/BaseBall.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/SkillManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"

namespace Vantorel {

REGISTER_COMPONENT(SimpleBrick)
REGISTER_COMPONENT(SlimeBrick)
REGISTER_COMPONENT(VirusBrick)
REGISTER_COMPONENT(DishuBrick)
REGISTER_COMPONENT(JumpBrick)
REGISTER_COMPONENT(NinjaBrick)
REGISTER_COMPONENT(WallBrick)

using engine::Vector2Int;

namespace {

void BindSkillLooks(EffectBinder& effect, SkillType skill, BaseBrick& brick, float scale = 1) {
    const SkillConfig* config = DataManager::ballTable().GetSkillConfig(skill);
    if (!config) return;
    effect.Bind(config->selfEffect.defaultValue.Get(), brick.Root(), scale);
    brick.DrawWithIt(effect.Effect());
}

void FireSkill(SkillType skill, ElementType element, HitContext& hit) {
    // The small balls of a split appear inside the brick, and hit it at once: if it split them, too, their number would double with each step.
    bool isEndless = skill == SkillType::SplitSkill && hit.ball && hit.ball->isSmallSplit;
    if (skill != SkillType::NoneSkill && !isEndless) SkillManager::PlaySkill(skill, element, hit.gridPoint, &hit, 1, true);
}

/// Returns the cells of these rows, row by row.
std::vector<Vector2Int> CellsOf(int firstRow, int lastRow) {
    std::vector<Vector2Int> cells;
    for (int row = firstRow; row <= lastRow; ++row)
        for (int col = 1; col <= BrickManager::COLUMNS; ++col) cells.push_back({row, col});
    return cells;
}

/// Reports the kill and destroys the brick. `isCounted`: false for bricks that come from a split.
void ReportKill(BaseBrick& brick, HitContext& hit, bool isCounted) {
    StatisticsManager::Instance()->TriggerKillBrickEvent(brick, hit, isCounted);
    EventCenter::EventTrigger(DESTROY_BRICK, &brick);
}

}  // namespace

// --- Simple ---

void SimpleBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    skill_ = info.skill;
    BindSkillLooks(effect_, skill_, *this);
}

void SimpleBrick::Release() {
    BaseBrick::Release();
    effect_.UnBind();
}

void SimpleBrick::OnHit(HitContext& hit, float damage) {
    SkillType skill = skill_;  // the hit may end this life
    ElementType element = DebuffElement();
    BaseBrick::OnHit(hit, damage);
    FireSkill(skill, element, hit);
}

const engine::Sprite* SimpleBrick::Picture() const {
    const auto* config = dynamic_cast<const SimpleBrickConfig*>(&Config());
    const engine::Sprite* armoured = config && HasShield() ? config->strongPicture.Value().Value().Get() : nullptr;
    return armoured ? armoured : BaseBrick::Picture();
}

void SimpleBrick::OnShieldChange(int old, int now) {
    BaseBrick::OnShieldChange(old, now);
    RefreshPicture();
}

void SimpleBrick::Strong(const BrickShieldConfig& shield, int rounds) {
    DataManager::global().tough.Play(Center());
    AfterInThisLife(0.4f, [this, &shield, rounds] { SetShield(&shield, rounds); });
}

// --- Slime ---

void SlimeBrick::Init(const BrickInfo& info) {
    isSplit_ = false;
    BaseBrick::Init(info);
    SetHpTextActive(true);
}

void SlimeBrick::SetSplit(bool isSplit) {
    isSplit_ = isSplit;
    RefreshPicture();
}

const engine::Sprite* SlimeBrick::Picture() const {
    const auto& small = ConfigAs<SlimeBrickConfig>().splitPicture;
    return isSplit_ && small ? small.Get() : BaseBrick::Picture();
}

void SlimeBrick::OnHpZeroByDamage(HitContext& hit) { ReportKill(*this, hit, !isSplit_); }

void SlimeBrick::OnDie() {
    if (!GameManager::Instance()->isVictory() && ConfigAs<SlimeBrickConfig>().addCoin != 0)
        CoinManager::Instance()->CreateCoinOnPresent(Center(), true);
    if (isSplit_) return BaseBrick::OnDie();
    Split();
}

void SlimeBrick::Split() {
    constexpr float WOBBLE = 0.3f;
    SetAllColliderEnabled(false);
    SetHpTextActive(false);
    Config().dieEffect.Value().Play(Center());
    engine::ScaleTo(Root().GetTransform(), {1.25f, 0.75f, 1}, WOBBLE)
        .SetEase(engine::Ease::InOutElastic)
        .OnComplete([this, hold = BrickManager::Instance()->remainEvent.Take()] {
            const auto& config = ConfigAs<SlimeBrickConfig>();
            SoundManager::Play(config.slimeSplit.Value());
            std::vector<std::vector<Vector2Int>> rows;  // first the rows below the slime, then those above it, and at the end the last row
            for (int row = currRow() + 1; row <= 9; ++row) rows.push_back(CellsOf(row, row));
            for (int row = std::min(currRow(), 9); row >= 2; --row) rows.push_back(CellsOf(row, row));
            rows.push_back(CellsOf(10, 10));
            BrickManager::Instance()->SplitBrick(*this, 2, std::floor(InitialHp() * 0.5f), rows,
                                                 {BrickManager::Instance()->slimePrefab.Get(), config.splitPicture},
                                                 [](BaseBrick& copy) { static_cast<SlimeBrick&>(copy).SetSplit(true); });
            BrickManager::Instance()->TakeBrickInPool(*this, false);
        });
}

// --- Virus ---

void VirusBrick::Init(const BrickInfo& info) {
    generation_ = rounds_ = summoned_ = 0;
    BaseBrick::Init(info);
    SetHpTextActive(true);
}

void VirusBrick::SetSplitCount(int generation) {
    generation_ = generation;
    RefreshPicture();
}

const engine::Sprite* VirusBrick::Picture() const {
    const auto& config = ConfigAs<VirusBrickConfig>();
    return (generation_ <= 0 ? config.firstPicture : generation_ == 1 ? config.secondpicture : config.thirdPicture).Value().Get();
}

bool VirusBrick::NowCanSplit() const { return InitialHp() != 1 && generation_ < ConfigAs<VirusBrickConfig>().maxSplitCount.Value(); }

void VirusBrick::OnHpZeroByDamage(HitContext& hit) {
    if (hit.ball) ++hit.ball->Shooting.kill;
    ReportKill(*this, hit, generation_ == 0);
}

void VirusBrick::OnDie() { NowCanSplit() ? Split() : BaseBrick::OnDie(); }

void VirusBrick::Split() {
    constexpr float BURST = 0.2f;
    SetAllColliderEnabled(false);
    SetHpTextActive(false);
    Config().dieEffect.Value().Play(Center());
    engine::ScaleTo(Root().GetTransform(), {1.3f, 1.3f, 1}, BURST).OnComplete([this, hold = BrickManager::Instance()->remainEvent.Take()] {
        auto* field = BrickManager::Instance();
        SoundManager::Play(DataManager::brickTable().slime.slimeSplit.Value());
        int row = currRow();
        std::vector<std::vector<Vector2Int>> bands{CellsOf(std::max(row - 1, 2), std::min(row + 1, 9))};
        if (row >= 4) bands.push_back(CellsOf(2, row - 2));
        if (row <= 8) bands.push_back(CellsOf(row + 2, 10));
        float hp = std::max(std::floor(InitialHp() * ConfigAs<VirusBrickConfig>().splitHealthPercent.Value()), 1.0f);
        field->SplitBrick(*this, 2, hp, bands, {(generation_ <= 0 ? field->virusPrefab1 : field->virusPrefab2).Get(), {}},
                          [next = generation_ + 1](BaseBrick& copy) { static_cast<VirusBrick&>(copy).SetSplitCount(next); });
        field->TakeBrickInPool(*this, false);
    });
}

void VirusBrick::OnRoundEnd() {
    if (rounds_ < ConfigAs<VirusBrickConfig>().summonRound.Value()) ++rounds_;
}

bool VirusBrick::NowCanSummon() {
    const auto& config = ConfigAs<VirusBrickConfig>();
    if (rounds_ < config.summonRound.Value()) return false;
    rounds_ = 0;
    int most = config.maxSummonCount.Value();
    return most == 0 || summoned_ < most;
}

void VirusBrick::Summon(Vector2Int cell) {
    ++summoned_;
    BrickInfo info(BrickType::VirusBrick, cell.x, cell.y, InitialHp() * ConfigAs<VirusBrickConfig>().summonHealthPercent.Value());
    info.isFinalHpExact = true;
    if (auto* made = static_cast<VirusBrick*>(BrickManager::Instance()->GenerateBrick(info, true))) made->SetSplitCount(generation_);
}

// --- Mole ---

void DishuBrick::Init(const BrickInfo& info) {
    isHiding_ = true;
    BaseBrick::Init(info);
    SetAllColliderEnabled(false);
    SetHpTextActive(false);
}

const engine::Sprite* DishuBrick::Picture() const {
    return isHiding_ ? ConfigAs<DishuBrickConfig>().hidingPicture.Value().Value().Get() : BaseBrick::Picture();
}

void DishuBrick::SetHiding(bool isHiding) {
    isHiding_ = isHiding;
    SetAllColliderEnabled(!isHiding);
    SetHpTextActive(!isHiding);
    ShowDebuff(!isHiding);
    const auto& config = ConfigAs<DishuBrickConfig>();
    (isHiding ? config.switchOutEffect : config.switchInEffect).Value().Play(Center());
    RefreshPicture();
}

void DishuBrick::Enter(bool isAnimated) {
    GetTransform().SetPosition(PlaceOf(currRow(), currCol()));
    if (!isAnimated) {
        SetHiding(false);
        return OnEntered();
    }
    Root().GetTransform().SetLocalScale({0, 0, 1});
    engine::ScaleTo(Root().GetTransform(), Info().scale, 0.5f)
        .SetEase(engine::Ease::OutExpo)
        .OnComplete([this, hold = BrickManager::Instance()->remainEvent.Take()] {
            SetHiding(false);
            OnEntered();
        });
}

void DishuBrick::MoveTo(int row, int col) {
    if (!canMove) return;
    SetCell(row, col);
    FlyTo(PlaceOf(row, col), MOVE_TIME, [this] { SetHiding(!isHiding_); });
}

// --- Jump and ninja ---

Vector2Int JumpBrick::GetMovePosition() const {
    bool isBlocked = !IsEmpty(currRow() + 2, currCol()), canLand = IsEmpty(currRow() + 3, currCol());
    return isBlocked && canLand ? Vector2Int{currRow() + 3, currCol()} : BaseBrick::GetMovePosition();
}

void NinjaBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    isCharging_ = false;
}

Vector2Int NinjaBrick::GetMovePosition() const {
    if (isCharging_)
        for (int aside : {0, -1, 1})
            if (IsEmpty(currRow() + 2, currCol() + aside)) return {currRow() + 2, currCol() + aside};
    return BaseBrick::GetMovePosition();
}

void NinjaBrick::MoveTo(int row, int col) {
    constexpr float DASH_TIME = 0.15f;
    if (!canMove) return;
    const bool isDash = std::exchange(isCharging_, false);
    if (isDash) trembling_.Rewind();
    else Crouch();
    SetCell(row, col);
    FlyTo(PlaceOf(row, col), isDash ? DASH_TIME : MOVE_TIME, [] {});
}

/// Lets the ninja tremble until it dashes.
void NinjaBrick::Crouch() {
    isCharging_ = true;
    // Only the picture trembles: a trembling collider would hit balls.
    engine::Transform& shown = (mainSprite ? mainSprite->GetObject() : Root()).GetTransform();
    trembling_ = engine::ShakeScale(shown, {.duration = 0.1f, .strength = {0.25f, 0.25f, 0}, .vibrato = 50}).SetLoops(-1);
}

// --- Wall ---

void WallBrick::Init(const BrickInfo& info) {
    constexpr float SIGN_SIZE = 1.5f;  // a sign as small as a ball would look like a ball that flies past
    constexpr engine::Vector2 MIDDLE_OF_TRIANGLE{0, -0.11f};
    BaseBrick::Init(info);
    BindSkillLooks(effect_, info.skill, *this, SIGN_SIZE);
    if (auto* sign = effect_.Effect(); sign && info.shape == BrickShape::Triangle) sign->GetTransform().SetLocalPosition(MIDDLE_OF_TRIANGLE);
    for (size_t shape = 0; shape < shapeObj.size(); ++shape) {
        if (!shapeObj[shape]) continue;
        bool isMine = shape == static_cast<size_t>(info.shape);
        shapeObj[shape]->SetActive(isMine);
        auto* looks = shapeObj[shape]->Get<engine::SpriteRenderer>();
        const auto& picture = ConfigAs<WallBrickConfig>().shapePicture.GetValue(info.shape).Value();
        if (isMine && looks && picture) looks->sprite = picture;
    }
}

void WallBrick::Release() {
    BaseBrick::Release();
    effect_.UnBind();
}

void WallBrick::OnHit(HitContext& hit, float) { FireSkill(Info().skill, DebuffElement(), hit); }

}  // namespace Vantorel
