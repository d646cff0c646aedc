#include "engine/base/Json.h"

#include <fmt/core.h>

#include <cmath>
#include <nlohmann/json.hpp>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

constexpr int DEEPEST_NESTING = 200;
constexpr const char* TYPE_KEY = "kind";  // class name of a polymorphic record
constexpr const char* ID_KEY = "$id";      // the number of a shared record, where it is written in full
constexpr const char* REF_KEY = "$ref";    // the same number, where the record occurs again

std::string ErrorText(std::string_view source, std::string_view path, std::string_view problem) {
    std::string text(source);
    for (std::string_view part : {path, problem}) {
        if (!part.empty() && !text.empty()) text += ": ";
        text += part;
    }
    return text;
}

void AppendText(const Json& json, int indent, int depth, std::string& text) {
    if (json.is_number_float() && std::isfinite(json.get<double>())) {
        text += ToText(json.get<double>());
        return;
    }
    if (!json.is_structured() || json.empty()) {
        text += json.dump(-1, ' ', false, Json::error_handler_t::replace);
        return;
    }
    auto newLine = [&](int depthThere) {
        if (indent >= 0) text.append(1, '\n').append(static_cast<size_t>(indent * depthThere), ' ');
    };
    char separator = json.is_object() ? '{' : '[';
    for (const auto& [key, value] : json.items()) {
        text += std::exchange(separator, ',');
        newLine(depth + 1);
        if (json.is_object()) text += JsonText(key) + (indent >= 0 ? ": " : ":");
        AppendText(value, indent, depth + 1, text);
    }
    newLine(depth);
    text += json.is_object() ? '}' : ']';
}

/// Returns the JSON text of a value for an error message, cut to 60 characters.
std::string Shown(const Json& json) {
    std::string text = JsonText(json);
    return text.size() <= 60 ? text : text.substr(0, 57) + "...";
}

/// Returns the names of an enumeration for an error message.
std::string KnownNames(const EnumInfo& values) {
    std::string names;
    for (const EnumEntry& entry : values.Entries()) names += (names.empty() ? "" : ", ") + entry.name;
    return "; known are: " + names;
}

std::string SnakeCase(std::string_view name) {
    std::string key;
    for (size_t i = 0; i < name.size(); ++i) {
        bool isCapital = name[i] >= 'A' && name[i] <= 'Z';
        if (isCapital && i > 0 && name[i - 1] >= 'a' && name[i - 1] <= 'z') key += '_';
        key += isCapital ? static_cast<char>(name[i] - 'A' + 'a') : name[i];
    }
    return key;
}

std::string KeyOf(const Field& field, bool isSnake) { return isSnake && field.key.empty() ? SnakeCase(field.name) : field.JsonKey(); }

/// The path from the document's root to a value. Each part points to its parent. The text is only put together for an error.
struct Place {
    const Place* parent = nullptr;
    std::string_view key;
    size_t index = 0;

    std::string Text() const {
        std::string above = parent ? parent->Text() : std::string();
        if (key.empty()) return parent ? above + '[' + std::to_string(index) + ']' : above;
        return above.empty() ? std::string(key) : above + '.' + std::string(key);
    }
};

class Reader {
public:
    Reader(const ReadRules& rules, std::string_view source) : rules_(rules), source_(source) {}

    void Read(const FieldType& type, void* at, const Json& json, const Place& place) {
        switch (type.kind) {
            case FieldKind::Boolean: return ReadBoolean(at, json, place);
            case FieldKind::Integer: return ReadInteger(static_cast<const IntegerType&>(type), at, json, place);
            case FieldKind::Real: return ReadReal(static_cast<const RealType&>(type), at, json, place);
            case FieldKind::Text: return ReadText(at, json, place);
            case FieldKind::Enumeration: return ReadEnumeration(static_cast<const EnumerationType&>(type), at, json, place);
            case FieldKind::Record: return ReadRecord(static_cast<const RecordType&>(type), at, json, place);
            case FieldKind::Sequence: return ReadSequence(static_cast<const SequenceType&>(type), at, json, place);
            case FieldKind::Map: return ReadMap(static_cast<const MapType&>(type), at, json, place);
            case FieldKind::Polymorphic: return ReadPolymorphic(static_cast<const PolymorphicType&>(type), at, json, place);
            case FieldKind::Reference: return ReadReference(static_cast<const ReferenceType&>(type), at, json, place);
        }
    }

