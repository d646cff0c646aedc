#include "core/data/TriggerRule.h"

#include "engine/base/Math.h"

namespace Vantorel {

namespace {
constexpr int LONG_AGO = 999999;  // value of `failCnt` after a reset: `minInterval` doesn't delay the first trigger, and `maxInterval` forces it
}

void RandomRule::AddTimes(const RandomRule& other, int sign) {
    firstNTrigger += sign * other.firstNTrigger;
    triggerProbability = engine::AddDecimals(triggerProbability, static_cast<float>(sign) * other.triggerProbability);
    if (limitInterval && other.limitInterval) {
        minInterval += sign * other.minInterval;
        maxInterval += sign * other.maxInterval;
    }
    if (limitUseTime && other.limitUseTime) maxUseTime += sign * other.maxUseTime;
}

void RandomRule::Mul(float factor) {
    firstNTrigger = static_cast<int>(static_cast<float>(firstNTrigger) * factor);
    triggerProbability *= factor;
}

RandomRule& RandomRule::Clear() {
    triggerProbability = 0;
    limitInterval = limitUseTime = false;
    return *this;
}

RandomExecutor& RandomExecutor::Init(const RandomRule& newRule, std::shared_ptr<PRDRandom> generator) {
    rule = newRule;
    return Reset(std::move(generator));
}

RandomExecutor& RandomExecutor::Reset(std::shared_ptr<PRDRandom> generator) {
    ResetWithoutPRD();
    prd = generator ? std::move(generator) : std::make_shared<PRDRandom>();
    prd->Init(rule.triggerProbability);
    return *this;
}

void RandomExecutor::ResetWithoutPRD() {
    remainUseTime = rule.maxUseTime;
    remainFirstN = rule.firstNTrigger;
    successNext = failNext = false;
    failCnt = LONG_AGO;
}

/// Returns whether this attempt triggers, not considering the limits of the interval.
bool RandomExecutor::Draw() {
    if (successNext) return true;
    if (failNext) return false;
    if (remainFirstN > 0) {
        --remainFirstN;
        return true;
    }
    if (rule.limitUseTime && remainUseTime <= 0) return false;
    if (!prd->PRDRoll()) return false;
    if (rule.limitUseTime) --remainUseTime;
    return true;
}

bool RandomExecutor::TryTrigger() {
    if (Draw()) {
        if (rule.limitInterval && failCnt < rule.minInterval) {
            ++remainFirstN;  // too early: a later attempt triggers instead, for certain
            ++failCnt;
            return false;
        }
        failCnt = 0;
        return true;
    }
    if (rule.limitInterval && failCnt >= rule.maxInterval) {
        failCnt = 0;
        return true;
    }
    ++failCnt;
    return false;
}

}  // namespace Vantorel
