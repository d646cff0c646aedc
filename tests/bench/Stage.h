// An engine with the UI framework's root canvas, for benchmarks of widgets that don't need the game.
#pragma once

#include <cstdlib>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/scene/Assets.h"
#include "engine/system/TemporaryFolder.h"
#include "support/ui/UiStage.h"

namespace bench {

inline engine::EngineSettings Settings(bool isDrawn = false) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    engine::EngineSettings settings;
    settings.contentFolder = std::filesystem::canonical("/proc/self/exe").parent_path() / "content";
    static const engine::TemporaryFolder data;
    settings.dataFolder = data.Path();
    settings.window = isDrawn;
    return settings;
}

struct Stage {
    explicit Stage(bool isDrawn = false) : engine(Settings(isDrawn)) {}
    engine::Engine engine;
    engine::Object& root = test::SetUpInterface(engine::Load<Lumora::UIConfig>("Lumora/Config/UIConfig"));
};

}  // namespace bench
