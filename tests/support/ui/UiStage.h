// What every screen stands on, set up as the game does it: configuration, cameras and the root canvas.
#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/core/UIConfig.h"

namespace test {

/// The root canvas. There must be a main camera if anything is to show behind it.
engine::Object& SetUpInterface(const engine::AssetRef<Lumora::UIConfig>& config);

}  // namespace test
