#include "Levels.h"

#include <fmt/core.h>

#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "../Files.h"
#include "Rising.h"
#include "archive/LevelCatalogue.h"
#include "battle/levels/SubLevelLayout.h"
#include "core/GameTypes.h"
#include "core/data/BrickSetting.h"
#include "engine/base/Json.h"
#include "engine/base/PackedText.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace scribe {

namespace fs = std::filesystem;
using namespace Vantorel;
using engine::DataError, engine::Json;

namespace {

constexpr int COLUMNS = 7;
constexpr size_t WAVE = 4;  ///< number of rounds that `CheckWave` checks together
constexpr int CHAPTERS = 4, LONGEST = 100;
/// How many rounds a layout has beyond the level's length: the battle goes on until the victory brick is destroyed. To beat a boss or to reach a goal
/// may take much longer.
constexpr int SPARE_ROUNDS = 20, MANY_SPARE_ROUNDS = 100;
constexpr char EMPTY = '.', DRAWN = '?';

/// What a letter of a level's legend stands for.
struct BrickRule : SubLevel::SubLevelBrickRTSetting {
    float coinDrop = 0.2f, coinOffset = 2;
    bool clearOnNoBoss = false;
    int until = 0;  ///< last round with this kind of brick, before simple bricks take its place; 0: no last round

    explicit BrickRule(BrickType kind = BrickType::None) {
        brick = kind;
        hpBase = 0;
        hpMul = 1;
        canMove = true;
    }
    FIELDS_AND(SubLevel::SubLevelBrickRTSetting, coinDrop, coinOffset, clearOnNoBoss, until)
};

/// The content of order.json: all levels, in the order of play.
struct Order {
    std::string plan;
    int64_t version = 1;
    std::vector<std::string> levels;
    FIELDS(plan, version, levels)
};

struct RoundEvent {
    std::string bricks;  ///< a row of bricks that comes in addition to the round's row in "rounds"
    TishiType banner = TishiType::None;
    std::string hint;  ///< a hint that is shown on the field in this round: a key of `GuideConfig::bgHintSettings`
    std::string portals;
    SubLevel::PipeBossRT pipeBoss;
    PropsType teach = PropsType::None;
    float fakeDamage = 0;
    FIELDS(bricks, banner, hint, portals, pipeBoss, teach, fakeDamage)
};

struct LevelSource {
    int64_t version = 1;
    int templateIndex = 0, background = 0;
    LevelState state = LevelState::normal;
    int length = 30, initBall = 1, initSkill = 0;
    bool hasBoss = false;
    int bossHp = 50, stageSwitchRound = 9999;
    Rising hp;
    engine::OrderedMap<std::string, BrickRule> legend;
    std::vector<std::string> rounds;
    int repeatFrom = 1;
    engine::OrderedMap<std::string, int> barriers;
    engine::OrderedMap<std::string, RoundEvent> at;
    std::vector<std::string> teaching;  ///< layers of bricks for the tutorial; "/" separates the rows of a layer
    std::vector<std::string> teachingHints;
    /// What ends the level: "victory" (the victory brick is destroyed), "boss" (the boss is destroyed) or "closing" (only the game's last level,
    /// which ends by itself). Endless and bonus runs have "groups", and no rounds in their file.
    std::string goal = "victory";
    /// How many bricks of which kinds must be destroyed before the victory brick comes. If this is empty, it comes in the last round of the level.
    engine::OrderedMap<std::string, int> wanted;
    float victoryHp = 10;  ///< hit points of the victory brick, as a multiple of a simple brick's in the last round
    std::vector<BuffData> entry;
    std::vector<std::string> offers{"Data/Random/RogueRandom2"};
    std::vector<std::string> victoryBuffs;  ///< rogue buffs that the player gets for winning, such as "Data/Rogue/Frost"
    float dynamicHp = 0;  ///< additional hit points of each brick, as a multiple of the character's strength (`CharacterManager::GetDynamicHp`)
    float dynamicHurt = 0;  ///< additional damage when bricks get through, as a fraction of the character's health
    engine::OrderedMap<ItemType, int> firstWin;  ///< items for the first win, beside those of tables/pay.json

