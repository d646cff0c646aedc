#include "Buffs.h"

#include <fmt/core.h>

#include <cmath>
#include <nlohmann/json.hpp>
#include <set>

#include "../Files.h"
#include "Growth.h"
#include "core/GameTypes.h"
#include "core/data/BuffTable.h"
#include "engine/base/Json.h"

namespace scribe {

namespace fs = std::filesystem;
using engine::DataError, engine::Json;

namespace {

constexpr char FILE_NAME[] = "buffs.json";

/// One of the keys that say what a buff does, with the type and the trigger of the record that it becomes.
struct Effect {
    const char *key, *kind, *trigger;
    bool isGroup;  ///< whether the key holds the record's field `group`; if not, it holds all fields of the record
};
constexpr Effect EFFECTS[] = {
    {"run", "GloabalBuffInst", "Once", true},
    {"balls", "AddBallBuffInst", "AddBall", true},
    {"hits", "HitDamageBuffInst", "HitDamage", true},
    {"action", "ConditionActionBuffInst", nullptr, false},
};

class BuffScribe {
public:
    explicit BuffScribe(std::string name) : name_(std::move(name)) {}

    Json Bake(const Json& source) {
        size_t gap = name_.find(' ');
        int id = std::atoi(name_.c_str());
        if (id <= 0 || gap == std::string::npos) Fail("expected a key with a number and a name, such as \"101 Sharp balls\"");
        std::string comment = name_.substr(gap + 1);

        Json effect, description = Json::object();
        Json buff = {{"ID", id}, {"comments", comment}, {"maxLevel", 0}, {"buff", Json::array()}, {"tag", Json::object()}, {"owner", "LevelChoose"}};
        for (const auto& [key, value] : source.items()) {
            auto kind = std::ranges::find(EFFECTS, key, &Effect::key);
            if (kind != std::end(EFFECTS)) {
                if (effect.contains("kind")) Fail("expected only one of the keys \"run\", \"balls\", \"hits\" and \"action\"");
                effect["kind"] = kind->kind;
                effect["comment"] = comment;
                if (kind->trigger) effect["triggerType"] = kind->trigger;
                if (kind->isGroup) effect["group"] = value;
                else effect.update(value);
            } else if (key == "icon") {
                description = Description(id, value);
            } else if (key == "tag" || key == "owner" || key == "rarity") {
                buff[key] = value;
            } else {
                effect[key] = value;
            }
        }
        if (!effect.contains("kind")) Fail("expected a key that says what the buff does: \"run\", \"balls\", \"hits\" or \"action\"");
        CountLevels(effect);
        Json numbers = Json::array();
        for (size_t level = 0; level < levels_; ++level) {
            numbers.push_back(Json::array());
            buff["buff"].push_back(AtLevel(effect, level, numbers.back()));
        }
        buff["maxLevel"] = levels_;
        buff["descriptionKey"] = description;
        buff["formatInfo"] = numbers;
        Vantorel::BuffEntity read;  // only to find mistakes: the game would name the written file, not the source
        engine::ReadJson(buff, read, engine::ReadRules::STRICT, std::string(FILE_NAME) + ": buffs." + name_);
        return Json::array({id, buff});
    }

    static Json Description(int id, const std::string& icon) {
        return {{"IconKey", "icons/" + icon}, {"NameKey", fmt::format("buff_{}_name", id)}, {"DetailKey", fmt::format("buff_{}_text", id)}};
    }

private:
    [[noreturn]] void Fail(std::string_view problem) const { throw DataError(FILE_NAME, "buffs." + name_, problem); }

    void CountLevels(const Json& part) {
        if (part.is_string()) {
            auto growth = ReadGrowth(part);
            if (!growth) return;
            if (levels_ > 1 && growth->values.size() != levels_)
                Fail(fmt::format("all numbers of a buff need the same count of levels: expected {}, found {} in \"{}\"", levels_,
                                 growth->values.size(), std::string(part)));
            levels_ = growth->values.size();
        } else if (part.is_structured()) {
            for (const Json& item : part) CountLevels(item);
        }
    }

    /// Returns the buff's record for one level. Adds the numbers that the description shows to `told`.
    Json AtLevel(const Json& part, size_t level, Json& told) const {
        if (part.is_string()) {
            auto growth = ReadGrowth(part);
            if (!growth) return part;
            double value = growth->values[level];
            told.push_back({{"number", static_cast<float>(std::abs(value) * growth->shownTimes + growth->shownMore)},
                            {"type", growth->isPercent ? "Percent" : "Const"}});
            return static_cast<float>(value);
        }
        if (!part.is_structured()) return part;
        Json made = part;
        for (auto item = made.begin(); item != made.end(); ++item) *item = AtLevel(Json(*item), level, told);
        return made;
    }

    std::string name_;
    size_t levels_ = 1;
};

Json ReadSource(const fs::path& content, const std::string& name) {
    return engine::ParseJson(tools::ReadWhole(content / name), name, engine::Comments::Allowed);
}

}  // namespace

void WriteBuffs(const fs::path& content, const fs::path& out) {
    Json source = ReadSource(content, FILE_NAME), buffs = Json::array(), chips = Json::array();
    std::set<Json> ids;
    for (const auto& [name, buff] : source.at("buffs").items()) {
        buffs.push_back(BuffScribe(name).Bake(buff));
        if (!ids.insert(buffs.back()[0]).second) throw DataError(FILE_NAME, "buffs." + name, "another buff has the same number");
    }
    for (const Json& chip : engine::ParseJson(tools::ReadWhole(out / "ConfigDatas/GenDatas/json/buff_chiptb.json"), "buff_chiptb")) {
        int id = chip.at("id");
        Json description = BuffScribe::Description(id, fmt::format("chip_{}", id)), levels = Json::array(), numbers = Json::array();
        for (size_t level = 0; level < chip.at("ability").size(); ++level) {
            levels.push_back({{"kind", "GloabalBuffInst"}, {"triggerType", "Once"}});
            numbers.push_back(Json::array());
        }
        buffs.push_back({id,
                         {{"ID", id},
                          {"comments", chip.at("comment")},
                          {"maxLevel", levels.size()},
                          {"buff", levels},
                          {"tag", {{"self", "TagCharacter"}}},
                          {"owner", "Equipment"},
                          {"rarity", engine::NameOf(static_cast<Vantorel::Rarity>(chip.at("rarity").get<int>()))},
                          {"descriptionKey", description},
                          {"formatInfo", numbers}}});
        chips.push_back({id, description});
    }
    fs::path folder = out / "ConfigDatas/Export/Data";
    tools::WriteWhole(folder / "BuffEntityTable", engine::JsonText({{"global", source.at("start")}, {"buffs", buffs}}));
    tools::WriteWhole(folder / "ChipDescTable", engine::JsonText({{"chips", chips}}));
}

}  // namespace scribe