    void ReadTable(const FieldTable& table, void* record, const Json& json, const Place& place) {
        if (!json.is_object()) return Wrong(place, "an object", json);
        size_t known = 0;
        for (const Field& field : table.Fields()) {
            const std::string key = KeyOf(field);
            auto member = json.find(key);
            if (member == json.end()) {
                if (rules_.everyKeyIsNeeded) throw DataError(source_, place.Text(), fmt::format("the key \"{}\" is missing", key));
                continue;
            }
            ++known;
            Read(*field.type, field.In(record), *member, Place{&place, key});
        }
        if (rules_.unknownKeysAreErrors && known < json.size()) ReportUnknown(table, json, place);
    }

private:
    std::string KeyOf(const Field& field) const { return engine::KeyOf(field, rules_.snakeKeys); }

    /// Reports a wrong value by throwing `DataError`.
    [[noreturn]] void Wrong(const Place& place, std::string_view expected, const Json& found, std::string_view help = "") const {
        throw DataError(source_, place.Text(), fmt::format("expected {}, found {}{}", expected, Shown(found), help));
    }

    void ReportUnknown(const FieldTable& table, const Json& json, const Place& place) const {
        for (const auto& [key, value] : json.items()) {
            bool isKnown = false;
            for (const Field& field : table.Fields()) isKnown |= key == KeyOf(field);
            if (isKnown) continue;
            std::string names;
            for (const Field& field : table.Fields()) names += (names.empty() ? "" : ", ") + KeyOf(field);
            throw DataError(source_, place.Text(), fmt::format("unknown key \"{}\"; known are: {}", key, names));
        }
    }

    void ReadBoolean(void* at, const Json& json, const Place& place) const {
        if (!json.is_boolean()) Wrong(place, "true or false", json);
        BooleanType::Value(at) = json.get<bool>();
    }

    void ReadInteger(const IntegerType& type, void* at, const Json& json, const Place& place) const {
        bool isWhole = json.is_number_integer() || (json.is_number_float() && json.get<double>() == std::trunc(json.get<double>()));
        bool fits = false;
        if (json.is_number_unsigned() && json.get<uint64_t>() > static_cast<uint64_t>(INT64_MAX)) fits = false;
        else if (json.is_number_integer()) fits = type.Set(at, json.get<int64_t>());
        else if (isWhole && std::abs(json.get<double>()) < 9e18) fits = type.Set(at, static_cast<int64_t>(json.get<double>()));
        if (!fits) Wrong(place, isWhole ? "a whole number in the range of this field" : "a whole number", json);
    }

    void ReadReal(const RealType& type, void* at, const Json& json, const Place& place) const {
        if (!json.is_number()) Wrong(place, "a number", json);
        type.Set(at, json.get<double>());
    }

    void ReadText(void* at, const Json& json, const Place& place) const {
        if (!json.is_string()) Wrong(place, "a text", json);
        TextType::Value(at) = json.get<std::string>();
    }

    void ReadEnumeration(const EnumerationType& type, void* at, const Json& json, const Place& place) const {
        auto valueOf = [&type](const Json& one) -> std::optional<int64_t> {
            if (one.is_number_integer()) return one.get<int64_t>();
            return one.is_string() ? type.names.Parse(one.get_ref<const std::string&>()) : std::nullopt;
        };
        std::optional<int64_t> value = valueOf(json);
        if (json.is_array()) {  // several flags
            value = 0;
            for (const Json& flag : json) {
                std::optional<int64_t> one = valueOf(flag);
                value = value && one ? std::optional(*value | *one) : std::nullopt;
            }
        }
        bool isKnown = value && (!rules_.namedValuesOnly || type.areFlags || type.names.NameOf(*value));
        if (isKnown) type.Set(at, *value);
        else Wrong(place, "a " + type.names.TypeName(), json, KnownNames(type.names));
    }

