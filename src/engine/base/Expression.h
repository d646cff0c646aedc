// Evaluates arithmetic that is written as text: "2 + character.level * 0.5". Only the developers' panel uses it; no rule of the game depends on it.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace engine {

struct ExpressionResult {
    std::optional<double> value;
    std::string problem;  ///< why the expression couldn't be evaluated; empty if `value` is set
};

/// A function that returns the value of a variable in an expression; std::nullopt if there is no variable of this name.
using VariableLookup = std::function<std::optional<double>(const std::string& name)>;

[[nodiscard]] ExpressionResult Evaluate(std::string_view text, const VariableLookup& variables);
/// Returns the value of a record's field as a number. `name` is the field's path, such as "character.level". std::nullopt if there is no such field,
/// or if it isn't a number, boolean or enumeration.
std::optional<double> NumberOf(const FieldTable& table, void* record, std::string_view name);
/// Evaluates an expression whose variables are the fields of a record, such as "character.level".
[[nodiscard]] ExpressionResult Evaluate(std::string_view text, const FieldTable& table, void* record);

}  // namespace engine
