#include "drive/RandomPlay.h"

#include <fmt/core.h>

#include <algorithm>
#include <climits>
#include <numeric>
#include <utility>
#include <vector>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "drive/PanelTouch.h"
#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/system/Probe.h"
#include "engine/system/Screen.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/meta/LevelStart.h"
#include "ui/widgets/UGuide.h"

using namespace Vantorel;
using engine::TouchPhase, engine::Vector2;

namespace {

constexpr float FRAME = 1.0f / 60;

/// Returns the weight of a button in the random choice of the one to press. If all had the same weight, most battles would soon be left.
float Weight(const std::string& button) {
    constexpr std::pair<const char*, float> WEIGHTS[] = {{"BtnPause", 3},     {"/Menu/Continue", 60}, {"Recycling", 0.3f},  {"MissionGameBtn", 10},
                                                         {"playBtn", 5},      {"BtnBG", 5},           {"NextBtn", 3},       {"ReviveBtn", 3},
                                                         {"ModeEntrance", 3}, {"shezhi", 0.1f},       {"tooltip", 0.1f},    {"Source", 0.1f},
                                                         {"BuffIcon", 0.02f}, {"BuffTooltip", 0.1f},  {"RewardItem", 0.1f}, {"Enemy", 0.1f},
                                                         {"Info", 0.1f}};
    auto known = std::ranges::find_if(WEIGHTS, [&](const auto& entry) { return button.find(entry.first) != button.npos; });
    return known == std::end(WEIGHTS) ? 1 : known->second;
}

Vector2 OnScreen(float x, float y) { return {x * static_cast<float>(engine::Screen::Width()), y * static_cast<float>(engine::Screen::Height())}; }

/// Whether the pause menu or another panel over the battle is open.
bool IsAsked() { return GameManager::Instance()->isPaused() || UIManager::Instance()->ShowsBetween(GUIConst::BATTLE_DISPLAY, INT_MAX); }

/// Whether an advert or a question of the publisher covers the game.
bool IsCardOpen() { return engine::FindObject("PublisherCard"); }

bool MayShoot() {
    const auto* turn = StateMachine::Instance();
    return turn && turn->CurrentState() == StateName::Idle && !IsAsked() && !Lumora::UGuide::ActiveGuide();
}

}  // namespace

RandomPlayer::RandomPlayer(Hands hands, int seed) : hands_(std::move(hands)), seed_(seed), random_(seed) {
    listener_ = engine::AddLogListener([this](const engine::LogLine& line) { errors_ += line.level == engine::LogLevel::Error; });
    engine::GameRandom().Seed(seed);
}
RandomPlayer::~RandomPlayer() { engine::RemoveLogListener(listener_); }

bool RandomPlayer::Play(float minutes) {
    while (now_ < minutes * 60 && errors_ == 0 && GoesOn()) Act();
    fmt::print("{} turns in {:.0f} minutes, {} restarts\n", turns_, now_ / 60, starts_);
    if (errors_ == 0 && GoesOn()) return true;
    fmt::print("{}:\n", errors_ > 0 ? "an error was logged after these actions" : "the game is stuck after these actions");
    for (const std::string& act : last_) fmt::print("  {}\n", act);
    return false;
}

bool RandomPlayer::GoesOn() {
    constexpr float IN_BATTLE = 4 * 60, AT_HOME = 15 * 60;
    std::string turn = engine::ReadProbe("round");
    if (std::exchange(turn_, turn) != turn) progressAt_ = now_, turns_ += !turn.empty();
    return now_ - progressAt_ < (turn.empty() ? AT_HOME : IN_BATTLE);
}

// --- Actions ---

void RandomPlayer::Act() {
    FillPurse();
    // While a panel or an advert covers the tabs, no hand could press a button that begins a battle.
    bool isInBattle = GameManager::Instance(), isHome = !isInBattle && IsOnTab() && !IsCardOpen() && !SceneController::IsChangingScene();
    bool isWatching = isInBattle && !MayShoot() && !IsAsked();  // a volley flies, or the settlement runs
    if (Comes(0.02f)) LookAway();
    else if (Comes(0.004f)) Restart();
    else if (isHome && Comes(0.1f)) BeginBattle();
    else if (MayShoot() && Comes(0.85f)) Shoot();
    else if (!isWatching || Comes(0.2f)) Press();
    Wait(random_.Range(0.0f, 0.8f));
}

