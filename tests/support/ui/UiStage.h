// Sets up what all widgets need, as the game does: the UI framework's configuration, its loader, its camera and the root canvas.
#pragma once

#include "engine/scene/Object.h"
#include "ui/core/UIConfig.h"

namespace test {

/// Creates the UI's camera and root canvas, and returns the canvas's object. If a test shows something behind the UI, create the main camera before.
engine::Object& SetUpInterface(const engine::AssetRef<Lumora::UIConfig>& config);

}  // namespace test
