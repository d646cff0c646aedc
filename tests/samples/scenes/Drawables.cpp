// The drawables and effects of the UI framework, one in each cell.
#include <fmt/core.h>

#include <cmath>
#include <numbers>

#include "Sample.h"
#include "engine/system/Image.h"
#include "ui/drawables/UMeshRenderer.h"
#include "ui/drawables/URawImage.h"

namespace {

using engine::Object, engine::Vector2;
using samples::Make;

constexpr int COLUMNS = 5;
constexpr Vector2 CELL{208, 232};

/// Returns the JSON text of an object with these components.
std::string One(const std::string& components, const std::string& children = "", const char* size = "[150, 130]") {
    return fmt::format(R"({{ "rect": {{ "size": {} }}, "components": {{ {} }}, "children": [{}] }})", size, components, children);
}
std::string Image(const char* sprite, const char* more = "") { return fmt::format(R"("UImage": {{ "sprite": "{}"{} }})", sprite, more); }
std::string Words(const char* text, int size = 40, const char* more = "", const char* font = "display") {
    return fmt::format(R"("UText": {{ "text": "{}", "fontData": {{ "font": "{}", "fontSize": {}, "alignment": "MiddleCenter" }}{} }})", text, font, size, more);
}

/// The content of the masks. It is wider than they are.
const std::string STRIP = One(Image("ui/card", R"(, "drawType": "Sliced")"), One(Image("icons/coin"), "", "[90, 90]"), "[190, 110]");
const std::string SHINE = R"("MeshRenderer": {}, "ClipPlayer": { "clips": [{ "name": "shine", "clip": "ui/shine" }], "startClip": "shine" })";
const std::string PAINTS = R"("color1": "#F2617A", "color2": "#F7A03C", "color3": "#FFE27A", "color4": "#FFFFFF")";

struct Cell {
    const char* name;
    std::string inside;
};

const std::vector<Cell>& Cells() {
    static const std::vector<Cell> cells{
        // --- Pictures ---
        {"USimpleRect", One(R"("USimpleRect": { "color": "#58D67C" })")},
        {"sliced", One(Image("ui/button_gold", R"(, "drawType": "Sliced")"))},
        {"tiled", One(Image("icons/star", R"(, "drawType": "Tiled", "pixelsPerUnitMultiplier": 3)"))},
        {"filled", One(Image("ui/disc", R"(, "drawType": "Filled", "fillAmount": 0.7, "preserveAspect": true, "color": "#FFC531")"))},
        {"circle", One(Image("ui/button_green", R"(, "drawType": "Circle", "preserveAspect": true)"))},
        {"circle frame", One(Image("ui/disc", R"(, "drawType": "CircleFrame", "preserveAspect": true, "frameThickness": 16, "color": "#4FB4FF")"))},
        {"rectangle frame", One(Image("ui/button_coral", R"(, "drawType": "RectFrame", "frameThickness": 24)"))},
        {"mirrored", One(Image("icons/bag", R"(, "mirrorType": "Horizontal")"))},
        {"greyed", One(Image("icons/coin", R"(, "grayed": true, "preserveAspect": true)"))},
        {"silhouette", One(Image("icons/gift", R"(, "silhouettes": true, "preserveAspect": true, "color": "#B266FF")"))},
        {"in its outline", One(Image("ui/star", R"(, "useSpriteMesh": true)"), "", "[130, 130]")},
        {"UModel", One(R"("UModel": { "renderModelUrl": "models/top", "resolution": [360, 360], "modelRotation": [-14, -16, 8], "camPos": [0, 0, -3.2], "fov": 45 })", "", "[160, 160]")},
        {"URawImage", One(R"("URawImage": { "uvRect": [0, 0, 2, 2] })")},
        {"UMovieClip", One(R"("UMovieClip": { "movieClip": "Lumora/Clips/coin", "playAutomatically": true })", "", "[130, 130]")},
        {"UEmoji", One(R"("UEmoji": { "emojiUrl": "1" })", "", "[130, 130]")},
        {"UParticle", One(R"("ParticleSystem": { "rate": 12, "isLooping": true, "isLocal": true, "life": [0.6, 1], "speed": [6, 9], "size": [2, 3], "sprite": "effects/spark",
            "color": "#FFE27A", "trail": { "isOn": true, "seconds": 0.4, "width": [0.3, 0] } }, "UParticle": { "scale": 10 })", "", "[10, 10]")},
        {"UMeshRenderer", One(R"("MeshRenderer": {}, "UMeshRenderer": {})")},
        // --- Masks ---
        {"UMask", One(R"("UMask": { "sprite": "ui/star" })", STRIP)},
        {"URectMask", One(R"("URectMask": { "softness": [40, 0] })", STRIP)},
        {"URoundMask", One(R"("URoundMask": { "softness": 12 })", STRIP)},
        {"USoftMask", One(R"("USoftMask": { "sprite": "effects/smoke_paint" })", STRIP)},
        {"UStaticBlur", STRIP + ", " + One(R"("UStaticBlur": { "sprite": "ui/disc", "staticBlurDelay": 0.1, "mixValue": 0.1 })", "", "[90, 90]")},
        // --- Texts ---
        {"UText", One(Words("#Icon_Coin 250#r#uwith#u #L(shop)links#L", 34, "", "text"))},
        {"vertical", One(Words("1 2 3#r#Icon_Star", 34, R"(, "enabledVertical": true)"))},
        {"UKerning", One(Words("apart") + R"(, "UKerning": { "tracking": 250 })")},
        {"UDoubleSideAlign", One(Words("from one edge to the other", 26, "", "text") + R"(, "UDoubleSideAlign": {})")},
        {"UGradientMap", One(Words("Map", 60, R"(, "color": "#FF00FF")") + R"(, "UGradientMap": {})")},
        // --- Effects ---
        {"UShadow", One(Words("Shadow") + R"(, "UShadow": { "effectDistance": [5, -5], "effectColor": "#0D1140" })")},
        {"UOutline", One(Words("Outline") + R"(, "UOutline": { "useOutline8": true, "effectDistance": [2, 2], "effectColor": "#0D1140" })")},
        {"UMatOutline", One(Words("Edge", 60) + R"(, "UMatOutline": { "outlineType": "Text", "effectColor": "#B23A5E", "effectWidth": 9, "effectExpand": 10 })")},
        {"UGradient", One(Words("Colour") + R"(, "UGradient": { "gradientStyle": "Fit", )" + PAINTS + " }")},
        {"UBevel", One(Image("ui/star") + R"(, "UBevel": { "bevelLUSize": [30, 0], "bevelRUSize": [30, 0] })", "", "[130, 130]")},
        {"USurroundPath", One(Words("on a circle", 34) + R"(, "USurroundPath": { "radius": 90, "space": 1.1 })")},
        {"UGraphicAdjuster", One(Image("ui/star") + R"(, "UGraphicAdjuster": { "scale": [1.2, 0.6] })", "", "[130, 130]")},
        {"UUVRotation", One(Image("ui/star") + R"(, "UUVRotation": { "rotation": 180 })", "", "[130, 130]")},
        {"URound", One(Image("ui/paper", R"(, "color": "#58D67C")") + R"(, "URound": { "round": [60, 10, 60, 10] })")},
        {"URound, a frame", One(R"("UImage": {}, "URound": { "autoRound": true, "borderWidth": 12, "fallOffDistance": 4 })")},
        {"UBlurEffect", One(Image("icons/coin") + R"(, "UBlurEffect": { "blurSize": 6 })", "", "[130, 130]")},
        {"UMatAnimator", One(Image("ui/button_blue", R"(, "drawType": "Sliced", "material": "shine")") + R"(, "UMatAnimator": {}, )" + SHINE)},
        {"UVfxImage", One(R"("UVfxImage": { "forceRenderWhite": true, "color": "#F2617A", "material": "shine" }, )" + SHINE)},
    };
    return cells;
}

engine::Mesh Star() {
    engine::Mesh mesh;
    mesh.positions.push_back({});
    for (int i = 0; i < 10; ++i) {
        float angle = static_cast<float>(i) * std::numbers::pi_v<float> / 5, radius = i % 2 ? 30 : 66;
        mesh.positions.push_back({radius * std::sin(angle), radius * std::cos(angle)});
        for (int corner : {0, i + 1, (i + 1) % 10 + 1}) mesh.indices.push_back(static_cast<uint16_t>(corner));
    }
    mesh.colors.assign(mesh.positions.size(), {255, 111, 89, 255});
    mesh.colors[0] = {255, 226, 122, 255};
    return mesh;
}

/// Four coloured squares.
engine::Image Squares() {
    engine::Image image(64, 64);
    for (int x = 0; x < 64; ++x)
        for (int y = 0; y < 64; ++y) {
            bool isRight = x >= 32, isLow = y >= 32;
            engine::Color::Bytes color = isRight == isLow ? engine::Color::Bytes{79, 180, 255, 255} : isRight ? engine::Color::Bytes{255, 226, 122, 255} : engine::Color::Bytes{255, 255, 255, 255};
            std::copy_n(&color.r, 4, image.At(x, y));
        }
    return image;
}

SAMPLE(drawables, 0.85f) {
    Object& page = Make(R"({ "rect": { "size": [1080, 1920] }, "components": { "USimpleRect": { "color": "#12194D" } } })", &samples::MakeInterface());
    int place = 0;
    for (const Cell& cell : Cells()) {
        float x = (static_cast<float>(place % COLUMNS) - 2) * CELL.x, y = 820 - static_cast<float>(place / COLUMNS) * CELL.y;
        ++place;
        Make(fmt::format(R"({{ "name": "{}", "rect": {{ "position": [{}, {}], "size": [{}, {}] }}, "components": {{ "USimpleRect": {{ "color": "#2A3998" }} }}, "children": [
            {{ "rect": {{ "position": [0, 14] }}, "children": [{}] }},
            {{ "rect": {{ "position": [0, -88], "size": [190, 36] }}, "components": {{ {} }} }} ] }})",
                         cell.name, x, y, CELL.x - 12, CELL.y - 12, cell.inside, Words(cell.name, 20, R"(, "color": "#C9D6FF")", "text")),
             &page);
    }
    auto* mesh = page.GetInChildren<Lumora::UMeshRenderer>();
    mesh->MeshRenderer()->mesh = Star();
    mesh->SetVerticesDirty();
    page.FindChild("URawImage")->GetInChildren<Lumora::URawImage>()->SetTexture(&samples::MakeTexture(Squares(), {.repeats = true}));
}

}  // namespace
