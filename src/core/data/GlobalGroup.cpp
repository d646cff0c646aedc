#include "core/data/GlobalGroup.h"

#include <algorithm>
#include <stdexcept>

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
                if (field.type != &engine::FieldTypeOf<RandomRule>()) throw std::logic_error("expected a number or a RandomRule: " + field.name);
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

namespace {

/// The reaction of two elements, and the modifier that enables it.
struct Reaction {
    DamageType made;
    ElementType one, other;
    int GlobalGroup::* owned;
};
constexpr Reaction REACTIONS[] = {
    {DamageType::Melt, ElementType::Fire, ElementType::Ice, &GlobalGroup::fireOnIce},
    {DamageType::WindOnFire, ElementType::Wind, ElementType::Fire, &GlobalGroup::windOnFire},
    {DamageType::WindOnIce, ElementType::Wind, ElementType::Ice, &GlobalGroup::windOnIce},
    {DamageType::ThunderOnFire, ElementType::Thunder, ElementType::Fire, &GlobalGroup::thunderOnFire},
    {DamageType::ThunderOnIce, ElementType::Thunder, ElementType::Ice, &GlobalGroup::thunderOnIce},
};

}  // namespace

bool GlobalGroup::CheckReflect(DamageType reaction) const {
    return std::ranges::any_of(REACTIONS, [&](const Reaction& known) { return known.made == reaction && this->*known.owned > 0; });
}

bool GlobalGroup::CheckReflect(ElementType one, ElementType other) const {
    return std::ranges::any_of(REACTIONS, [&](const Reaction& known) {
        bool isTheirs = (known.one == one && known.other == other) || (known.one == other && known.other == one);
        return isTheirs && this->*known.owned > 0;
    });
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
