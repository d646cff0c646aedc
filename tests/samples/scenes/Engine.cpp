// What the engine itself draws and moves, without the UI framework.
#include <cmath>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/scene/Tween.h"
#include "engine/text/FloatingNumber.h"
#include "engine/text/TextRenderer.h"
#include "Sample.h"

using namespace engine;
using samples::Make;
using samples::MakeCanvas;

namespace {

Object& Brick(Vector2 place) {
    Object& brick = Make(R"({ "name": "Brick", "layer": "Brick", "components": { "SpriteRenderer": { "sprite": "bricks/simple", "sortingLayer": "Bricks" }, "BoxCollider": {} } })");
    brick.GetTransform().SetPosition(place);
    return brick;
}

SAMPLE(balls, 0.9f) {
    for (Vector2 side : {Vector2(0, 7), Vector2(0, -7), Vector2(4, 0), Vector2(-4, 0)}) {
        Object& wall = Make(R"({ "layer": "Wall", "components": { "BoxCollider": {} } })");
        wall.GetTransform().SetPosition(side);
        wall.Get<BoxCollider>()->size = side.x == 0 ? Vector2(9, 1) : Vector2(1, 15);
    }
    for (int i = 0; i < 21; ++i)
        if (i % 4 != 1) Brick({static_cast<float>(i % 7 - 3), static_cast<float>(i / 7 + 2)});
    for (int i = 0; i < 30; ++i) {
        Object& ball = Make(R"({ "layer": "Ball", "position": [0, -5], "components": {
            "SpriteRenderer": { "sprite": "bricks/simple", "color": "#FFE27A" }, "CircleCollider": { "radius": 0.15, "restitution": 1 },
            "Body": { "isSmooth": true }, "TrailRenderer": { "startWidth": 0.25, "endWidth": 0, "startColor": "#FFE27A99", "endColor": "#FFE27A00", "order": -1 } } })");
        ball.GetTransform().SetLocalScale({0.3f, 0.3f, 1});
        ball.Get<CircleCollider>()->radius = 0.5f;
        ball.Get<Body>()->SetVelocity(Rotated({0, 12}, static_cast<float>(i * 4 - 60)));
    }
}

SAMPLE(tweens, 0.6f) {
    int row = 0;
    for (Ease ease : {Ease::Linear, Ease::OutQuad, Ease::InOutCubic, Ease::OutBack, Ease::OutBounce, Ease::OutElastic, Ease::InExpo, Ease::Flash}) {
        auto y = static_cast<float>(6 - row++ * 1.6);
        auto& line = MakeObject("path").Add<LineRenderer>();
        line.startWidth = line.endWidth = 0.06f;
        line.startColor = {1, 0.89f, 0.48f, 1};
        line.endColor = {1, 0.45f, 0.7f, 1};
        for (int i = 0; i <= 60; ++i) line.points.push_back({-2.5f + static_cast<float>(i) / 12, y - 0.6f + Evaluate(ease, static_cast<float>(i) / 60)});
        Object& brick = Brick({-3.3f, y});
        brick.GetTransform().SetLocalScale({0.7f, 0.7f, 1});
        MoveAxisTo(brick.GetTransform(), Axis::X, 3.3f, 1.5f).SetEase(ease);
        auto& name = MakeObject("name").Add<TextRenderer>();
        name.style.font = Load<Font>("text");
        name.style.size = 28;
        name.SetText(NameOf(ease));
        name.GetTransform().SetPosition({0, y - 0.85f});
    }
}

