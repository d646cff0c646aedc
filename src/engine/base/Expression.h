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

/// The value of a variable; nothing when there is none of this name.
using VariableLookup = std::function<std::optional<double>(const std::string& name)>;

[[nodiscard]] ExpressionResult Evaluate(std::string_view text, const VariableLookup& variables);
/// A number, boolean or enumeration among a record's fields, by its dotted name.
std::optional<double> NumberOf(const FieldTable& table, void* record, std::string_view name);
/// Variables are the numeric fields of a record.
[[nodiscard]] ExpressionResult Evaluate(std::string_view text, const FieldTable& table, void* record);

}  // namespace engine
