// Widgets that scroll, arrange or turn their content.
#include <fmt/core.h>

#include <cmath>
#include <functional>

#include "Sample.h"
#include "engine/canvas/Canvas.h"
#include "engine/system/Probe.h"
#include "ui/widgets/ULayoutBox.h"
#include "ui/widgets/URotationRect.h"
#include "ui/widgets/UScrollRect.h"

using namespace engine;
using namespace Lumora;
using samples::Make;

namespace {

Ref<UScrollRect> pagesShown, boardShown;
Ref<URotationRect> wheelShown;
AT_START = RegisterProbe("page", [] { return pagesShown ? std::to_string(pagesShown->ScrollTool().PageIndex()) : ""; }) &&
                     RegisterProbe("zoom", [] { return boardShown ? fmt::format("{:.2f}", boardShown->Content()->GetTransform().LocalScale().x) : ""; }) &&
                     RegisterProbe("angle", [] { return wheelShown ? fmt::format("{:.0f}", wheelShown->RotateTool().Angle()) : ""; });

constexpr const char* FILL = R"("rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] })";
constexpr const char* const COLORS[] = {"blue", "coral", "green", "pink", "gold"};

std::string Times(int count, const std::function<std::string(int)>& make) {
    std::string all;
    for (int i = 0; i < count; ++i) all += (i ? ", " : "") + make(i);
    return all;
}

std::string HostCard(Vector2 size, std::string_view sprite, const std::string& title, std::string_view color = "#FFFFFF") {
    return fmt::format(R"({{ "rect": {{ "size": [{}, {}] }}, "components": {{ "UWidget": {{}} }}, "children": [
        {{ {}, "components": {{ "UImage": {{ "sprite": "ui/{}", "drawType": "Sliced", "visibility": "Visible" }} }} }},
        {{ "template": "ui/text/heading", {}, "components": {{ "UText": {{ "text": "{}", "color": "{}" }} }} }} ] }})",
                       size.x, size.y, FILL, sprite, FILL, title, color);
}

/// Returns the JSON text of a widget that scrolls. `content`: the JSON of what it scrolls.
std::string Host(Vector2 place, Vector2 size, const std::string& settings, const std::string& content) {
    return fmt::format(R"({{ "rect": {{ "position": [{}, {}], "size": [{}, {}] }}, "components": {{ "UScrollRect": {{ "rawContent": {{ "inside": "Source" }}, {} }} }},
        "children": [ {{ "name": "Source", {} }} ] }})", place.x, place.y, size.x, size.y, settings, content);
}

UScrollRect& Open(const std::string& host) {
    auto& opened = *Make(host, &UWidget::RootCanvas()->GetObject()).Get<UScrollRect>();
    CanvasUpdateMgr::ForceRebuildLayoutImmediate(&opened);
    return opened;
}

/// A list with a row that scrolls sideways, cards that scroll by whole pages, and a board that can be zoomed.
SAMPLE(scrolling, 0.3f) {
    samples::MakeInterface();
    const std::string row = Host({}, {880, 150}, R"("maskTool": { "maskType": "Rect", "rectSoftness": [30, 0] }, "scrollTool": { "scrollType": "Horizontal", "dragBubble": true, "hVisibility": "Hidden", "maxVelocity": 6000 })",
                                 R"("rect": { "size": [880, 150] }, "components": { "ULayoutBox": { "layoutTool": { "colSpacing": 16, "verticalAlignment": "Middle" }, "selfAdaptive": true, "adaptiveWidth": true } }, "children": [ )" +
                                     Times(12, [](int i) { return HostCard({200, 130}, fmt::format("button_{}", COLORS[i % 5]), std::to_string(i + 1)); }) + " ]");
    UScrollRect& list = Open(Host({0, 430}, {960, 880}, R"("maskTool": { "maskType": "Rect", "rectSoftness": [0, 40] }, "scrollTool": { "scrollType": "Vertical", "vSpacing": 12, "maxVelocity": 6000, "scrollSensitivity": 40 })",
                                  R"("rect": { "size": [900, 100] }, "components": { "ULayoutBox": { "layoutTool": { "layoutType": "Vertical", "rowSpacing": 16, "horizontalAlignment": "Center" }, "selfAdaptive": true, "adaptiveHeight": true } }, "children": [ )" +
                                      Times(20, [&](int i) { return i % 6 == 3 ? row : HostCard({880, 130}, "card", fmt::format("Line {}", i + 1)); }) + " ]"));
    list.GoToPos({0, 420}, true);

    UScrollRect& pages = Open(Host({0, -230}, {960, 300}, R"("maskTool": { "maskType": "Rect" }, "scrollTool": { "scrollType": "Horizontal", "enabledPagination": true, "pagePadding": [160, 0], "hVisibility": "Float", "maxVelocity": 6000 })",
                                   R"("rect": { "size": [960, 300] }, "components": { "ULayoutBox": { "layoutTool": { "colSpacing": 40, "padding": { "left": 20, "right": 180 } }, "selfAdaptive": true, "adaptiveWidth": true } }, "children": [ )" +
                                       Times(6, [](int i) { return HostCard({760, 260}, "paper", fmt::format("Page {}", i + 1)); }) + " ]"));
    pagesShown = &pages;
    pages.GoToPage(1, true);
    pages.GoToPage(2, false);

    UScrollRect& board = Open(Host({0, -660}, {960, 480}, R"("maskTool": { "maskType": "Hard", "maskSprite": "ui/card", "drawType": "Sliced" }, "scrollTool": { "scrollType": "Both", "maxVelocity": 6000 }, "zoomTool": { "enabledZoom": true, "maxScale": 3 })",
                                   R"("rect": { "size": [1100, 900] }, "components": { "ULayoutBox": { "layoutTool": { "layoutType": "Vertical", "colCount": 5, "rowCount": 6, "horizontalAlignment": "Fill", "verticalAlignment": "Fill" } } }, "children": [ )" +
                                       Times(30, [](int i) { return HostCard({200, 130}, fmt::format("button_{}", COLORS[i % 4]), std::to_string(i + 1)); }) + " ]"));
    boardShown = &board;
    board.ZoomTool().OnZoom(30);
}