    void ListFields(engine::FieldList& list) {
        list.Add("version, templateIndex, background, state, length, initBall, initSkill, hasBoss, bossHp, stageSwitchRound, hp, legend", version,
                 templateIndex, background, state, length, initBall, initSkill, hasBoss, bossHp, stageSwitchRound, hp, legend);
        list.Add("rounds, repeatFrom, barriers, at, teaching, teachingHints, goal, wanted, victoryHp, entry, offers, firstWin", rounds, repeatFrom,
                 barriers, at, teaching, teachingHints, goal, wanted, victoryHp, entry, offers, firstWin);
        list.Add("victoryBuffs, dynamicHp, dynamicHurt", victoryBuffs, dynamicHp, dynamicHurt);
        list.Key("templateIndex", "template");
    }
};

class LevelScribe {
public:
    LevelScribe(const LevelNumber& number, const LevelSource& level, const std::map<std::string, SubLevel::PipePortalRTGroup>& portals,
                std::string file)
        : number_(number), level_(level), portals_(portals), file_(std::move(file)), random_(static_cast<int>(number.GetKey())) {}

    SubLevel::SubLevelLayoutConfig Bake() {
        const bool isRun = number_.type() == LevelType::Endless || number_.type() == LevelType::Bonus;
        if (isRun && (level_.goal != "groups" || !level_.rounds.empty()))
            Fail("goal", "Endless and Bonus levels need \"goal\": \"groups\", and no \"rounds\"");
        if (!isRun && level_.goal != "victory" && level_.goal != "boss" && level_.goal != "closing")
            Fail("goal", "expected \"victory\", \"boss\" or \"closing\"");
        CheckNumbers();
        SubLevel::SubLevelLayoutConfig layout;
        layout.levelName = number_.name;
        layout.levelType = number_.type();
        layout.levelState = level_.state;
        layout.templateIndex = level_.templateIndex;
        layout.backgroundIndex = level_.background;
        layout.levelLength = level_.length;
        layout.length = level_.length + (level_.goal == "boss" || !level_.wanted.empty() ? MANY_SPARE_ROUNDS : SPARE_ROUNDS);
        layout.initBall = level_.initBall;
        layout.initSkillCnt = level_.initSkill;
        layout.hasBoss = level_.hasBoss;
        layout.bossHp = level_.bossHp;
        layout.stageSwitchRound = level_.stageSwitchRound;
        layout.levelEntry = level_.entry;
        layout.buffGroupsRT = level_.offers;
        layout.victoryBuffRT = level_.victoryBuffs;
        layout.dynamicHp = level_.dynamicHp;
        layout.dynamicHurt = level_.dynamicHurt;

        size_t rounds = static_cast<size_t>(layout.length) + 1;
        ExpectRounds("at", level_.at, layout.length);
        ExpectRounds("barriers", level_.barriers, layout.length);
        ExpectRounds("hp.from", level_.hp.from, layout.length);
        layout.allBricksRT.resize(rounds);
        layout.allEventsRT.resize(rounds);
        layout.allSpecialRT.resize(rounds);
        layout.allHintTextRT.resize(rounds);
        std::vector<std::string> rows = Rows();
        for (size_t round = 1; round < rounds; ++round) {
            const int* barriers = level_.barriers.Find(std::to_string(round));
            // The first entry of this list is for round 1; the other lists also have an entry for round 0.
            layout.adjustCntRT.push_back(barriers ? *barriers : round > 1 ? layout.adjustCntRT.back() : -1);
            if (!rows.empty()) layout.allBricksRT[round] = Row(rows[RowOf(round, rows.size())], static_cast<int>(round), "rounds");
            if (const RoundEvent* event = level_.at.Find(std::to_string(round))) BakeEvent(layout, *event, round);
        }
        if (level_.goal == "victory") layout.victoryBricksRT = {VictoryBrick(layout)};
        for (const auto& [kind, count] : level_.wanted) layout.victoryQueryListRT.push_back(Wanted(kind, count, layout));
        if (level_.goal == "victory" || level_.goal == "boss") CheckRounds(layout);
        for (const std::string& layer : level_.teaching) layout.bricksOnEmptyRT.push_back(TeachingLayer(layer));
        layout.hintOnEmptyRT = level_.teachingHints;
        layout.hintOnEmptyRT.resize(layout.bricksOnEmptyRT.size());
        return layout;
    }

private:
    [[noreturn]] void Fail(std::string_view path, std::string_view problem) const { throw DataError(file_, path, problem); }

