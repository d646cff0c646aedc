#include "battle/bricks/BaseBrick.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "archive/CharacterManager.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "battle/BaseBall.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/bricks/FirstAppearance.h"
#include "battle/combat/CameraPasses.h"
#include "battle/combat/RogueManager.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "engine/base/Random.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(BaseBrick)

using engine::Vector2, engine::Vector2Int, engine::Vector3;

BrickInfo::BrickInfo(const BaseBrick& brick) : BrickInfo(brick.Info()) {
    row = brick.currRow();
    col = brick.currCol();
    hpOffset = 0;
    coinDrop = brick.coinDrop;
    coinOffset = brick.coinOffset;
    energyDrop = brick.energyDrop;
    canMove = brick.canMove;
    finalHp = brick.InitialHp();
    debuffType = brick.AttachedDebuff();
    debuffRound = brick.ElementRemainRound();
    isFinalHpExact = true;
}

void BaseBrick::OnCreated() {
    // Templates whose objects have these names needn't set the fields.
    auto find = [this](const char* path) { return GetObject().FindChild(path); };
    if (!root) root = find("Root");
    if (auto* sprite = find("Root/Sprite"); sprite && !mainSprite) mainSprite = sprite->Get<engine::SpriteRenderer>();
    if (auto* text = find("Root/Text"); text && !HpTMP) HpTMP = text->Get<engine::TextRenderer>();
    if (auto* bar = find("Root/Health"); bar && !health) health = bar->Get<HealthBar>();
    if (!mainSprite) return;
    engine::Transform& transform = mainSprite->GetTransform();
    rest_ = {transform.LocalPosition(), transform.LocalScale(), transform.LocalRotation(), mainSprite->color, mainSprite->material};
}

Vector2 BaseBrick::Center() const { return Root().GetTransform().Position().XY(); }
Vector3 BaseBrick::PlaceOf(int row, int col) const { return BrickManager::GetPositionByCoordinates(col, row); }

void BaseBrick::AfterInThisLife(float seconds, std::function<void()> callback) {
    // `GameManager` runs the timer: one of the brick's own would stop when the brick goes to its pool.
    GameManager::Instance()->DoAfterTime(
        [brick = engine::Ref<BaseBrick>(this), life = life_, callback = std::move(callback)] {
            if (brick && brick->life_ == life) callback();
        },
        seconds);
}

// --- Life cycle ---

void BaseBrick::Init(const BrickInfo& info) {
    ++life_;
    info_ = info;
    config_ = DataManager::brickTable().GetConfig(info.brickType);
    TellOfFirstAppearance(info.brickType);
    isDestroyed = hasMove = uninjurable = immuneElement = false;

    initialHp_ = info.finalHp;
    if (!isProp() && !info.isFinalHpExact) {
        float dynamic = CharacterManager::GetDynamicHp() * LevelManager::Instance()->SubLevelConfig().dynamicHp;
        initialHp_ = (dynamic + info.finalHp) * (DataManager::buffRT ? DataManager::buffRT->brickHpMul : 1);
    }
    SetHp(initialHp_);
    ShowHitPoints();  // otherwise the first frame shows the number from the previous life, often 0

    row_ = info.row;
    col_ = info.col;
    canMove = info.canMove;
    canHeal = info.canHeal;
    coinDrop = info.coinDrop;
    coinOffset = info.coinOffset;
    energyDrop = info.energyDrop;
    fireLayer = thunderConductTime = 0;
    thunderCnt = 1;
    waitingDamage_ = {};
    AttachDebuff(info.debuffType, 1);
    SetElementRemainRound(info.debuffRound);
    SetShield(config_->hasInitShield ? &config_->initShield : nullptr, FOREVER);

    if (mainSprite) {
        engine::Transform& transform = mainSprite->GetTransform();
        transform.SetLocalPosition(rest_.position);
        transform.SetLocalRotation(rest_.rotation);
        transform.SetLocalScale(rest_.scale);
        mainSprite->color = rest_.color;
        RefreshPicture();
    }
    if (root) {
        isSwaying_ = info.moveTime != 0;
        root->GetTransform().SetLocalPosition(isSwaying_ ? Vector3() : info.offset);
        root->GetTransform().SetLocalScale(info.scale);
        if (isSwaying_) sway_ = Start(Sway(info.offset.XY(), info.moveTime));
    }
    SetAllColliderEnabled(true);
    SetBoxColliderSize({1, 1});
}

