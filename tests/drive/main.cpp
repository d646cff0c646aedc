// Plays the real game offscreen by a script, which has one command per line. Lines that start with "#" are comments.
//
// Only as the first command:
//
//     sample pages                 shows this scene of tests/samples instead of the game
//     server                       starts the game's real server program, and plays with it
//     fresh                        the player hasn't agreed to the terms of use yet, which lead into the first battle
//
// For the whole script, on whatever line:
//
//     screen 1080 2340             size of the screen, in pixels
//     expect no such file          ignores errors in the log that contain this text
//
// Time and values:
//
//     wait 1.5                     runs the game for 1.5 seconds of its own time
//     until scene MenuScene 10     waits until a value of the game (see `print`) is "MenuScene"; fails after 10 seconds
//     until panel AccountPanel 10  waits until this panel is shown; fails after 10 seconds
//     print                        prints all values of the game
//     speed 4                      from now on each frame lasts 4 times as long in the game, which so plays faster
//     loop 40 outcome won          repeats the lines up to its `end` at most 40 times, until this value of the game is "won". Fails if it never is.
//                                  `loop 40` repeats them 40 times
//     script road.txt              runs the commands of another script in the same folder
//
// Touches and keys. Positions are in pixels from the upper left corner of the screen, as if its size were 1080 x 1920:
//
//     tap MainPanel/MissionBtn     taps the middle of a widget; "*" stands for any name. Fails if something else takes the touch
//     tap 540 900                  taps a position
//     press 540 1600 / move 300 900 / lift    the steps of a drag, each on a line of its own
//     drag 540 1600 300 900 0.5    presses at 540, 1600, moves to 300, 900 within 0.5 seconds, and lifts
//     finger                       from now on touches come from a finger instead of a mouse
//     wheel -2                     turns the mouse wheel at the position that was touched last
//     key Ctrl+Left                presses a key, with Shift, Ctrl, Alt or Command; names: engine/system/Keyboard.h
//     type Hello, you              types the rest of the line
//     pick                         takes the first buff of each offer, as long as buffs are offered
//     close                        closes all that covers the tabs, as a player would: panels, rewards, tutorials
//     buttons                      prints the names of all buttons of the top panel that can be tapped
//     follow                       presses the button at which a tutorial points, if one is shown
//
// Screen and window:
//
//     shot aim                     saves a picture of the screen as aim.png
//     window 960 540               changes the window's size; offscreen no side can be longer than at the start
//     notch 90                     hides 90 pixels at the top of the screen behind a notch
//     focus 0                      takes the focus from the game's window; 1: gives it back
//
// Playing by itself:
//
//     watch MainLine_1_1           lets the automatic player play this level and those after it
//     plan tests.xlsx              lets the automatic player play the levels of a workbook, see battle/levels/TestPlan.h
//     play 20                      lets the automatic player play 20 turns, or until the battle ends
//     random 60 7                  plays at random for 60 minutes with the seed 7, see drive/RandomPlay.h
//
// The program and its server:
//
//     restart                      closes the game and starts it again
//     reinstall                    closes the game, deletes its data folder and starts it again
//     kill / revive                kills the server, whatever it is doing; starts it again
//
// GameCommands.h lists the commands that change the game itself, such as `level` and `give`.
//
// The exit code is 1 if a command is unknown or fails, or if the log has an error that the script didn't `expect`.

#include <fmt/core.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cctype>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>
#include <sstream>
#include <thread>

#include "app/Game.h"
#include "archive/SceneController.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/levels/AutoPlay.h"
#include "core/PanelPort.h"
#include "drive/GameCommands.h"
#include "drive/PanelTouch.h"
#include "drive/RandomPlay.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/base/Statics.h"
#include "engine/base/Text.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Time.h"
#include "engine/system/Image.h"
#include "engine/system/Input.h"
#include "engine/system/Keyboard.h"
#include "engine/system/Probe.h"
#include "engine/system/Screen.h"
#include "engine/system/TemporaryFolder.h"
#include "samples/scenes/Sample.h"
#include "support/archive/LocalServer.h"
#include "ui/widgets/UGuide.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

/// The running game with its data folder, and its server if the script has started one.
class Installation {
public:
    explicit Installation(Vector2Int screen) : screen_(screen) { Begin(); }
    ~Installation() { End(); }
    Installation(const Installation&) = delete;

