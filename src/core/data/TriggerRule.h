// Decides at random whether an effect, such as a buff, is triggered. `RandomRule` contains the settings: a probability, and limits for how often the
// effect is triggered. `RandomExecutor` decides by such a rule.
#pragma once

#include <memory>

#include "core/Utils.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// How often an effect, such as a buff, is triggered: its probability, and limits. Each call of `RandomExecutor::TryTrigger` is an attempt to trigger
/// it. `RandomExecutor::Reset` starts the limits again.
struct RandomRule {
    bool roundRefresh = false;  ///< whether all limits start again in each round; only works for the rule of a `ConditionalBuffInst`
    int firstNTrigger = 0;  ///< number of successes at the beginning that don't depend on chance; `minInterval` can delay them
    float triggerProbability = 1;
    bool limitInterval = false;  ///< whether `minInterval` and `maxInterval` apply; if so, the first attempt after each reset always succeeds
    int minInterval = 0;  ///< minimum number of failed attempts between two successful ones
    int maxInterval = 10;  ///< after this many failed attempts in a row the next one always succeeds; so does the first one after each reset
    bool limitUseTime = true;  ///< whether `maxUseTime` applies
    int maxUseTime = 1;  ///< maximum number of random triggers until the next reset; those forced by `firstNTrigger` or `maxInterval` don't count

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
    /// Sets the rule, and resets its limits. `generator`: makes the random decisions; null for a new one. Several executors with the same probability
    /// can share a generator: then each trigger by one makes triggers by the others less likely for a while.
    RandomExecutor& Init(const RandomRule& newRule, std::shared_ptr<PRDRandom> generator = nullptr);
    RandomExecutor& Reset(std::shared_ptr<PRDRandom> generator = nullptr);
    void ResetWithoutPRD();

    bool CanUse() const { return !rule.limitUseTime || remainUseTime > 0 || remainFirstN > 0; }
    void SuccessNext() { successNext = true; }
    void FailNext() { failNext = true; }
    /// Decides whether the effect is triggered now, and counts this attempt. The caller then plays the effect.
    bool TryTrigger();

    RandomRule rule;

private:
    bool Draw();

    int remainUseTime = 0, remainFirstN = 0, failCnt = 0;
    bool successNext = false, failNext = false;
    std::shared_ptr<PRDRandom> prd;
};

}  // namespace Vantorel