    void CheckNumbers() const {
        auto expect = [this](std::string_view path, float value, float least, float most) {
            if (value < least || value > most) Fail(path, fmt::format("expected a number from {} to {}, found {}", least, most, value));
        };
        constexpr float MUCH = 1e6f;
        expect("template", static_cast<float>(level_.templateIndex), 0, CHAPTERS - 1);
        if ((level_.templateIndex == CHAPTERS - 1) != (level_.goal == "closing"))
            Fail("template", fmt::format("{} belongs to \"goal\": \"closing\", and to no other goal: in this arena, the game ends after a few shots",
                                         CHAPTERS - 1));
        expect("length", static_cast<float>(level_.length), 1, LONGEST);
        expect("initBall", static_cast<float>(level_.initBall), 1, 100);
        expect("bossHp", static_cast<float>(level_.bossHp), 1, MUCH);
        expect("hp.start", level_.hp.start, 0.1f, MUCH);
        expect("hp.step", level_.hp.step, 0, MUCH);
        for (const auto& [round, step] : level_.hp.from) expect("hp.from." + round, step, 0, MUCH);
        expect("victoryHp", level_.victoryHp, 0.1f, MUCH);
        expect("dynamicHp", level_.dynamicHp, 0, MUCH);
        expect("dynamicHurt", level_.dynamicHurt, 0, 1);
        for (const auto& [letter, rule] : level_.legend) expect("legend." + letter, rule.FinalHp(level_.hp.start), 0.1f, MUCH);
    }

    /// Throws if a key isn't a round of the level: what stands under such a key would never come.
    template <class T>
    void ExpectRounds(std::string_view path, const engine::OrderedMap<std::string, T>& byRound, int last) const {
        for (const auto& [round, value] : byRound) {
            int64_t number = engine::ParseInteger(round).value_or(0);
            if (number < 1 || number > last || std::to_string(number) != round)
                Fail(path, fmt::format("expected a round from 1 to {}, found \"{}\"", last, round));
        }
    }

    /// Returns the condition that `count` bricks of a kind were destroyed. Throws unless more of them come: those that reach the player don't count,
    /// so the level could become impossible to win.
    StatisticQuery Wanted(const std::string& name, int count, const SubLevel::SubLevelLayoutConfig& layout) const {
        auto kind = engine::ParseEnum<BrickType>(name);
        if (!kind) Fail("wanted", fmt::format("there is no kind of brick \"{}\"", name));
        int64_t coming = 0;
        for (const auto* rounds : {&layout.allBricksRT, &layout.allEventsRT})
            for (const auto& bricks : *rounds) coming += std::ranges::count(bricks, *kind, &BrickInfo::brickType);
        if (count < 1 || count >= coming)
            Fail("wanted." + name,
                 fmt::format("{} are wanted and {} come; expected at least 1, and fewer than come, because some reach the player", count, coming));
        return {.queryType = StatisticsManager::QueryType::Level,
                .quest = {.type = StatisticsType::Destroy, .brick = *kind},
                .compare = CompareType::GreaterOrEqual,
                .result = count};
    }

    /// Throws if the level breaks a rule for all levels with rounds, such as that each boss is announced in the round in which it comes.
    void CheckRounds(const SubLevel::SubLevelLayoutConfig& layout) const {
        constexpr int BOSS_ROUND = 20, NEVER = 9999;
        if (level_.stageSwitchRound != (level_.hasBoss ? BOSS_ROUND : NEVER))
            Fail("stageSwitchRound", fmt::format("expected {} with \"hasBoss\", and none without", BOSS_ROUND));
        bool hasFinalBoss = level_.hasBoss || std::ranges::any_of(layout.allEventsRT, [](const auto& bricks) {
                                return std::ranges::any_of(bricks, &BrickInfo::isFinalBoss);
                            });
        if (level_.goal == "boss" && !hasFinalBoss) Fail("goal", "\"boss\" needs \"hasBoss\", or a brick with \"isFinalBoss\" in \"at\"");
        if (number_.type() == LevelType::Challenge && layout.allHintTextRT[1] != TishiType::Challenge)
            Fail("at", "a challenge needs \"banner\": \"Challenge\" in round 1");
        for (size_t round = 1; round <= static_cast<size_t>(layout.levelLength); ++round) {
            bool bringsBoss = std::ranges::any_of(layout.allEventsRT[round],
                                                  [](const BrickInfo& brick) { return engine::NameOf(brick.brickType).ends_with("BossBrick"); });
            if (bringsBoss != (layout.allHintTextRT[round] == TishiType::Boss))
                Fail("at", fmt::format("round {}: {}", round,
                                       bringsBoss ? "a boss needs \"banner\": \"Boss\"" : "\"banner\": \"Boss\" needs a boss in \"bricks\""));
        }
        for (size_t first = 1; first + WAVE - 1 <= static_cast<size_t>(layout.levelLength); first += WAVE) CheckWave(layout, first);
    }