void BaseBrick::Enter(bool isAnimated) {
    constexpr float ABOVE_THE_FIELD = 13;
    Vector3 place = PlaceOf(row_, col_);
    GetTransform().SetLocalScale({1, 1, 1});
    GetTransform().SetPosition(isAnimated ? Vector3(place.x, ABOVE_THE_FIELD) : place);
    if (isAnimated) FlyTo(place, MOVE_TIME, [this] { OnEntered(); });
    else OnEntered();
}

void BaseBrick::Release() {
    sway_.Stop();
    engine::Tweens::Kill(&GetObject());
    if (root) {
        engine::Tweens::Kill(root.Get());
        root->GetTransform().SetLocalPosition({});
        root->GetTransform().SetLocalRotation({});
        root->GetTransform().SetLocalScale({1, 1, 1});
    }
    if (mainSprite) engine::Tweens::Kill(&mainSprite->GetObject());
    EndFlash();
    AttachDebuff(DebuffType::None, 1);
    SetShieldRemain(0);
    ShowDamageNumber();
    stepsSinceShown_ = 0;
    ++life_;
}

void BaseBrick::FlyTo(Vector3 place, float seconds, std::function<void()> then) {
    SetAllColliderEnabled(false);
    engine::MoveTo(GetTransform(), place, seconds).OnComplete([this, hold = BrickManager::Instance()->remainEvent.Take(), then] {
        SetAllColliderEnabled(true);
        then();
    });
}

/// Moves the brick to `offset` and back again and again. It stands still while it is frozen, and goes only as far as its neighbours leave it room: a
/// frozen neighbour may stand in its way.
engine::Routine BaseBrick::Sway(Vector2 offset, float seconds) {
    constexpr float GIVES_WAY = 6;  ///< maximum speed in cells per second, for when a neighbour comes or goes
    if (IsNoDirection(offset)) co_return;
    float share = 0;
    for (float time = 0;; time += debuff_ == DebuffType::Freezing ? 0 : engine::Time::Delta()) {
        float goal = std::min((1 - std::cos(engine::PI * time / seconds)) / 2, RoomToSway(offset));
        float step = GIVES_WAY * engine::Time::Delta() / offset.Length();
        share = engine::Clamp(goal, share - step, share + step);
        root->GetTransform().SetLocalPosition(offset * share);
        co_await engine::NextFrame();
    }
}

/// Returns the share of the way to `offset` that is free, from 0 to 1.
float BaseBrick::RoomToSway(Vector2 offset) const {
    constexpr float AT_THE_SIDE = 0.1f;  ///< tolerance: while a row moves down, its bricks are not quite level
    float length = offset.Length(), room = length;
    if (offset.x != 0) {
        float wall = std::copysign((BrickManager::COLUMNS - info_.scale.x) / 2, offset.x);
        room = std::min(room, (wall - GetTransform().Position().x) * length / offset.x);
    }
    for (const BaseBrick* other : BrickManager::Instance()->Bricks()) {
        if (other == this || other->isDestroyed) continue;
        Vector2 away = other->Center() - GetTransform().Position().XY(), way = offset / length;
        float ahead = Dot(away, way), aside = (away - way * ahead).Length(), touch = (info_.scale.x + other->info_.scale.x) / 2;
        if (ahead > 0 && aside < touch - AT_THE_SIDE) room = std::min(room, ahead - touch);
    }
    return std::max(room, 0.0f) / length;
}

// --- In each round ---

void BaseBrick::OnBossActionEnter() { BrickManager::Instance()->actionQueue.push_back(this); }
void BaseBrick::DoAction() { SoundManager::Play(config_->skillSound); }

void BaseBrick::DoBeforeMove(bool) {
    thunderConductTime = 0;
    thunderCnt = 1;
}

bool BaseBrick::IsEmpty(int row, int col) const { return BrickManager::Instance()->IsEmpty(row, col); }

Vector2Int BaseBrick::GetMovePosition() const {
    for (Vector2Int step : {Vector2Int{1, 0}, {1, -1}, {1, 1}, {0, -1}, {0, 1}})
        if (IsEmpty(row_ + step.x, col_ + step.y)) return {row_ + step.x, col_ + step.y};
    return {row_, col_};
}

