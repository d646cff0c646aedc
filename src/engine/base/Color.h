// A colour with components from 0 to 1, and its text forms.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace engine {

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    /// "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name such as "lime"; false leaves the colour as it is.
    [[nodiscard]] static bool FromText(std::string_view text, Color& color);
    std::string ToText() const;  ///< "#RRGGBBAA"

    /// Clamped to 0..1, times 255, halves to even; red is the first byte.
    struct Bytes {
        uint8_t r, g, b, a;
        bool operator==(const Bytes&) const = default;
    };
    Bytes ToBytes() const;

    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    bool operator==(const Color&) const = default;

    static constexpr bool HAS_TEXT_FORM = true;
    LIST_FIELDS(r, g, b, a)
};

Color Lerp(const Color& a, const Color& b, float t);

}  // namespace engine
