#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace engine {

namespace {

struct Colored {
    char32_t character;
    Color color;
};

/// Takes the tags out; what is no known tag stays as text.
std::vector<Colored> ReadTags(std::string_view text, const TextStyle& style) {
    std::u16string units = ToUtf16(text);
    std::vector<Colored> read;
    std::vector<Color> colors{style.color};
    for (size_t i = 0; i < units.size(); ++i) {
        if (style.isRich && units[i] == '<') {
            size_t end = units.find(u'>', i);
            std::string tag = end == std::u16string::npos ? "" : ToUtf8(std::u16string_view(units).substr(i + 1, end - i - 1));
            Color color = colors.back();
            if (tag == "/color" && colors.size() > 1) {
                colors.pop_back();
                i = end;
                continue;
            }
            if (tag.starts_with("color=") && Color::FromText(std::string_view(tag).substr(6), color)) {
                colors.push_back(color);
                i = end;
                continue;
            }
        }
        char32_t code = units[i];
        if (code >= 0xD800 && code < 0xDC00 && i + 1 < units.size()) code = 0x10000 + ((code - 0xD800) << 10) + (units[++i] - 0xDC00u);
        read.push_back({code, colors.back()});
    }
    return read;
}

}  // namespace

TextLayout TextLayout::Make(std::string_view text, const TextStyle& style, Vector2 area) {
    TextLayout layout;
    if (!style.font) return layout;
    Font& font = *style.font;
    FontMetrics metrics = font.Metrics(style.size);
    float lineHeight = metrics.lineHeight * style.lineSpacing;

    // Lines, each beginning at x 0.
    layout.lines.push_back({0, 0, lineHeight, 0});
    float x = 0;
    size_t lastSpace = std::string::npos;  // where the line can break
    auto& characters = layout.characters;
    auto breakLine = [&](size_t first) {
        layout.lines.back().width = first > layout.lines.back().first ? characters[first - 1].pen.x + characters[first - 1].advance : 0;
        layout.lines.push_back({first, 0, lineHeight, 0});
        float shift = first < characters.size() ? characters[first].pen.x : x;
        for (size_t i = first; i < characters.size(); ++i) characters[i].pen.x -= shift;
        x -= shift;
        lastSpace = std::string::npos;
    };
    for (const Colored& next : ReadTags(text, style)) {
        if (next.character == '\n') {
            characters.push_back({next.character, {x, 0}, 0, next.color});
            breakLine(characters.size());
            x = 0;
            continue;
        }
        if (!characters.empty() && characters.size() > layout.lines.back().first)
            x += font.Kerning(characters.back().character, next.character, style.size);
        float advance = font.GetGlyph(next.character, style.size).advance + style.letterSpacing + (style.isBold ? static_cast<float>(style.size) * 0.03f : 0);
        characters.push_back({next.character, {x, 0}, advance, next.color});
        x += advance;
        if (next.character == ' ') lastSpace = characters.size();
        bool isTooLong = style.wraps && x > area.x && next.character != ' ' && characters.size() - 1 > layout.lines.back().first;
        if (isTooLong) breakLine(lastSpace != std::string::npos ? lastSpace : characters.size() - 1);
    }
    layout.lines.back().width = x;

    // White space at a line's end takes no room.
    for (size_t i = 0; i < layout.lines.size(); ++i) {
        size_t end = i + 1 < layout.lines.size() ? layout.lines[i + 1].first : characters.size();
        while (end > layout.lines[i].first && (characters[end - 1].character == ' ' || characters[end - 1].character == '\n')) --end;
        layout.lines[i].width = end > layout.lines[i].first ? characters[end - 1].pen.x + characters[end - 1].advance : 0;
        layout.size.x = std::max(layout.size.x, layout.lines[i].width);
    }
    float textHeight = metrics.ascent + metrics.descent;
    layout.size.y = lineHeight * static_cast<float>(layout.lines.size() - 1) + textHeight;

    // Anchors: column 0 to 2 from the left, row 0 to 2 from the top.
    auto column = static_cast<float>(static_cast<int>(style.anchor) % 3), row = static_cast<float>(static_cast<int>(style.anchor) / 3);
    float top = area.y - (area.y - layout.size.y) * row / 2;
    for (size_t i = 0; i < layout.lines.size(); ++i) {
        PlacedLine& line = layout.lines[i];
        line.top = top - lineHeight * static_cast<float>(i);
        float left = (area.x - line.width) * column / 2;
        size_t end = i + 1 < layout.lines.size() ? layout.lines[i + 1].first : characters.size();
        for (size_t c = line.first; c < end; ++c) characters[c].pen = {characters[c].pen.x + left, line.top - metrics.ascent};
    }
    return layout;
}

}  // namespace engine
