#include "Tables.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "../Files.h"
#include "Growth.h"
#include "Rising.h"
#include "archive/ChipArchive.h"
#include "archive/EventRecord.h"
#include "archive/tables/Global.h"
#include "archive/tables/Rewards.h"
#include "core/GameTypes.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"

namespace scribe {

namespace fs = std::filesystem;
using namespace Vantorel;
using engine::DataError, engine::Json;

namespace {

/// Items and chips by name, and how many of each.
using Goods = engine::OrderedMap<std::string, int>;
template <class T>
using Lines = engine::OrderedMap<std::string, T>;

// --- The lines of the source files ---

struct TaskLine {
    std::string goal, after, text, link;
    Goods pay;
    Rarity rarity = Rarity::Normal;

    void ListFields(engine::FieldList& list) {
        list.Add("goal, after, text, link, pay, rarity", goal, after, text, link, pay, rarity);
        list.Key("goal", "do");
    }
};

struct FeatureLine {
    std::string after, hint = "unlock_wins", screen;
    bool isGuided = false;

    void ListFields(engine::FieldList& list) {
        list.Add("after, hint, screen, isGuided", after, hint, screen, isGuided);
        list.Key("screen", "in");
        list.Key("isGuided", "guided");
    }
};

struct ShopLine {
    DisplayAreaType slot = DisplayAreaType::None;
    std::string draw, condition;
    Goods goods, price;
    double priority = 1;
    int limit = 1;
    Rarity rarity = Rarity::Normal;

    void ListFields(engine::FieldList& list) {
        list.Add("slot, draw, condition, goods, price, priority, limit, rarity", slot, draw, condition, goods, price, priority, limit, rarity);
        list.Key("condition", "while");
    }
};
struct DrawLine {
    Goods goods, price;
    double off = 0, weight = 1;
    FIELDS(goods, price, off, weight)
};
struct Shop {
    Lines<ShopLine> offers;
    Lines<std::vector<DrawLine>> draws;
    FIELDS(offers, draws)
};

struct Gifts {
    std::vector<Goods> firstWeek, calendar;
    Lines<Goods> calendarChests, weekOneChests;
    FIELDS(firstWeek, calendar, calendarChests, weekOneChests)
};

using Abilities = Lines<std::string>;
struct ChipLine {
    Rarity rarity = Rarity::Normal;
    Abilities owned, worn;
    FIELDS(rarity, owned, worn)
};
struct BoardLine {
    int coins = 0, parts = 0;
    Lines<Abilities> nodes;
    FIELDS(coins, parts, nodes)
};
struct TrackLine {
    ItemType price = ItemType::Coin;
    int steps = 0;
    Rising cost;
    std::vector<std::string> raises;
    FIELDS(price, steps, cost, raises)
};

struct MainLinePay {
    Rising damage, coins;
    Goods firstWin, firstBigWin;
    FIELDS(damage, coins, firstWin, firstBigWin)
};
struct NightPay {
    Rising coins;
    Lines<std::string> finds;
    FIELDS(coins, finds)
};
struct ChallengePay {
    std::vector<Goods> stars;
    FIELDS(stars)
};
struct EndlessPay {
    int coinStep = 0;
    std::vector<Goods> stages;
    std::vector<int> coins;
    FIELDS(coinStep, stages, coins)
};
struct Pay {
    MainLinePay mainLine;
    NightPay night;
    Rising goldRush;
    ChallengePay challenge;
    EndlessPay endless;
    FIELDS(mainLine, night, goldRush, challenge, endless)
};

// --- Parts of rows ---

std::string WordsOf(const std::string& name) { return name.substr(std::min(name.find(' ') + 1, name.size())); }

class TableScribe {
public:
    TableScribe(const fs::path& content, const fs::path& out, const std::vector<WrittenLevel>& levels)
        : content_(content / "tables"), out_(out / "ConfigDatas/GenDatas/json"), levels_(levels) {}

