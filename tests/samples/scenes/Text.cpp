// What `TextGenerator` does with texts. Each text has a box with the size that the generator was given.
#include "Sample.h"
#include "engine/base/Text.h"
#include "engine/render/Mesh.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/text/TextRenderer.h"

using namespace engine;

namespace {

constexpr float UNIT = 1 / TextRenderer::PIXELS_PER_UNIT;

TextSettings Settings(Vector2 area, TextAnchor anchor = TextAnchor::UpperLeft, int size = 34) {
    TextSettings settings;
    settings.font = Load<Font>("text");
    settings.fontSize = size;
    settings.color = {0.23f, 0.23f, 0.47f, 1};
    settings.extents = area;
    settings.anchor = anchor;
    return settings;
}

/// Shows a text and its box. `place`: position of the middle. All lengths are in pixels of a screen of 1080 x 1920.
void Write(Vector2 place, const std::string& text, const TextSettings& settings) {
    auto& frame = MakeObject("frame").Add<SpriteRenderer>();
    frame.sprite = &Sprite::White();
    frame.color = {1, 0.96f, 0.87f, 1};
    Vector2 size = settings.extents * UNIT, whole = Sprite::White().UnitSize();
    frame.GetTransform().SetPosition(place * UNIT);
    frame.GetTransform().SetLocalScale({size.x / whole.x, size.y / whole.y, 1});

    TextGenerator generator;
    generator.Generate(ToUtf16(text), settings);
    auto& letters = MakeObject("text").Add<MeshRenderer>();
    letters.order = 1;
    letters.texture = &Font::GlyphTexture();
    generator.AppendTo(letters.mesh, UNIT);
    letters.GetTransform().SetPosition(place * UNIT);
}

SAMPLE(text, 0.1f) {
    Vector2 wide{1000, 300};
    Write({0, 780}, "Lines wrap <b>after</b> words, <i>and tags</i> give them <color=#FF6F59>colours</color>, <size=56>sizes</size> and room"
                    " <quad width=2> for pictures.\n\nAfter\ttabs and empty lines it goes on.", Settings(wide));

    for (int anchor = 0; anchor < 9; ++anchor) {
        Vector2 place{static_cast<float>(anchor % 3 - 1) * 340, 520 - static_cast<float>(anchor / 3) * 170};
        Write(place, std::string(NameOf(static_cast<TextAnchor>(anchor))) + "\ngy", Settings({320, 150}, static_cast<TextAnchor>(anchor)));
    }

    // The largest font size at which the text fits, in narrower and narrower boxes.
    for (auto [x, width] : {std::pair(-335, 330), {-10, 280}, {250, 200}, {435, 130}}) {
        TextSettings settings = Settings({static_cast<float>(width), 150}, TextAnchor::MiddleCenter);
        settings.bestFit = true;
        settings.maxSize = 90;
        Write({static_cast<float>(x), 0}, "Best fit", settings);
    }

    TextSettings truncated = Settings({480, 130});
    Write({-260, -180}, "What does not fit into its frame is left out, by whole lines: this one is long enough for that.", truncated);
    truncated.verticalOverflow = VerticalOverflow::Overflow;
    Write({260, -180}, "Or it stands out of it below, whole, as this one does, with all of its lines, down to the very last one.", truncated);

    TextSettings edges = Settings({1000, 150}, TextAnchor::MiddleCenter, 110);
    edges.font = Load<Font>("display");
    edges.color = {1, 1, 1, 1};
    edges.edge = 0.2f;
    edges.edgeColor = {0.09f, 0.09f, 0.29f, 1};
    Write({0, -400}, "Good night 128", edges);

    TextSettings ink = Settings({490, 150}, TextAnchor::MiddleCenter, 110);
    Write({-255, -580}, "y", ink);
    ink.alignByGeometry = true;
    Write({255, -580}, "y", ink);

    Write({0, -780}, "\u6587\u5B57 stands for a sign that no font has; \u00E9, \u221E come from the next one.", Settings({1000, 100}));
}

}  // namespace
