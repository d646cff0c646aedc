#include "engine/base/Color.h"

#include <fmt/core.h>

#include <array>
#include <cmath>
#include <utility>

#include "engine/base/Math.h"

namespace engine {

namespace {

constexpr std::pair<std::string_view, std::string_view> NAMES[] = {
    {"white", "#FFFFFF"},  {"black", "#000000"}, {"red", "#FF0000"},     {"green", "#008000"},   {"blue", "#0000FF"},   {"yellow", "#FFFF00"},
    {"cyan", "#00FFFF"},   {"aqua", "#00FFFF"},  {"magenta", "#FF00FF"}, {"fuchsia", "#FF00FF"}, {"grey", "#808080"},   {"gray", "#808080"},
    {"silver", "#C0C0C0"}, {"lime", "#00FF00"},  {"olive", "#808000"},   {"orange", "#FFA500"},  {"purple", "#800080"}, {"maroon", "#800000"},
    {"brown", "#A52A2A"},  {"navy", "#000080"},  {"teal", "#008080"},    {"clear", "#00000000"},
};

int Digit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

}  // namespace

bool Color::FromText(std::string_view text, Color& color) {
    for (auto [name, code] : NAMES)
        if (text == name) return FromText(code, color);
    if (text.empty() || text[0] != '#') return false;
    text.remove_prefix(1);
    bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return false;

    std::array<float, 4> parts = {1, 1, 1, 1};
    size_t digits = isShort ? 1 : 2;
    for (size_t i = 0; i < text.size() / digits; ++i) {
        int high = Digit(text[i * digits]), low = Digit(text[i * digits + digits - 1]);
        if (high < 0 || low < 0) return false;
        parts[i] = static_cast<float>(high * 16 + low) / 255.0f;
    }
    color = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

std::string Color::ToText() const {
    Bytes bytes = ToBytes();
    return fmt::format("#{:02X}{:02X}{:02X}{:02X}", bytes.r, bytes.g, bytes.b, bytes.a);
}

Color::Bytes Color::ToBytes() const {
    auto part = [](float value) { return static_cast<uint8_t>(std::nearbyint(Clamp01(value) * 255.0f)); };
    return {part(r), part(g), part(b), part(a)};
}

Color Lerp(const Color& a, const Color& b, float t) { return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)}; }

}  // namespace engine
