#include "archive/tables/Chips.h"

#include <algorithm>

#include "archive/tables/Tables.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Log.h"

namespace cfg::Buff {

using Vantorel::BuffData, Vantorel::FormatInfo, Vantorel::GlobalGroup;

namespace {

/// Which modifier of battles a base ability raises, and how its number is written.
struct AbilityRule {
    BaseAbility ability;
    float GlobalGroup::* modifier;
    FormatInfo::Type format;
};
constexpr AbilityRule ABILITY_RULES[] = {
    {BaseAbility::Atk, &GlobalGroup::atk, FormatInfo::Type::ConstWithFix},
    {BaseAbility::Hp, &GlobalGroup::hp, FormatInfo::Type::Const},
    {BaseAbility::Rate, &GlobalGroup::critRate, FormatInfo::Type::Percent},
    {BaseAbility::Crit, &GlobalGroup::critDamage, FormatInfo::Type::Percent},
    {BaseAbility::Energy, &GlobalGroup::energyRate, FormatInfo::Type::Percent},
    {BaseAbility::InitBall, nullptr, FormatInfo::Type::Const},  // raises `initBall`, which is an integer
    {BaseAbility::SkillDamage, &GlobalGroup::damageOnSkill, FormatInfo::Type::Percent},
};

const AbilityRule* RuleOf(BaseAbility ability) {
    auto rule = std::ranges::find(ABILITY_RULES, ability, &AbilityRule::ability);
    return rule == std::end(ABILITY_RULES) ? nullptr : rule;
}

void AddOnce(std::vector<FinalDesc>& lines, FinalDesc line) {
    if (std::ranges::find(lines, line) == lines.end()) lines.push_back(std::move(line));
}

}  // namespace

void BuffLevelGroup::AddToDict(Vantorel::BuffDict& dict) const {
    for (const auto& [id, level] : Data)
        if (id != 0) dict.AddBuffOrUpgradeTo({id, level, 1});
}

void BuffLevelGroup::Merge(const BuffLevelGroup& other) {
    for (const auto& [id, level] : other.Data) Data.Set(id, std::max(Data.Get(id, level), level));
}

void BaseAbilityGroup::AddToGlobalGroup(GlobalGroup& group) const {
    for (const auto& [ability, amount] : Data) {
        const AbilityRule* rule = RuleOf(ability);
        if (!rule) continue;
        if (rule->modifier) group.*rule->modifier += amount;
        else group.initBall += engine::RoundToInt(amount);
    }
}

void BaseAbilityGroup::Merge(const BaseAbilityGroup& other) {
    for (const auto& [ability, amount] : other.Data) Data[ability] += amount;
}

FormatInfo BaseAbilityGroup::NumberFormat(Vantorel::BaseAbility ability, float amount) {
    const AbilityRule* rule = RuleOf(ability);
    return rule ? FormatInfo{amount, rule->format} : FormatInfo{};
}

void AbilityGroup::AddAbility(Vantorel::BuffDict& dict, GlobalGroup& group) const {
    BuffAbility.AddToDict(dict);
    BaseAbility.AddToGlobalGroup(group);
}

void AbilityGroup::Merge(const AbilityGroup& other) {
    BuffAbility.Merge(other.BuffAbility);
    BaseAbility.Merge(other.BaseAbility);
}

std::vector<FinalDesc> AbilityGroup::GetNewDescription(const AbilityGroup* old, std::string_view color) const {
    std::vector<FinalDesc> lines;
    for (const auto& [ability, amount] : BaseAbility.Data) {
        if (ability == Vantorel::BaseAbility::None || (old && old->BaseAbility.Data.Contains(ability))) continue;
        if (const Vantorel::ItemConfig* shown = Vantorel::DataManager::resource().GetConfig(ability))
            AddOnce(lines, {shown->Icon, shown->Name(), shown->Description() + " +" + BaseAbilityGroup::NumberFormat(ability, amount).ToRich(color),
                            shown->rarity});
    }
    for (const auto& [id, level] : BuffAbility.Data) {
        if (id == 0 || (old && old->BuffAbility.Data.Contains(id))) continue;
        BuffData buff{id, level, 1};
        Vantorel::IconText text = buff.description();
        if (const Vantorel::BuffEntity* entity = buff.entity()) AddOnce(lines, {text.Icon(), text.Name(), text.GetRichDetail(color), entity->rarity});
    }
    return lines;
}

std::vector<FinalDesc> AbilityGroup::GetUpgradeDescription(const AbilityGroup* old, std::string_view oldColor, std::string_view newColor) const {
    std::vector<FinalDesc> lines;
    if (!old) return lines;
    for (const auto& [ability, amount] : BaseAbility.Data) {
        const float* before = old->BaseAbility.Data.Find(ability);
        if (ability == Vantorel::BaseAbility::None || !before) continue;
        if (const Vantorel::ItemConfig* shown = Vantorel::DataManager::resource().GetConfig(ability))
            AddOnce(lines, {shown->Icon, shown->Name(),
                            shown->Description() + " +" + BaseAbilityGroup::NumberFormat(ability, *before).ToRich(oldColor) + "->" +
                                BaseAbilityGroup::NumberFormat(ability, amount).ToRich(newColor),
                            shown->rarity});
    }
    for (const auto& [id, level] : BuffAbility.Data) {
        const int* before = old->BuffAbility.Data.Find(id);
        if (id == 0 || !before) continue;
        BuffData buff{id, level, 1};
        Vantorel::IconText text = buff.description();
        if (const Vantorel::BuffEntity* entity = buff.entity())
            AddOnce(lines, {text.Icon(), text.Name(), entity->GetCurToNextDetail(*before, oldColor, newColor), entity->rarity});
    }
    return lines;
}

const ChipAbility& Chip::GetAbility(int level) const {
    if (level < 0 || level >= maxLevel()) engine::LogError("Chip level Error");
    static const ChipAbility NONE;
    return Ability.empty() ? NONE : Ability[static_cast<size_t>(std::clamp(level, 0, maxLevel() - 1))];
}

int CircuitBoardTb::MaxLevel() const {
    int highest = 0;
    for (const CircuitNode& node : DataList()) highest = std::max(highest, node.Id / 100);
    return highest;
}

}  // namespace cfg::Buff
