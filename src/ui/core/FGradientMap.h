// Replaces a plain colour by a gradient: `UGradientMap` finds the quads of a mesh that have the colour `colorKey`, such as letters, and gives each of
// their corners one of the other four colours.
#pragma once

#include "engine/base/Color.h"

namespace Lumora {

struct FGradientMap {
    engine::Color colorKey, colorA, colorB, colorC, colorD;
    FIELDS(colorKey, colorA, colorB, colorC, colorD)
};

}  // namespace Lumora