    void AddServer() { server_ = std::make_unique<test::LocalServer>(); }
    test::LocalServer* Server() const { return server_.get(); }
    /// Makes the game ask the player to agree to the terms of use. Without this call, he already has.
    void AskForTerms() { hasAgreed_ = false; }
    void StartGame() const {
        Vantorel::StartGame({.server = server_ ? server_->Address() : ""});
        while (!Vantorel::SceneController::Instance()) engine_->Step(0);
        Vantorel::SceneController::Instance()->agree = hasAgreed_;
    }
    void Reinstall() {
        End();
        fs::remove_all(data_);
        StartAnew();
    }
    /// Restarts the game as after a kill in the middle of a frame: what it hasn't written to files yet is lost.
    void Kill() {
        fs::path kept = data_.string() + "-kept";
        fs::copy(data_, kept, fs::copy_options::recursive);
        End();
        fs::remove_all(data_);
        fs::rename(kept, data_);
        StartAnew();
    }
    void Restart() {
        End();
        StartAnew();
    }

private:
    void StartAnew() {
        ResetStatics();
        Begin();
        StartGame();
    }
    void Begin() {
        EngineSettings settings = Vantorel::GameSettings(data_.string());
        settings.window = true;
        settings.screen = screen_;
        engine_ = std::make_unique<Engine>(settings);
        Clock::DriveByHand(date_, 0);
        engine_->SetFocus(true);  // the player looks at the window
    }
    void End() {
        date_ = Time::DeviceUtc();
        samples::Close();
        engine_.reset();
    }
    const Vector2Int screen_;
    const TemporaryFolder folder_;
    const fs::path data_ = folder_.Path() + "/data";
    double date_ = 1767600000;  // Monday 5 January 2026, 08:00
    bool hasAgreed_ = true;
    std::unique_ptr<test::LocalServer> server_;
    std::unique_ptr<Engine> engine_;
};

class Driver {
public:
    Driver(Installation& game, fs::path pictures) : game_(game), pictures_(std::move(pictures)) { fs::create_directories(pictures_); }

    bool Play(const std::vector<std::string>& lines) {
        for (size_t i = 0; i < lines.size(); ++i) {
            isBeforePicture_ = i + 1 < lines.size() && lines[i + 1].starts_with("shot ");
            if (!lines[i].starts_with("loop ")) {
                if (!Do(lines[i])) return false;
                continue;
            }
            size_t end = i;
            for (int depth = 1; depth > 0 && ++end < lines.size();) depth += lines[end].starts_with("loop ") - (lines[end] == "end");
            if (!Loop(lines[i], {lines.begin() + static_cast<std::ptrdiff_t>(i) + 1, lines.begin() + static_cast<std::ptrdiff_t>(end)})) return false;
            i = end;
        }
        return true;
    }

private:
    bool Loop(const std::string& head, const std::vector<std::string>& body) {
        std::istringstream words(head.substr(5));
        int times = 0;
        std::string name, value;
        words >> times >> name >> value;
        for (; times > 0; --times) {
            if (!name.empty() && ReadProbe(name) == value) return true;
            if (!Play(body)) return false;
        }
        if (name.empty()) return true;
        fmt::print("loop: {} is still \"{}\" after the last repetition, expected \"{}\"\n", name, ReadProbe(name), value);
        Print();
        return false;
    }

