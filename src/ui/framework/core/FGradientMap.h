// Replaces one vertex colour by four: a rectangle whose colour is `colorKey` gets one of the others at each corner. See `UGradientMap`.
#pragma once

#include "engine/base/Color.h"

namespace Lumora {

struct FGradientMap {
    engine::Color colorKey, colorA, colorB, colorC, colorD;
    FIELDS(colorKey, colorA, colorB, colorC, colorD)
};

}  // namespace Lumora
