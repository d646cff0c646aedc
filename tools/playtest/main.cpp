// Measures how hard levels are, and finds turns that never end. The automatic player of battle/levels/AutoPlay.h plays the levels without drawing
// them, as fast as the machine can.
//
//     playtest MainLine_1_3 --battles 200 --player aims
//     playtest --all --battles 100
//     playtest MainLine_1_3 --battles 60 --player new --owns owns.txt
//     playtest MainLine_1_3 --seed 41 --trace
//     playtest MainLine_2_4 --owns owns.txt --wanted 85             # finds the hit points with which 85 of 100 battles are won
//
// For each level it prints how many battles were won, how long they were, and the median time from a volley's last hit until the turn went on.
//
// Tune the first chapter with `--player new`, who plays as people do on their first days: most of them should win its first bosses. The other
// players aim too well for that.
//
// Each battle runs in a process of its own. With the same options and the same seed it is always the same. Its player is new, but has reached the
// main-line level that he plays. The program ends with 1 if a battle got stuck, crashed or wrote an error to the log.
//
// The file for --owns says what a player owns when he comes to a level. Each line has the level's name, the levels of the training and the focus,
// and then chips, circuit board and the rest as the player record stores them. tests/archive/Month_test.cpp writes such a file, which also has lines
// for days, such as "Day_7". Several lines for one level stand for several players, who play its battles in turn.

#include <fmt/core.h>
#include <fmt/ranges.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <map>
#include <optional>
#include <sstream>
#include <thread>

#include "app/Game.h"
#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/MessageControl.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/Level4.h"
#include "battle/levels/LevelManager.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/base/Random.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/system/TemporaryFolder.h"

using namespace Vantorel;

namespace {

struct Player {
    const char* name;
    AutoTestGame::Aim aim;
    AutoTestGame::Choice choice;
    float sweepStep = 2;
};
constexpr Player PLAYERS[] = {
    {"up", AutoTestGame::Aim::Up, AutoTestGame::Choice::Random},
    {"random", AutoTestGame::Aim::Random, AutoTestGame::Choice::Random},
    {"aims", AutoTestGame::Aim::BestOfSweep, AutoTestGame::Choice::Random},
    {"new", AutoTestGame::Aim::Newcomer, AutoTestGame::Choice::Random, 35},
    {"glances", AutoTestGame::Aim::BestOfSweep, AutoTestGame::Choice::Random, 35},
    {"thinks", AutoTestGame::Aim::BestOfSweep, AutoTestGame::Choice::KeepsToItsLine},
};

/// How a level is played.
struct Conditions {
    const Player* player = PLAYERS;
    std::vector<std::string> owned;  ///< what each of the players owns who play in turn: the level's lines of the file for --owns
    float hp = 1;       ///< factor for the hit points of all bricks
    bool isTraced = false;
};

/// Gives the player what he owns by a line of the file for --owns.
void Own(const std::string& owned) {
    std::istringstream words(owned);
    int training = 0, focus = 0;
    std::string character;
    words >> training >> focus >> character;
    for (; training > 0; --training) CharacterManager::RaiseAbility(UpgrageType::Normal);
    for (; focus > 0; --focus) CharacterManager::RaiseAbility(UpgrageType::Rare);
    ArchiveUtil::PlayerData().character = CharacterArchive::LoadFromString(character);
    CharacterManager::Refresh();
}

/// Stands in for the game's panels: picks buffs and accepts the revival, a frame after the battle has asked for it.
class Panels final : public PanelPort {
public:
    Panels() { Install(this); }
    ~Panels() override { Install(nullptr); }

    bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) override {
        if (auto* result = dynamic_cast<GameAccountInfo*>(info.get())) {
            if (result->mode == GameAccountMode::Revive) isReviving_ = true;
            else hasEnded = true;
            return true;
        }
        if (id != PICK) return false;
        return isPicking_ = true;
    }
    void Tell(std::string_view id, PanelRequest request) override { isPicking_ &= id != PICK || request != PanelRequest::Hide; }
    bool IsActive(std::string_view id) override { return isPicking_ && id == PICK; }

    void Answer() {
        if (std::exchange(isReviving_, false)) {
            AutoTestGame::OnRevive();
            GameUtil::Revive();
        }
        if (!isPicking_) return;
        while (GameManager::Instance()->ChooseSkillCount() > 0) {
            auto offer = LevelManager::Instance()->SubLevelConfig().SelectRogueBuff();
            if (offer.empty()) break;
            BuffManager::Instance()->Pick(*AutoTestGame::Choose(offer));
        }
        isPicking_ = false;
        MessageControl::Instance()->OnSkillChosen();
    }

