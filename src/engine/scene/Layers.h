// `Layer` decides which cameras draw an object and what it collides with. `SortingLayer` decides which renderers and canvases cover which.
#pragma once

#include "engine/base/Enum.h"

namespace engine {

/// The layer of an object, which decides which cameras draw the object and what it collides with.
enum class Layer {
    Default = 0,
    Wall = 1,
    Ground = 2,
    Ball = 3,
    Drill = 4,
    UI = 5,
    SimulationBall = 6,
    Brick = 7,
    BrickTrigger = 8,
    VirtualBrick = 9,
    Interactable = 10,
    Breaker = 11,
    Effect = 16,
    Character = 17,
    Model = 18,
};
ENUM_NAMES(Layer, Default, Wall, Ground, Ball, Drill, UI, SimulationBall, Brick, BrickTrigger, VirtualBrick, Interactable, Breaker, Effect, Character,
           Model)
inline constexpr int LAYER_COUNT = 32;

/// Decides which renderers and canvases are drawn over others. Listed from back to front.
enum class SortingLayer { BackGround, Default, Bricks, TextEffect, BackUI, Character, FrontUI, UIEffect };
ENUM_NAMES(SortingLayer, BackGround, Default, Bricks, TextEffect, BackUI, Character, FrontUI, UIEffect)

}  // namespace engine
