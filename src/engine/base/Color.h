// A colour with components from 0 to 1, and its text forms.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace engine {

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    /// Reads "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name such as "lime". For any other text, returns false and leaves `color` as it is.
    [[nodiscard]] static bool FromText(std::string_view text, Color& color);
    std::string ToText() const;  ///< returns the colour as "#RRGGBBAA"

    /// A colour with components from 0 to 255. Red is the first byte in memory.
    struct Bytes {
        uint8_t r, g, b, a;
        bool operator==(const Bytes&) const = default;
    };
    /// Converts 0..1 to 0..255. Clamps values outside of this range, and rounds halves to even.
    Bytes ToBytes() const;

    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    bool operator==(const Color&) const = default;

    static constexpr bool HAS_TEXT_FORM = true;
    LIST_FIELDS(r, g, b, a)
};

Color Lerp(const Color& a, const Color& b, float t);

}  // namespace engine
