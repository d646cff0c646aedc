// Random decisions whether an effect, such as a buff, is triggered. `RandomRule` contains the settings: a probability, and limits for how often the
// effect is triggered. `RandomExecutor` makes the decisions by such a rule, and counts them.
#pragma once

#include <memory>

#include "core/Utils.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct RandomRule {
    bool roundRefresh = false;  ///< whether all limits start again in each round; only works for rules of buffs
    int firstNTrigger = 0;  ///< number of attempts at the beginning that always succeed
    float triggerProbability = 1;
    bool limitInterval = false;  ///< whether `minInterval` and `maxInterval` apply; then the first attempt always succeeds
    int minInterval = 0;         ///< minimum number of failed attempts between two successful ones
    int maxInterval = 10;        ///< number of failed attempts in a row after which the next one always succeeds
    bool limitUseTime = true;    ///< whether `maxUseTime` applies
    int maxUseTime = 1;          ///< maximum number of successful attempts, not counting those that always succeed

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
    /// Sets the rule, and starts all counts again. `generator` contains the chance, which grows with each failure. Pass the same one to several
    /// executors if they should share the chance; null creates a new one.
    RandomExecutor& Init(const RandomRule& newRule, std::shared_ptr<PRDRandom> generator = nullptr);
    RandomExecutor& Reset(std::shared_ptr<PRDRandom> generator = nullptr);
    void ResetWithoutPRD();

    bool CanUse() const { return !rule.limitUseTime || remainUseTime > 0 || remainFirstN > 0; }
    void SuccessNext() { successNext = true; }
    void FailNext() { failNext = true; }
    /// Makes one attempt to trigger the effect. Returns whether it succeeds.
    bool TryTrigger();

    RandomRule rule;

private:
    bool Draw();

    int remainUseTime = 0, remainFirstN = 0, failCnt = 0;
    bool successNext = false, failNext = false;
    std::shared_ptr<PRDRandom> prd;
};

}  // namespace Vantorel
