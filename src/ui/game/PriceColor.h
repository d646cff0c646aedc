// How a price shows whether the purse can pay it.
#pragma once

#include "engine/base/Color.h"

namespace Vantorel {

inline constexpr engine::Color PriceColor(bool canPay) { return canPay ? engine::Color{1, 1, 1, 1} : engine::Color{1, 0, 0, 1}; }

}  // namespace Vantorel
