// Effects: components that change the drawable beside them.
#include "Sample.h"

namespace {

using samples::Make;

constexpr const char* WORDS = R"("UText": { "text": "Sparkling", "fontData": { "font": "display", "fontSize": 90, "alignment": "MiddleCenter" } })";
constexpr const char* PICTURE = R"("UImage": { "sprite": "ui/star" })";

/// Shows a drawable with an effect. `place`: its index in a grid of two columns, row by row from the top.
void Show(engine::Object& page, int place, const std::string& drawable, const std::string& effect, const std::string& size = "[440, 180]") {
    std::string x = place % 2 ? "250" : "-250", y = std::to_string(780 - place / 2 * 230);
    Make(R"({ "rect": { "position": [)" + x + ", " + y + R"(], "size": )" + size + R"( }, "components": { )" + drawable + ", " + effect + " } }", &page);
}

SAMPLE(effects, 0.1f) {
    engine::Object& page = Make(R"({ "rect": { "size": [1040, 1880] }, "components": { "USimpleRect": { "color": "#2A3998" } } })", &samples::MakeInterface());
    const std::string colors = R"("color1": "#F2617A", "color2": "#F7A03C", "color3": "#FFE27A", "color4": "#FFFFFF")";
    Show(page, 0, R"("USimpleRect": {})", R"("UGradient": { )" + colors + " }");
    Show(page, 1, R"("USimpleRect": {})", R"("UGradient": { "rotation": 45, "ignoreAspectRatio": false, )" + colors + " }");
    Show(page, 2, WORDS, R"("UGradient": { "gradientStyle": "Fit", )" + colors + " }");
    Show(page, 3, WORDS, R"("UGradient": { "gradientStyle": "Split", )" + colors + " }");
    Show(page, 4, PICTURE, R"("UBevel": { "bevelLUSize": [40, 0], "bevelRUSize": [40, 0] })", "[180, 180]");
    Show(page, 5, WORDS, R"("UBevel": { "overallBevel": true, "bevelRUSize": [0, 50], "bevelRBSize": [0, -50] })");
    Show(page, 6, PICTURE, R"("UUVRotation": { "rotation": 90 })", "[180, 180]");
    Show(page, 7, WORDS, R"("USurroundPath": { "radius": 300, "space": 1.15 })");
    Show(page, 8, PICTURE, R"("UGraphicAdjuster": { "scale": [1.5, 0.7], "posAdjustment": [30, 0, 0] })", "[180, 180]");
}

// A movie clip that runs endlessly, and one that runs only twice.
SAMPLE(movie, 0.3f) {
    engine::Object& page = samples::MakeInterface();
    Make(R"({ "rect": { "position": [-200, 0], "size": [300, 300] }, "components": {
        "UMovieClip": { "movieClip": "Lumora/Clips/coin", "playAutomatically": true } } })", &page);
    Make(R"({ "rect": { "position": [200, 0], "size": [300, 300] }, "components": {
        "UMovieClip": { "movieClip": "Lumora/Clips/coin", "playAutomatically": true, "loopCount": 2 } } })", &page);
}

// Particles between a card and its label. Left: with trails. Right: cut off by a mask.
SAMPLE(sparks, 0.5f) {
    engine::Object& page = samples::MakeInterface();
    const std::string burst = R"("rate": 40, "isLooping": true, "isLocal": true, "life": [0.6, 1], "speed": [25, 45], "size": [3, 5], "gravity": 20, "sprite": "effects/spark",
        "color": "#FFE27A", "otherColor": "#F7A03C", "endTint": "#FFFFFF00")";
    Make(R"({ "rect": { "position": [-260, 0], "size": [400, 600] }, "components": { "USimpleRect": { "color": "#F2617A" } }, "children": [
        { "rect": { "size": [10, 10] }, "components": { "ParticleSystem": { "trail": { "isOn": true, "seconds": 0.5, "width": [0.3, 0] }, )" + burst + R"( }, "UParticle": { "scale": 10 } } },
        { "rect": { "size": [300, 90] }, "components": { "USimpleRect": { "color": "#2A3998" } } } ] })", &page);
    Make(R"({ "rect": { "position": [260, 0], "size": [400, 600] }, "components": { "URectMask": {} }, "children": [
        { "rect": { "size": [400, 600] }, "components": { "USimpleRect": { "color": "#4FB477" } } },
        { "rect": { "size": [10, 10], "position": [0, 200] }, "components": { "ParticleSystem": { "sprites": ["effects/spark", "effects/coin"], )" + burst + R"( }, "UParticle": { "scale": 10 } } } ] })", &page);
}

// A shine that an animation clip moves over an image and a text.
SAMPLE(shine, 0.7f) {
    engine::Object& page = samples::MakeInterface();
    const std::string clip = R"("MeshRenderer": {}, "UMatAnimator": {}, "ClipPlayer": { "clips": [{ "name": "shine", "clip": "ui/shine" }], "startClip": "shine" })";
    Make(R"({ "rect": { "size": [700, 260] }, "components": { "UImage": { "sprite": "ui/button_gold", "drawType": "Sliced", "material": "shine" }, )" + clip + " } }", &page);
    Make(R"({ "rect": { "size": [700, 260] }, "components": { "UText": { "text": "Shine", "material": "shine", "color": "#8F5B00",
        "fontData": { "font": "display", "fontSize": 120, "alignment": "MiddleCenter" } }, )" + clip + " } }", &page);
}

}  // namespace