void BaseBrick::Move() {
    if (debuff_ == DebuffType::Freezing) return;
    Vector2Int target = GetMovePosition();
    if (!BrickManager::Instance()->MoveBrick(*this, target.x, target.y)) return;
    MoveTo(target.x, target.y);
    if (shieldRemain_ > 0) SetShieldRemain(shieldRemain_ - 1);
}

void BaseBrick::MoveTo(int row, int col) {
    if (!canMove) return;
    SetCell(row, col);
    FlyTo(PlaceOf(row, col), MOVE_TIME, [] {});
}

// --- Hits and damage ---

void BaseBrick::OnHit(HitContext& hit, float damage) {
    PlayHitFlash(hit);
    SetDamage(damage, hit, 1);
}

void BaseBrick::SetDamage(float value, HitContext& hit, int count) {
    if (uninjurable || count <= 0 || isDestroyed) return;
    auto* game = GameManager::Instance();
    game->AddCombo(hit);
    DamageGroup group = BrickManager::Instance()->GetFinalDamage(hit);
    if (game->accelerateMode) group.extra += game->accelerateConfig.damageZoom;

    int life = LifeNumber();
    float total = 0;
    for (; count > 0 && total <= hp_; --count) {
        FinalDamageInfo damage = DamageCalculator::GetFinalDamage(hp_ - total, value, group);
        OnFinalDamage(damage, hit);
        if (damage.isCritical) StatisticsManager::Instance()->TriggerDamageCrit(hit);
        waitingDamage_ += DamageCalculator::CalcDamageNumber(damage, hit);
        total += damage.TotalValue();
    }
    if (BreaksIce(hit)) SetIceHitDamage();
    if (LifeNumber() != life || isDestroyed) return;  // effects of this hit have killed the brick already
    OnFinalRealDamage(hit, total);
    if (hp_ <= 0 && !isDestroyed) OnHpZeroByDamage(hit);
}

bool BaseBrick::BreaksIce(const HitContext& hit) const {
    bool mayBreak = Rogue::RogueManager::Instance()->specialBuff.iceBreak && AttachedDebuff() == DebuffType::Freezing;
    return mayBreak && RogueUtil::IsDamageType(hit.damageType, DamageType::BallHit);
}

/// Deals the damage of breaking ice, as a hit of its own.
void BaseBrick::SetIceHitDamage() {
    HitContext hit;
    hit.brick = this;
    hit.damageType = DamageType::IceBroken;
    SetDamage(DataManager::elementTable().ice.elementDamage.Value(), hit, 1);
}

void BaseBrick::OnFinalDamage(FinalDamageInfo& damage, HitContext& hit) {
    if (!HasShield()) return;
    if (shield_->weakCondition.isTrue(&hit)) {
        DamageCalculator::Fix(shield_->weakDamageFix, damage);
        if (shield_->weakBrokenShield) BreakShield(hit);
    } else if (shield_->condition.isTrue(&hit)) {
        DamageCalculator::Fix(shield_->damageFix, damage);
    }
}

void BaseBrick::OnFinalRealDamage(HitContext& hit, float damage) {
    float real = damage * BrickManager::Instance()->fakeDamage;
    int life = LifeNumber();
    StatisticsManager::Instance()->TriggerDamageEvent(hit, real);
    if (LifeNumber() == life) SetHp(hp_ - real);  // else a buff that reacted to the hit has killed the brick
}

void BaseBrick::OnHpZeroByDamage(HitContext& hit) {
    if (hit.ball) ++hit.ball->Shooting.kill;
    StatisticsManager::Instance()->TriggerKillBrickEvent(*this, hit, true);
    EventCenter::EventTrigger(DESTROY_BRICK, this);
}

void BaseBrick::OnDie() {
    if (isProp()) StatisticsManager::Instance()->TriggerCollectPropsEvent(*this);
    StatisticsManager::Instance()->TriggerDestroyBrickEvent(brickType());
    BrickManager::Instance()->TakeBrickInPool(*this, true);
}

void BaseBrick::Heal(float num, float rate) {
    if (isProp() || !canHeal) return;
    float heal = std::max((initialHp_ * rate + num) * (1 - (DataManager::buffRT ? DataManager::buffRT->healReduce : 0)), 0.0f);
    SetHp(hp_ + heal);
    DataManager::global().clockHealing.Play(Center());
    DamageCalculator::CreatHealNumber(heal, 1, Center(), true);
}

void BaseBrick::SetHp(float hp) {
    hp_ = engine::Clamp(hp, 0.0f, std::max(initialHp_, 0.0f));
    hpIsStale_ = true;
}