    bool hasEnded = false;

private:
    static constexpr std::string_view PICK = PanelIds::CHOOSE_SKILL_PANEL;
    bool isPicking_ = false, isReviving_ = false;
};

/// The result of a battle, which its process returns as one line of text.
struct Result {
    bool hasWon = false, hasRevived = false;
    int rounds = 0, errors = 0;
    int group = 0;  ///< number of the group of waves that an endless run has reached
    float minutes = 0;
    std::vector<float> afterLastHit;  ///< for each volley, the seconds from its last hit until the next state of the turn
    std::string stuckIn;  ///< if the battle got stuck, the state and the work that never ended

    std::string Text() const {
        return fmt::format("{:d} {:d} {} {} {} {} {} {:.2f} {}", hasWon, hasRevived, rounds, errors, group, minutes, afterLastHit.size(),
                           fmt::join(afterLastHit, " "), stuckIn);
    }
    static std::optional<Result> Read(const std::string& text) {
        Result result;
        std::istringstream words(text);
        size_t volleys = 0;
        if (!(words >> result.hasWon >> result.hasRevived >> result.rounds >> result.errors >> result.group >> result.minutes >> volleys))
            return std::nullopt;
        result.afterLastHit.resize(volleys);
        for (float& seconds : result.afterLastHit) words >> seconds;
        std::getline(words >> std::ws, result.stuckIn);
        return result;
    }
};

/// Calls `use` with an engine that draws nothing and always starts at the same date. Returns what `use` returns.
template <class F>
std::string WithEngine(F&& use) {
    engine::SetConsoleLevel(engine::LogLevel::Error);
    const engine::TemporaryFolder data;
    engine::Engine engine(GameSettings(data.Path()));
    engine::Clock::DriveByHand(1767600000, 0);  // Monday 5 January 2026, 08:00
    GameUtil::SetServerTime(GameUtil::GetUnsafeUtcSecondTimestamp());
    return use(engine);
}

std::string LevelNames() {
    return WithEngine([](engine::Engine&) {
        std::string names;
        for (LevelType type : {LevelType::MainLine, LevelType::Challenge})
            for (const LevelNumber& level : SceneController::GetLevels(type)) names += level.name + " ";
        return names;
    });
}

void Trace() {
    fmt::print("round {}: {} balls, {} bricks down to row {}, health {}\n", GameManager::Instance()->CurrentRounds(),
               BallManager::Instance()->CurrentBallCount(), BrickManager::Instance()->NotPropsBrickCount(),
               BrickManager::ROWS - BrickManager::Instance()->GetNearestDistance(), Character::Instance()->PlayerHealth());
    std::fflush(stdout);
}

