// Space kept free inside the edges of a layout.
#pragma once

#include "engine/base/Math.h"

namespace Lumora {

struct FMargin {
    float top = 0, bottom = 0, left = 0, right = 0;

    FMargin() = default;
    explicit FMargin(float uniform) : FMargin(uniform, uniform, uniform, uniform) {}
    FMargin(float horizontal, float vertical) : FMargin(horizontal, horizontal, vertical, vertical) {}
    FMargin(float left, float right, float top, float bottom) : top(top), bottom(bottom), left(left), right(right) {}

    float Horizontal() const { return left + right; }
    float Vertical() const { return top + bottom; }
    bool operator==(const FMargin&) const = default;

    FIELDS(top, bottom, left, right)
};

}  // namespace Lumora

template <>
struct std::hash<Lumora::FMargin> {
    size_t operator()(const Lumora::FMargin& margin) const {
        return static_cast<size_t>(engine::RoundToInt(margin.Horizontal() + margin.Vertical()));
    }
};