    /// Throws if a wave (`WAVE` rounds) has too many bricks, or not exactly the number of bricks with balls and surprises that each wave needs: with
    /// them the player gets stronger as fast as the bricks. Challenges may have none of them.
    void CheckWave(const SubLevel::SubLevelLayoutConfig& layout, size_t first) const {
        constexpr size_t LAST_BALL_ROUND = 20, MOST_ON_AVERAGE = 5;
        auto fail = [&](std::string_view problem) { Fail("rounds", fmt::format("rounds {} to {}: {}", first, first + WAVE - 1, problem)); };
        size_t bricks = 0;
        std::map<BrickType, int> count;
        for (size_t round = first; round < first + WAVE; ++round) {
            bricks += layout.allBricksRT[round].size();
            for (const BrickInfo& brick : layout.allBricksRT[round]) ++count[brick.brickType];
        }
        if (bricks > MOST_ON_AVERAGE * WAVE) fail(fmt::format("expected {} bricks at most, found {}", MOST_ON_AVERAGE * WAVE, bricks));
        auto expect = [&](BrickType kind, int due) {
            bool goesWithout = number_.type() == LevelType::Challenge && count[kind] == 0;
            if (count[kind] != due && !goesWithout) fail(fmt::format("expected {} {}, found {}", due, engine::NameOf(kind), count[kind]));
        };
        expect(BrickType::AddBallBrick, first <= LAST_BALL_ROUND ? 2 : 0);
        expect(BrickType::SurpriseBrick, 1);
    }

    /// Returns the rows of "rounds". An entry "*3 ss.m.ss" becomes three equal rows.
    std::vector<std::string> Rows() const {
        std::vector<std::string> rows;
        for (const std::string& text : level_.rounds) {
            size_t gap = text.find(' ');
            int times = text.starts_with('*') && gap != std::string::npos ? std::stoi(text.substr(1, gap)) : 1;
            for (int i = 0; i < times; ++i) rows.push_back(gap == std::string::npos ? text : text.substr(gap + 1));
        }
        if (!rows.empty() && (level_.repeatFrom < 1 || level_.repeatFrom > static_cast<int>(rows.size())))
            Fail("repeatFrom", fmt::format("expected a row from 1 to {}, found {}", rows.size(), level_.repeatFrom));
        return rows;
    }
    size_t RowOf(size_t round, size_t rows) const {
        size_t first = static_cast<size_t>(level_.repeatFrom) - 1, place = round - 1;
        return place < rows ? place : first + (place - rows) % (rows - first);
    }

    const BrickRule& RuleOf(char letter, const std::string& row, std::string_view path) {
        if (letter == DRAWN && !level_.legend.empty())
            return (level_.legend.begin() + random_.Range(0, static_cast<int>(level_.legend.size())))->second;
        const BrickRule* rule = level_.legend.Find(std::string(1, letter));
        if (!rule) Fail(path, fmt::format("\"legend\" lacks the letter \"{}\" of \"{}\"", letter, row));
        return *rule;
    }

    std::vector<BrickInfo> Row(const std::string& row, int round, std::string_view path) {
        if (row.size() != COLUMNS) Fail(path, fmt::format("expected {} letters, one for each column, found {} in \"{}\"", COLUMNS, row.size(), row));
        std::vector<BrickInfo> bricks;
        for (int column = 1; column <= COLUMNS; ++column) {
            char letter = row[static_cast<size_t>(column) - 1];
            if (letter == EMPTY) continue;
            BrickRule rule = RuleOf(letter, row, path);
            if (rule.until > 0 && round > rule.until) rule = BrickRule(BrickType::SimpleBrick);
            bricks.push_back(Brick(rule, column, level_.hp.At(round)));
        }
        return bricks;
    }

