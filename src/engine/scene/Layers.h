// The layers of objects (drawing masks and physics) and the sorting layers of pictures.
#pragma once

#include "engine/base/Enum.h"

namespace engine {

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

/// Back to front.
enum class SortingLayer { BackGround, Default, Bricks, TextEffect, BackUI, Character, FrontUI, UIEffect };
ENUM_NAMES(SortingLayer, BackGround, Default, Bricks, TextEffect, BackUI, Character, FrontUI, UIEffect)

}  // namespace engine
