// The part of `Utils` that works on plain values: texts, numbers and colours.
#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "ui/core/Utils.h"

using engine::Color, engine::Vector2, engine::Vector3;

namespace Lumora {

int32_t Utils::GetFNV1aHashCode(std::string_view text) {
    auto mix = [](uint32_t hash, char16_t unit) { return (hash ^ unit) * 16777619u; };
    uint32_t hash = 0;
    if (std::all_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) < 0x80; })) {
        hash = static_cast<uint32_t>(text.size());
        for (char c : text) hash = mix(hash, static_cast<char16_t>(c));
    } else {
        std::u16string units = engine::ToUtf16(text);
        hash = static_cast<uint32_t>(units.size());
        for (char16_t unit : units) hash = mix(hash, unit);
    }
    return static_cast<int32_t>(hash);
}

bool Utils::IsTextValid(std::string_view text) {
    static constexpr std::u16string_view refused = u" !\"#$%&()*+,-.:;<=>?@[]^`~·×—―‘’“”•…、。《》！，：；？￥";
    return !IsEmpty(text) && engine::ToUtf16(text).find_first_of(refused) == std::u16string::npos;
}

bool Utils::Compare(float a, float b) { return std::abs(a - b) < 0.01f; }
bool Utils::Compare(Vector2 a, Vector2 b) { return (a - b).SquaredLength() < 0.0001f; }
bool Utils::Compare(const Vector3& a, const Vector3& b) { return (a - b).SquaredLength() < 0.0001f; }
bool Utils::Compare(const engine::Rect& a, const engine::Rect& b) { return Compare(a.Center(), b.Center()) && Compare(a.Size(), b.Size()); }
bool Utils::Compare(const Color& a, const Color& b) { return Compare(a.r, b.r) && Compare(a.g, b.g) && Compare(a.b, b.b); }

Color Utils::HSVtoRGB(float h, float s, float v) {
    if (s == 0) return {v, v, v, 1};
    h = h >= 1 ? 0 : h * 6;
    float sector = std::floor(h), f = h - sector;
    float p = v * (1 - s), q = v * (1 - f * s), t = v * (1 - (1 - f) * s);
    switch (static_cast<int>(sector)) {
        case 0: return {v, t, p, 1};
        case 1: return {q, v, p, 1};
        case 2: return {p, v, t, 1};
        case 3: return {p, q, v, 1};
        case 4: return {t, p, v, 1};
        default: return {v, p, q, 1};
    }
}

Color Utils::RGBtoHSV(float r, float g, float b) {
    float v = std::max({r, g, b});
    if (v == 0) return {0, 0, 0, 1};
    float d = v - std::min({r, g, b});
    float h = d == 0 ? 0 : v == r ? (g - b) / d : v == g ? 2 + (b - r) / d : 4 + (r - g) / d;
    h /= 6;
    return {h < 0 ? h + 1 : h, d / v, v, 1};
}

}  // namespace Lumora