// --- Debuff ---

namespace {
const BaseElementConfig& ElementOf(DebuffType debuff) {
    const ElementTable& table = DataManager::elementTable();
    return debuff == DebuffType::Firing ? static_cast<const BaseElementConfig&>(table.fire) : table.ice;
}
}  // namespace

ElementType BaseBrick::DebuffElement() const {
    return debuff_ == DebuffType::Firing ? ElementType::Fire : debuff_ == DebuffType::Freezing ? ElementType::Ice : ElementType::None;
}

void BaseBrick::DrawWithIt(engine::Object* effect) const {
    const engine::Object& shown = mainSprite ? mainSprite->GetObject() : Root();
    if (effect) DrawOnLayer(*effect, static_cast<engine::Layer>(shown.LayerNumber()));
}

void BaseBrick::BindDebuffEffect(const EffectPair& pair) {
    debuffEffect_.Bind(pair, Root());
    if (debuff_ == DebuffType::Freezing) DrawWithIt(debuffEffect_.Effect());
    ShowDebuff(isDebuffSeen_);
}

void BaseBrick::ShowDebuff(bool isSeen) {
    isDebuffSeen_ = isSeen;
    if (engine::Object* flames = debuffEffect_.Effect()) flames->SetActive(isSeen);
}

void BaseBrick::AttachDebuff(DebuffType value, int level) {
    if (value != DebuffType::None && (uninjurable || immuneElement || isProp())) return;
    const IceConfig& ice = DataManager::elementTable().ice;
    DebuffType old = debuff_;
    if (value == DebuffType::None) {
        if (old == DebuffType::None) return;
        debuff_ = DebuffType::None;
        debuffRounds_ = 0;
        extremelyCold_ = false;
        debuffEffect_.UnBind();
        if (old == DebuffType::Freezing) SoundManager::Play(ice.thawSound);
        return;
    }
    debuff_ = value;
    if (!debuffEffect_.Effect()) BindDebuffEffect(ElementOf(value).elementEffectPair);
    const GlobalGroup& run = *DataManager::buffRT;
    if (value == DebuffType::Firing) {
        SetElementRemainRound(run.fireRound);
        fireLayer = std::min(run.fireLayer, fireLayer + level);
    } else {
        SetElementRemainRound(std::min(run.iceRound, debuffRounds_ + level));
        if (old != DebuffType::Freezing) SoundManager::Play(ice.frozenSound);
    }
}

void BaseBrick::SetElementRemainRound(int rounds) {
    debuffRounds_ = rounds;
    if (rounds > 0) return SetExtremelyCold(debuff_ == DebuffType::Freezing && rounds != 1);
    AttachDebuff(DebuffType::None, 1);
    fireLayer = 0;
    extremelyCold_ = false;
}

void BaseBrick::SetExtremelyCold(bool cold) {
    if (debuff_ == DebuffType::Freezing && cold != extremelyCold_) {
        const IceConfig& ice = DataManager::elementTable().ice;
        debuffEffect_.UnBind();
        BindDebuffEffect(cold ? ice.extremelyColdEffectPair : ice.elementEffectPair);
        SoundManager::Play(cold ? ice.frozenSound : ice.thawSound);
    }
    extremelyCold_ = cold;
}

// --- Shield ---

void BaseBrick::SetShield(const BrickShieldConfig* shield, int rounds) {
    if (shield) shield_ = shield;
    SetShieldRemain(shield ? rounds : 0);
}

void BaseBrick::SetShieldRemain(int rounds) {
    int old = std::exchange(shieldRemain_, std::max(rounds, 0));
    if (shieldRemain_ == 0 && old > 0) shieldEffect_.UnBind();
    if (shieldRemain_ > 0 && old == 0 && shield_) {
        shieldEffect_.Bind(shield_->shieldEFfect, Root());
        DrawWithIt(shieldEffect_.Effect());
    }
    OnShieldChange(old, shieldRemain_);
    if (shieldRemain_ == 0) shield_ = nullptr;
}

void BaseBrick::OnShieldChange(int old, int now) {
    if (old > 0 && now == 0) SoundManager::Play(config_->shieldBreak);
}

void BaseBrick::BreakShield(HitContext& hit) {
    if (!HasShield()) return;
    shield_->shieldBrokenEFfect.Play(Center());
    SetShieldRemain(0);
    StatisticsManager::Instance()->TriggerShieldBreak(hit);
}