    void ReadRecord(const RecordType& type, void* at, const Json& json, const Place& place) {
        if (json.is_string() && type.HasTextForm()) {
            if (!type.FromText(at, json.get_ref<const std::string&>()))
                Wrong(place, "a text of the right form, such as \"#FFAA00\" for a colour", json);
            return;
        }
        const std::vector<Field>& fields = type.Table().Fields();
        if (type.IsWrapper() && !HasAnyKey(type.Table(), json)) return Read(*fields[0].type, fields[0].In(at), json, place);
        if (json.is_array() && type.IsWrittenAsList()) {
            if (json.size() > fields.size()) return Wrong(place, fmt::format("a list of at most {} values", fields.size()), json);
            for (size_t i = 0; i < json.size(); ++i) Read(*fields[i].type, fields[i].In(at), json[i], Place{&place, fields[i].name});
        } else if (!json.is_object() && type.IsWrittenAsList()) {
            return Wrong(place, fmt::format("a list of {} values", fields.size()), json);
        } else {
            ReadTable(type.Table(), at, json, place);
        }
        FinishRecord(type, at, place);
    }

    void FinishRecord(const RecordType& type, void* at, const Place& place) const {
        try {
            type.AfterReading(at);
        } catch (const std::invalid_argument& problem) {
            throw DataError(source_, place.Text(), problem.what());
        }
    }

    static bool HasAnyKey(const FieldTable& table, const Json& json) {
        if (!json.is_object()) return false;
        for (const Field& field : table.Fields())
            if (json.contains(field.JsonKey())) return true;
        return false;
    }

    void ReadSequence(const SequenceType& type, void* at, const Json& json, const Place& place) {
        if (!json.is_array()) return Wrong(place, "a list", json);
        if (size_t count = type.FixedCount()) {
            if (json.size() != count) return Wrong(place, fmt::format("a list of {} values", count), json);
            for (size_t i = 0; i < count; ++i) Read(type.Element(), type.At(at, i), json[i], Place{&place, {}, i});
            return;
        }
        type.Clear(at);
        for (size_t i = 0; i < json.size(); ++i) {
            Place here{&place, {}, i};
            bool added = type.Append(at, [&](void* element) {
                Read(type.Element(), element, json[i], here);
                return true;
            });
            if (!added && rules_.unknownKeysAreErrors) Wrong(here, "each value only once", json[i]);
        }
    }

    void ReadMap(const MapType& type, void* at, const Json& json, const Place& place) {
        if (!json.is_object() && !json.is_array()) return Wrong(place, "a map", json);
        type.Clear(at);
        size_t index = 0;
        for (const auto& item : json.items()) {
            Place here{&place, json.is_object() ? std::string_view(item.key()) : std::string_view(), index++};
            const Json& pair = item.value();
            if (json.is_array() && !(pair.is_array() && pair.size() == 2)) return Wrong(here, "a pair [key, value]", pair);
            bool added = type.Insert(at, [&](void* key, void* value) {
                Read(type.Key(), key, json.is_object() ? KeyJson(type.Key(), item.key()) : pair[0], here);
                Read(type.Value(), value, json.is_object() ? pair : pair[1], here);
                return true;
            });
            if (!added) Wrong(here, "each key only once", json.is_object() ? Json(item.key()) : pair[0]);
        }
    }

    /// Turns the name of a JSON member into the key of a map: a number, if the map's keys are integers.
    static Json KeyJson(const FieldType& type, const std::string& key) {
        if (type.kind == FieldKind::Integer)
            if (auto number = ParseInteger(key)) return *number;
        return key;
    }

    void ReadPolymorphic(const PolymorphicType& type, void* at, const Json& json, const Place& place) {
        std::shared_ptr<PolymorphicRecord> record;
        if (json.is_object() && json.contains(REF_KEY)) {
            auto shared = shared_.find(json[REF_KEY].dump());
            if (shared == shared_.end()) return Wrong(place, fmt::format("the \"{}\" of a record further up", ID_KEY), json);
            record = shared->second;
        } else if (!json.is_null()) {
            if (!json.is_object() || !json.contains(TYPE_KEY) || !json[TYPE_KEY].is_string())
                return Wrong(place, fmt::format("an object whose \"{}\" names its class", TYPE_KEY), json);
            const RecordClass* kind = FindRecordClass(json[TYPE_KEY].get_ref<const std::string&>());
            if (!kind) return Wrong(place, "a known class name", json[TYPE_KEY]);
            record = kind->create();
            if (json.contains(ID_KEY)) shared_[json[ID_KEY].dump()] = record;
            Json members = json;
            members.erase(TYPE_KEY);
            members.erase(ID_KEY);
            ReadTable(kind->type().Table(), kind->address(record.get()), members, place);
            FinishRecord(kind->type(), kind->address(record.get()), place);
        }
        if (!type.Set(at, std::move(record))) Wrong(place, "a record of a class that fits here", json);
    }

