// Opens the game's window. `vantorel --help` lists the options.

#include <cstdio>
#include <cstdlib>
#include <optional>
#include <random>
#include <stdexcept>
#include <string>
#include <utility>

#include "app/Game.h"
#include "core/FPSControl.h"
#include "core/PanelPort.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/base/Random.h"
#include "levels/AutoPlay.h"
#include "levels/LevelUpdate.h"
#include "ui/game/GUIConst.h"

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
    options.Add("--mode NAME", mode, "plays layers from tables in place of authored levels: \"endless\", or \"generated\" for the chapters");
    options.Add("--open PANEL", panel, "goes to this panel as soon as the home stands, as \"ShopPanel\"");
    options.Add("--fps", showsFrameRate, "shows the frame rate");
    options.Add("--frames N", frames, "ends after so many frames");
    options.Add("--offscreen", isOffscreen, "plays without a display");
    options.Add("--server [ADDRESS]", server, "keeps the progress on a server too: one on this machine, see ./serve, or any that speaks https");
    options.Add("--account NAME", home.account, "plays as somebody else");
    options.Add("--update", updates, "fetches newer levels from the server");
    options.Add("--watch [LEVEL]", watched, "plays by itself, level after level");
    options.Add("--unhurt", isUnhurt, "nobody dies; AutoPlayLog/ tells how full the fields were");
    options.Add("--plan FILE", plan, "plays by itself what a workbook says, and writes tables of it to AutoPlayLog/");
    if (auto result = options.Read(count, arguments)) return *result;
    if (server) home.server = server->empty() ? "127.0.0.2" : *server;
    if (updates && !server) return options.Refuse("only a --server has newer levels");
    if (!mode.empty() && !Vantorel::SelectMode(mode)) return options.Refuse("there is no mode \"" + mode + "\"");
    if (!panel.empty() && !Vantorel::GUIConst::Find(panel)) return options.Refuse("there is no panel \"" + panel + "\"");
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
            if (!Vantorel::OpenPanel(std::exchange(panel, ""))) engine::LogWarning("the game has no such panel");
        }
    } catch (const std::runtime_error& problem) {
        std::fprintf(stderr, "Vantorel cannot start: %s\n", problem.what());
        return 1;
    }
}
