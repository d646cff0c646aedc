// Measures a battle. Benchmarks with "Bare" at the end of their name are lower bounds: the same bodies or sprites in a plain loop.

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <string_view>
#include <tuple>

#include "BareProgram.h"
#include "BareWindow.h"
#include "app/Game.h"
#include "archive/EventRecord.h"
#include "archive/ItemGroup.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/SightingLine.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/system/TemporaryFolder.h"

using namespace Vantorel;

namespace {

/// A battle in a level of the main line, which waits for the player to aim.
class Battle {
public:
    static constexpr float STEP = engine::Time::FIXED_STEP;

    explicit Battle(bool window, std::string_view level = "MainLine_1_1") : engine_(Settings(window)) {
        engine_.drawsFrames = window;
        EventRecord::EndFirstTeach();
        auto [type, index] = SceneController::FindLevel(level).value();
        SceneController::SelectLevel(type, index);
        engine::MakeObject("Statistics").Add<StatisticsManager>();
        engine::Copy(*engine::Load<engine::Template>("battle/battle"));
        Until(StateName::Idle);
        for (int i = 0; i < 150; ++i) Step();  // until the chapter's opening is over
    }
    /// Fills every cell with a brick that never breaks.
    void FillField() {
        BrickManager::Instance()->Init();
        for (int row = 1; row <= BrickManager::ROWS; ++row)
            for (int col = 1; col <= BrickManager::COLUMNS; ++col)
                BrickManager::Instance()->GenerateBrick({BrickType::SimpleBrick, row, col, 1e9f}, false);
    }
    /// Shoots this many balls into a full field. The ground reflects them like a wall, so that none leaves the field.
    void ShootIntoFullField(int balls) {
        FillField();
        engine::Object& ground = *engine::FindObject("Ground");
        ground.SetLayer(engine::Layer::Wall);
        ground.Get<engine::BoxCollider>()->isTrigger = false;
        Shoot();
        BallManager::Instance()->GenerateBalls({0, -4}, balls, SkillType::NoneSkill, ElementType::None, false);
        for (int i = 0; i < 60; ++i) Step();  // until the character's own balls are flying, too
    }
    void Shoot() {
        InputManager::Instance()->FakeShootRay(20);
        StateMachine::Instance()->ChangeState(StateName::Shooting);
    }
    void Until(StateName state) {
        do Step();
        while (StateMachine::Instance()->CurrentState() != state);
    }
    void Step() { engine_.Step(STEP); }

private:
    static engine::EngineSettings Settings(bool window) {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        static const engine::TemporaryFolder folder;
        engine::EngineSettings settings = GameSettings(folder.Path() + "/data");
        std::filesystem::remove_all(settings.dataFolder);
        settings.window = window;
        settings.screen = {540, 960};
        return settings;
    }
    engine::Engine engine_;
};

void Volley(benchmark::State& state) {
    Battle battle(false);
    battle.ShootIntoFullField(200);
    size_t balls = 0;
    for (auto _ : state) {
        battle.Step();
        balls += BallManager::Instance()->Balls().size();
    }
    state.counters["balls"] = benchmark::Counter(static_cast<double>(balls), benchmark::Counter::kAvgIterations);
    state.counters["times real time"] = benchmark::Counter(Battle::STEP, benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(Volley)->Unit(benchmark::kMicrosecond)->Iterations(200);

/// Measures whole turns, shot after shot at the same angle.
void Turns(benchmark::State& state) {
    Battle battle(false);
    int64_t frames = engine::Time::Frame();
    for (auto _ : state) {
        battle.Shoot();
        battle.Until(StateName::Idle);
    }
    double played = static_cast<double>(engine::Time::Frame() - frames) * Battle::STEP;
    state.counters["times real time"] = benchmark::Counter(played, benchmark::Counter::kIsRate);
}
BENCHMARK(Turns)->Unit(benchmark::kMillisecond)->Iterations(20);

/// Copies every solid collider of the scene to `world`, with its place, its size and its velocity.
void CopySolids(b2World& world) {
    for (engine::Object* root : engine::AllRoots())
        for (auto* collider : root->GetAllInChildren<engine::Collider>()) {
            if (collider->isTrigger) continue;
            const auto* body = collider->GetObject().GetInParents<engine::Body>();
            engine::Rect bounds = collider->Bounds();
            b2BodyDef definition;
            definition.type = body && body->kind == engine::BodyKind::Dynamic ? b2_dynamicBody : b2_staticBody;
            definition.position = {bounds.Center().x, bounds.Center().y};
            definition.fixedRotation = true;
            definition.allowSleep = false;
            if (body) definition.linearVelocity = {body->Velocity().x, body->Velocity().y};

            b2CircleShape circle;
            circle.m_radius = bounds.Size().x / 2;
            b2PolygonShape box;
            box.SetAsBox(bounds.Size().x / 2, bounds.Size().y / 2);
            bool isBall = dynamic_cast<engine::CircleCollider*>(collider);
            b2FixtureDef fixture;
            fixture.shape = isBall ? static_cast<b2Shape*>(&circle) : &box;
            fixture.density = 1;
            fixture.friction = 0;
            fixture.restitution = collider->restitution;
            fixture.restitutionThreshold = 0;
            if (isBall) fixture.filter.groupIndex = -1;  // balls don't collide with each other
            world.CreateBody(&definition)->CreateFixture(&fixture);
        }
}

/// The lower bound of `Volley`: the same bodies in a physics world without the game.
void VolleyBare(benchmark::State& state) {
    Battle battle(false);
    battle.ShootIntoFullField(200);
    b2World world({0, 0});
    CopySolids(world);
    state.counters["bodies"] = world.GetBodyCount();
    for (auto _ : state) world.Step(Battle::STEP, 8, 3);
}
BENCHMARK(VolleyBare)->Unit(benchmark::kMicrosecond)->Iterations(200);

/// Calls `rate` with each aim that the automatic player rates before a shot.
template <class F>
void ForEachAim(F&& rate) {
    constexpr int STEP = 2;
    auto* input = InputManager::Instance();
    int most = static_cast<int>(input->maxShootDegreeAngle);
    for (int angle = -most; angle < most; angle += STEP) {
        input->FakeShootRay(static_cast<float>(angle));
        rate(input->ShootRay().position, input->ShootRay().direction * DataManager::global().launchVelocity);
    }
}

void RateAims(benchmark::State& state) {
    Battle battle(false);
    battle.FillField();
    for (auto _ : state) {
        SightingLine::Instance()->StartAim();
        ForEachAim([](engine::Vector2 from, engine::Vector2 way) { benchmark::DoNotOptimize(SightingLine::Instance()->TryScore(from, way)); });
        SightingLine::Instance()->EndAim();
        state.PauseTiming();
        battle.Step();  // destroys the copies of the bricks that the aiming line has made
        state.ResumeTiming();
    }
}
BENCHMARK(RateAims)->Unit(benchmark::kMillisecond)->Iterations(20);

/// The lower bound of `RateAims`: a ball that flies through a copied physics world.
void RateAimsBare(benchmark::State& state) {
    Battle battle(false);
    battle.FillField();
    b2World world({0, 0});
    CopySolids(world);
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    definition.fixedRotation = true;
    definition.allowSleep = false;
    b2CircleShape circle;
    circle.m_radius = 0.13f;
    b2FixtureDef fixture;
    fixture.shape = &circle;
    fixture.density = fixture.restitution = 1;
    fixture.friction = fixture.restitutionThreshold = 0;
    b2Body* ball = world.CreateBody(&definition);
    ball->CreateFixture(&fixture);
    state.counters["bodies"] = world.GetBodyCount();
    for (auto _ : state)
        ForEachAim([&](engine::Vector2 from, engine::Vector2 way) {
            ball->SetTransform({from.x, from.y}, 0);
            ball->SetLinearVelocity({way.x, way.y});
            for (int step = 0; step < SightingLine::Instance()->m_MaxSimulationFrame; ++step) world.Step(Battle::STEP, 8, 3);
        });
}
BENCHMARK(RateAimsBare)->Unit(benchmark::kMillisecond)->Iterations(20);

/// Draws the battle as it stands between two shots.
void WaitingBattleFrame(benchmark::State& state) {
    Battle battle(true);
    for (auto _ : state) {
        engine::RenderSystem::Get().RenderFrame();
        glFinish();
    }
    state.counters["draws"] = engine::RenderSystem::Get().DrawsLastFrame();
}
BENCHMARK(WaitingBattleFrame)->Unit(benchmark::kMicrosecond)->Iterations(200);

/// Draws the waiting battle in each chapter. No chapter should take much longer than the first.
void ChapterFrame(benchmark::State& state) {
    Battle battle(true, "MainLine_" + std::to_string(state.range(0)) + "_1");
    for (auto _ : state) {
        engine::RenderSystem::Get().RenderFrame();
        glFinish();
    }
    state.counters["draws"] = engine::RenderSystem::Get().DrawsLastFrame();
}
BENCHMARK(ChapterFrame)->DenseRange(1, 3)->Unit(benchmark::kMicrosecond)->Iterations(200);

/// Draws the inside of the console in chapter 3, which needs three cameras, the glow of the effects, and one pass.
void InsideFrame(benchmark::State& state) {
    Battle battle(true, "MainLine_3_1");
    EventCenter::EventTrigger(ENTER_INSIDE_WORLD, engine::Vector3());
    for (int i = 0; i < 50; ++i) battle.Step();
    for (auto _ : state) {
        engine::RenderSystem::Get().RenderFrame();
        glFinish();
    }
    state.counters["draws"] = engine::RenderSystem::Get().DrawsLastFrame();
}
BENCHMARK(InsideFrame)->Unit(benchmark::kMicrosecond)->Iterations(200);

/// The lower bound of `WaitingBattleFrame`: one picture that fills the screen.
void FullScreenPictureBare(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    BareWindow window(540, 960);
    window.MakeTexture(540, 960);
    std::vector<BareWindow::Corner> corners;
    for (auto [x, y] : {std::pair(0.0f, 0.0f), {1.0f, 0.0f}, {1.0f, 1.0f}, {0.0f, 1.0f}})
        corners.push_back({x * 2 - 1, y * 2 - 1, {255, 255, 255, 255}, x, y});
    for (auto _ : state) window.Draw(corners, {0, 1, 2, 0, 2, 3});
}
BENCHMARK(FullScreenPictureBare)->Unit(benchmark::kMicrosecond)->Iterations(200);

void BattleFrame(benchmark::State& state) {
    Battle battle(true);
    battle.ShootIntoFullField(200);
    for (auto _ : state) {
        engine::RenderSystem::Get().RenderFrame();
        glFinish();
    }
    state.counters["draws"] = engine::RenderSystem::Get().DrawsLastFrame();
}
BENCHMARK(BattleFrame)->Unit(benchmark::kMicrosecond)->Iterations(100);

/// Measures a frame of a volley in which combo, coins and energy change. Argument: 1 with the panel that shows them, 0 without.
void DisplayFrame(benchmark::State& state) {
    Battle battle(true);
    if (state.range(0) == 1) {
        SaveUtil::OnAgreePrivacy();  // otherwise the terms of use would cover the battle
        engine::Copy(*engine::Load<engine::Template>("core/interface"));
        static_cast<void>(PanelPort::Get().OpenUI("GamePanel"));
    }
    battle.ShootIntoFullField(200);
    for (auto _ : state) {
        ItemUtil::Get(ItemType::Coin, 1);
        Character::Instance()->SetEvolutionEnergy(Character::Instance()->EvolutionEnergy() + 0.01f);
        battle.Step();
        glFinish();
    }
    state.counters["draws"] = engine::RenderSystem::Get().DrawsLastFrame();
}
BENCHMARK(DisplayFrame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->Iterations(200);

/// All sprites in their order, ready to be drawn with as few calls as their textures allow.
class BareSprites {
public:
    BareSprites() {
        std::vector<engine::SpriteRenderer*> sprites;
        for (engine::Object* root : engine::AllRoots())
            for (auto* sprite : root->GetAllInChildren<engine::SpriteRenderer>())
                if (sprite->sprite && sprite->color.a > 0) sprites.push_back(sprite);
        std::ranges::sort(sprites, {}, [](auto* sprite) { return std::tuple(sprite->sortingLayer, sprite->order, sprite->InstanceId()); });
        for (auto* sprite : sprites) Add(*sprite);
    }
    void Draw() const {
        program_.Use(engine::Camera::Main()->ViewProjection());
        size_t first = 0;
        for (auto [texture, count] : runs_) {
            program_.SetTexture(*texture);
            engine::Device::Draw(vertices_, std::span(indices_).subspan(first, count));
            first += count;
        }
    }
    size_t Count() const { return vertices_.size() / 4; }

private:
    void Add(const engine::SpriteRenderer& sprite) {
        const engine::Sprite& picture = *sprite.sprite;
        if (runs_.empty() || runs_.back().first != &picture.GetTexture()) runs_.push_back({&picture.GetTexture(), 0});
        runs_.back().second += 6;
        for (size_t corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(static_cast<uint16_t>(vertices_.size() + corner));
        engine::Vector2 size = sprite.drawMode == engine::SpriteDrawMode::Simple ? picture.UnitSize() : sprite.size;
        engine::Rect uv = picture.OuterUv();
        for (engine::Vector2 at : {engine::Vector2(0, 0), {1, 0}, {1, 1}, {0, 1}}) {
            engine::Vector2 place((at.x - picture.Pivot().x) * size.x, (at.y - picture.Pivot().y) * size.y);
            vertices_.push_back({sprite.GetTransform().ToWorld(place), sprite.color.ToBytes(), {uv.x + at.x * uv.width, uv.y + at.y * uv.height}});
        }
    }

    BareProgram program_;
    std::vector<engine::Vertex> vertices_;
    std::vector<uint16_t> indices_;
    std::vector<std::pair<const engine::Texture*, size_t>> runs_;  ///< textures in drawing order, each with the number of its indices
};

/// The lower bound of `BattleFrame`: the same sprites, drawn from buffers that are ready.
void BattleFrameBare(benchmark::State& state) {
    Battle battle(true);
    battle.ShootIntoFullField(200);
    BareSprites sprites;
    for (auto _ : state) {
        engine::Device::UseTarget({});
        engine::Device::Clear({0, 0, 0, 1});
        sprites.Draw();
        glFinish();
    }
    state.counters["sprites"] = static_cast<double>(sprites.Count());
}
BENCHMARK(BattleFrameBare)->Unit(benchmark::kMicrosecond)->Iterations(100);

}  // namespace
