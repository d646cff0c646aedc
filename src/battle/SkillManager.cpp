#include "battle/SkillManager.h"

#include "battle/BallManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BaseBrick.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/DamageCalculator.h"
#include "battle/combat/ElementManager.h"
#include "battle/combat/RogueManager.h"
#include "core/GeometryUtil.h"
#include "core/Utils.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "engine/base/Random.h"

namespace Vantorel {

REGISTER_COMPONENT(SkillDamageRange)

using engine::Vector2;

void SkillManager::Init() {
    useSkill_ = false;
    currentSkillType_ = SkillType::NoneSkill;
}

SkillType SkillManager::RandomSkill() {
    constexpr SkillType SKILLS[] = {SkillType::BombSkill, SkillType::LaserSkill, SkillType::SplitSkill};
    return SKILLS[engine::GameRandom().Range(0, 3)];
}

void SkillManager::PlaySkill(SkillType skill, ElementType element, Vector2 position, HitContext* hit, int level, bool first) {
    StatisticsManager::Instance()->TriggerSkill(hit, skill, first);
    const BallTable& table = DataManager::ballTable();
    if (skill == SkillType::BombSkill) {
        float size = static_cast<float>(level) * 0.7f + 0.3f;
        table.bomb.playEffect.GetValue(element).Play(position, {0, 1}, {size, size}, hit);
    } else if (skill == SkillType::LaserSkill) {
        // One beam upwards, or a cross at any angle.
        float angle = level > 1 ? engine::GameRandom().Range(0.0f, 180.0f) : 0;
        const EffectPair& beam = table.laser.laserEffect.GetValue(element);
        beam.Play(position, GeometryUtil::RotateDirection({0, 1}, angle), hit);
        if (level > 1) beam.Play(position, GeometryUtil::RotateDirection({1, 0}, angle), hit);
    } else if (skill == SkillType::SplitSkill) {
        table.split.splitPlay.GetValue(element).Play(position);
        BallManager::Instance()->GenerateBalls(position, DataManager::buffRT->splitCnt, SkillType::SplitSkill, element, true);
    }
}

void SkillDamageRange::OnEnabled() {
    auto* area = GetObject().Get<engine::Collider>();
    if (!area) return;
    area->SetEnabled(TriggerDelayTime <= 0);
    if (TriggerDelayTime > 0) After(TriggerDelayTime, [area] { area->SetEnabled(true); });
}

HitContext SkillDamageRange::HitOn(BaseBrick& brick, Vector2 point) const {
    HitContext hit;
    if (owner) {
        hit.ball = owner->ball;
        hit.hitCount = owner->hitCount;
    }
    hit.brick = &brick;
    hit.hitPoint = point;
    return hit;
}

void SkillDamageRange::OnTriggerContact(const engine::Contact& contact) {
    if (contact.otherObject.LayerNumber() != static_cast<int>(engine::Layer::Brick)) return;
    auto* brick = contact.otherObject.GetInParents<BaseBrick>();
    if (!brick || brick->isDestroyed) return;
    if (isLightning) return Strike(*brick);

    Vector2 place = GetTransform().Position().XY(), point = contact.other.ClosestPoint(place), direction = (point - place).Normalized();
    HitContext hit = HitOn(*brick, point);
    hit.damageType = contact.otherObject.Tag() == "Gamepad" ? DamageType::RealDamage : RogueUtil::GetDamageType(skillType, elementType);
    int life = brick->LifeNumber();
    AddElements(*brick, point, direction);
    if (brick->LifeNumber() != life) return;
    brick->PlayHitFlash(hit);
    DamageCalculator::DoSkillDamage(*brick, skillType, elementType, point, direction, hit);
}

/// Applies the elements that buffs add to the skill. Called before the skill's own damage, so that a brick that this damage kills still burns or
/// conducts.
void SkillDamageRange::AddElements(BaseBrick& brick, Vector2 point, Vector2 direction) {
    int life = brick.LifeNumber();
    for (const auto* buff : std::vector(Rogue::RogueManager::Instance()->currentSkillWithElement)) {
        if (buff->skill != skillType || !Utils::RandomTrue(buff->probability) || brick.LifeNumber() != life) continue;
        HitContext hit = HitOn(brick, point);
        hit.damageType = RogueUtil::GetDamageType(buff->skill, buff->element);
        ElementManager::Instance()->ElementReaction(&brick, buff->element, point, direction, hit, 1, true);
    }
}

void SkillDamageRange::Strike(BaseBrick& brick) {
    const GlobalGroup& run = *DataManager::buffRT;
    const ThunderConfig& thunder = DataManager::elementTable().thunder;
    HitContext hit = HitOn(brick, GetTransform().Position().XY());
    bool reacts = run.CheckReflect(ElementType::Thunder, brick.DebuffElement());
    hit.damageType = RogueUtil::GetThunderType(reacts ? brick.DebuffElement() : ElementType::None);
    brick.PlayHitFlash(hit);
    float marks = run.thunderMul * static_cast<float>(brick.thunderCnt);
    DamageCalculator::DoElementDamage(brick, thunder.elementDamage.Value() * (reacts ? thunder.reflectMul : 1) * marks, hit);
}

}  // namespace Vantorel