    static BrickInfo Brick(const BrickRule& rule, int column, float roundHp) {
        BrickInfo brick = rule.GetBrickInfo({BrickInfo::ENTRY_ROW, column}, roundHp);
        brick.finalHp = std::ceil(brick.finalHp);
        brick.coinDrop = rule.coinDrop;
        brick.coinOffset = rule.coinOffset;
        brick.clearOnNoBoss = rule.clearOnNoBoss;
        return brick;
    }

    /// Returns the victory brick. Its column is the one nearest to the middle that neither an immovable brick nor the pipe blocks.
    BrickInfo VictoryBrick(const SubLevel::SubLevelLayoutConfig& layout) const {
        constexpr int PIPE = 4;  ///< column of the pipe in the first chapter's arena, which destroys the bricks below it
        auto isTaken = [&layout](int column) {
            if (layout.templateIndex == 0 && column == PIPE) return true;
            return std::ranges::any_of(layout.allEventsRT, [column](const std::vector<BrickInfo>& bricks) {
                return std::ranges::any_of(bricks, [column](const BrickInfo& brick) { return !brick.canMove && brick.col == column; });
            });
        };
        int column = (COLUMNS + 1) / 2;
        for (int step = 1; isTaken(column) && step < COLUMNS; ++step) column += step % 2 != 0 ? step : -step;
        BrickRule rule(BrickType::VictoryBrick);
        rule.hpMul = level_.victoryHp;
        rule.destroyOtherBrick = true;  // so that it comes even if the column is full
        return Brick(rule, column, level_.hp.At(level_.length));
    }

    /// Returns the bricks of a layer of the tutorial. Its first row is the row in which new bricks enter the field.
    std::vector<BrickInfo> TeachingLayer(const std::string& layer) {
        std::vector<BrickInfo> bricks;
        int row = BrickInfo::ENTRY_ROW;
        for (size_t start = 0; start <= layer.size(); ++row) {
            size_t end = std::min(layer.find('/', start), layer.size());
            for (BrickInfo& brick : Row(layer.substr(start, end - start), 1, "teaching")) {
                brick.row = row;
                bricks.push_back(brick);
            }
            start = end + 1;
        }
        return bricks;
    }

    void BakeEvent(SubLevel::SubLevelLayoutConfig& layout, const RoundEvent& event, size_t round) {
        if (!event.bricks.empty()) layout.allEventsRT[round] = Row(event.bricks, static_cast<int>(round), fmt::format("at.{}.bricks", round));
        layout.allHintTextRT[round] = event.banner;
        if (!event.hint.empty()) layout.backgroundHintEvents.Set(static_cast<int>(round), event.hint);
        SubLevel::SpecialEventInfo& special = layout.allSpecialRT[round];
        special.pipeBoss = event.pipeBoss;
        special.propsTeach = event.teach;
        special.fakeDamage = event.fakeDamage;
        if (event.portals.empty()) return;
        auto portals = portals_.find(event.portals);
        if (portals == portals_.end())
            Fail(fmt::format("at.{}.portals", round), fmt::format("levels/portals.json has no arrangement \"{}\"", event.portals));
        special.pipePortal = portals->second;
    }