std::string PlayBattle(const std::string& level, int seed, const Conditions& conditions) {
    constexpr float FRAME = 1.0f / 60;
    constexpr double LONG_SHOT = 60, PATIENCE = 120;
    int errors = 0;
    engine::AddLogListener([&errors](const engine::LogLine& line) { errors += line.level == engine::LogLevel::Error; });
    return WithEngine([&](engine::Engine& engine) {
        Result result;
        auto place = SceneController::FindLevel(level);
        if (!place) return std::string();
        AutoTestGame::SelectLevel(place->first, place->second);
        AutoTestGame::isAuto = true;
        AutoTestGame::aimMode = conditions.player->aim;
        AutoTestGame::testChooseMode = conditions.player->choice;
        AutoTestGame::sweepStep = conditions.player->sweepStep;
        if (!conditions.owned.empty()) Own(conditions.owned[static_cast<size_t>(seed) % conditions.owned.size()]);
        Panels panels;
        double changedAt = 0, now = 0, lastHitAt = 0;
        engine::MakeObject("Statistics").Add<StatisticsManager>().OnComboAdd.Add([&](HitContext&) { lastHitAt = now; });
        engine::GameRandom().Seed(seed);
        engine::Copy(*engine::Load<engine::Template>("battle/battle"));
        engine.Step(FRAME);
        DataManager::buffRT->brickHpMul *= conditions.hp;  // the first frame has created these modifiers
        UnlockUtil::GetEntry(ExternalSystem::CharacerSkill)->CheckAndUnlock();  // the skill's button does it in the game
        StateName state = StateName::End;
        while (!panels.hasEnded) {
            engine.Step(FRAME);
            now += FRAME;
            panels.Answer();
            if (StateMachine::Instance()->CurrentState() == StateName::Idle && Character::Instance()->IsEnergyFull())
                Character::Instance()->Evolution(static_cast<ElementType>(ArchiveUtil::Skill().currentSelect));
            if (auto* closing = LevelManager::Instance()->GetLevel<Level4>(); closing && closing->IsClosing()) break;
            StateName seen = StateMachine::Instance()->CurrentState();
            if (StateName left = std::exchange(state, seen); left != seen) {
                if (left == StateName::Shooting && lastHitAt > changedAt) result.afterLastHit.push_back(static_cast<float>(now - lastHitAt));
                changedAt = now;
                if (conditions.isTraced && seen == StateName::Shooting) Trace();
            }
            // Calls the balls back, as people do when the last one flies on and on.
            if (now - changedAt > LONG_SHOT && BallManager::Instance()->CanRecycle()) BallManager::Instance()->CollectAllBalls();
            if (now - changedAt < PATIENCE) continue;
            result.stuckIn = fmt::format("the state {}; it waits for {} balls, {} elements, {} bricks and {} effects of the level",
                                         engine::NameOf(state), BallManager::Instance()->Balls().size(), ElementManager::Instance()->remainEvent.n(),
                                         BrickManager::Instance()->remainEvent.n(), LevelManager::Instance()->remainEvent.n());
            break;
        }
        bool isAtTheEnd = !panels.hasEnded && result.stuckIn.empty();  // the last level of the game only ends; that counts as won
        result.hasWon = isAtTheEnd || GameManager::Instance()->isVictory();
        result.hasRevived = AutoTestGame::CurrentLog().dieTime > 0;
        result.rounds = GameManager::Instance()->CurrentRounds();
        result.group = LevelManager::Instance()->SubLevelConfig().run.endlessGroupCntRT;
        result.minutes = static_cast<float>(now / 60);
        result.errors = errors;
        return result.Text();
    });
}

// --- Processes ---

struct Job {
    std::function<std::string()> work;
    std::function<void(const std::string&)> onEnd;  ///< gets an empty text if the process crashed
};

/// Runs each job in a process of its own, `atOnce` of them at a time.
void RunAll(std::vector<Job> jobs, size_t atOnce) {
    struct Running {
        int answer;
        size_t job;
        std::string text;
    };
    std::map<pid_t, Running> running;
    for (size_t next = 0; next < jobs.size() || !running.empty();) {
        while (next < jobs.size() && running.size() < atOnce) {
            int ends[2];
            if (pipe(ends) != 0) throw std::runtime_error("the system has no more pipes: use fewer --jobs");
            std::fflush(stdout);
            pid_t child = fork();
            if (child == 0) {
                std::string text = jobs[next].work();
                bool isSent = write(ends[1], text.data(), text.size()) == static_cast<ssize_t>(text.size());  // short enough for the pipe's buffer
                std::_Exit(isSent ? 0 : 1);
            }
            close(ends[1]);
            running[child] = {ends[0], next++, {}};
        }
        int status = 0;
        pid_t ended = wait(&status);
        auto child = running.find(ended);
        if (child == running.end()) continue;
        char buffer[4096];
        for (ssize_t size; (size = read(child->second.answer, buffer, sizeof buffer)) > 0;)
            child->second.text.append(buffer, static_cast<size_t>(size));
        close(child->second.answer);
        jobs[child->second.job].onEnd(status == 0 ? child->second.text : "");
        running.erase(child);
    }
}

/// The name of a level, and the seed of the battle.
using Battle = std::pair<std::string, int>;

std::map<Battle, std::string> PlayAll(const std::vector<Battle>& battles, const std::map<std::string, Conditions>& conditions, int atOnce) {
    std::map<Battle, std::string> results;
    std::vector<Job> jobs;
    for (const Battle& battle : battles)
        jobs.push_back({[&battle, &conditions] { return PlayBattle(battle.first, battle.second, conditions.at(battle.first)); },
                        [&battle, &results](const std::string& text) { results[battle] = text; }});
    RunAll(std::move(jobs), static_cast<size_t>(std::max(atOnce, 1)));
    return results;
}

/// A row of the printed table: sums over the battles of one level, or of all levels.
struct Row {
    int battles = 0, won = 0, revived = 0, stuck = 0, errors = 0, groups = 0;
    double rounds = 0, minutes = 0;
    std::vector<float> afterLastHit;