// --- Colliders, pictures and numbers ---

bool BaseBrick::Covers(Vector2 place) const {
    return std::ranges::any_of(GetObject().GetAllInChildren<engine::Collider>(), [place](auto* collider) { return collider->Contains(place); });
}
void BaseBrick::SetAllColliderEnabled(bool enabled) {
    for (auto* collider : GetObject().GetAllInChildren<engine::Collider>(engine::Inactive::Included)) collider->SetEnabled(enabled);
}
void BaseBrick::SetBoxColliderSize(Vector2 share) {
    for (auto* collider : GetObject().GetAllInChildren<engine::Collider>(engine::Inactive::Included)) collider->share = share;
}
void BaseBrick::SetAllRendererEnabled(bool enabled) {
    for (auto* renderer : GetObject().GetAllInChildren<engine::Renderer>(engine::Inactive::Included)) renderer->SetEnabled(enabled);
}
void BaseBrick::SetHpTextActive(bool active) {
    if (!active) ShowDamageNumber();  // shows the last damage first: without the text no number appears
    if (HpTMP) HpTMP->GetObject().SetActive(active);
    if (health) health->GetObject().SetActive(active);
}

namespace {
/// The faces of a hurt and of a sleeping brick: sprites beside the usual one, whose paths end with "_hurt" and "_asleep". Null if there is none.
struct Faces {
    engine::AssetRef<engine::Sprite> hurt, asleep;
};
const Faces& FacesOf(const engine::Sprite& awake) {
    static std::map<int32_t, Faces> known;
    auto [faces, isNew] = known.try_emplace(awake.InstanceId());
    auto find = [&awake](const char* mood) -> engine::AssetRef<engine::Sprite> {
        std::string path = awake.Path() + mood;
        if (!engine::HasAsset(typeid(engine::Sprite), path)) return nullptr;
        return engine::Load<engine::Sprite>(path);
    };
    if (isNew) faces->second = {find("_hurt"), find("_asleep")};
    return faces->second;
}
}  // namespace

void BaseBrick::RefreshPicture() {
    const engine::Sprite* picture = Picture();
    if (!mainSprite || !picture) return;
    constexpr float FLINCHES = 0.4f;
    const engine::Sprite* shown = HitFlash() > FLINCHES ? FacesOf(*picture).hurt.Get() : nullptr;
    mainSprite->sprite = const_cast<engine::Sprite*>(shown ? shown : picture);
}

void BaseBrick::FallAsleep() const {
    const engine::Sprite* picture = Picture();
    if (!mainSprite || !picture || isBoss()) return;  // bosses leave with a show of their own
    const Faces& faces = FacesOf(*picture);
    engine::Sprite* asleep = faces.asleep ? faces.asleep.Get() : faces.hurt.Get();
    if (asleep) EffectManager::Instance()->PutToSleep(*mainSprite, *asleep);
}

void BaseBrick::Wince() {
    StartFlash(config_->hitFlash.Value());
    RefreshPicture();
}

void BaseBrick::PlayHitFlash(const HitContext& hit) {
    const HitFlashConfig& flash = config_->hitFlash.Value();
    if (mainSprite && flash.flashSpeed > 0) {
        Wince();
        engine::Transform& transform = mainSprite->GetTransform();
        Vector3 size = rest_.scale;
        transform.SetLocalScale({size.x * 1.06f, size.y * 0.9f, size.z});
        engine::ScaleTo(transform, size, 0.12f).SetEase(engine::Ease::OutBack);
    }
    const EffectPair& effect = HasShield() ? shield_->shieldBeHit : config_->hitEffect.Value();
    effect.Play(hit.hitPoint, hit.hitDirection);
}

void BaseBrick::StartFlash(const HitFlashConfig& look) {
    if (!mainSprite || look.flashSpeed <= 0) return;
    if (!flashLook_) mainSprite->SetSharedMaterial(engine::Load<engine::Material>("flash"));
    engine::Material& material = mainSprite->GetMaterial();
    if (flashLook_ != &look) look.InitMaterial(material);
    static const int PLACE = engine::PropertyId("_FlashPlace");
    material.Set(PLACE, engine::Vector4{Center().x, Center().y, info_.scale.x, info_.scale.y});
    flashLook_ = &look;
    flash_ = 1;
    look.FlashUpdate(material, 0, flash_);
}

