// Decides at each attempt whether an effect is triggered. A `RandomRule` has the settings: a probability, triggers that are certain, and
// limits for their number and frequency. A `RandomExecutor` applies a rule and keeps the state.
#pragma once

#include <memory>

#include "core/Utils.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct RandomRule {
    bool roundRefresh = false;  ///< the counts of attempts and triggers start again after each round
    int firstNTrigger = 0;  ///< number of attempts at the beginning that trigger for certain
    float triggerProbability = 1;
    bool limitInterval = false;  ///< whether `minInterval` and `maxInterval` apply
    int minInterval = 0;         ///< fewest failed attempts between two triggers
    int maxInterval = 10;        ///< number of failed attempts after which the next one triggers for certain
    bool limitUseTime = true;    ///< whether `maxUseTime` applies
    int maxUseTime = 1;          ///< most triggers between two resets, not counting those that are certain

    void Add(const RandomRule& other) { AddTimes(other, 1); }
    void Minus(const RandomRule& other) { AddTimes(other, -1); }
    void Mul(float factor);
    RandomRule& Clear();
    bool operator==(const RandomRule&) const = default;

    FIELDS(roundRefresh, firstNTrigger, triggerProbability, limitInterval, minInterval, maxInterval, limitUseTime, maxUseTime)

private:
    void AddTimes(const RandomRule& other, int sign);
};

class RandomExecutor {
public:
    /// Copies the rule and resets the state. `generator`: holds the chance that grows with each failure; executors with the same generator share that
    /// chance.
    RandomExecutor& Init(const RandomRule& newRule, std::shared_ptr<PRDRandom> generator = nullptr);
    RandomExecutor& Reset(std::shared_ptr<PRDRandom> generator = nullptr);
    void ResetWithoutPRD();

    bool CanUse() const { return !rule.limitUseTime || remainUseTime > 0 || remainFirstN > 0; }
    void SuccessNext() { successNext = true; }
    void FailNext() { failNext = true; }
    /// Makes one attempt. Returns whether the effect is triggered.
    bool TryTrigger();

    RandomRule rule;

private:
    bool Draw();

    int remainUseTime = 0, remainFirstN = 0, failCnt = 0;
    bool successNext = false, failNext = false;
    std::shared_ptr<PRDRandom> prd;
};

}  // namespace Vantorel