    float MedianAfterLastHit() {
        auto middle = afterLastHit.begin() + static_cast<std::ptrdiff_t>(afterLastHit.size() / 2);
        std::ranges::nth_element(afterLastHit, middle);
        return middle == afterLastHit.end() ? 0 : *middle;
    }
    void Add(const Result& result) {
        won += result.hasWon && !result.hasRevived;
        revived += result.hasWon && result.hasRevived;
        rounds += result.rounds;
        groups += result.group;
        minutes += result.minutes;
        errors += result.errors;
        stuck += !result.stuckIn.empty();
        afterLastHit.insert(afterLastHit.end(), result.afterLastHit.begin(), result.afterLastHit.end());
    }
    void Print(const std::string& name, const char* player) {
        double all = std::max(battles, 1);
        fmt::print("{:<16}{:<8}{:>4.0f}%{:>8.0f}%{:>8.1f}{:>9.1f}{:>9.1f}s{:>7}{:>8}{}\n", name, player, 100 * won / all, 100 * revived / all,
                   rounds / all, minutes / all, MedianAfterLastHit(), stuck, errors,
                   groups > 0 ? fmt::format("   up to group {:.1f}", groups / all) : "");
    }
};

// --- Finding hit points ---

/// The battles that were played with one factor for the level's hit points.
struct Try {
    float hp = 1;
    int won = 0, battles = 0;
};

/// Estimates the factor for a level's hit points with which this share of its battles is won. Assumes that the share falls along a logistic
/// curve as hit points grow, with the same slope for all levels, and takes the curve that fits the battles best.
float FactorFor(float share, const std::vector<Try>& tries) {
    constexpr float SLOPE = 5, DOUBT = 2.5f;
    auto logit = [](float p) { return std::log(p / (1 - p)); };
    float best = 0, likeliest = -1e9f;
    for (float middle = -6; middle < 14; middle += 0.05f) {
        float likelihood = -std::pow((middle - logit(share)) / DOUBT, 2.0f) / 2;  // without any battles the answer is 1
        for (const Try& tried : tries) {
            float p = std::clamp(1 / (1 + std::exp(SLOPE * std::log(tried.hp) - middle)), 1e-4f, 1 - 1e-4f);
            likelihood += static_cast<float>(tried.won) * std::log(p) + static_cast<float>(tried.battles - tried.won) * std::log(1 - p);
        }
        if (likelihood > likeliest) likeliest = likelihood, best = middle;
    }
    return std::exp((best - logit(share)) / SLOPE);
}

void FindHitPoints(const std::string& level, Conditions conditions, int share, int battles, int seed, int atOnce) {
    constexpr int STEPS = 4;
    const float wanted = std::clamp(static_cast<float>(share) / 100, 0.05f, 0.95f);
    std::vector<Try> tries;
    for (int step = 0; step < STEPS; ++step) {
        conditions.hp = FactorFor(wanted, tries);
        std::vector<Battle> plan;
        for (int i = 0; i < battles; ++i) plan.emplace_back(level, seed++);
        Try& tried = tries.emplace_back(conditions.hp, 0, battles);
        for (const auto& [battle, text] : PlayAll(plan, {{level, conditions}}, atOnce))
            if (auto result = Result::Read(text)) tried.won += result->hasWon && !result->hasRevived;
        fmt::print("{}: with {:.2f} times the hit points, {} of {} battles were won\n", level, tried.hp, tried.won, battles);
        std::fflush(stdout);
    }
    fmt::print("{}: {} % of the battles should be won with {:.2f} times the hit points\n", level, share, FactorFor(wanted, tries));
}

