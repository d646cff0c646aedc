// Recolours what has one vertex colour with four others.
#pragma once

#include "engine/base/Color.h"

namespace Lumora {

struct FGradientMap {
    engine::Color colorKey, colorA, colorB, colorC, colorD;
    FIELDS(colorKey, colorA, colorB, colorC, colorD)
};

}  // namespace Lumora