    void Write() {
        WriteChips();  // first, because the other tables name chips
        WriteBoard();
        WriteUpgrades();
        WriteFeatures();
        WriteTasks();
        WriteShop();
        WriteGifts();
        WriteSettings();
        WritePay();
        for (const char* unused : {"buff_buffgrowthtb", "task_dynamicconditiontb"}) Save(unused, Json::array());
    }

private:
    [[noreturn]] void Fail(std::string_view path, std::string_view problem) const { throw DataError("tables/" + file_ + ".json", path, problem); }

    /// Returns 203 for "203 Melt".
    int NumberOf(const std::string& name) const {
        auto number = engine::ParseInteger(name.substr(0, name.find(' ')));
        if (!number) Fail(name, "expected a number before the name, such as \"203 Melt\"");
        return static_cast<int>(*number);
    }

    template <class T>
    T Read(const std::string& name) {
        file_ = name;
        std::string source = "tables/" + name + ".json";
        T lines;
        engine::ReadJson(engine::ParseJson(tools::ReadWhole(content_ / (name + ".json")), source, engine::Comments::Allowed), lines,
                         engine::ReadRules::STRICT, source);
        return lines;
    }
    void Save(const std::string& table, const Json& rows) const {
        std::set<Json> ids;
        for (const Json& row : rows)
            if (row.contains("id") && !ids.insert(row["id"]).second) Fail("", fmt::format("the number {} is used twice", row["id"].dump()));
        tools::WriteWhole(out_ / (table + ".json"), engine::JsonText(rows, 1));
    }

    Json Items(const Goods& goods, const std::string& path) const {
        Json items = Json::array();
        for (const auto& [name, count] : goods) {
            auto item = engine::ParseEnum<ItemType>(name);
            if (!item) Fail(path, fmt::format("there is no item or chip \"{}\"", name));
            items.push_back({static_cast<int>(*item), count});
        }
        return items;
    }
    /// Returns goods as a record with items and chips.
    Json Bundle(const Goods& goods, const std::string& path) const {
        Goods items;
        Json chips = Json::array();
        for (const auto& [name, count] : goods) {
            const int* chip = chips_.Find(name);
            if (!chip) items.Set(name, count);
            else
                for (int i = 0; i < count; ++i) chips.push_back(*chip);
        }
        return {{"items", Items(items, path)}, {"buffs", chips}};
    }

    /// Whether the game has this counter. A level's name at its end is checked here, because `KeyDef` would need the catalogue, which isn't written
    /// yet.
    bool IsCounted(const std::string& counter) const {
        for (const WrittenLevel& level : levels_)
            if (counter.ends_with("_" + level.number.name))
                return KeyDef::CanBeCounted(counter.substr(0, counter.size() - level.number.name.size()) + "All");
        return KeyDef::CanBeCounted(counter);
    }

    Json Condition(const std::string& text, const std::string& path, RecTime period = RecTime::Global) const {
        if (text.empty()) return {{"query", "0"}, {"time", 0}, {"val", 0}, {"target", 0}};
        std::vector<std::string> words = engine::Split(text, ' ');
        if (!IsCounted(words[0])) Fail(path, fmt::format("there is no counter \"{}\"; src/archive/EventKeys.cpp lists them", words[0]));
        auto target = words.size() > 1 ? engine::ParseReal(words[1]) : std::nullopt;
        auto value = words.size() > 2 ? engine::ParseEnum<RecVal>(words[2]) : RecVal::Sum;
        if (!target || !value) Fail(path, fmt::format("expected a counter and a number, such as \"KillBrick_All 100\", found \"{}\"", text));
        return {{"query", words[0]}, {"time", static_cast<int>(period)}, {"val", static_cast<int>(*value)}, {"target", *target}};
    }

    /// Returns the values of abilities at a level of the chip that gives them. `level` counts from 0.
    Json Ability(const Abilities& abilities, size_t level, const std::string& path) const {
        Json base = Json::array(), powers = Json::array();
        for (const auto& [name, text] : abilities) {
            if (name == "power") {
                powers.push_back({NumberOf(text), level});
                continue;
            }
            auto ability = engine::ParseEnum<BaseAbility>(name);
            auto growth = ReadGrowth(text);
            if (!ability) Fail(path, fmt::format("there is no ability \"{}\"", name));
            if (!growth || growth->values.size() <= level)
                Fail(path + "." + name, fmt::format("expected a number for level {}, found \"{}\"", level + 1, text));
            base.push_back({static_cast<int>(*ability), growth->values[level]});
        }
        return {{"buff_ability", {{"data", powers}}}, {"base_ability", {{"data", base}}}};
    }