    void ReadReference(const ReferenceType& type, void* at, const Json& json, const Place& place) const {
        if (rules_.references) rules_.references->Read(type, at, json, place.Text());
        else if (!json.is_null() || !type.Set(at, nullptr)) Wrong(place, "no reference in this file", json);
    }

    const ReadRules& rules_;
    std::string_view source_;
    std::unordered_map<std::string, std::shared_ptr<PolymorphicRecord>> shared_;
};

class Writer {
public:
    explicit Writer(const WriteRules& rules) : rules_(rules) {}

    /// Writes a value with all that it contains. A record that occurs in it more than once gets an id, so that it is shared again after
    /// reading. Which ones these are is known after writing once; then the value is written again. (The count of its `std::shared_ptr` doesn't
    /// tell, because other code may hold the record, too.)
    Json WriteDocument(const FieldType& type, const void* at) {
        Json json = Write(type, at);
        if (shared_.empty()) return json;
        ids_.clear();
        return Write(type, at);
    }

private:
    Json Write(const FieldType& type, const void* at) {
        switch (type.kind) {
            case FieldKind::Boolean: return BooleanType::Value(at);
            case FieldKind::Integer: return static_cast<const IntegerType&>(type).Get(at);
            case FieldKind::Real: return WriteReal(static_cast<const RealType&>(type), at);
            case FieldKind::Text: return TextType::Value(at);
            case FieldKind::Enumeration: return WriteEnumeration(static_cast<const EnumerationType&>(type), at);
            case FieldKind::Record: return WriteRecord(static_cast<const RecordType&>(type), at);
            case FieldKind::Sequence: return WriteSequence(static_cast<const SequenceType&>(type), at);
            case FieldKind::Map: return WriteMap(static_cast<const MapType&>(type), at);
            case FieldKind::Polymorphic: return WritePolymorphic(static_cast<const PolymorphicType&>(type), at);
            case FieldKind::Reference: return WriteReference(static_cast<const ReferenceType&>(type), at);
        }
        return {};
    }

    static Json WriteReal(const RealType& type, const void* at) {
        double value = type.Get(at);
        if (!std::isfinite(value)) {
            LogWarning("the number {} was saved as 0, because JSON has no form for it", value);
            return 0;
        }
        if (value == std::trunc(value) && std::abs(value) < 1e15) return static_cast<int64_t>(value);
        // Of all doubles that read back as the same float, the one with the shortest text.
        return type.isSingle ? ParseReal(ToText(static_cast<float>(value))).value_or(value) : value;
    }

    static Json WriteReference(const ReferenceType& type, const void* at) {
        if (Handled* target = type.Get(at)) throw DataError("", "", fmt::format("a reference to {} cannot be saved here", target->LogName()));
        return nullptr;
    }

    Json WriteEnumeration(const EnumerationType& type, const void* at) const {
        int64_t value = type.Get(at);
        const std::string* name = rules_.enumerationNames ? type.names.NameOf(value) : nullptr;
        return name ? Json(*name) : Json(value);
    }

    /// Returns an empty object with room for this many members. Without that room, the object would copy all its members each time it grows.
    static Json ObjectFor(size_t members) {
        Json json = Json::object();
        json.get_ref<Json::object_t&>().reserve(members);
        return json;
    }

    Json WriteTable(const FieldTable& table, const void* record) {
        Json json = ObjectFor(table.Fields().size());
        for (const Field& field : table.Fields()) {
            Json value = Write(*field.type, field.In(record));
            if (!field.omitted.empty() && JsonText(value) == field.omitted) continue;
            json[KeyOf(field, rules_.snakeKeys)] = std::move(value);
        }
        return json;
    }

    Json WriteRecord(const RecordType& type, const void* at) {
        type.BeforeWriting(const_cast<void*>(at));
        if (!type.IsWrittenAsList()) return WriteTable(type.Table(), at);
        Json json = Json::array();
        for (const Field& field : type.Table().Fields()) json.push_back(Write(*field.type, field.In(at)));
        return json;
    }