    bool Do(const std::string& line) {
        std::istringstream words(line);
        std::string command;
        words >> command;
        constexpr std::string_view READ_BEFORE[] = {"sample", "server", "fresh", "screen", "expect"};
        if (command.empty() || command[0] == '#' || std::ranges::count(READ_BEFORE, command) > 0) return true;
        if (command == "wait") Run(Number(words));
        else if (command == "speed") frame_ = Number(words) / 60;
        else if (command == "tap") return Tap(words);
        else if (command == "pick") return Pick();
        else if (command == "follow") Follow();
        else if (command == "close") return CloseAll();
        else if (command == "buttons") fmt::print("{}\n", fmt::join(ButtonsToTouch(), "\n"));
        else if (command == "finger") hasFinger_ = true;
        else if (command == "press") Touch(TouchPhase::Began, Place(words));
        else if (command == "move") Touch(TouchPhase::Moved, Place(words));
        else if (command == "lift") Touch(TouchPhase::Ended, at_);
        else if (command == "drag") Drag(words);
        else if (command == "wheel") {
            Input::FeedMouse(at_);
            Input::FeedWheel({0, Number(words)});
            Frame();
        } else if (command == "key") return PressKey(line.substr(4));
        else if (command == "type") {
            Keyboard::FeedText(std::string_view(line).substr(5));
            Frame();
        } else if (command == "window") {
            auto width = static_cast<int>(Number(words)), height = static_cast<int>(Number(words));
            Engine::Current().ResizeWindow({width, height});
        } else if (command == "notch") CutNotch(Number(words));
        else if (command == "focus") Engine::Current().SetFocus(Number(words) != 0);
        else if (command == "shot") Shot(words);
        else if (command == "print") Print();
        else if (command == "restart") game_.Restart();
        else if (command == "until") return Until(words);
        else if (command == "watch") Watch(Word(words), "");
        else if (command == "plan") Watch("", Word(words));
        else if (command == "random") return PlayAtRandom(words);
        else if (command == "play") return PlayTurns(static_cast<int>(Number(words)));
        else if (command == "kill") game_.Server()->Kill();
        else if (command == "revive") game_.Server()->Start();
        else if (command == "reinstall") game_.Reinstall();
        else return ChangeGame(command, words);
        return true;
    }

