#include "archive/tables/TableTypes.h"

#include "engine/base/Text.h"

namespace cfg {

namespace {

std::string ValueText(const engine::FieldType& type, const void* at) {
    switch (type.kind) {
        case engine::FieldKind::Boolean: return engine::BooleanType::Value(at) ? "True" : "False";
        case engine::FieldKind::Integer: return std::to_string(static_cast<const engine::IntegerType&>(type).Get(at));
        case engine::FieldKind::Real: return engine::ToText(static_cast<float>(static_cast<const engine::RealType&>(type).Get(at)));
        case engine::FieldKind::Text: return engine::TextType::Value(at);
        case engine::FieldKind::Enumeration: {
            const auto& enumeration = static_cast<const engine::EnumerationType&>(type);
            const std::string* name = enumeration.names.NameOf(enumeration.Get(at));
            return name ? *name : std::to_string(enumeration.Get(at));
        }
        case engine::FieldKind::Record: return TextForm(static_cast<const engine::RecordType&>(type).Table(), at);
        default: return engine::WriteFieldText(type, at, {.enumerationNames = true});
    }
}

}  // namespace

std::string TextForm(const engine::FieldTable& fields, const void* record) {
    std::string text = "{ ";
    for (const engine::Field& field : fields.Fields()) text += field.name + ":" + ValueText(*field.type, field.In(record)) + ",";
    return text + "}";
}

}  // namespace cfg
