// Opens the game's window. `vantorel --help` lists the options.

#include <cstdio>
#include <cstdlib>
#include <optional>
#include <random>
#include <stdexcept>
#include <string>
#include <utility>

#include "app/Game.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/LevelUpdate.h"
#include "core/FPSControl.h"
#include "core/PanelPort.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/base/Random.h"
#include "panels/GUIConst.h"

int main(int count, char** arguments) {
    int frames = -1;
    bool showsFrameRate = false, isOffscreen = false;
    std::string mode, panel;
    Vantorel::PlayerHome home;
    std::optional<std::string> server;
    bool updates = false;
    std::optional<std::string> watched;
    std::string plan;
    bool isUnhurt = false;
    engine::Options options("vantorel", "Opens the game's window.");
    options.Add("--mode NAME", mode, "plays rows drawn from tables instead of the authored levels: \"endless\", or \"generated\" for the chapters");
    options.Add("--open PANEL", panel, "opens this panel as soon as the home is shown, for example ShopPanel");
    options.Add("--fps", showsFrameRate, "shows the frame rate");
    options.Add("--frames N", frames, "ends after N frames");
    options.Add("--offscreen", isOffscreen, "plays without a window");
    options.Add("--server [ADDRESS]", server,
                "also saves the progress on a server: the one that ./serve starts here, or one at an address that speaks https");
    options.Add("--account NAME", home.account, "logs in with another account; needs --server");
    options.Add("--update", updates, "downloads newer levels from the server; needs --server");
    options.Add("--watch [LEVEL]", watched, "plays by itself, level after level, from LEVEL or the first one on");
    options.Add("--unhurt", isUnhurt, "the player takes no damage; writes to AutoPlayLog/ how full the fields were");
    options.Add("--plan FILE", plan,
                "plays the tests of an .xlsx workbook by itself (form: src/battle/levels/TestPlan.h); writes results to AutoPlayLog/");
    if (auto result = options.Read(count, arguments)) return *result;
    if (server) home.server = server->empty() ? "127.0.0.2" : *server;
    if (updates && !server) return options.Refuse("--update needs --server");
    if (!home.account.empty() && !server) return options.Refuse("--account needs --server");
    if (!mode.empty() && !Vantorel::SelectMode(mode)) return options.Refuse("--mode: expected endless or generated, not \"" + mode + "\"");
    if (!panel.empty() && !Vantorel::GUIConst::Find(panel))
        return options.Refuse("--open: there is no panel \"" + panel + "\"; src/panels/GUIConst.cpp lists them");
    if (isOffscreen) setenv("SDL_VIDEODRIVER", "offscreen", 1);

    engine::EngineSettings settings = Vantorel::GameSettings();
    settings.window = settings.sound = true;
    const bool isAutomatic = watched || !plan.empty();
    if (isAutomatic) settings.dataFolder += "/automatic";  // the player's own record stays as it is
    try {
        if (!isAutomatic) Vantorel::ClaimData(settings.dataFolder);
        engine::Engine game(settings);
        engine::GameRandom().Seed(static_cast<int32_t>(std::random_device()()));  // else each start would have the same random numbers
        Vantorel::StartGame(home);
        if (isAutomatic) Vantorel::PlayByItself(watched.value_or(""), plan);
        Vantorel::AutoPlayGame::AutoPlay(isUnhurt);
        if (showsFrameRate) Vantorel::FPSControl::Show();
        while (frames-- != 0 && game.RunFrame()) {
            if (std::exchange(updates, false)) Vantorel::LevelUpdate::TryUpdatePlan();
            if (panel.empty() || !Vantorel::PanelPort::Get().IsActive(Vantorel::GUIConst::MAIN_PANEL)) continue;
            if (!Vantorel::OpenPanel(panel)) engine::LogWarning("the panel {} cannot be opened", panel);
            panel.clear();
        }
    } catch (const std::runtime_error& problem) {
        std::fprintf(stderr, "Vantorel cannot start: %s\n", problem.what());
        return 1;
    }
}