SAMPLE(canvas, 0.1f) {
    Object& canvas = MakeCanvas();
    Make(R"({ "rect": { "anchorMin": [0.1, 0.3], "anchorMax": [0.9, 0.8], "size": [0, 0] }, "components": { "CanvasImage": { "color": "#FFF4DF" } },
        "children": [
            { "rect": { "anchorMin": [0, 1], "anchorMax": [1, 1], "position": [0, -90], "size": [0, 150] }, "components": { "CanvasText": { "text": "Good night, toys",
                "style": { "font": "display", "size": 84, "edge": 0.2, "edgeColor": "#7A4A10" } } } },
            { "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "position": [0, -60], "size": [-80, -240] }, "components": { "CanvasText": {
                "text": "Sentences wrap where there is no more room, and <color=#FF6F59>words may have</color> a colour of their own: é, ß, ø.\n\nAnd a second paragraph.",
                "style": { "font": "text", "size": 44, "color": "#3B3A78", "anchor": "UpperLeft", "wraps": true } } } },
            { "rect": { "anchorMin": [0.1, 0.05], "anchorMax": [0.58, 0.05], "position": [0, 40], "size": [0, 40] }, "components": { "CanvasImage": { "color": "#FFC531" } } }
        ] })", &canvas);
}

SAMPLE(particles, 3) {
    const char* systems[] = {
        R"({ "position": [0, 3], "components": { "ParticleSystem": { "shape": "Cone", "angle": 12, "rate": 120, "isLooping": true, "life": [0.5, 0.9], "speed": [2, 4],
            "size": [0.2, 0.5], "color": "#FF7A2E", "otherColor": "#FFC531", "endTint": "#FF5A2E00" } } })",
        R"({ "position": [0, -1], "components": { "ParticleSystem": { "shape": "Circle", "extent": [0.2, 0], "bursts": [ { "count": 60, "cycles": 20, "interval": 0.5 } ], "duration": 10,
            "life": [0.6, 1], "speed": [2, 5], "size": [0.08, 0.2], "gravity": 6, "isStretched": true, "color": "#FFE27A", "otherColor": "#FFFFFF", "endTint": "#FFFFFF00" } } })",
        R"({ "position": [0, 8], "components": { "ParticleSystem": { "shape": "Box", "extent": [9, 0], "rate": 40, "isLooping": true, "life": [8, 12], "speed": [-1.4, -0.7],
            "size": [0.05, 0.14], "color": "#C9D6FF", "otherColor": "#FFFFFF" } } })",
    };
    for (const char* system : systems) Make(system);
}

struct Ripple final : ImagePass {
    std::unique_ptr<Shader> shader = std::make_unique<Shader>("Ripple", R"(/* { "blend": "Off" } */
#pass
void main() {
    vec2 away = uv - vec2(0.5);
    float wave = sin(length(away * vec2(1.0, 1.78)) * 50.0) * 0.008;
    color = vec4(texture(_MainTex, uv + normalize(away) * wave).rgb * (1.0 + wave * 25.0), 1.0);
})");
    std::unique_ptr<Material> look = std::make_unique<Material>(shader.get());
    void OnImage(RenderTexture& source, RenderTexture* destination) override { Graphics::Blit(source, destination, look.get()); }
};

SAMPLE(pass, 0.1f) {
    for (int i = 0; i < 70; ++i) Brick({static_cast<float>(i % 7 - 3), static_cast<float>(i / 7 - 4)});
    Camera::Main()->GetObject().Add<Ripple>();
}

SAMPLE(numbers, 1) {
    static auto looks = ParseTemplate(R"({ "components": { "FloatingNumber": { "seconds": 3, "rise": 2, "spread": 1.5 },
        "TextRenderer": { "sortingLayer": "TextEffect", "style": { "font": "display", "size": 88, "color": "#FFC531", "edge": 0.24 } } } })", "number");
    for (int i = 0; i < 12; ++i) {
        Vector2 place{static_cast<float>(i % 3 * 2 - 2), static_cast<float>(i / 3 * 2 - 4)};
        Brick(place);
        FloatingNumber::Spawn(*looks, std::to_string(7 + i * i * 11), place, 0.5f + static_cast<float>(i) * 0.05f);
    }
}

}  // namespace
