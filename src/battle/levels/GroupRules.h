// How endless and bonus runs get harder. They have no authored rounds. Instead their bricks come in groups, numbered from 1: a new group begins when
// the field is empty. Each kind of run has its own rule.
#pragma once

#include <algorithm>
#include <cmath>

#include "battle/levels/SubLevelConfig.h"

namespace Vantorel::SubLevel {

class GroupLevelRuleInterface {
public:
    virtual ~GroupLevelRuleInterface() = default;
    /// The groups have the numbers from 1 to `TotalGroup()` - 1. In an endless run, the player wins by killing the boss of the last group. A bonus
    /// run can go on after the last group, with harder ones.
    virtual int TotalGroup() const = 0;
    /// Returns a factor of the hit points of a group's bricks. The other factor is the strength of the character (`CharacterManager::GetDynamicHp`).
    virtual float HpMul(int group) const = 0;
    /// Returns how difficult the generated arrangement of this group's bricks is (`GenArgs::difficultyMultiplier`).
    virtual float Difficulty(int group) const = 0;
    virtual bool NeedShowBoss(int /*group*/) const { return false; }
    virtual bool NeedShowDoubleBoss(int /*group*/) const { return false; }
    virtual bool NeedChangeMap(int /*group*/) const { return false; }
};

class EndlessRule final : public GroupLevelRuleInterface {
public:
    explicit EndlessRule(const SubLevelConfig& config) : config_(config) {}
    int TotalGroup() const override { return 20; }
    float HpMul(int group) const override {
        return config_.EndlessAdd + config_.EndlessMul * std::pow(static_cast<float>(group), config_.EndlessPow);
    }
    float Difficulty(int group) const override {
        float lap = group < TotalGroup() ? 0 : 2, withinLap = 0.1f * static_cast<float>(group % 5 + 1);
        return 2 + lap + withinLap;
    }
    bool NeedShowBoss(int group) const override { return group % 5 == 4; }
    bool NeedShowDoubleBoss(int group) const override { return group % 10 == 9; }
    bool NeedChangeMap(int group) const override { return group % 5 == 0; }

private:
    const SubLevelConfig& config_;
};

class BonusRule final : public GroupLevelRuleInterface {
public:
    explicit BonusRule(const SubLevelConfig& config) : config_(config) {}
    int TotalGroup() const override { return 5; }
    float HpMul(int group) const override { return config_.BounsAdd + config_.BounsMul * std::pow(static_cast<float>(group), config_.BounsPow); }
    float Difficulty(int group) const override { return group < TotalGroup() ? 2 : 4; }

private:
    const SubLevelConfig& config_;
};

}  // namespace Vantorel::SubLevel
