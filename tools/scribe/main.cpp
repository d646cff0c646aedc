// Turns the levels, tables and buffs of content/ into the files that the game reads. Writes them into the folder that the baker has filled.
// Because it runs after every change of content/, it also looks there for keys that are given twice.

#include <fmt/core.h>

#include <exception>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <string>

#include "../Files.h"
#include "Buffs.h"
#include "Levels.h"
#include "Tables.h"
#include "engine/base/Json.h"
#include "engine/base/Options.h"

namespace {

/// The members of a JSON object. Unlike those of `engine::Json`, they keep an earlier value if its key is given again.
template <class Key, class Value, class... Others>
struct AllMembers : nlohmann::ordered_map<Key, Value, Others...> {
    using nlohmann::ordered_map<Key, Value, Others...>::ordered_map;
    Value& operator[](const Key& key) { return this->emplace_back(key, Value()).second; }
};
using AuthoredJson = nlohmann::basic_json<AllMembers>;

void CheckKeys(const AuthoredJson& json, const std::string& file, const std::string& path) {
    if (!json.is_structured()) return;
    std::set<std::string> keys;
    for (const auto& [key, value] : json.items()) {
        if (!keys.insert(key).second) throw engine::DataError(file, path, fmt::format("expected each key only once, found \"{}\" twice", key));
        CheckKeys(value, file, json.is_array() ? fmt::format("{}[{}]", path, key) : path.empty() ? key : path + "." + key);
    }
}

/// Throws if an object in a file of `content` has a key twice, because all readers would ignore the first one. Skips files that aren't valid JSON:
/// their readers report them.
void CheckKeys(const std::filesystem::path& content) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(content))
        if (file.is_regular_file() && file.path().extension() == ".json")
            CheckKeys(AuthoredJson::parse(tools::ReadWhole(file), nullptr, false, true), file.path().lexically_relative(content), "");
}

}  // namespace

int main(int count, char** arguments) {
    std::string authored, made;
    engine::Options options("scribe", "Turns the levels, tables and buffs of content/ into the files that the game reads.");
    options.Add("<content>", authored, "the folder of the sources: content");
    options.Add("<out>", made, "the folder that the game reads: build/dev/content");
    if (auto result = options.Read(count, arguments)) return *result;
    try {
        CheckKeys(authored);
        scribe::WriteTables(authored, made, scribe::WriteLevels(authored, made));
        scribe::WriteBuffs(authored, made);
    } catch (const std::exception& problem) {
        fmt::print(stderr, "content: {}\n", problem.what());
        return 1;
    }
}