    const LevelNumber& number_;
    const LevelSource& level_;
    const std::map<std::string, SubLevel::PipePortalRTGroup>& portals_;
    std::string file_;
    engine::RandomGenerator random_;
};

/// Whether the level has a boss: that of its chapter, or one that comes in a round.
bool HasBoss(const SubLevel::SubLevelLayoutConfig& layout) { return layout.hasBoss || std::ranges::count(layout.allHintTextRT, TishiType::Boss) > 0; }

/// Fills in what the catalogue of levels stores about a level's layout.
void FillMetaData(LevelMataData& meta, const SubLevel::SubLevelLayoutConfig& layout) {
    meta.templateIndex = layout.templateIndex;
    meta.backGroundIndex = layout.backgroundIndex;
    meta.state = HasBoss(layout) ? LevelState::boss : layout.levelState;
    meta.levelEntry = layout.levelEntry;
    std::set<BrickType> known;
    for (const auto* rounds : {&layout.allBricksRT, &layout.allEventsRT, &layout.bricksOnEmptyRT})
        for (const auto& bricks : *rounds)
            for (const BrickInfo& brick : bricks)
                if (known.insert(brick.brickType).second) meta.bricks.push_back(brick.brickType);
    if (layout.levelState != LevelState::bonus)
        for (const BrickInfo& thief : layout.victoryBricksRT) meta.bricks.push_back(thief.brickType);
    constexpr BrickType CHAPTER_BOSSES[] = {BrickType::ValveBrick, BrickType::ClockBossBrick, BrickType::CircuitBoardBossBrick};
    if (layout.hasBoss) meta.bricks.push_back(CHAPTER_BOSSES[layout.templateIndex]);  // part of the arena, so no round lists it
    // The level's card shows the last four kinds of this list. Bosses and special kinds should be among them, so the common kinds move to the front.
    for (BrickType common : {BrickType::SurpriseBrick, BrickType::SimpleBrick})
        if (std::erase(meta.bricks, common) > 0) meta.bricks.insert(meta.bricks.begin(), common);
}

/// Reads the name of a level, such as "MainLine_1_6". Throws if it has another form.
LevelNumber ReadLevelName(const std::string& name) {
    std::vector<std::string> parts = engine::Split(name, '_');
    parts.resize(3);
    auto type = engine::ParseEnum<LevelType>(parts[0]);
    auto major = engine::ParseInteger(parts[1]), sub = engine::ParseInteger(parts[2]);
    if (type && major && sub)
        if (LevelNumber number(static_cast<int>(*major), static_cast<int>(*sub), *type); number.name == name) return number;
    throw DataError("levels/order.json", "levels", fmt::format("expected names of levels such as \"MainLine_1_6\", found \"{}\"", name));
}

template <class T>
void WritePacked(const fs::path& file, const T& record) {
    tools::WriteWhole(file, engine::Pack(engine::WriteJsonText(record)));
}

}  // namespace

std::vector<WrittenLevel> WriteLevels(const fs::path& content, const fs::path& out) {
    fs::path folder = content / "levels", plans = out / "ConfigDatas/RuntimeLoad";
    auto read = [&](const std::string& name, auto& record) {
        std::string file = "levels/" + name + ".json";
        engine::ReadJson(engine::ParseJson(tools::ReadWhole(content / file), file, engine::Comments::Allowed), record, engine::ReadRules::STRICT,
                         file);
    };
    Order order;
    read("order", order);
    engine::OrderedMap<std::string, SubLevel::PipePortalRTGroup> arrangements;
    read("portals", arrangements);
    std::map<std::string, SubLevel::PipePortalRTGroup> portals(arrangements.begin(), arrangements.end());

    std::vector<WrittenLevel> written;
    SubLevel::RuntimeLoadConfig catalogue;
    catalogue.timestamp = order.version;
    catalogue.path = order.plan;
    for (const std::string& name : order.levels) {
        if (std::ranges::count(order.levels, name) > 1) throw DataError("levels/order.json", "levels", fmt::format("\"{}\" is listed twice", name));
        LevelNumber number = ReadLevelName(name);
        if (!fs::exists(folder / (name + ".json")))
            throw DataError("levels/order.json", "levels", fmt::format("there is no file levels/{}.json", name));
        LevelSource source;
        read(name, source);
        number.timestamp = source.version;
        auto layout = LevelScribe(number, source, portals, "levels/" + name + ".json").Bake();
        number.displayName = fmt::format("{}-{}", number.majorLevel, number.subLevel);
        FillMetaData(number.metaData, layout);
        WritePacked(plans / order.plan / name, layout);
        const_cast<std::vector<LevelNumber>*>(catalogue.GetLevels(number.type()))->push_back(number);
        written.push_back({number, source.firstWin, source.goal != "closing"});
    }
    WritePacked(plans / order.plan / "RuntimeLoadConfig", catalogue);

    SubLevel::PlanSelectConfig plan;
    plan.timestamp = order.version;
    plan.allPaths = {{order.plan, 1, 0}};
    WritePacked(plans / "PlanConfig", plan);
    return written;
}

}  // namespace scribe