/// Begins any level that the player has reached. The home's own button always leads to the last one.
void RandomPlayer::BeginBattle() {
    constexpr std::pair<LevelType, ExternalSystem> MODES[] = {{LevelType::Challenge, ExternalSystem::ChallengeMode},
                                                              {LevelType::Bonus, ExternalSystem::BonusMode},
                                                              {LevelType::Endless, ExternalSystem::EndlessMode}};
    LevelType type = LevelType::MainLine;
    int levels = ArchiveUtil::GetMaxMainlineIndex() + 1;
    if (const auto& [mode, system] = MODES[random_.Range(0, 3)]; UnlockUtil::IsUnlock(system) && Comes(0.3f)) {
        type = mode;
        levels = static_cast<int>(SceneController::GetLevels(mode).size());
    }
    int level = random_.Range(0, levels);
    Note(fmt::format("began {} {}", engine::NameOf(type), level));
    static_cast<void>(LevelStart::Enter(type, level));  // if stamina is missing, this opens the panel that offers some
}

void RandomPlayer::Shoot() {
    Vector2 from = OnScreen(0.5f, 0.27f), goal = OnScreen(random_.Range(0.1f, 0.9f), random_.Range(0.3f, 0.7f));
    Touch(TouchPhase::Began, from);
    int moves = random_.Range(3, 30);  // at least three: a shorter drag would not shoot
    for (int move = 1; move <= moves; ++move)
        Touch(TouchPhase::Moved, engine::Lerp(from, goal, static_cast<float>(move) / static_cast<float>(moves)));
    if (Comes(0.05f)) LookAway();
    Touch(TouchPhase::Ended, goal);
    Note(fmt::format("shot towards {:.0f}, {:.0f}", goal.x, goal.y));
}

void RandomPlayer::Press() {
    if (IsCardOpen() && Comes(0.8f)) {
        Note("watched an advert");  // which pays only at its end
        return Wait(6);
    }
    std::vector<ButtonPlace> buttons = ButtonsOnScreen();
    if (const auto* guide = Lumora::UGuide::ActiveGuide(); guide && Comes(0.5f))
        buttons = {{"what is introduced", Lumora::UWidget::UICamera()->WorldToScreen(guide->Position()).XY()}};
    if (buttons.empty() || Comes(0.05f)) buttons = {{"anywhere", OnScreen(random_.Value(), random_.Value())}};
    float all = std::accumulate(buttons.begin(), buttons.end(), 0.0f, [](float sum, const ButtonPlace& button) { return sum + Weight(button.path); });
    float left = random_.Value() * all;
    auto chosen = buttons.begin();
    while (std::next(chosen) != buttons.end() && (left -= Weight(chosen->path)) > 0) ++chosen;
    Note("pressed " + chosen->path);
    Touch(TouchPhase::Began, chosen->place);
    Wait(random_.Range(0.0f, 0.1f));
    Touch(TouchPhase::Ended, chosen->place);
}

void RandomPlayer::LookAway() {
    engine::Engine& engine = engine::Engine::Current();
    bool isHidden = Comes(0.5f);
    Note(isHidden ? "the app was hidden" : "another window had the focus");
    engine.SetFocus(false);
    if (isHidden) engine.SetPaused(true);
    Wait(random_.Range(0.0f, 3.0f));
    if (isHidden) engine.SetPaused(false);
    engine.SetFocus(true);
}

void RandomPlayer::Restart() {
    Note("the game was killed");
    hands_.restart();
    engine::GameRandom().Seed(seed_ + ++starts_);
}

/// Gives stamina and gems now and then: hours of play need more than a player has.
void RandomPlayer::FillPurse() {
    if (ItemUtil::Count(ItemType::Vitality) < 10 && Comes(0.05f)) ItemUtil::Get(ItemType::Vitality, 60);
    if (ItemUtil::Count(ItemType::Diamond) < 200 && Comes(0.01f)) ItemUtil::Get(ItemType::Diamond, 500);
}

// --- Time, touches and notes ---

void RandomPlayer::Wait(float seconds) {
    hands_.wait(seconds);
    now_ += seconds;
}
void RandomPlayer::Touch(TouchPhase phase, Vector2 place) {
    hands_.touch(phase, place);
    now_ += FRAME;
}
void RandomPlayer::Note(std::string act) {
    constexpr size_t REMEMBERED = 40;
    last_.push_back(
        fmt::format("{:.1f} {} {} {}: {}", now_, engine::ReadProbe("panel"), engine::ReadProbe("state"), engine::ReadProbe("round"), act));
    if (last_.size() > REMEMBERED) last_.pop_front();
}