    // --- Tables ---

    void WriteChips() {
        constexpr size_t LEVELS = 5;
        Json rows = Json::array();
        for (const auto& [name, chip] : Read<Lines<ChipLine>>("chips")) {
            Json levels = Json::array();
            for (size_t level = 0; level < LEVELS; ++level)
                levels.push_back({{"collect", Ability(chip.owned, level, name + ".owned")}, {"equip", Ability(chip.worn, level, name + ".worn")}});
            rows.push_back({{"id", NumberOf(name)}, {"rarity", static_cast<int>(chip.rarity)}, {"comment", WordsOf(name)}, {"ability", levels}});
            chips_.Set(WordsOf(name), NumberOf(name));
        }
        Save("buff_chiptb", rows);
    }

    void WriteBoard() {
        Json rows = Json::array();
        int level = 0;
        for (const BoardLine& line : Read<std::vector<BoardLine>>("board")) {
            ++level;
            for (const auto& [name, gives] : line.nodes) {
                std::string path = fmt::format("[{}].nodes.{}", level - 1, name);
                auto place = engine::ParseEnum<CircuitBoardPos>(name);
                if (!place) Fail(path, "expected First, Left, Right or Big");
                bool isBig = *place == CircuitBoardPos::Big;
                Json cost = Json::array({{static_cast<int>(isBig ? ItemType::SkillUpgrade : ItemType::Coin), isBig ? line.parts : line.coins}});
                rows.push_back({{"id", level * 100 + static_cast<int>(*place)}, {"cost", cost}, {"ability", Ability(gives, 0, path)}});
            }
        }
        Save("buff_circuitboardtb", rows);
    }

    void WriteUpgrades() {
        Json rows = Json::array();
        for (const auto& [name, track] : Read<Lines<TrackLine>>("upgrades")) {
            auto type = engine::ParseEnum<UpgrageType>(name);
            if (!type || track.raises.empty())
                Fail(name, type ? "\"raises\": expected at least one power" : "there is no upgrade track of this name");
            for (int step = 0; step < track.steps; ++step)
                rows.push_back({{"type", static_cast<int>(*type)},
                                {"level", step + 1},
                                {"cost", Json::array({{static_cast<int>(track.price), static_cast<int>(track.cost.At(step + 1))}})},
                                {"buff", NumberOf(track.raises[static_cast<size_t>(step) % track.raises.size()])}});
        }
        Save("buff_upgradetb", rows);
    }

    void WriteFeatures() {
        Json rows = Json::array();
        int priority = 100;
        for (const auto& [name, feature] : Read<Lines<FeatureLine>>("features")) {
            auto type = engine::ParseEnum<ExternalSystem>(name);
            if (!type) Fail(name, "there is no feature of this name");
            rows.push_back({{"type", static_cast<int>(*type)},
                            {"default_unlock", false},
                            {"need_guide", feature.isGuided},
                            {"guide_path", Json::array()},
                            {"unlock_condition", Condition(feature.after, name + ".after")},
                            {"priority", priority--},
                            {"hint_format", feature.after.empty() ? "" : feature.hint},
                            {"location", feature.screen}});
        }
        Save("external_systemunlockentrytb", rows);
    }

