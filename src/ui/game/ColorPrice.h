// How a price shows whether the purse can pay it.
#pragma once

#include "ui/framework/drawables/UMatOutline.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

/// White on a dark edge, or red on a light one.
inline void ColorPrice(Lumora::UText& price, bool canPay) {
    constexpr engine::Color RED{1, 0, 0, 1}, INK{0.09f, 0.09f, 0.29f, 1}, CREAM{1, 0.96f, 0.88f, 1};
    price.SetColor(canPay ? engine::Color() : RED);
    if (auto* edge = price.GetObject().Get<Lumora::UMatOutline>()) edge->SetEffectColor(canPay ? INK : CREAM);
}

}  // namespace Vantorel
