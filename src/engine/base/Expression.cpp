#include "engine/base/Expression.h"

#include <muParser.h>

#include <cmath>
#include <deque>

namespace engine {

ExpressionResult Evaluate(std::string_view text, const VariableLookup& variables) {
    struct Context {
        const VariableLookup& variables;
        std::deque<double> values;  // the parser keeps their addresses
    } context{variables, {}};
    auto findVariable = [](const char* name, void* data) -> double* {
        auto& known = *static_cast<Context*>(data);
        auto value = known.variables(name);
        if (!value) throw mu::Parser::exception_type("unknown name \"" + std::string(name) + '"');
        known.values.push_back(*value);
        return &known.values.back();
    };
    try {
        mu::Parser parser;
        parser.DefineNameChars("0123456789_.[]abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ");
        parser.SetVarFactory(findVariable, &context);
        parser.SetExpr(std::string(text));
        double value = parser.Eval();
        if (!std::isfinite(value)) return {std::nullopt, "the result is not a number"};
        return {value, ""};
    } catch (const mu::Parser::exception_type& problem) {
        return {std::nullopt, problem.GetMsg()};
    }
}

std::optional<double> NumberOf(const FieldTable& table, void* record, std::string_view name) {
    FieldPlace place = FindField(table, record, name);
    if (!place.type) return std::nullopt;
    switch (place.type->kind) {
        case FieldKind::Boolean: return BooleanType::Value(place.at);
        case FieldKind::Integer: return static_cast<double>(static_cast<const IntegerType*>(place.type)->Get(place.at));
        case FieldKind::Real: return static_cast<const RealType*>(place.type)->Get(place.at);
        case FieldKind::Enumeration: return static_cast<double>(static_cast<const EnumerationType*>(place.type)->Get(place.at));
        default: return std::nullopt;
    }
}

ExpressionResult Evaluate(std::string_view text, const FieldTable& table, void* record) {
    return Evaluate(text, [&](const std::string& name) { return NumberOf(table, record, name); });
}

}  // namespace engine
