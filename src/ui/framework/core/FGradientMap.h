// Replaces a plain colour by a gradient: a rectangle in the colour `colorKey` gets one of the other four colours at each corner. See `UGradientMap`.
#pragma once

#include "engine/base/Color.h"

namespace Lumora {

struct FGradientMap {
    engine::Color colorKey, colorA, colorB, colorC, colorD;
    FIELDS(colorKey, colorA, colorB, colorC, colorD)
};

}  // namespace Lumora
