// A panel that consists only of images, texts and their effects.
#include <fmt/core.h>

#include "Sample.h"
#include "engine/scene/Transform.h"

namespace {

using engine::Object, engine::Vector2;
using samples::Make;

Object& Add(Object& parent, Vector2 place, Vector2 size, const std::string& components) {
    return Make(fmt::format(R"({{ "layer": "UI", "rect": {{ "position": [{}, {}], "size": [{}, {}] }}, "components": {{ {} }} }})", place.x, place.y, size.x, size.y,
                            components),
                &parent);
}

Object& Picture(Object& parent, Vector2 place, Vector2 size, std::string_view sprite, std::string_view color = "#FFFFFF", std::string_view more = "") {
    return Add(parent, place, size, fmt::format(R"("UImage": {{ "sprite": "{}", "color": "{}"{} }})", sprite, color, more));
}

constexpr const char* SLICED = R"(, "drawType": "Sliced")";

/// Adds a box with fully rounded ends. `edge`: width of its soft edge in pixels; a wide one looks like a glow.
Object& Pill(Object& parent, Vector2 place, Vector2 size, std::string_view color, float edge = 1) {
    return Add(parent, place, size, fmt::format(R"("UImage": {{ "color": "{}" }}, "URound": {{ "autoRound": true, "fallOffDistance": {} }})", color, edge));
}

/// Adds a light reflex to something shiny. `corner`: its upper left corner.
void AddMark(Object& parent, Vector2 corner) {
    Pill(parent, corner + Vector2(52, -22), {56, 8}, "#FFFFFFBF");
    Pill(parent, corner + Vector2(102, -22), {8, 8}, "#FFFFFFBF");
}

/// Adds a text. `edge`: colour of its outline; empty: no outline.
void Write(Object& parent, Vector2 place, int size, std::string_view text, std::string_view color, std::string_view edge = "", std::string_view font = "display") {
    std::string look = fmt::format(R"("UText": {{ "text": "{}", "color": "{}", "richTextThemeName": "cream", "fontData": {{ "font": "{}", "fontSize": {},
        "alignment": "MiddleCenter", "horizontalOverflow": "Overflow", "verticalOverflow": "Overflow" }} }})", text, color, font, size);
    if (!edge.empty())
        look += fmt::format(R"(, "UMatOutline": {{ "outlineType": "Text", "effectColor": "{}", "effectWidth": {}, "effectExpand": {} }})", edge,
                            static_cast<float>(size) * 0.1f, static_cast<float>(size) * 0.1f + 1);
    Add(parent, place, {100, 50}, look);
}

struct Card {
    const char *rarity, *color, *edge, *disc, *icon, *name;
    int level, levels;
};

void AddCard(Object& page, Vector2 place, const Card& card, bool isChosen) {
    Vector2 size = isChosen ? Vector2{336, 540} : Vector2{300, 492}, paper = isChosen ? Vector2{292, 418} : Vector2{264, 374};
    if (isChosen) Picture(page, place, size + Vector2{24, 24}, "ui/glow", "#FFFFFF", SLICED);
    Object& frame = Picture(page, place, size, "ui/cell_paint", card.color, SLICED);
    AddMark(frame, {-size.x / 2, size.y / 2});
    Picture(frame, {0, -24}, paper, "ui/paper", "#FFFFFF", SLICED);
    Write(frame, {0, size.y / 2 - 62}, 34, card.rarity, "#FFFFFF", card.edge);
    float top = paper.y / 2 - 24;
    if (card.disc) {
        Picture(frame, {0, top - 112}, {148, 148}, "ui/disc", "#3B2A5A");
        Picture(frame, {0, top - 112}, {130, 130}, "ui/disc", card.disc);
    }
    Picture(frame, {0, top - 112}, card.disc ? Vector2{104, 104} : Vector2{160, 160}, card.icon);
    Write(frame, {0, top - 230}, 36, card.name, "#3B3A78");
    for (int i = 0; i < card.levels; ++i) {
        bool isNewest = i == card.level - 1;
        Vector2 middle{(static_cast<float>(i) - static_cast<float>(card.levels - 1) / 2) * 42, -paper.y / 2 + 14}, pip = isNewest ? Vector2{48, 48} : Vector2{42, 42};
        if (isNewest) Pill(frame, middle, {40, 26}, "#FFC53159", 36);
        Picture(frame, middle, pip, "ui/pip", i < card.level ? "#FFC531" : "#CFC4B4");
    }
}

SAMPLE(pick, 0.2f) {
    Object& page = Make(R"({ "layer": "UI", "rect": { "size": [1080, 1920] }, "components": { "UImage": { "forceRenderWhite": true, "color": "#12194D" } } })",
                        &samples::MakeInterface());
    Picture(page, {0, 100}, {2400, 2400}, "ui/rays", "#8FA6FF40");
    Picture(page, {0, 566}, {735, 160}, "ui/ribbon_violet");
    Write(page, {0, 574}, 68, "Choose one!", "#FFFFFF", "#302A72");
    Pill(page, {0, 432}, {340, 62}, "#0D1140");
    Write(page, {0, 432}, 34, "Round 7 cleared", "#FFFFFF");

    AddCard(page, {-350, 78}, {"Normal", "#8FA6CF", "#2F3A66", nullptr, "icons/buff_more", "Two more\\nmarbles", 2, 4}, false);
    AddCard(page, {350, 78}, {"Legend", "#FFB020", "#4A3320", "#FFC531", "icons/heart", "Warm\\nmilk", 1, 1}, false);
    AddCard(page, {0, 90}, {"Epic", "#B266FF", "#3A2470", nullptr, "icons/buff_fire", "Wildfire", 3, 4}, true);
    Picture(page, {0, -182}, {90, 90}, "ui/check");
    Object& tag = Pill(page, {460, 310}, {100, 54}, "#4A1D3A");
    Pill(tag, {}, {90, 44}, "#FF4F5E");
    tag.GetTransform().SetLocalAngle(-8);
    Write(tag, {0, 0}, 28, "New", "#FFFFFF", "#8A1F3A");

    Object& told = Picture(page, {0, -352}, {908, 230}, "ui/card", "#FFFFFF", SLICED);
    Write(told, {0, 52}, 38, "Wildfire 3", "#6B2FB3");
    Write(told, {0, -26}, 34, "A burning brick that falls sets its\\nneighbours on fire for #coral3#z rounds.", "#3B3A78", "", "text");
    Picture(page, {0, -614}, {490, 158}, "ui/button_gold", "#FFFFFF", SLICED);
    Write(page, {0, -614}, 60, "Take it", "#FFFFFF", "#7A4A10");
}

}  // namespace
