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
#include "archive/tables/Tables.h"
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
using Items = engine::OrderedMap<ItemType, int>;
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
    template <class E>
    E Named(const std::string& name, const std::string& path, const char* problem) const {
        if (auto value = engine::ParseEnum<E>(name)) return *value;
        Fail(path, problem);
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
    template <class Row>
    void Save(const std::string& table, const std::vector<Row>& rows) const {
        Save(table, engine::WriteField(engine::FieldTypeOf<std::vector<Row>>(), &rows, {.snakeKeys = true}));
    }

    Items ItemsOf(const Goods& goods, const std::string& path) const {
        Items items;
        for (const auto& [name, count] : goods) {
            auto item = engine::ParseEnum<ItemType>(name);
            if (!item) Fail(path, fmt::format("there is no item or chip \"{}\"", name));
            items.Set(*item, count);
        }
        return items;
    }
    /// Returns goods as a record with items and chips.
    ItemBuffGroup Bundle(const Goods& goods, const std::string& path) const {
        Goods items;
        std::vector<int> chips;
        for (const auto& [name, count] : goods) {
            if (count < 1) Fail(path, fmt::format("{}: expected at least 1, found {}", name, count));
            if (const int* chip = chips_.Find(name)) chips.insert(chips.end(), static_cast<size_t>(count), *chip);
            else items.Set(name, count);
        }
        return {ItemsOf(items, path), chips};
    }

    /// Whether the game has this counter. A level's name at its end is checked here, because `KeyDef` would need the catalogue, which isn't written
    /// yet.
    bool IsCounted(const std::string& counter) const {
        for (const WrittenLevel& level : levels_)
            if (counter.ends_with("_" + level.number.name))
                return KeyDef::CanBeCounted(counter.substr(0, counter.size() - level.number.name.size()) + "All");
        return KeyDef::CanBeCounted(counter);
    }

    cfg::Task::Condition Condition(const std::string& text, const std::string& path, RecTime period = RecTime::Global) const {
        if (text.empty()) return {.Query = "0"};
        std::vector<std::string> words = engine::Split(text, ' ');
        if (!IsCounted(words[0])) Fail(path, fmt::format("there is no counter \"{}\"; src/archive/EventKeys.cpp lists them", words[0]));
        auto target = words.size() > 1 ? engine::ParseReal(words[1]) : std::nullopt;
        auto value = words.size() > 2 ? engine::ParseEnum<RecVal>(words[2]) : RecVal::Sum;
        if (!target || !value) Fail(path, fmt::format("expected a counter and a number, such as \"KillBrick_All 100\", found \"{}\"", text));
        return {words[0], period, *value, static_cast<float>(*target)};
    }

    /// Returns the values of abilities at a level of the chip that gives them. `level` counts from 0.
    cfg::Buff::AbilityGroup Ability(const Abilities& abilities, size_t level, const std::string& path) const {
        cfg::Buff::AbilityGroup group;
        for (const auto& [name, text] : abilities) {
            if (name == "power") {
                group.BuffAbility.Data.Set(NumberOf(text), static_cast<int>(level));
                continue;
            }
            auto ability = engine::ParseEnum<BaseAbility>(name);
            auto growth = ReadGrowth(text);
            if (!ability) Fail(path, fmt::format("there is no ability \"{}\"", name));
            if (!growth || growth->values.size() <= level)
                Fail(path + "." + name, fmt::format("expected a number for level {}, found \"{}\"", level + 1, text));
            group.BaseAbility.Data.Set(*ability, static_cast<float>(growth->values[level]));
        }
        return group;
    }

    // --- Tables ---

    void WriteChips() {
        constexpr size_t LEVELS = 5;
        std::vector<cfg::Buff::Chip> rows;
        for (const auto& [name, chip] : Read<Lines<ChipLine>>("chips")) {
            auto& row = rows.emplace_back(cfg::Buff::Chip{.Id = NumberOf(name), .Rarity = chip.rarity, .Comment = WordsOf(name)});
            for (size_t level = 0; level < LEVELS; ++level)
                row.Ability.push_back({Ability(chip.owned, level, name + ".owned"), Ability(chip.worn, level, name + ".worn")});
            chips_.Set(row.Comment, row.Id);
        }
        Save("buff_chiptb", rows);
    }

    void WriteBoard() {
        std::vector<cfg::Buff::CircuitNode> rows;
        int level = 0;
        for (const BoardLine& line : Read<std::vector<BoardLine>>("board")) {
            ++level;
            for (const auto& [name, gives] : line.nodes) {
                std::string path = fmt::format("[{}].nodes.{}", level - 1, name);
                auto place = Named<CircuitBoardPos>(name, path, "expected First, Left, Right or Big");
                auto& row =
                    rows.emplace_back(cfg::Buff::CircuitNode{.Id = level * 100 + static_cast<int>(place), .Ability = Ability(gives, 0, path)});
                if (place == CircuitBoardPos::Big) row.Cost.Set(ItemType::SkillUpgrade, line.parts);
                else row.Cost.Set(ItemType::Coin, line.coins);
            }
        }
        Save("buff_circuitboardtb", rows);
    }

    void WriteUpgrades() {
        std::vector<cfg::Buff::Upgrage> rows;
        for (const auto& [name, track] : Read<Lines<TrackLine>>("upgrades")) {
            auto type = Named<UpgrageType>(name, name, "there is no upgrade track of this name");
            if (track.raises.empty()) Fail(name, "\"raises\": expected at least one power");
            for (int step = 0; step < track.steps; ++step) {
                rows.push_back({.Type = type, .Level = step + 1, .Buff = NumberOf(track.raises[static_cast<size_t>(step) % track.raises.size()])});
                rows.back().Cost.Set(track.price, static_cast<int>(track.cost.At(step + 1)));
            }
        }
        Save("buff_upgradetb", rows);
    }

    void WriteFeatures() {
        std::vector<cfg::External::SystemUnlockEntry> rows;
        int priority = 100;
        for (const auto& [name, feature] : Read<Lines<FeatureLine>>("features"))
            rows.push_back({.Type = Named<ExternalSystem>(name, name, "there is no feature of this name"),
                            .NeedGuide = feature.isGuided,
                            .UnlockCondition = Condition(feature.after, name + ".after"),
                            .Priority = priority--,
                            .HintFormat = feature.after.empty() ? "" : feature.hint,
                            .Location = feature.screen});
        Save("external_systemunlockentrytb", rows);
    }

    void WriteTasks() {
        std::vector<cfg::Task::TaskEntry> rows;
        for (const auto& [list, tasks] : Read<Lines<Lines<TaskLine>>>("tasks")) {
            std::string kind = list.substr(0, list.find(' '));
            auto type = Named<TaskType>(kind, list, "expected a list for a type of tasks, such as \"Daily\" or \"SevenDay 1\"");
            RecTime period = type == TaskType::Daily ? RecTime::Daily : type == TaskType::Weekly ? RecTime::Weekly : RecTime::Global;
            for (const auto& [name, task] : tasks) {
                std::string path = list + "." + name;
                cfg::Task::Condition goal = Condition(task.goal, path + ".do", period);
                std::string text = task.text.empty() ? fmt::format("task_{}{}", goal.Query, goal.Target == 1 ? "_1" : "") : task.text;
                rows.push_back({.Id = NumberOf(name),
                                .Type = type,
                                .SubGroup = kind == list ? 0 : std::atoi(WordsOf(list).c_str()),
                                .Comment = WordsOf(name),
                                .Complete = goal,
                                .NameKey = text,
                                .DescriptionKey = text,
                                .Rarity = task.rarity,
                                .Priority = 0,  // so that the tasks of a list are ordered by their progress
                                .Award = Bundle(task.pay, path + ".pay"),
                                .Unlock = Condition(task.after, path + ".after"),
                                .Link = task.link});
            }
        }
        Save("task_tasktb", rows);
    }

    cfg::Item::ShopGroup ShopGroup(const Goods& goods, const Goods& price, double off, const std::string& path) const {
        return {Bundle(goods, path + ".goods"), static_cast<float>(off), ItemsOf(price, path + ".price")};
    }

    void WriteShop() {
        Shop shop = Read<Shop>("shop");
        std::vector<cfg::Item::RandomGroup> groups;
        std::vector<cfg::Item::SubRandomGroup> parts;
        std::vector<cfg::Item::ShopItem> rows;
        for (const auto& [name, lines] : shop.draws) {
            int id = draws_[WordsOf(name)] = NumberOf(name);
            groups.push_back({.Id = id, .Type = WordsOf(name), .SubId = {id}, .Weight = {1}});
            auto& part = parts.emplace_back(cfg::Item::SubRandomGroup{.Id = id});
            for (const DrawLine& line : lines) {
                std::string path = fmt::format("draws.{}[{}]", name, part.Groups.size());
                if (line.goods.empty()) Fail(path, "expected \"goods\", or the player would pay for nothing");
                part.Groups.push_back(ShopGroup(line.goods, line.price, line.off, path));
                part.Weight.push_back(static_cast<float>(line.weight));
            }
        }
        for (const auto& [name, offer] : shop.offers) {
            std::string path = "offers." + name;
            if (!offer.draw.empty() && !draws_.contains(offer.draw)) Fail(path + ".draw", fmt::format("there is no draw \"{}\"", offer.draw));
            // The advert for the circuit board has no goods: it unlocks a node.
            if (offer.goods.empty() && offer.draw.empty() && offer.slot != DisplayAreaType::CircuitUpgradeAd)
                Fail(path, "expected \"goods\" or a \"draw\", or the player would pay for nothing");
            rows.push_back({.Id = NumberOf(name),
                            .Priority = static_cast<float>(offer.priority),
                            .Items = ShopGroup(offer.goods, offer.price, 0, path),
                            .RandomItems = offer.draw.empty() ? 0 : draws_[offer.draw],
                            .Condition = offer.condition,
                            .Limit = offer.limit,
                            .DisplayArea = offer.slot,
                            .Rarity = offer.rarity});
        }
        Save("item_randomgrouptb", groups);
        Save("item_subrandomgrouptb", parts);
        Save("item_shopitemtb", rows);
    }

    void WriteGifts() {
        Gifts gifts = Read<Gifts>("gifts");
        auto days = [&](const std::vector<Goods>& all, const std::string& name) {
            std::vector<cfg::Item::DaliyRewards> rows;
            for (const Goods& day : all) {
                int number = static_cast<int>(rows.size());
                rows.push_back({.Day = number + 1, .Rewards = Bundle(day, fmt::format("{}[{}]", name, number))});
            }
            return rows;
        };
        auto chests = [&](const Lines<Goods>& all, const std::string& name) {
            std::vector<cfg::Item::BoxRewards> rows;
            for (const auto& [points, goods] : all) rows.push_back({NumberOf(points), Bundle(goods, name + "." + points), true});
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
        std::vector<cfg::Level::MainLine> rows;
        std::vector<cfg::Item::AfkGain> gains;
        auto add = [&](const LevelNumber& level) -> cfg::Level::MainLine& {
            return rows.emplace_back(cfg::Level::MainLine{.Chapter = level.majorLevel, .Level = level.subLevel, .Type = level.type(), .HpMul = 1});
        };
        engine::OrderedMap<int, int> finds;
        for (const auto& [hours, draw] : pay.night.finds) {
            if (!draws_.contains(draw)) Fail("night.finds." + hours, fmt::format("there is no draw \"{}\"", draw));
            finds.Set(NumberOf(hours), draws_[draw]);
        }
        for (const WrittenLevel& level : levels_) {
            if (level.number.type() == LevelType::Challenge) {
                auto star = [&](size_t number) { return Bundle(pay.challenge.stars[number], "challenge.stars"); };
                auto& row = add(level.number);
                row.FirstVictory = star(0), row.FirstVictoryTwo = star(1), row.FirstVictoryThree = star(2);
            }
            if (level.number.type() != LevelType::MainLine) continue;
            int place = static_cast<int>(gains.size()) + 1;
            auto& row = add(level.number);
            // Battles always take the damage from the main-line row with the level's number, even if the level is of another type. The damage in
            // other rows is therefore 0.
            row.EnemyDamage = static_cast<float>(static_cast<int>(pay.mainLine.damage.At(place)));
            if (level.isWon) {
                row.FirstVictory =
                    Bundle(level.number.state() == LevelState::boss ? pay.mainLine.firstBigWin : pay.mainLine.firstWin, "mainLine.firstWin");
                for (const auto& [item, count] : level.firstWin) row.FirstVictory.Items.Set(item, count);
                row.Victory.Add(ItemType::Coin, static_cast<int>(pay.mainLine.coins.At(place)));
            }
            auto coins = [&](size_t stage) { return pay.endless.coins[stage] + pay.endless.coinStep * (place - 1); };
            gains.push_back({.Level = place - 1,
                             .CoinPerHour = static_cast<int>(pay.night.coins.At(place)),
                             .DropPerHour = finds,
                             .CoinModeTotal = static_cast<int>(pay.goldRush.At(place)),
                             .EndlessCoin1 = coins(0),
                             .EndlessCoin2 = coins(1),
                             .EndlessCoin3 = coins(2),
                             .EndlessCoin4 = coins(3)});
        }
        auto stage = [&](size_t number) { return Bundle(pay.endless.stages[number], "endless.stages"); };
        auto& endless = add(LevelNumber(1, 1, LevelType::Endless));
        endless.FirstVictory = stage(1), endless.FirstVictoryTwo = stage(2), endless.FirstVictoryThree = stage(3);
        endless.Victory = stage(0);  // the first stage is in the last column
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
