#include "combat/GlobalGroup.h"

#include <utility>

namespace Vantorel {

void GlobalGroup::AddTimes(const GlobalGroup& other, int sign) {
    for (const engine::Field& field : engine::FieldsOf<GlobalGroup>().Fields()) {
        void* mine = field.In(this);
        const void* added = field.In(&other);
        switch (field.type->kind) {
            case engine::FieldKind::Integer: *static_cast<int*>(mine) += sign * *static_cast<const int*>(added); break;
            case engine::FieldKind::Real: {
                auto* value = static_cast<float*>(mine);
                *value = engine::AddDecimals(*value, static_cast<float>(sign) * *static_cast<const float*>(added));
                break;
            }
            default: {
                auto* rule = static_cast<RandomRule*>(mine);
                const auto& change = *static_cast<const RandomRule*>(added);
                sign > 0 ? rule->Add(change) : rule->Minus(change);
            }
        }
    }
}

void GlobalGroup::Add(const GlobalGroup& other) { AddTimes(other, 1); }
void GlobalGroup::Minus(const GlobalGroup& other) { AddTimes(other, -1); }

int GlobalGroup::GetLevel(SkillType skill) const {
    switch (skill) {
        case SkillType::BombSkill: return bombBig;
        case SkillType::LaserSkill: return laserCross;
        case SkillType::SplitSkill: return doubleSplit;
        default: return 0;
    }
}

int GlobalGroup::GetLevel(ElementType element) const {
    switch (element) {
        case ElementType::Fire: return fireStrong;
        case ElementType::Ice: return iceStrong;
        case ElementType::Wind: return windExplore;
        case ElementType::Thunder: return thunderBig;
        default: return 0;
    }
}

const RandomRule* GlobalGroup::GetRule(SkillType skill) const {
    switch (skill) {
        case SkillType::BombSkill: return &bombRule;
        case SkillType::LaserSkill: return &laserRule;
        case SkillType::SplitSkill: return &splitRule;
        default: return nullptr;
    }
}

const RandomRule* GlobalGroup::GetRule(ElementType element) const {
    switch (element) {
        case ElementType::Fire: return &fireBall;
        case ElementType::Ice: return &iceBall;
        case ElementType::Wind: return &windBall;
        case ElementType::Thunder: return &thunderBall;
        default: return nullptr;
    }
}

int GlobalGroup::GetSpreadCnt(ElementType element) const {
    return element == ElementType::Ice ? iceThunderSpread : element == ElementType::Fire ? fireThunderSpread : 0;
}

bool GlobalGroup::CheckReflect(DamageType reaction) const {
    switch (reaction) {
        case DamageType::ThunderOnIce: return thunderOnIce > 0;
        case DamageType::WindOnFire: return windOnFire > 0;
        case DamageType::WindOnIce: return windOnIce > 0;
        case DamageType::Melt: return fireOnIce > 0;
        case DamageType::ThunderOnFire: return thunderOnFire > 0;
        default: return false;
    }
}

bool GlobalGroup::CheckReflect(ElementType one, ElementType other) const {
    std::pair<ElementType, ElementType> pair = std::minmax(one, other);
    if (pair == std::pair(ElementType::Fire, ElementType::Ice)) return fireOnIce > 0;
    if (pair == std::pair(ElementType::Fire, ElementType::Wind)) return windOnFire > 0;
    if (pair == std::pair(ElementType::Ice, ElementType::Wind)) return windOnIce > 0;
    if (pair == std::pair(ElementType::Fire, ElementType::Thunder)) return thunderOnFire > 0;
    if (pair == std::pair(ElementType::Ice, ElementType::Thunder)) return thunderOnIce > 0;
    return false;
}

AddBallGroup AddBallGroup::Mul(float factor) const {
    AddBallGroup result = *this;
    result.cnt = static_cast<int>(static_cast<float>(cnt) * factor);
    result.mul *= factor;
    result.skillMul *= factor;
    result.elementMul *= factor;
    return result;
}

}  // namespace Vantorel
