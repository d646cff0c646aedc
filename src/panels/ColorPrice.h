// The colour of a price, which tells whether the player can pay it.
#pragma once

#include "ui/drawables/UMatOutline.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

/// Colours the text of a price: white with a dark outline if the player can pay, else red with a light outline.
inline void ColorPrice(Lumora::UText& price, bool canPay) {
    constexpr engine::Color RED{1, 0, 0, 1}, INK{0.09f, 0.09f, 0.29f, 1}, CREAM{1, 0.96f, 0.88f, 1};
    price.SetColor(canPay ? engine::Color() : RED);
    if (auto* edge = price.GetObject().Get<Lumora::UMatOutline>()) edge->SetEffectColor(canPay ? INK : CREAM);
}

}  // namespace Vantorel
