// Measures the engine. Benchmarks with "Bare" at the end of their name are lower bounds: the same work in a plain loop.

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <cstdlib>
#include <filesystem>

#include "BareWindow.h"
#include "bench/Stage.h"
#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Widgets.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"

using namespace engine;

namespace {

EngineSettings Settings(bool window) {
    EngineSettings settings = bench::Settings(window);
    settings.screen = {540, 960};
    return settings;
}

constexpr int BALLS = 200, BRICKS = 70;

Vector2 BallVelocity(int i) { return Rotated({0, 12}, static_cast<float>(i) * 0.7f - 70); }

/// Makes four walls, a field full of bricks and a volley. `box` makes each wall and brick, `ball` each ball.
template <class Box, class Ball>
void BuildField(Box&& box, Ball&& ball) {
    box(Vector2(0, 7), Vector2(9, 1));
    box(Vector2(0, -7), Vector2(9, 1));
    box(Vector2(4, 0), Vector2(1, 15));
    box(Vector2(-4, 0), Vector2(1, 15));
    for (int i = 0; i < BRICKS; ++i) box(Vector2(static_cast<float>(i % 7 - 3), static_cast<float>(i / 7) * 0.9f - 3), Vector2(0.8f, 0.7f));
    for (int i = 0; i < BALLS; ++i) ball(Vector2(0, -5), BallVelocity(i));
}

void BodiesBare(benchmark::State& state) {
    b2World world({0, 0});
    BuildField(
        [&](Vector2 place, Vector2 size) {
            b2BodyDef body;
            body.position = {place.x, place.y};
            b2PolygonShape shape;
            shape.SetAsBox(size.x / 2, size.y / 2);
            world.CreateBody(&body)->CreateFixture(&shape, 1)->SetFriction(0);
        },
        [&](Vector2 place, Vector2 velocity) {
            b2BodyDef body;
            body.type = b2_dynamicBody;
            body.position = {place.x, place.y};
            body.fixedRotation = true;
            body.allowSleep = false;
            b2CircleShape shape;
            shape.m_radius = 0.15f;
            b2FixtureDef fixture;
            fixture.shape = &shape;
            fixture.density = 1;
            fixture.friction = 0;
            fixture.restitution = 1;
            fixture.restitutionThreshold = 0;
            fixture.filter.groupIndex = -1;
            b2Body* made = world.CreateBody(&body);
            made->CreateFixture(&fixture);
            made->SetLinearVelocity({velocity.x, velocity.y});
        });
    for (auto _ : state) world.Step(Time::FIXED_STEP, 8, 3);
}
BENCHMARK(BodiesBare)->Unit(benchmark::kMicrosecond)->Iterations(3000);

void BodiesOfTheEngine(benchmark::State& state) {
    Engine engine(Settings(false));
    Scene& scene = MakeScene("field");
    auto make = [&](Vector2 place, Layer layer) -> Object& {
        Object& object = MakeObject("o");
        object.SetLayer(layer);
        object.GetTransform().SetPosition(place);
        MoveToScene(object, scene);
        return object;
    };
    BuildField([&](Vector2 place, Vector2 size) { make(place, Layer::Wall).Add<BoxCollider>().size = size; },
               [&](Vector2 place, Vector2 velocity) {
                   Object& ball = make(place, Layer::Ball);
                   ball.Add<Body>().SetVelocity(velocity);
                   auto& collider = ball.Add<CircleCollider>();
                   collider.radius = 0.15f;
                   collider.restitution = 1;
               });
    for (auto _ : state) scene.Physics().Step();
}
BENCHMARK(BodiesOfTheEngine)->Unit(benchmark::kMicrosecond)->Iterations(3000);

constexpr int SPRITES = 1000;
Vector2 SpritePlace(int i) { return {static_cast<float>(i % 25) * 0.3f - 3.6f, static_cast<float>(i / 25) * 0.35f - 7}; }

void SpritesBare(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    BareWindow window(540, 960);
    window.MakeTexture(4, 4);
    std::vector<BareWindow::Corner> corners(SPRITES * 4);
    std::vector<uint16_t> indices;
    for (int i = 0; i < SPRITES; ++i)
        for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(i * 4 + corner));
    for (auto _ : state) {
        BareWindow::Corner* corner = corners.data();
        for (int i = 0; i < SPRITES; ++i) {
            Vector2 at = SpritePlace(i);
            for (Vector2 side : {Vector2(-0.15f, -0.15f), Vector2(0.15f, -0.15f), Vector2(0.15f, 0.15f), Vector2(-0.15f, 0.15f)})
                *corner++ = {(at.x + side.x) / 4.275f, (at.y + side.y) / 7.6f, {255, 200, 100, 255}, 0.5f, 0.5f};
        }
        window.Draw(corners, indices);
    }
}
BENCHMARK(SpritesBare)->Unit(benchmark::kMicrosecond)->Iterations(300);

