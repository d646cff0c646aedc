// When an effect fires: guaranteed first times, a growing chance, limits of uses and of distance between two triggers.
#pragma once

#include <memory>

#include "core/Utils.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct RandomRule {
    bool roundRefresh = false;      ///< executors begin anew at every round's end
    int firstNTrigger = 0;          ///< the first attempts fire without a roll
    float triggerProbability = 1;
    bool limitInterval = false;
    int minInterval = 0;            ///< at least so many failed attempts between two triggers
    int maxInterval = 10;           ///< after so many the next attempt fires
    bool limitUseTime = true;
    int maxUseTime = 1;             ///< rolled triggers between two resets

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
    /// Keeps a copy of the rule. Executors may share a generator.
    RandomExecutor& Init(const RandomRule& newRule, std::shared_ptr<PRDRandom> generator = nullptr);
    RandomExecutor& Reset(std::shared_ptr<PRDRandom> generator = nullptr);
    void ResetWithoutPRD();

    bool CanUse() const { return !rule.limitUseTime || remainUseTime > 0 || remainFirstN > 0; }
    void SuccessNext() { successNext = true; }
    void FailNext() { failNext = true; }
    /// One attempt; true when the effect fires.
    bool TryTrigger();

    RandomRule rule;

private:
    bool Draw();

    int remainUseTime = 0, remainFirstN = 0, failCnt = 0;
    bool successNext = false, failNext = false;
    std::shared_ptr<PRDRandom> prd;
};

}  // namespace Vantorel
