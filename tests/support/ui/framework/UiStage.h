// Sets up what every screen needs, as the game does: configuration, cameras and the root canvas.
#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/core/UIConfig.h"

namespace test {

/// Returns the object of the root canvas. If anything is to be seen behind the interface, create the main camera before.
engine::Object& SetUpInterface(const engine::AssetRef<Lumora::UIConfig>& config);

}  // namespace test
