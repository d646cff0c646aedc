#include "engine/system/Preferences.h"

#include <map>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

constexpr const char* FILE_NAME = "preferences.json";
constexpr double LONGEST_DELAY = 4.5;  // seconds; less than the promised 5, because a frame may be slow

std::map<std::string, Json, std::less<>> values;
std::optional<double> changedAt;  // the first change that was not written yet

void Write(std::string_view key, Json value) {
    auto found = values.find(key);
    if (found != values.end() && found->second == value) return;
    values.insert_or_assign(std::string(key), std::move(value));
    if (!changedAt) changedAt = Time::Real();
}

const Json* Find(std::string_view key) {
    auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

}  // namespace

bool Preferences::HasKey(std::string_view key) { return values.find(key) != values.end(); }

int Preferences::GetInt(std::string_view key, int missing) {
    const Json* value = Find(key);
    return value && value->is_number_integer() ? value->get<int>() : missing;
}
float Preferences::GetFloat(std::string_view key, float missing) {
    const Json* value = Find(key);
    return value && value->is_number() ? value->get<float>() : missing;
}
std::string Preferences::GetText(std::string_view key, std::string missing) {
    const Json* value = Find(key);
    return value && value->is_string() ? value->get<std::string>() : missing;
}

void Preferences::Set(std::string_view key, int value) { Write(key, value); }
void Preferences::Set(std::string_view key, float value) { Write(key, value); }
void Preferences::Set(std::string_view key, std::string value) { Write(key, std::move(value)); }
void Preferences::Remove(std::string_view key) {
    auto found = values.find(key);
    if (found == values.end()) return;
    values.erase(found);
    if (!changedAt) changedAt = Time::Real();
}

void Preferences::Load() {
    values.clear();
    changedAt.reset();
    auto text = ReadFile(FileRoot::Data, FILE_NAME);
    if (!text) return;
    try {
        Json read = ParseJson(*text, FILE_NAME);
        if (!read.is_object()) throw DataError(FILE_NAME, "", "expected an object");
        for (const auto& [key, value] : read.items()) values.emplace(key, value);
    } catch (const DataError& problem) {
        LogError("{}; the file was set aside as {}.bad", problem.what(), FILE_NAME);
        static_cast<void>(MoveFile(FILE_NAME, std::string(FILE_NAME) + ".bad"));
    }
}

void Preferences::Save() {
    if (!changedAt) return;
    Json json = Json::object();
    for (const auto& [key, value] : values) json[key] = value;
    if (WriteSafely(FILE_NAME, JsonText(json, 1))) changedAt.reset();
    else changedAt = Time::Real();  // `SaveWhenDue` tries again later
}

void Preferences::SaveWhenDue() {
    if (changedAt && Time::Real() - *changedAt >= LONGEST_DELAY) Save();
}

}  // namespace engine