void SpritesOfTheEngine(benchmark::State& state) {
    Engine engine(Settings(true));
    Object& eye = MakeObject("camera");
    eye.GetTransform().SetPosition({0, 0, -10});
    eye.Add<Camera>().size = 7.6f;
    for (int i = 0; i < SPRITES; ++i) {
        Object& object = MakeObject("sprite");
        object.GetTransform().SetPosition(SpritePlace(i));
        object.GetTransform().SetLocalScale({0.3f, 0.3f, 1});
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = &Sprite::White();
        renderer.color = {1, 0.8f, 0.4f, 1};
    }
    for (auto _ : state) {
        RenderSystem::Get().RenderFrame();
        glFinish();
    }
}
BENCHMARK(SpritesOfTheEngine)->Unit(benchmark::kMicrosecond)->Iterations(300);

/// An empty frame, to compare the next ones with.
void FrameEmpty(benchmark::State& state) {
    Engine engine(Settings(false));
    for (auto _ : state) engine.Step(0.01f);
}
BENCHMARK(FrameEmpty)->Unit(benchmark::kMicrosecond);

struct Silent : Component {};

void FrameWith10000SilentComponents(benchmark::State& state) {
    Engine engine(Settings(false));
    for (int i = 0; i < 1000; ++i) {
        Object& object = MakeObject("o");
        for (int k = 0; k < 10; ++k) object.Add<Silent>();
    }
    for (auto _ : state) engine.Step(0.01f);
}
BENCHMARK(FrameWith10000SilentComponents)->Unit(benchmark::kMicrosecond);

/// Copies 70 bricks, a full field. Each consists of three objects, with two colliders and two sprites.
void CopyOfATemplate(benchmark::State& state) {
    Engine engine(Settings(false));
    auto brick = ParseTemplate(R"({ "name": "Brick", "layer": "Brick",
        "components": { "BoxCollider": { "size": [0.9, 0.8] }, "SpriteRenderer": { "sortingLayer": "Bricks" } },
        "children": [ { "name": "Trigger", "layer": "BrickTrigger", "components": { "BoxCollider": { "isTrigger": true } } },
                      { "name": "Shine", "position": [0.1, 0.2], "components": { "SpriteRenderer": { "color": "#FFFFFF80" } } } ] })",
                               "brick");
    for (auto _ : state) {
        for (int i = 0; i < 70; ++i) Destroy(&Copy(*brick));
        engine.Step(Time::FIXED_STEP);
    }
}
BENCHMARK(CopyOfATemplate)->Unit(benchmark::kMicrosecond);

Routine WaitForEver() { co_await Seconds{1e9f}; }

void FrameWith1000WaitingRoutines(benchmark::State& state) {
    Engine engine(Settings(false));
    auto& owner = MakeObject("o").Add<Silent>();
    for (int i = 0; i < 1000; ++i) owner.Start(WaitForEver());
    for (auto _ : state) engine.Step(0.01f);
}
BENCHMARK(FrameWith1000WaitingRoutines)->Unit(benchmark::kMicrosecond);

void CanvasFrame(benchmark::State& state, bool changesOne) {
    Engine engine(Settings(false));
    Object& canvas = MakeObject("canvas");
    canvas.Add<Canvas>();
    std::vector<CanvasImage*> images;
    for (int i = 0; i < 500; ++i) images.push_back(&MakeObject("image", &canvas).Add<CanvasImage>());
    engine.Step(0.01f);
    float shade = 0;
    for (auto _ : state) {
        if (changesOne) images[250]->SetColor({shade = 1 - shade, 0, 0, 1});
        engine.Step(0.01f);
    }
}
BENCHMARK_CAPTURE(CanvasFrame, 500_unchanged, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(CanvasFrame, 500_with_one_changed, true)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
