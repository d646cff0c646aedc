// Reads and writes JSON: as a tree of values (`Json`), or directly into records that list their `FIELDS` (`ReadJsonText`, `WriteJsonText`).
//
// Broken input throws `DataError`, which names source, field path and what was expected. This header only declares the type `Json`; where you
// access its members, include <nlohmann/json.hpp>, too.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"

namespace engine {

/// A JSON value. Its objects keep the order of their members, also when an existing key is set again.
using Json = nlohmann::ordered_json;

/// An error in data, with a message such as "levels/MainLine_1_1.json: rounds[3].kind: expected a BrickType, found \"Slim\"".
class DataError : public std::runtime_error {
public:
    DataError(std::string_view source, std::string_view path, std::string_view problem);
};

/// Whether a JSON text may contain comments.
enum class Comments { Refused, Allowed };

/// Parses a JSON text. Throws `DataError` if it isn't valid or nested deeper than 200 levels. Allow comments in content files only.
[[nodiscard]] Json ParseJson(std::string_view text, std::string_view source, Comments comments = Comments::Refused);
/// Returns the JSON as text, in one line without spaces if `indent` is -1. Use this instead of the library's `dump`, which writes some numbers with
/// needless decimals.
[[nodiscard]] std::string JsonText(const Json& json, int indent = -1);

/// Reads fields that refer to an object, component or asset. In JSON such a field holds the target's path.
class ReferenceTranslator {
public:
    virtual ~ReferenceTranslator() = default;
    /// Makes the reference at the address `field` point to the target that `json` names. The address is valid only during the call. Throws
    /// `DataError` if there is no such target. `path` is the place in the JSON, for error messages.
    virtual void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) = 0;
};

/// How JSON is read into fields. A field that the JSON lacks keeps its value, or is an error if `everyKeyIsNeeded` is set. A list, set or map is
/// replaced as a whole, not merged.
struct ReadRules {
    bool unknownKeysAreErrors = false;
    bool everyKeyIsNeeded = false;
    bool snakeKeys = false;    ///< reads the field `NameKey` from the key "name_key"
    bool namedValuesOnly = false;  ///< refuses numbers that have no name in the enumeration, unless its values are flags
    ReferenceTranslator* references = nullptr;  ///< reads fields that refer to objects or assets; without it they can only be null

    /// For saved records: ignores unknown keys, and accepts enumeration numbers that this version doesn't know.
    static const ReadRules REPLACE;
    /// For downloaded levels and the saved battle, which a newer version may have written: ignores unknown keys, but refuses unknown enumeration
    /// values.
    static const ReadRules FETCHED;
    static const ReadRules STRICT;  ///< for content files: unknown keys and unknown enumeration values are errors
    static const ReadRules TABLE;  ///< for configuration tables: keys are in snake case, every key is needed, and unknown keys are errors
};

/// How fields are written to JSON.
struct WriteRules {
    bool enumerationNames = false;  ///< writes the names of enumeration values; false writes their numbers, as in tables and saves
    bool snakeKeys = false;  ///< writes the field `NameKey` with the key "name_key", as `ReadRules::TABLE` reads it
};

void ReadField(const FieldType& type, void* field, const Json& json, const ReadRules& rules, std::string_view source, const std::string& path);
Json WriteField(const FieldType& type, const void* field, const WriteRules& rules = {});
/// Reads the members of a JSON object into a record's fields. `path` is the record's place in the source, such as "rounds[3]", for error messages.
void ReadFields(const FieldTable& table, void* record, const Json& json, const ReadRules& rules, std::string_view source,
                const std::string& path = "");

void ReadFieldText(const FieldType& type, void* field, std::string_view text, const ReadRules& rules, std::string_view source);
[[nodiscard]] std::string WriteFieldText(const FieldType& type, const void* field, const WriteRules& rules);

/// Reads JSON into a value of any type that a field may have, such as a record, a list of records or a map.
template <class T>
void ReadJson(const Json& json, T& value, const ReadRules& rules, std::string_view source) {
    ReadField(FieldTypeOf<T>(), &value, json, rules, source, "");
}
/// Parses a JSON text and reads it into `value`. Throws `DataError` if the text isn't JSON or doesn't fit; `value` may then be partly changed.
template <class T>
void ReadJsonText(std::string_view text, T& value, const ReadRules& rules, std::string_view source) {
    ReadFieldText(FieldTypeOf<T>(), &value, text, rules, source);
}
template <class T>
[[nodiscard]] std::string WriteJsonText(const T& value, const WriteRules& rules = {}) {
    return WriteFieldText(FieldTypeOf<T>(), &value, rules);
}

}  // namespace engine