void BaseBrick::ShowInvalidHit(const HitContext& hit, const DialBrickConfig& looks, bool isHeard) {
    if (HitFlash() > 0.2f) return;
    StartFlash(looks.invalidHitFlash.Value());
    if (isHeard) SoundManager::Play(looks.invalidHitAudio.Value());
    looks.hitEffect.Value().Play(hit.hitPoint, hit.hitDirection);
}

void BaseBrick::EndFlash() {
    if (flashLook_ && mainSprite) mainSprite->SetSharedMaterial(rest_.material.Get());
    flashLook_ = nullptr;
    flash_ = 0;
}

void BaseBrick::StayHurt() {
    Wince();
    EndFlash();  // the hurt face stays, because only a flash refreshes the sprite
}

void BaseBrick::FadeFlash(float seconds) {
    if (!flashLook_) return;
    flashLook_->FlashUpdate(mainSprite->GetMaterial(), seconds, flash_);
    if (flash_ <= 0) EndFlash();
}

void BaseBrick::OnFrame() {
    if (!flashLook_) return;
    FadeFlash(engine::Time::Delta());
    RefreshPicture();
}

void BaseBrick::OnStep() {
    if (hpIsStale_) {
        if (stepsSinceShown_ >= 1) {
            ShowDamageNumber();
            stepsSinceShown_ = 0;
        }
        ShowHitPoints();
        hpIsStale_ = false;
        ++stepsSinceShown_;
    } else if (stepsSinceShown_ > 0) {
        ShowDamageNumber();
        stepsSinceShown_ = 0;
    }
}

void BaseBrick::ShowHitPoints() {
    if (HpTMP) HpTMP->SetText(initialHp_ > 0 ? SceneController::FixedHp(hp_) : "");  // no number for bricks that die at the first touch
    if (health) health->SetValue(initialHp_ > 0 ? hp_ / initialHp_ : 0);
}

void BaseBrick::ShowDamageNumber() {
    using Info = DamageNumberInfo;
    float sum = waitingDamage_.Sum();
    Info shown = std::exchange(waitingDamage_, {});
    bool hasNumbers = !HpTMP || HpTMP->GetObject().IsActiveSelf();
    if (sum <= 0 || !hasNumbers) return;

    const GlobalConfig& global = DataManager::global();
    if (shown.isCrit) global.criticalEffect.Play(Center(), engine::LooksRandom().InUnitCircle());
    const TemplateRef* looks = nullptr;
    switch (shown.ShownKind()) {
        case Info::Kill:
            global.killEffect.Play(Center());
            looks = &global.killNumber;
            break;
        case Info::Fire: looks = &global.damageNumber.GetValue(ElementType::Fire); break;
        case Info::Ice: looks = &global.damageNumber.GetValue(ElementType::Ice); break;
        case Info::Thunder: looks = &global.damageNumber.GetValue(ElementType::Thunder); break;
        case Info::Wind: looks = &global.damageNumber.GetValue(ElementType::Wind); break;
        case Info::Skill: looks = &global.skillNumber; break;
        case Info::Hard: looks = &global.HardNumber; break;
        case Info::Melt: looks = &global.MeltNumber; break;
        case Info::ThunderFire: looks = &global.ThunderFireNumber; break;
        case Info::ThunderIce: looks = &global.ThunderIceNumber; break;
        case Info::WindFire: looks = &global.WindFireNumber; break;
        case Info::WindIce: looks = &global.WindIceNumber; break;
        default: looks = shown.isCrit ? &global.criticalNumber : &global.damageNumber.defaultValue;
    }
    if (!looks || !*looks) return;
    bool shouts = shown.isCrit || GameManager::Instance()->accelerateMode;
    float size = 0.85f + 0.4f * engine::Clamp01(sum / 7) + (shown.isCrit ? 0.4f : 0);
    if (number_ && number_->about == InstanceId()) number_->End();  // ends the brick's previous number: two at the same place can't be read
    number_ = &engine::FloatingNumber::Spawn(**looks, SceneController::FixedHp(sum) + (shouts ? "!" : ""), Center() + Vector2(0, 0.25f), size,
                                             static_cast<int>(std::min(sum, 1e6f) * 100) + 10);
    number_->about = InstanceId();
    number_->ignoresSlowMotion = isDestroyed;  // else the number of the last hit would cover a boss until its death animation ends
}

}  // namespace Vantorel
