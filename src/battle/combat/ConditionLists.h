// Conditions on a context of any type. `ConditionAnd` is true if all conditions in its list are true, `ConditionOr` if at least one is.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/Enum.h"

namespace Vantorel {

enum class ConditionType : int32_t { None = 0, Global = 1, Hit = 2 };
ENUM_NAMES(ConditionType, None, Global, Hit)

template <class T>
struct BaseCondition {
    virtual ~BaseCondition() = default;
    virtual ConditionType type() const { return ConditionType::None; }
    virtual bool isTrue(const T& context) const = 0;
};

template <class T>
struct ConditionAnd : BaseCondition<T> {
    std::vector<std::shared_ptr<BaseCondition<T>>> conditions;
    bool isTrue(const T& context) const override {
        return std::ranges::all_of(conditions, [&](const auto& condition) { return condition->isTrue(context); });
    }
};

template <class T>
struct ConditionOr : BaseCondition<T> {
    std::vector<std::shared_ptr<BaseCondition<T>>> conditions;
    bool isTrue(const T& context) const override {
        return std::ranges::any_of(conditions, [&](const auto& condition) { return condition->isTrue(context); });
    }
};

}  // namespace Vantorel
