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
/// Returns the JSON as text. With `indent` -1 it is one line without spaces. Use this instead of the library's `dump`, which sometimes writes more
/// decimals than are needed to read back the same number.
[[nodiscard]] std::string JsonText(const Json& json, int indent = -1);

/// Reads and writes fields that refer to an object, component or asset. In JSON such a field holds the target's path.
class ReferenceTranslator {
public:
    virtual ~ReferenceTranslator() = default;
    /// Sets `field` to the target that `json` names. Don't keep the address of `field`: the field may move after the call. Throws `DataError` if
    /// there is no such target.
    virtual void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) = 0;
    virtual Json Write(const ReferenceType& type, const void* field) = 0;
};

/// How JSON is read into fields. A field without a key in the JSON keeps its value, unless `everyKeyIsNeeded` is set. A list, set or map is replaced
/// as a whole, not merged.
struct ReadRules {
    bool unknownKeysAreErrors = false;
    bool everyKeyIsNeeded = false;
    bool snakeKeys = false;    ///< reads the field `NameKey` from the key "name_key"
    bool namedValuesOnly = false;  ///< refuses numbers that have no name in the enumeration, unless its values are flags
    bool looseValues = false;  ///< converts between numbers, booleans and texts; a field keeps its value if the JSON's doesn't fit
    ReferenceTranslator* references = nullptr;  ///< reads fields that refer to objects or assets; without it they can only be null

    /// For saved records. Sets none of the rules: a save stays readable even if it has keys or enumeration numbers that this version doesn't know.
    static const ReadRules REPLACE;
    /// For downloaded levels and the saved battle, perhaps of a newer version: unknown enumeration values are errors, unknown keys aren't.
    static const ReadRules FETCHED;
    static const ReadRules STRICT;  ///< for content files: unknown keys and unknown enumeration values are errors
    static const ReadRules TABLE;  ///< for configuration tables: keys are in snake case, every key is needed, and unknown keys are errors
    static const ReadRules LOOSE;  ///< for data of other programs: converts values, and skips wrong ones
};

/// How fields are written to JSON.
struct WriteRules {
    bool enumerationNames = false;  ///< writes the names of enumeration values; false writes their numbers, as in tables and saves
    ReferenceTranslator* references = nullptr;  ///< writes fields that refer to objects or assets; without it they must be null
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
/// Parses a JSON text and reads it into `value`. Throws `DataError` if the text isn't JSON or doesn't fit the type. In the second case `value` may be
/// partly read.
template <class T>
void ReadJsonText(std::string_view text, T& value, const ReadRules& rules, std::string_view source) {
    ReadFieldText(FieldTypeOf<T>(), &value, text, rules, source);
}
template <class T>
[[nodiscard]] std::string WriteJsonText(const T& value, const WriteRules& rules = {}) {
    return WriteFieldText(FieldTypeOf<T>(), &value, rules);
}

}  // namespace engine
