// JSON texts, and records to and from them through their field lists.
//
// Broken input throws `DataError`, which names source, field path and what was expected. Include Json.cpp's library
// header <nlohmann/json.hpp> only where members are looked at by hand.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"

namespace engine {

/// Objects keep the order of their members; setting an existing key keeps its place.
using Json = nlohmann::ordered_json;

/// Broken data: "levels/MainLine_1_1.json: rounds[3].kind: expected a BrickType, found \"Slim\"".
class DataError : public std::runtime_error {
public:
    DataError(std::string_view source, std::string_view path, std::string_view problem);
};

enum class Comments { Refused, Allowed };

/// Nesting is limited to 200 levels. Comments are for content files only.
[[nodiscard]] Json ParseJson(std::string_view text, std::string_view source, Comments comments = Comments::Refused);
/// Numbers in the shortest form that reads back equal. `indent` -1: one line without spaces.
/// Write texts with this, not with the library's `dump`, which now and then gives more digits than a number needs.
[[nodiscard]] std::string JsonText(const Json& json, int indent = -1);

/// Turns the JSON form of a reference field (a path or a relative path) into its target and back.
class ReferenceTranslator {
public:
    virtual ~ReferenceTranslator() = default;
    /// Writes the field at once, for it may move afterwards; throws `DataError` when there is no such target.
    virtual void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) = 0;
    virtual Json Write(const ReferenceType& type, const void* field) = 0;
};

/// Absent members keep their value; collections are replaced, never added to.
struct ReadRules {
    bool unknownKeysAreErrors = false;
    bool everyKeyIsNeeded = false;
    bool snakeKeys = false;    ///< `NameKey` is "name_key": "_" before each capital that follows a small letter
    bool namedValuesOnly = false;  ///< a number for an enumeration must be one of its values; flags excepted
    bool looseValues = false;  ///< numbers, booleans and decimal texts stand for each other; a wrong value keeps the default
    ReferenceTranslator* references = nullptr;

    static const ReadRules REPLACE;  ///< saved records: nothing beyond the above, for no number may cost a player the save
    static const ReadRules FETCHED;  ///< level plans and layouts, which may be newer than the game: values it can use only
    static const ReadRules STRICT;   ///< content
    static const ReadRules TABLE;    ///< configuration tables: strict, every key is needed, in snake case
    static const ReadRules LOOSE;    ///< server replies
};

struct WriteRules {
    bool enumerationNames = false;  ///< else numbers, as in tables and saves
    ReferenceTranslator* references = nullptr;
};

void ReadField(const FieldType& type, void* field, const Json& json, const ReadRules& rules, std::string_view source, const std::string& path);
Json WriteField(const FieldType& type, const void* field, const WriteRules& rules = {});
/// Reads the members of an object into a record's fields. `path` names the record in errors.
void ReadFields(const FieldTable& table, void* record, const Json& json, const ReadRules& rules, std::string_view source,
                const std::string& path = "");

void ReadFieldText(const FieldType& type, void* field, std::string_view text, const ReadRules& rules, std::string_view source);
[[nodiscard]] std::string WriteFieldText(const FieldType& type, const void* field, const WriteRules& rules);

/// Any type that may be a field: a record, a list of records, a map.
template <class T>
void ReadJson(const Json& json, T& value, const ReadRules& rules, std::string_view source) {
    ReadField(FieldTypeOf<T>(), &value, json, rules, source, "");
}
/// Both at once. The whole text is parsed before any field is written.
template <class T>
void ReadJsonText(std::string_view text, T& value, const ReadRules& rules, std::string_view source) {
    ReadFieldText(FieldTypeOf<T>(), &value, text, rules, source);
}
template <class T>
[[nodiscard]] std::string WriteJsonText(const T& value, const WriteRules& rules = {}) {
    return WriteFieldText(FieldTypeOf<T>(), &value, rules);
}

}  // namespace engine