    void WriteTasks() {
        Json rows = Json::array();
        for (const auto& [list, tasks] : Read<Lines<Lines<TaskLine>>>("tasks")) {
            std::string kind = list.substr(0, list.find(' '));
            auto type = engine::ParseEnum<TaskType>(kind);
            if (!type) Fail(list, "expected a list for a type of tasks, such as \"Daily\" or \"SevenDay 1\"");
            RecTime period = *type == TaskType::Daily ? RecTime::Daily : *type == TaskType::Weekly ? RecTime::Weekly : RecTime::Global;
            for (const auto& [name, task] : tasks) {
                std::string path = list + "." + name;
                Json goal = Condition(task.goal, path + ".do", period);
                std::string text = task.text;
                if (text.empty()) text = fmt::format("task_{}{}", goal.at("query").get<std::string>(), goal.at("target") == 1 ? "_1" : "");
                rows.push_back({{"id", NumberOf(name)},
                                {"type", static_cast<int>(*type)},
                                {"sub_group", kind == list ? 0 : std::atoi(WordsOf(list).c_str())},
                                {"comment", WordsOf(name)},
                                {"complete", goal},
                                {"name_key", text},
                                {"description_key", text},
                                {"rarity", static_cast<int>(task.rarity)},
                                {"priority", 0},  // so that the tasks of a list are ordered by their progress
                                {"award", Bundle(task.pay, path + ".pay")},
                                {"unlock", Condition(task.after, path + ".after")},
                                {"link", task.link}});
            }
        }
        Save("task_tasktb", rows);
    }

    Json ShopGroup(const Goods& goods, const Goods& price, double off, const std::string& path) const {
        return {{"goods", Bundle(goods, path + ".goods")}, {"price_off", off}, {"new_price", Items(price, path + ".price")}};
    }

    void WriteShop() {
        Shop shop = Read<Shop>("shop");
        Json groups = Json::array(), parts = Json::array(), rows = Json::array();
        for (const auto& [name, lines] : shop.draws) {
            int id = draws_[WordsOf(name)] = NumberOf(name);
            Json goods = Json::array(), weights = Json::array();
            for (const DrawLine& line : lines) {
                goods.push_back(ShopGroup(line.goods, line.price, line.off, fmt::format("draws.{}[{}]", name, goods.size())));
                weights.push_back(line.weight);
            }
            groups.push_back({{"id", id}, {"type", WordsOf(name)}, {"sub_id", {id}}, {"weight", {1}}});
            parts.push_back({{"id", id}, {"groups", goods}, {"weight", weights}});
        }
        for (const auto& [name, offer] : shop.offers) {
            std::string path = "offers." + name;
            if (!offer.draw.empty() && !draws_.contains(offer.draw)) Fail(path + ".draw", fmt::format("there is no draw \"{}\"", offer.draw));
            rows.push_back({{"id", NumberOf(name)},
                            {"priority", offer.priority},
                            {"items", ShopGroup(offer.goods, offer.price, 0, path)},
                            {"random_items", offer.draw.empty() ? 0 : draws_[offer.draw]},
                            {"condition", offer.condition},
                            {"limit", offer.limit},
                            {"display_area", static_cast<int>(offer.slot)},
                            {"rarity", static_cast<int>(offer.rarity)}});
        }
        Save("item_randomgrouptb", groups);
        Save("item_subrandomgrouptb", parts);
        Save("item_shopitemtb", rows);
    }

    void WriteGifts() {
        Gifts gifts = Read<Gifts>("gifts");
        auto days = [&](const std::vector<Goods>& all, const std::string& name) {
            Json rows = Json::array();
            for (const Goods& day : all)
                rows.push_back({{"day", rows.size() + 1}, {"rewards", Bundle(day, fmt::format("{}[{}]", name, rows.size()))}, {"rarity", 0}});
            return rows;
        };
        auto chests = [&](const Lines<Goods>& all, const std::string& name) {
            Json rows = Json::array();
            for (const auto& [points, goods] : all)
                rows.push_back({{"cost", NumberOf(points)}, {"rewards", Bundle(goods, name + "." + points)}, {"display", true}});
            return rows;
        };
        Save("item_daliyrewardstb", days(gifts.firstWeek, "firstWeek"));
        Save("item_cumulativerewardstb", days(gifts.calendar, "calendar"));
        Save("item_boxrewardstb", chests(gifts.calendarChests, "calendarChests"));
        Save("item_sevendayboxtb", chests(gifts.weekOneChests, "weekOneChests"));
    }