std::string Arranged(Vector2 place, Vector2 size, const std::string& settings, int count, const std::function<Vector2(int)>& sizeOf) {
    return fmt::format(R"({{ "rect": {{ "position": [{}, {}], "size": [{}, {}] }}, "components": {{ "UWidget": {{}} }}, "children": [
        {{ {}, "components": {{ "UImage": {{ "sprite": "ui/board", "drawType": "Sliced" }} }} }},
        {{ {}, "components": {{ "ULayoutBox": {{ {} }} }}, "children": [ {} ] }} ] }})", place.x, place.y, size.x, size.y, FILL, FILL, settings,
                       Times(count, [&](int i) { return HostCard(sizeOf(i), fmt::format("button_{}", COLORS[i % 4]), std::to_string(i + 1)); }));
}

/// A row, a column that starts at the bottom, a grid that wraps where a row is full, and a row whose items shrink and overlap towards its ends.
SAMPLE(layouts, 0.2f) {
    samples::MakeInterface();
    Object& root = UWidget::RootCanvas()->GetObject();
    const auto same = [](int) { return Vector2(150, 110); };
    const auto uneven = [](int i) { return Vector2(110 + static_cast<float>(i * 67 % 130), 110); };
    Make(Arranged({0, 760}, {960, 200}, R"("layoutTool": { "colSpacing": 20, "horizontalAlignment": "Center", "verticalAlignment": "Middle" })", 5, uneven), &root);
    Make(Arranged({-360, 160}, {240, 900}, R"("layoutTool": { "layoutType": "Vertical", "rowSpacing": 20, "horizontalAlignment": "Center", "flipVertical": true, "padding": { "bottom": 30 } })", 5, same), &root);
    Make(Arranged({140, 160}, {680, 900}, R"("layoutTool": { "layoutType": "Vertical", "colCount": 0, "rowSpacing": 20, "colSpacing": 20, "horizontalAlignment": "Center", "verticalAlignment": "Middle" })", 17, uneven), &root);
    Make(Arranged({0, -500}, {960, 260}, R"("layoutTool": { "colSpacing": -30, "horizontalAlignment": "Center", "verticalAlignment": "Middle" }, "offsetTool": { "enabledOffset": true, "enabledScale": true, "enabledAlpha": true, "enabledPos": true,
        "stacked": { "enabledStartStacked": true, "startStackedPadding": 90, "enabledEndStacked": true, "endStackedPadding": 90 }, "curves": {
        "scaleX": { "keys": [ { "time": 0, "value": 0.5 }, { "time": 0.5, "value": 1.2 }, { "time": 1, "value": 0.5 } ] },
        "scaleY": { "keys": [ { "time": 0, "value": 0.5 }, { "time": 0.5, "value": 1.2 }, { "time": 1, "value": 0.5 } ] },
        "alpha": { "keys": [ { "time": 0, "value": 0.3 }, { "time": 0.5, "value": 1 }, { "time": 1, "value": 0.3 } ] } } })", 9, same), &root);
}

/// A wheel that always stops at a multiple of 45 degrees, and a dial with a limited range, at its end.
SAMPLE(turning, 0.1f) {
    samples::MakeInterface();
    Object& root = UWidget::RootCanvas()->GetObject();
    const auto wheel = [&](Vector2 place, const std::string& settings, int count, float from, float to) -> URotationRect& {
        const std::string prizes = Times(count, [&](int i) {
            const float angle = (from + (to - from) * static_cast<float>(i) / static_cast<float>(count)) * DEGREES_TO_RADIANS;
            return fmt::format(R"({{ "name": "RotatedRoot {}", "rect": {{ "position": [{}, {}], "size": [130, 130] }}, "children": [ {} ] }})", i, std::sin(angle) * 270,
                               std::cos(angle) * 270, HostCard({130, 130}, fmt::format("button_{}", COLORS[i % 4]), std::to_string(i + 1)));
        });
        const std::string spokes = Times(count, [&](int i) {
            return fmt::format(R"({{ "rect": {{ "pivot": [0.5, 0], "size": [36, 270] }}, "angle": {}, "components": {{ "UImage": {{ "sprite": "ui/bar", "drawType": "Sliced" }} }} }})",
                               -from - (to - from) * static_cast<float>(i) / static_cast<float>(count));
        });
        return *Make(fmt::format(R"({{ "rect": {{ "position": [{}, {}], "size": [760, 760] }}, "components": {{ "URotationRect": {{ "rawContent": {{ "inside": "Wheel" }}, "fillSize": true,
            "rotateTool": {{ "maxVelocity": 540, {} }} }} }}, "children": [ {{ "name": "Wheel", "rect": {{}}, "components": {{ "URayBox": {{ "visibility": "Visible", "polygunType": "Circle" }} }}, "children": [
            {}, {} ] }} ] }})", place.x, place.y, settings, spokes, prizes), &root).Get<URotationRect>();
    };
    wheelShown = &wheel({0, 440}, R"("interval": 45)", 8, 0, 360);
    wheelShown->GoToAngle(45, false);
    wheel({0, -440}, R"("rotationMin": 300, "rotationMax": 60)", 5, -60, 90).GoToAngle(60, true);
}

}  // namespace