    static float Number(std::istream& words) {
        float number = 0;
        words >> number;
        return number;
    }
    static std::string Word(std::istream& words) {
        std::string word;
        words >> word;
        return word;
    }
    static Vector2 Place(std::istream& words) {
        float x = Number(words), y = Number(words);
        Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
        return {x / 1080 * screen.x, (1 - y / 1920) * screen.y};
    }
    bool Tap(std::istringstream& words) {
        std::string widget, problem;
        std::istringstream(words.str().substr(4)) >> widget;
        bool isPlace = !widget.empty() && std::isdigit(static_cast<unsigned char>(widget[0]));
        std::optional<Vector2> place = isPlace ? Place(words) : PlaceToTouch(widget, problem);
        if (!place) {
            fmt::print("{}\n", problem);
            return false;
        }
        Touch(TouchPhase::Began, *place);
        Run(0.05f);
        Touch(TouchPhase::Ended, at_);
        Run(0.05f);
        return true;
    }
    bool CloseAll() {
        constexpr int PATIENCE = 60, QUIET = 4;  // numbers of checks. One check without a panel is not enough: a reward may appear later
        int quiet = 0;
        for (int look = 0; look < PATIENCE && quiet < QUIET; ++look) {
            Run(0.4f);
            std::string button = IsOnTab() ? "" : WayOut();
            bool isBare = IsOnTab() && !Lumora::UGuide::ActiveGuide() && !Vantorel::SceneController::IsChangingScene();
            quiet = isBare ? quiet + 1 : 0;
            if (Lumora::UGuide::ActiveGuide()) Follow();
            else if (std::istringstream words("tap " + button); !button.empty() && !Tap(words)) return false;
        }
        if (quiet < QUIET) fmt::print("close: the panel {} stays open\n", ReadProbe("panel"));
        return quiet == QUIET;
    }
    bool Pick() {
        while (Vantorel::PanelPort::Get().IsActive("ChooseSkillPanel"))
            for (const char* button : {"tap ChooseSkillPanel/OptionsLayout/SkillsOption", "tap ChooseSkillPanel/BtnOK"}) {
                std::istringstream words(button);
                if (!Tap(words)) return false;
            }
        return true;
    }
    void Follow() {
        const Lumora::UGuide* guide = Lumora::UGuide::ActiveGuide();
        if (!guide) return;
        Run(1);  // until the tutorial lets touches through to the button
        if (guide = Lumora::UGuide::ActiveGuide(); !guide) return;
        Touch(TouchPhase::Began, Lumora::UWidget::UICamera()->WorldToScreen(guide->Position()).XY());
        Touch(TouchPhase::Ended, at_);
    }
    static void CutNotch(float pixels) {
        Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
        Screen::SetSafeArea(engine::Rect{0, 0, screen.x, screen.y - pixels});
    }
    void Touch(TouchPhase phase, Vector2 place) {
        at_ = place;
        if (hasFinger_) {
            Input::FeedTouch(0, phase, place);
        } else {
            Input::FeedMouse(place);
            if (phase != TouchPhase::Moved) Input::FeedMouseButton(0, phase == TouchPhase::Began);
        }
        Frame();
    }
    /// Runs one frame. Draws only one frame every two seconds, because drawing takes nearly all of the time. `isDrawn`: draws it in any case.
    void Frame(bool isDrawn = false) {
        constexpr float BETWEEN_PICTURES = 2;
        sincePicture_ += frame_;
        Engine::Current().drawsFrames = !drawsNothing_ && (isDrawn || sincePicture_ >= BETWEEN_PICTURES);
        if (Engine::Current().drawsFrames) sincePicture_ = 0;
        Engine::Current().Step(frame_);
        if (!game_.Server()) return;
        // The server answers in real time. With a server, a frame therefore takes as long as it does for a player.
        nextFrame_ = std::max(nextFrame_ + std::chrono::microseconds(16'667), std::chrono::steady_clock::now());
        std::this_thread::sleep_until(nextFrame_);
    }
    void Run(float seconds) {
        constexpr float TRAIL = 0.15f;  // trails grow only in drawn frames: a picture needs those of the last moment before it
        for (float time = 0; time < seconds; time += frame_) Frame(isBeforePicture_ && time >= seconds - TRAIL);
    }
    void Drag(std::istream& words) {
        Vector2 from = Place(words), to = Place(words);
        float seconds = Number(words);
        Touch(TouchPhase::Began, from);
        for (float time = 0; time < seconds; time += frame_) Touch(TouchPhase::Moved, Lerp(from, to, time / seconds));
        Touch(TouchPhase::Moved, to);
        Touch(TouchPhase::Ended, to);
    }
    bool PressKey(const std::string& text) {
        KeyModifiers modifiers = KeyModifiers::None;
        std::vector<std::string> names = Split(text, '+');
        std::optional<Key> key = ParseEnum<Key>(names.back());
        names.pop_back();
        for (const std::string& name : names) {
            std::optional<KeyModifiers> modifier = ParseEnum<KeyModifiers>(name == "Ctrl" ? "Control" : name);
            if (!modifier) key.reset();
            else modifiers |= *modifier;
        }
        if (!key) {
            fmt::print("key: there is no key {}; engine/system/Keyboard.h lists them\n", text);
            return false;
        }
        Keyboard::FeedKey(*key, true, modifiers);
        Frame();
        Keyboard::FeedKey(*key, false);
        Frame();
        return true;
    }
    void Shot(std::istream& words) {
        std::string name;
        words >> name;
        if (!Engine::Current().drawsFrames) {
            Engine::Current().drawsFrames = true;
            Engine::Current().Step(0);
        }
        fs::path file = pictures_ / (name + ".png");
        if (!SaveImage(RenderSystem::Get().Screenshot(), file.string())) fmt::print("cannot write {}\n", file.string());
    }
    static void Watch(const std::string& level, const std::string& plan) {
        Vantorel::PlayByItself(level, plan);
        Vantorel::AutoTestGame::InitAutoTest();
    }
    bool PlayTurns(int turns) {
        using namespace Vantorel;
        constexpr float LONGEST_TURN = 60;
        if (!GameManager::Instance()) {
            fmt::print("no battle is running: play {}\n", turns);
            return false;
        }
        auto isOpen = [] { return !GameManager::Instance()->isVictory() && !GameManager::Instance()->isDead(); };
        auto isThere = [last = GameManager::Instance()->CurrentRounds() + turns] {
            return GameManager::Instance()->CurrentRounds() >= last && StateMachine::Instance()->CurrentState() == StateName::Idle;
        };
        AutoTestGame::isAuto = true;
        for (float left = LONGEST_TURN * static_cast<float>(turns); isOpen() && !isThere() && left > 0; left -= frame_) Frame();
        AutoTestGame::isAuto = false;
        if (!isOpen() || isThere()) return true;
        fmt::print("play: the turns take too long\n");
        Print();
        return false;
    }
    bool PlayAtRandom(std::istream& words) {
        float minutes = Number(words);
        RandomPlayer player({.touch = [this](TouchPhase phase, Vector2 place) { Touch(phase, place); },
                             .wait = [this](float seconds) { Run(seconds); },
                             .restart = [this] { game_.Kill(); }},
                            static_cast<int>(Number(words)));
        drawsNothing_ = true;
        bool isGood = player.Play(minutes);
        drawsNothing_ = false;
        if (!isGood) Print();
        return isGood;
    }
    static void Print() {
        for (const std::string& name : ProbeNames()) fmt::print("{}: {}\n", name, ReadProbe(name));
    }
    bool Until(std::istream& words) {
        std::string name, value;
        words >> name >> value;
        float limit = Number(words);
        bool isPanel = name == "panel";
        for (float time = 0; time < limit; time += frame_) {
            if (isPanel ? Vantorel::PanelPort::Get().IsActive(value) : ReadProbe(name) == value) return true;
            Frame();
        }
        fmt::print("until: {} is still \"{}\" after {} s, expected \"{}\"\n", name, ReadProbe(name), limit, value);
        Print();
        return false;
    }

    Installation& game_;
    fs::path pictures_;
    std::chrono::steady_clock::time_point nextFrame_;
    float frame_ = 1.0f / 60;
    float sincePicture_ = 0;
    bool isBeforePicture_ = false;  ///< the script's next command takes a picture
    bool drawsNothing_ = false, hasFinger_ = false;
    Vector2 at_;
};

/// Starts the game, or the scene that the script's first command names. Returns false if there is no such scene.
bool Begin(Installation& game, const std::vector<std::string>& lines) {
    constexpr std::string_view SAMPLE = "sample ";
    auto first = std::find_if(lines.begin(), lines.end(), [](const std::string& line) { return !line.empty() && line[0] != '#'; });
    if (first == lines.end() || !first->starts_with(SAMPLE)) {
        if (first != lines.end() && *first == "server") game.AddServer();
        if (first != lines.end() && *first == "fresh") game.AskForTerms();
        game.StartGame();
        return true;
    }
    const samples::Sample* sample = samples::Find(first->substr(SAMPLE.size()));
    if (sample) samples::Open(*sample);
    else fmt::print("{}: there is no such scene in tests/samples\n", *first);
    return sample != nullptr;
}

/// Returns the lines of a script. The lines of another script replace the command `script` that names it. Prints a message and returns `std::nullopt`
/// if a script can't be read.
std::optional<std::vector<std::string>> ReadScript(const fs::path& file) {
    constexpr std::string_view OTHER = "script ";
    std::ifstream script(file);
    if (!script) {
        fmt::print("cannot read {}\n", file.string());
        return std::nullopt;
    }
    std::vector<std::string> lines;
    for (std::string line; std::getline(script, line);) {
        if (!line.starts_with(OTHER)) {
            lines.push_back(line);
            continue;
        }
        auto others = ReadScript(file.parent_path() / line.substr(OTHER.size()));
        if (!others) return std::nullopt;
        lines.insert(lines.end(), others->begin(), others->end());
    }
    return lines;
}

}  // namespace

int main(int count, char** arguments) {
    std::string file, pictures = ".";
    Vector2Int screen{1080, 1920};
    Options options("drive", "Plays the game without a window, as a script says. The top of tests/drive/main.cpp explains the commands.");
    options.Add("<script>", file, "the script, such as tests/drive/scripts/start.txt");
    options.Add("[pictures]", pictures, "the folder for the pictures that the script takes (the current one)");
    options.Add("[width]", screen.x, "width of the screen in pixels (1080)");
    options.Add("[height]", screen.y, "height of the screen in pixels (1920)");
    if (auto result = options.Read(count, arguments)) return *result;
    std::optional<std::vector<std::string>> lines = ReadScript(file);
    if (!lines) return 1;
    for (const std::string& line : *lines) std::sscanf(line.c_str(), "screen %d %d", &screen.x, &screen.y);
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0);  // lets Ctrl+C end the program
    int errors = 0;
    auto isExpected = [&](const std::string& error) {
        constexpr std::string_view EXPECT = "expect ";
        return std::ranges::any_of(*lines, [&](const std::string& line) {
            return line.starts_with(EXPECT) && error.find(line.substr(EXPECT.size())) != std::string::npos;
        });
    };
    int listener = AddLogListener([&](const LogLine& line) { errors += line.level == LogLevel::Error && !isExpected(line.text); });
    bool isGood = true;
    {
        Installation game(screen);
        Driver driver(game, pictures);
        isGood = Begin(game, *lines) && driver.Play(*lines);
    }
    RemoveLogListener(listener);
    fmt::print("{}: {}, {} errors in the log\n", fs::path(file).stem().string(), isGood ? "played to the end" : "stopped", errors);
    return isGood && errors == 0 ? 0 : 1;
}