    void WriteSettings() {
        file_ = "settings";
        std::string source = "tables/settings.json";
        Json settings = engine::ParseJson(tools::ReadWhole(content_ / "settings.json"), source, engine::Comments::Allowed);
        cfg::One::Global global;  // read only to find mistakes: the file already has the form that the game reads
        std::vector<cfg::Item::PiggyBank> boxes;
        engine::ReadJson(settings.at("global"), global, engine::ReadRules::TABLE, source);
        engine::ReadJson(settings.at("moneyBox"), boxes, engine::ReadRules::TABLE, source);
        Save("one_global", Json::array({settings.at("global")}));
        Save("item_piggybanktb", settings.at("moneyBox"));
    }

    void WritePay() {
        Pay pay = Read<Pay>("pay");
        if (pay.challenge.stars.size() != 3) Fail("challenge.stars", "expected three entries, one for each star");
        if (pay.endless.stages.size() != 4 || pay.endless.coins.size() != 4)
            Fail("endless", "expected four entries in \"stages\" and in \"coins\", one for each stage");
        Json rows = Json::array(), gains = Json::array();
        // Battles always take the damage from the main-line row with the level's number, even if the level is of another type. The damage in
        // other rows is therefore 0.
        auto add = [&](const LevelNumber& level, int damage, const Json& first, const Json& second, const Json& third, const Json& win) {
            rows.push_back({{"chapter", level.majorLevel},
                            {"level", level.subLevel},
                            {"type", static_cast<int>(level.type())},
                            {"hp_mul", 1},
                            {"hp_dynamic", 0},
                            {"enemy_damage", damage},
                            {"enemy_damage_dynamic", 0},
                            {"first_victory", first},
                            {"first_victory_two", second},
                            {"first_victory_three", third},
                            {"victory", win},
                            {"dynamic", 0}});
        };
        const Json nothing = Bundle({}, "");
        Json finds = Json::array();
        for (const auto& [hours, draw] : pay.night.finds) {
            if (!draws_.contains(draw)) Fail("night.finds." + hours, fmt::format("there is no draw \"{}\"", draw));
            finds.push_back({NumberOf(hours), draws_[draw]});
        }
        for (const WrittenLevel& level : levels_) {
            if (level.number.type() == LevelType::Challenge) {
                auto star = [&](size_t number) { return Bundle(pay.challenge.stars[number], "challenge.stars"); };
                add(level.number, 0, star(0), star(1), star(2), nothing);
            }
            if (level.number.type() != LevelType::MainLine) continue;
            int place = static_cast<int>(gains.size()) + 1;
            Goods first = level.number.state() == LevelState::boss ? pay.mainLine.firstBigWin : pay.mainLine.firstWin;
            for (const auto& [item, count] : level.firstWin) first.Set(engine::NameOf(item), count);
            Goods coins;
            coins.Set("Coin", static_cast<int>(pay.mainLine.coins.At(place)));
            add(level.number, static_cast<int>(pay.mainLine.damage.At(place)), level.isWon ? Bundle(first, "mainLine.firstWin") : nothing, nothing,
                nothing, level.isWon ? Bundle(coins, "") : nothing);
            Json gain = {{"level", place - 1},
                         {"coin_per_hour", static_cast<int>(pay.night.coins.At(place))},
                         {"drop_per_hour", finds},
                         {"coin_mode_total", static_cast<int>(pay.goldRush.At(place))}};
            for (size_t stage = 0; stage < pay.endless.coins.size(); ++stage)
                gain[fmt::format("EndlessCoin{}", stage + 1)] = pay.endless.coins[stage] + pay.endless.coinStep * (place - 1);
            gains.push_back(gain);
        }
        auto stage = [&](size_t number) { return Bundle(pay.endless.stages[number], "endless.stages"); };
        add(LevelNumber(1, 1, LevelType::Endless), 0, stage(1), stage(2), stage(3), stage(0));  // the first stage is in the last column
        Save("level_mainlinetb", rows);
        Save("item_afkgaintb", gains);
    }

    fs::path content_, out_;
    const std::vector<WrittenLevel>& levels_;
    std::string file_;  ///< the source that is being read, for error messages
    engine::OrderedMap<std::string, int> chips_;
    std::map<std::string, int> draws_;
};

}  // namespace

void WriteTables(const fs::path& content, const fs::path& out, const std::vector<WrittenLevel>& levels) { TableScribe(content, out, levels).Write(); }

}  // namespace scribe
