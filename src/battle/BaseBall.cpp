#include "battle/BaseBall.h"

#include <algorithm>

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/SkillManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/bricks/RewardBricks.h"
#include "battle/combat/DamageCalculator.h"
#include "battle/combat/ElementManager.h"
#include "battle/levels/Level4.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/GeometryUtil.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"
#include "engine/render/LineRenderer.h"

namespace Vantorel {

REGISTER_COMPONENT(BaseBall)

using engine::Contact, engine::Layer, engine::Vector2;

namespace {
/// Seconds that a ball takes to fly back to the character.
constexpr float FLY_TIME = 0.3f;

BaseBrick* BrickOf(const Contact& contact) {
    auto* brick = contact.otherObject.GetInParents<BaseBrick>();
    return brick && !brick->isDestroyed ? brick : nullptr;
}
bool IsOn(const Contact& contact, Layer layer) { return contact.otherObject.LayerNumber() == static_cast<int>(layer); }
bool IgnoresHard(const Contact& contact) { return contact.otherObject.Tag() == "Gamepad"; }
}  // namespace

// --- Abilities ---

void BallAbilityComponent::OnBallHitBrick(HitContext& hit) {
    bool isFree = freeUse || std::exchange(freeUseOnce, false);
    if (isFree || (executor && executor->TryTrigger())) TriggerAbility(hit);
}

void BallElementComponent::TriggerAbility(HitContext& hit) {
    auto react = [&hit](ElementType element, int level) {
        ElementManager::Instance()->ElementReaction(hit.brick.Get(), element, hit.hitPoint, hit.hitDirection, hit, level, true);
    };
    if (elementType == ElementType::Wind && hit.ball)
        if (ElementType carried = hit.ball->elementForEffect; carried != ElementType::None && carried != ElementType::Wind) react(carried, 1);
    react(elementType, DataManager::buffRT->GetLevel(elementType));
}

void BallSkillComponent::TriggerAbility(HitContext& hit) {
    Vector2 position = hit.hitPoint;
    if (skillType == SkillType::LaserSkill) {
        DataManager::ballTable().laser.playEffect.GetValue(hit.elementType).Play(hit.brick->Center());
        position = hit.gridPoint;
    }
    SkillManager::PlaySkill(skillType, hit.elementType, position, &hit, DataManager::buffRT->GetLevel(skillType), true);
}

// --- A flight ---

void BaseBall::OnCreated() { body_ = GetObject().Get<engine::Body>(); }

const BallConfig& BaseBall::config() const { return isStar_ ? DataManager::ballTable().drill : DataManager::ballTable().ball; }

void BaseBall::Init(bool star, ElementType element, std::shared_ptr<RandomExecutor> executor) {
    for (auto* collider : GetObject().GetAll<engine::Collider>()) collider->SetEnabled(true);
    GetObject().SetLayer(star ? Layer::Drill : Layer::Ball);
    ++flight_;
    isStar_ = star;
    isSmallSplit = isClone = beCloned = false;
    Shooting = {};
    collisionCount_ = 0;
    facing_ = {};
    AddElement(element, std::move(executor));
    RefreshLaunchVelocity();
    for (auto* trail : GetObject().GetAllInChildren<engine::TrailRenderer>()) trail->Clear();
}

void BaseBall::DoBeforeDestroy() {
    ++flight_;
    element_.reset();
    skills_.clear();
    elementForEffect = ElementType::None;
    effect_.UnBind();
}

void BaseBall::AddElement(ElementType element, std::shared_ptr<RandomExecutor> executor) {
    element_.emplace(element, std::move(executor));
    elementForEffect = element;
}

void BaseBall::AddSkill(SkillType skill, std::shared_ptr<PRDRandom> random) {
    const RandomRule* rule = DataManager::buffRT->GetRule(skill);
    if (!rule) return;
    auto executor = std::make_shared<RandomExecutor>();
    executor->Init(*rule, std::move(random));
    skills_.emplace_back(skill, std::move(executor));
}

void BaseBall::RefreshLaunchVelocity() {
    const GameManager& game = *GameManager::Instance();
    launchVelocity_ = config().ballVelocity.GetValue(elementType()) * (game.accelerateMode ? game.accelerateConfig.accelerateZoom : 1);
}

void BaseBall::SetVelocity(Vector2 velocity) {
    body_->SetVelocity(velocity);
    Face(velocity);
}

void BaseBall::Face(Vector2 direction) {
    if (direction == facing_) return;  // saves work: hundreds of balls fly straight on in most steps
    facing_ = direction;
    GetTransform().SetUp(direction);
}

void BaseBall::Check() {
    constexpr float LOST = 20;
    RefreshLaunchVelocity();
    Vector2 velocity = body_->Velocity(), position = Position();
    const bool isJammed = velocity.Length() < launchVelocity_ / 10;
    if (velocity == Vector2()) velocity = GeometryUtil::RandomVelocity(launchVelocity_, {}, 180);
    else if (velocity.Length() < launchVelocity_) velocity = velocity.Normalized() * launchVelocity_;
    if (!(velocity == body_->Velocity())) body_->SetVelocity(velocity);
    Face(velocity);
    if (position.Length() > LOST) return EventCenter::EventTrigger(DESTROY_BALL, this, FLY_TIME);
    if (isStar_) return;
    auto* field = BrickManager::Instance();
    engine::Vector2Int cell = BrickManager::GetCoordinateByPosition(position);
    BaseBrick* big = isJammed && BrickManager::IsInBoard(cell.x, cell.y) ? field->WhoStandsOn(cell.x, cell.y) : nullptr;
    // A big brick moved aside and jammed the ball between itself and the wall.
    if (big && !big->isProp()) field->ShrinkBrick(big->currRow(), big->currCol());
    BaseBrick* brick = field->HasSolidBrick(cell.x, cell.y) ? field->GetBrickByCoordinate(cell.x, cell.y) : nullptr;
    if (brick && brick->Covers(position)) field->ShrinkBrick(cell.x, cell.y);  // the ball got stuck inside the brick
}

// --- Contacts ---

void BaseBall::OnSolidContact(const Contact& contact) {
    Face(body_->Velocity());
    if (IsOn(contact, Layer::Wall)) {
        const GlobalConfig& global = DataManager::global();
        const std::string& tag = contact.otherObject.Tag();
        int chapter = LevelManager::Instance()->CurrentLevel();
        if (tag == "Pipe") SoundManager::Play(global.hitPipe);
        else if (tag == "Valve") SoundManager::Play(global.hitValve);
        else if (!global.hitLevelWall.empty()) SoundManager::Play(global.hitLevelWall[static_cast<size_t>(chapter - 1) % global.hitLevelWall.size()]);
        Shooting.hitWallRecent = 2;
        ++Shooting.hitWall;
        ++collisionCount_;
    } else if (IsOn(contact, Layer::Brick)) {
        ++collisionCount_;
        Vector2 middle;
        for (Vector2 point : contact.points) middle += point / static_cast<float>(contact.points.size());
        if (BaseBrick* brick = BrickOf(contact)) OnHitBrick(*brick, middle, IgnoresHard(contact));
    }
    CheckDisturbance();
}

void BaseBall::OnTriggerContact(const Contact& contact) {
    if (IsOn(contact, Layer::Ground)) {
        EventCenter::EventTrigger(BALL_FALL, Position().x);
        return EventCenter::EventTrigger(DESTROY_BALL, this, FLY_TIME);
    }
    BaseBrick* brick = BrickOf(contact);
    if (IsOn(contact, Layer::VirtualBrick) && brick) {
        EffectPair effect = brick->Config().hitEffect.Value();
        Vector2 place = brick->Center();
        if (auto* gate = dynamic_cast<AddAbilityBrick*>(brick)) gate->TriggerByBall(*this);
        else EventCenter::EventTrigger(DESTROY_BRICK, brick);
        effect.Play(place);
    } else if (IsOn(contact, Layer::Interactable)) {
        ++collisionCount_;
    } else if (IsOn(contact, Layer::BrickTrigger) && isStar_ && brick) {
        OnHitBrick(*brick, contact.other.ClosestPoint(Position()), IgnoresHard(contact));
    }
    CheckDisturbance();
}

/// Ends endless rebounds: after too many collisions each further one turns the ball by a small angle, until its direction is far enough from all
/// those that `GlobalConfig::disturbance` lists.
void BaseBall::CheckDisturbance() {
    const DisturbanceMaker& rule = DataManager::global().disturbance;
    if (collisionCount_ <= rule.TH_CollisionCount * (isStar_ ? 2 : 1)) return;
    float nearest = 90, threshold = 45, sum = 0;
    for (const DisturbancePair& direction : rule.attributes) {
        float angle = GeometryUtil::AngleBetweenVectors(body_->Velocity(), direction.direction.XY());
        if (std::abs(angle) < std::abs(nearest)) nearest = angle, threshold = direction.TH_Angle;
        sum += angle;
    }
    float turn = engine::GameRandom().Range(rule.angleMin, rule.angleMax) * (sum < 0 ? -1.0f : 1.0f);
    SetVelocity(GeometryUtil::RotateDirection(body_->Velocity(), turn));
    // Portals send the ball on with this velocity: so loops through two portals end, too.
    preVelocity_ = GeometryUtil::RotateDirection(preVelocity_, turn);
    if (std::abs(nearest) > threshold) collisionCount_ = 0;
}

// --- A hit ---

HitContext BaseBall::MakeHit(BaseBrick& brick, Vector2 hitPoint, bool ignoreHard) const {
    ElementType element = elementType();
    bool isSplit = isSmallSplit || std::ranges::any_of(skills_, [](const auto& skill) { return skill.skillType == SkillType::SplitSkill; });
    HitContext hit;
    hit.isStar = isStar_;
    hit.elementType = element;
    hit.ball = const_cast<BaseBall*>(this);
    hit.brick = &brick;
    hit.hitPoint = hitPoint;
    hit.hitDirection = preVelocity_.Normalized();
    hit.gridPoint = BrickManager::GetGridByPosition(brick.Center(), hitPoint);
    hit.damageType = ignoreHard ? DamageType::RealDamage : isStar_ ? DamageType::StarHit : DamageType::BallHit;
    hit.damageType = hit.damageType | RogueUtil::GetDamageType(isStar_ ? ElementManager::RandomElement() : element);
    if (isSplit) hit.damageType = hit.damageType | DamageType::Split;
    return hit;
}

void BaseBall::OnHitBrick(BaseBrick& brick, Vector2 hitPoint, bool ignoreHard) {
    HitContext hit = MakeHit(brick, hitPoint, ignoreHard);
    Shooting.portals = 0;
    Shooting.hitWallRecent = std::max(0, Shooting.hitWallRecent - 1);
    config().ballHitEffectPair.GetValue(hit.elementType).Play(hitPoint, hit.hitDirection);
    if (LevelManager::Instance()->GetLevel<Level4>()) return BrickManager::Instance()->BonusLevelHit(hit);
    GameManager::Instance()->TryPlayComboEffect(hitPoint);
    if (!brick.uninjurable) UseAbilities(hit);
    DamageCalculator::DoHitDamage(hit);
    UpdateEffect();
}

void BaseBall::UseAbilities(HitContext& hit) {
    // A skill may trigger a buff that gives the ball another skill: that one acts from the next hit on.
    for (size_t i = 0, count = skills_.size(); i < count; ++i) skills_[i].OnBallHitBrick(hit);
    if (!hit.brick || hit.brick->immuneElement) return;
    const GlobalGroup& run = *DataManager::buffRT;
    if (isStar_) {
        ElementType element = ElementManager::RandomElement();
        ElementManager::Instance()->ElementReaction(hit.brick.Get(), element, hit.hitPoint, hit.hitDirection, hit, run.GetLevel(element), true);
        return;
    }
    if (!element_) return;
    ElementType debuff = hit.brick->DebuffElement();
    if (debuff != ElementType::None && elementType() == ElementType::Wind && run.CheckReflect(debuff, ElementType::Wind)) elementForEffect = debuff;
    if (!skills_.empty()) element_->freeUseOnce = true;  // with a skill the element always acts
    element_->OnBallHitBrick(hit);
}

// --- The visible effect ---

void BaseBall::UpdateEffect() {
    if (elementType() == ElementType::None) elementForEffect = ElementType::None;
    const BallTable& table = DataManager::ballTable();
    if (isSmallSplit)
        if (const auto& effect = table.split.playEffect.GetValue(elementForEffect).Effect) return TryBindEffect(effect.Get(), 0.7f);
    for (const BallSkillComponent& skill : skills_)
        if (skill.canUse())
            if (const auto& effect = table.GetSkillConfig(skill.skillType)->selfEffect.GetValue(elementForEffect))
                return TryBindEffect(effect.Get(), 1);
    TryBindEffect(config().ballEffect.GetValue(elementForEffect).Get(), 1);
}

void BaseBall::TryBindEffect(const engine::Template* source, float scale) {
    if (!source) return;
    if (effect_.Source() != source) {
        effect_.UnBind();
        effect_.Bind(source, looks ? *looks : GetObject(), scale);
    }
    effect_.SetScale(scale);
}

}  // namespace Vantorel