/// Returns the lines of the file for --owns, by level.
std::map<std::string, std::vector<std::string>> ReadOwned(const std::string& file) {
    std::map<std::string, std::vector<std::string>> owned;
    std::ifstream lines(file);
    for (std::string level, rest; lines >> level && std::getline(lines >> std::ws, rest);) owned[level].push_back(rest);
    return owned;
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<std::string> levels;
    std::string playerName = "aims", ownedFile, ownedAt;
    int battles = 20, seed = 1, wanted = 0, hp = 100, atOnce = static_cast<int>(std::thread::hardware_concurrency());
    const int cores = atOnce;
    bool isAll = false, isTraced = false, isTwice = false;
    engine::Options options("playtest", "Plays battles by itself, and prints how hard the levels are.");
    options.Add("[level...]", levels, "the levels to play, such as MainLine_1_3");
    options.Add("--all", isAll, "plays all main-line levels and challenges");
    options.Add("--battles N", battles, "battles of each level (20)");
    options.Add("--player NAME", playerName,
                "how to aim. up: always straight up; random; new: half of the volleys go straight at the boss or the lowest brick; glances: the best "
                "of 4 shots; aims: of 70 (default); thinks: also picks matching buffs");
    options.Add("--owns FILE", ownedFile, "a file with what players own at each level; the top of tools/playtest/main.cpp explains it");
    options.Add("--as NAME", ownedAt, "for all levels, uses the line of that file with this name: a level, or a day such as Day_7");
    options.Add("--hp N", hp, "hit points of all bricks, in per cent of the usual ones (100)");
    options.Add("--wanted N", wanted, "finds the hit points with which N of 100 battles are won");
    options.Add("--seed N", seed, "seed of the first battle; each further battle has the next number (1)");
    options.Add("--trace", isTraced, "plays one battle, and prints a line for each turn");
    options.Add("--jobs N", atOnce, "battles that run at the same time (one for each core)");
    options.Add("--twice", isTwice, "repeats all battles in reverse order, and reports each whose result differs");
    if (auto result = options.Read(count, arguments)) return *result;

    auto player = std::ranges::find(PLAYERS, playerName, [](const Player& known) { return std::string(known.name); });
    if (player == std::end(PLAYERS)) return options.Refuse("--player: expected up, random, new, glances, aims or thinks, not \"" + playerName + "\"");
    std::vector<std::string> known;
    RunAll({{&LevelNames,
             [&known](const std::string& names) {
                 std::istringstream words(names);
                 for (std::string name; words >> name;) known.push_back(name);
             }}},
           1);
    if (isAll) levels = known;
    if (levels.empty()) return options.Refuse("expected the name of a level, or --all");
    if (isTraced) battles = 1;
    auto owned = ReadOwned(ownedFile);
    if (!ownedFile.empty() && owned.empty()) return options.Refuse("--owns: " + ownedFile + " is missing or empty");
    std::map<std::string, Conditions> conditions;
    if (!ownedAt.empty() && !owned.contains(ownedAt)) return options.Refuse("--as: the file for --owns has no line " + ownedAt);
    for (const std::string& level : levels)
        conditions[level] = {player, owned[ownedAt.empty() ? level : ownedAt], static_cast<float>(hp) / 100, isTraced};
    if (wanted > 0) {
        for (const std::string& level : levels) FindHitPoints(level, conditions[level], wanted, battles, seed, atOnce);
        return 0;
    }

    std::vector<Battle> plan;
    for (const std::string& level : levels)
        for (int i = 0; i < battles; ++i) plan.emplace_back(level, seed + i);
    auto results = PlayAll(plan, conditions, atOnce);

    std::map<std::string, Row> rows;
    Row total;
    std::vector<std::string> faults;
    for (const Battle& battle : plan) {
        auto fault = [&](const std::string& what) { faults.push_back(fmt::format("{} --seed {}: {}", battle.first, battle.second, what)); };
        Row& row = rows[battle.first];
        ++row.battles, ++total.battles;
        auto result = Result::Read(results[battle]);
        if (!result) {
            fault("the battle crashed, or there is no such level");
            continue;
        }
        row.Add(*result), total.Add(*result);
        if (!result->stuckIn.empty()) fault("the battle is stuck in " + result->stuckIn);
        if (result->errors > 0) fault(fmt::format("{} errors in the log", result->errors));
    }
    if (isTwice) {
        std::ranges::reverse(plan);
        for (const auto& [battle, text] : PlayAll(plan, conditions, cores))
            if (text != results[battle])
                faults.push_back(fmt::format("{} --seed {}: two runs differ: \"{}\" and \"{}\"", battle.first, battle.second, results[battle], text));
    }

    fmt::print("{:<16}{:<8}{:>5}{:>9}{:>8}{:>9}{:>10}{:>7}{:>8}\n", "level", "player", "won", "revived", "rounds", "minutes", "after hit", "stuck",
               "errors");
    for (const std::string& level : levels) rows[level].Print(level, player->name);
    if (levels.size() > 1) total.Print("all", player->name);
    for (const std::string& fault : faults) fmt::print("{}\n", fault);
    return faults.empty() ? 0 : 1;
}