    Json WriteSequence(const SequenceType& type, const void* at) {
        Json json = Json::array();
        for (size_t i = 0; i < type.Count(at); ++i) json.push_back(Write(type.Element(), type.At(at, i)));
        return json;
    }

    Json WriteMap(const MapType& type, const void* at) {
        bool hasTextKeys = type.Key().kind == FieldKind::Text;
        Json json = hasTextKeys ? ObjectFor(type.Count(at)) : Json::array();
        type.ForEach(at, [&](const void* key, const void* value) {
            Json written = Write(type.Value(), value);
            if (hasTextKeys) json[TextType::Value(key)] = std::move(written);
            else json.push_back(Json::array({Write(type.Key(), key), std::move(written)}));
        });
        return json;
    }

    Json WritePolymorphic(const PolymorphicType& type, const void* at) {
        std::shared_ptr<PolymorphicRecord> record = type.GetShared(at);
        if (!record) return nullptr;
        auto [known, isNew] = ids_.try_emplace(record.get(), ids_.size() + 1);
        if (!isNew) {
            shared_.insert(record.get());
            return Json{{REF_KEY, known->second}};
        }
        const RecordClass& kind = RecordClassOf(*record);
        Json json{{TYPE_KEY, kind.name}};
        if (shared_.contains(record.get())) json[ID_KEY] = known->second;
        void* fields = kind.address(record.get());
        kind.type().BeforeWriting(fields);
        json.update(WriteTable(kind.type().Table(), fields));
        return json;
    }

    const WriteRules& rules_;
    std::unordered_map<const PolymorphicRecord*, size_t> ids_;
    std::unordered_set<const PolymorphicRecord*> shared_;
};

}  // namespace

DataError::DataError(std::string_view source, std::string_view path, std::string_view problem)
    : std::runtime_error(ErrorText(source, path, problem)) {}

const ReadRules ReadRules::REPLACE{};
const ReadRules ReadRules::FETCHED{.namedValuesOnly = true};
const ReadRules ReadRules::STRICT{.unknownKeysAreErrors = true, .namedValuesOnly = true};
const ReadRules ReadRules::TABLE{.unknownKeysAreErrors = true, .everyKeyIsNeeded = true, .snakeKeys = true};

Json ParseJson(std::string_view text, std::string_view source, Comments comments) {
    auto checkNesting = [&](int depth, Json::parse_event_t event, Json&) {
        bool opens = event == Json::parse_event_t::object_start || event == Json::parse_event_t::array_start;
        if (opens && depth >= DEEPEST_NESTING) throw DataError(source, "", fmt::format("nested deeper than {} levels", DEEPEST_NESTING));
        return true;
    };
    try {
        return Json::parse(text.begin(), text.end(), checkNesting, true, comments == Comments::Allowed);
    } catch (const Json::exception& problem) {
        std::string_view words = problem.what();
        if (size_t end = words.find("] "); end != std::string_view::npos) words.remove_prefix(end + 2);
        bool mayLackComma = words.ends_with("expected '}'") || words.ends_with("expected ']'");
        throw DataError(source, "", std::string(words) + (mayLackComma ? " or a comma" : ""));
    }
}

std::string JsonText(const Json& json, int indent) {
    std::string text;
    AppendText(json, indent, 0, text);
    return text;
}

void ReadField(const FieldType& type, void* field, const Json& json, const ReadRules& rules, std::string_view source, const std::string& path) {
    Reader(rules, source).Read(type, field, json, Place{nullptr, path});
}

void ReadFields(const FieldTable& table, void* record, const Json& json, const ReadRules& rules, std::string_view source, const std::string& path) {
    Reader(rules, source).ReadTable(table, record, json, Place{nullptr, path});
}

Json WriteField(const FieldType& type, const void* field, const WriteRules& rules) { return Writer(rules).WriteDocument(type, field); }

void ReadFieldText(const FieldType& type, void* field, std::string_view text, const ReadRules& rules, std::string_view source) {
    ReadField(type, field, ParseJson(text, source), rules, source, "");
}

std::string WriteFieldText(const FieldType& type, const void* field, const WriteRules& rules) { return JsonText(WriteField(type, field, rules)); }

}  // namespace engine
