// Plain arithmetic written as text: "2 + character.level * 0.5". For authoring and the developer's panel; no rule of the
// game depends on it.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace engine {

struct ExpressionResult {
    std::optional<double> value;
    std::string problem;  ///< why there is no value
};

/// Returns the value of a variable; std::nullopt if there is none of this name.
using VariableLookup = std::function<std::optional<double>(const std::string& name)>;

[[nodiscard]] ExpressionResult Evaluate(std::string_view text, const VariableLookup& variables);
/// Returns a field of a record as a number, by its path such as "character.level". std::nullopt if there is no such field, or if it isn't a number,
/// boolean or enumeration.
std::optional<double> NumberOf(const FieldTable& table, void* record, std::string_view name);
/// Takes the variables from the fields of a record; see `NumberOf`.
[[nodiscard]] ExpressionResult Evaluate(std::string_view text, const FieldTable& table, void* record);

}  // namespace engine
