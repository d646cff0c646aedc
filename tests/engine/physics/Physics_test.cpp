#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct Feeler : Component {
    int solid = 0, trigger = 0;
    std::vector<Vector2> points;
    Vector2 last, before, after;  ///< velocities: before the latest step, before the latest contact's step, and after that step
    std::function<void(const Contact&)> also;

    void OnStep() override {
        if (auto* body = GetObject().Get<Body>()) last = body->Velocity();
    }
    void OnSolidContact(const Contact& contact) override {
        ++solid;
        points = contact.points;
        before = last;
        if (auto* body = GetObject().Get<Body>()) after = body->Velocity();
        if (also) also(contact);
    }
    void OnTriggerContact(const Contact& contact) override {
        ++trigger;
        if (also) also(contact);
    }
};

struct Physics : test::EngineTest {
    Physics() {
        SetFileText(FileRoot::Content, "physics/collisions.json", R"({ "Ball": ["Wall", "Brick"], "Drill": ["BrickTrigger"], "Effect": ["Brick"] })");
    }

    Object& Ball(Vector2 place, Vector2 velocity, Scene* scene = nullptr) {
        Object& ball = MakeObject("ball");
        if (scene) MoveToScene(ball, *scene);
        ball.SetLayer(Layer::Ball);
        ball.GetTransform().SetLocalPosition(place);
        auto& collider = ball.Add<CircleCollider>();
        collider.radius = 0.15f;
        collider.restitution = 1;
        ball.Add<Feeler>();
        ball.Add<Body>().SetVelocity(velocity);
        return ball;
    }
    Object& Box(Vector2 place, Vector2 size, Layer layer = Layer::Brick, Scene* scene = nullptr) {
        Object& box = MakeObject("box");
        if (scene) MoveToScene(box, *scene);
        box.SetLayer(layer);
        box.GetTransform().SetLocalPosition(place);
        box.Add<BoxCollider>().size = size;
        box.Add<Feeler>();
        return box;
    }
    void Steps(int count) { Step(count, Time::FIXED_STEP); }
};

TEST_F(Physics, SlowBallsReboundAtTheirSpeed) {
    Box({2, 0}, {1, 4}, Layer::Wall);
    for (float speed : {0.8f, 12.0f, 60.0f}) {
        Object& ball = Ball({0, 0}, {speed, 0});
        Steps(static_cast<int>(1.35f / speed / Time::FIXED_STEP) + 5);
        EXPECT_NEAR(ball.Get<Body>()->Velocity().x, -speed, speed * 1e-3f);
        EXPECT_EQ(ball.Get<Feeler>()->solid, 1);
        EXPECT_NEAR(ball.Get<Feeler>()->before.x, speed, speed * 1e-3f) << "the step's moment sees the velocity before the rebound";
        EXPECT_NEAR(ball.Get<Feeler>()->after.x, -speed, speed * 1e-3f);
        ASSERT_EQ(ball.Get<Feeler>()->points.size(), 1u);
        EXPECT_NEAR(ball.Get<Feeler>()->points[0].x, 1.5f, 0.2f);
        Destroy(&ball);
    }
}

TEST_F(Physics, ARowOfFlushBoxesIsOneFlatWall) {
    for (int i = 0; i < 7; ++i) Box({static_cast<float>(i - 3), 0}, {1, 1});
    RandomGenerator random(5);
    int wrong = 0;
    for (int round = 0; round < 20; ++round) {
        std::vector<std::pair<Ref<Object>, Vector2>> balls;
        for (int i = 0; i < 50; ++i) {
            Vector2 velocity = Rotated({0, 12}, random.Range(-70.0f, 70.0f));
            Vector2 target(random.Range(-2.9f, 2.9f), -0.65f);
            balls.emplace_back(&Ball(target - velocity * 0.1f, velocity), velocity);
        }
        Steps(8);
        for (auto& [ball, velocity] : balls) {
            if (Distance(ball->Get<Body>()->Velocity(), {velocity.x, -velocity.y}) > 0.05f) ++wrong;
            Destroy(ball.Get());
        }
    }
    EXPECT_LE(wrong, 10) << "of 1000 shots";
}

TEST_F(Physics, RestingThingsMeetThroughTriggers) {
    Object& brick = Box({0, 0}, {1, 1});
    Steps(2);
    Object& area = Box({0.4f, 0}, {1, 1}, Layer::Effect);
    area.Get<BoxCollider>()->isTrigger = true;
    Steps(1);
    EXPECT_EQ(area.Get<Feeler>()->trigger, 1);
    EXPECT_EQ(brick.Get<Feeler>()->trigger, 1);
    Steps(5);
    EXPECT_EQ(area.Get<Feeler>()->trigger, 1) << "once, until they part";
    area.Get<BoxCollider>()->SetEnabled(false);
    Steps(1);
    area.Get<BoxCollider>()->SetEnabled(true);
    Steps(1);
    EXPECT_EQ(area.Get<Feeler>()->trigger, 2);
    area.GetTransform().SetPosition({5, 0});
    Steps(1);
    area.GetTransform().SetPosition({0, 0});
    Steps(1);
    EXPECT_EQ(area.Get<Feeler>()->trigger, 3);
    Object& ball = Ball({0, 0}, {0, 0});
    Steps(1);
    EXPECT_EQ(ball.Get<Feeler>()->trigger, 0) << "a pair that the matrix does not list never touches";
}

TEST_F(Physics, WhatIsSwitchedOverSomethingMeetsIt) {
    Object &brick = Box({0, 0}, {1, 1}), &area = Box({0.4f, 0}, {1, 1}, Layer::Wall);
    auto& own = *area.Get<BoxCollider>();
    own.isTrigger = true;
    Steps(2);
    EXPECT_EQ(brick.Get<Feeler>()->trigger, 0);
    area.SetLayer(Layer::Effect);
    Steps(2);
    EXPECT_EQ(brick.Get<Feeler>()->trigger, 1);
    own.isTrigger = false;
    Steps(2);
    own.isTrigger = true;
    Steps(2);
    EXPECT_EQ(brick.Get<Feeler>()->trigger, 2);
    own.size = {0.1f, 0.1f};
    own.offset = {3, 0};
    Steps(2);
    own.offset = {0, 0};
    Steps(2);
    EXPECT_EQ(brick.Get<Feeler>()->trigger, 3);
}

TEST_F(Physics, AShapeThatChangesWhileItTouchesMeetsOnce) {
    // In the game, bricks pulse when they are hit, and blasts grow over the balls inside them.
    Object &brick = Box({0, 1}, {1, 1}), &blast = Box({0, 0}, {3, 3});
    blast.Get<BoxCollider>()->isTrigger = true;
    Object& ball = Ball({0, 0.3f}, {0, 0.5f});
    for (int i = 0; i < 40; ++i) {
        float pulse = 1 + 0.02f * static_cast<float>(i % 3);
        brick.GetTransform().SetLocalScale({pulse, pulse, 1});
        blast.Get<BoxCollider>()->size = {3 * pulse, 3};
        Steps(1);
    }
    EXPECT_EQ(brick.Get<Feeler>()->solid, 1);
    EXPECT_EQ(ball.Get<Feeler>()->trigger, 1);
}

TEST_F(Physics, FastBallsPassThroughNothing) {
    Box({0, 0}, {1, 1});
    Object& trigger = Box({0, 0}, {1, 1}, Layer::BrickTrigger);
    trigger.Get<BoxCollider>()->isTrigger = true;
    int drills = 0;
    for (int i = 0; i < 40; ++i) {
        float start = -7 + 0.05f * static_cast<float>(i);  // the starts are spread over the length of one step, 2 units
        Object &ball = Ball({start, 0}, {1000, 0}), &drill = Ball({start, 0.3f}, {100, 0});
        drill.SetLayer(Layer::Drill);
        Steps(10);
        EXPECT_LT(ball.Get<Body>()->Velocity().x, 0);
        EXPECT_NEAR(drill.GetTransform().Position().x, start + 20, 1e-3f);
        EXPECT_EQ(drill.Get<Feeler>()->trigger, 1) << i;
        drills += drill.Get<Feeler>()->trigger;
        Destroy(&ball);
        Destroy(&drill);
    }
    EXPECT_EQ(trigger.Get<Feeler>()->trigger, drills);
}

TEST_F(Physics, ContactsReachTheLivingOnly) {
    Object &left = Box({-0.5f, 1}, {1, 1}), &right = Box({0.5f, 1}, {1, 1});
    Object& ball = Ball({0, 0}, {0, 12});
    ball.Get<Feeler>()->also = [&](const Contact& contact) {
        (&contact.otherObject == &left ? right : left).SetActive(false);
        Ball({3, 0}, {0, 1});
    };
    Steps(10);
    EXPECT_EQ(ball.Get<Feeler>()->solid, 1);
    EXPECT_EQ(left.Get<Feeler>()->solid + right.Get<Feeler>()->solid, 1);
}

TEST_F(Physics, WhatOutlivesScenesMeetsEachNewOne) {
    SetFileText(FileRoot::Content, "scenes/Field.json",
                R"({ "objects": [ { "name": "brick", "layer": "Brick", "position": [0, 1], "components": { "BoxCollider": {} } } ] })");
    Object& ball = Ball({0, 0}, {0, 0});
    ball.KeepThroughSceneChanges();
    for (int scene = 1; scene <= 2; ++scene) {
        LoadScene("Field");
        Steps(1);
        ball.GetTransform().SetPosition({0, 0});
        ball.Get<Body>()->SetVelocity({0, 12});
        Steps(10);
        EXPECT_EQ(ball.Get<Feeler>()->solid, scene);
    }
}

TEST_F(Physics, ABrickFromThePoolDoesNotInheritAContact) {
    Object &left = Box({-0.5f, 1}, {1, 1}), &right = Box({0.5f, 1}, {1, 1});
    Object& ball = Ball({0, 0}, {0, 12});
    ball.Get<Feeler>()->also = [&](const Contact& contact) {
        Object& reused = &contact.otherObject == &left ? right : left;
        reused.SetActive(false);
        reused.GetTransform().SetPosition({5, 5});
        reused.SetActive(true);
    };
    Steps(10);
    EXPECT_EQ(left.Get<Feeler>()->solid + right.Get<Feeler>()->solid, 1);
}

TEST_F(Physics, AComponentReplacedInThePoolHearsAContactOnce) {
    Object& ball = Ball({0, 0}, {0, 12});
    Box({0, 1}, {1, 1});
    Ref<Feeler> old = ball.Get<Feeler>();
    Destroy(old.Get());
    ball.SetActive(false);
    ball.SetActive(true);
    ball.Get<Body>()->SetVelocity({0, 12});
    int heard = 0;
    Feeler& added = ball.Add<Feeler>();
    added.also = [&](const Contact&) { ++heard; };
    EXPECT_EQ(ball.Get<Feeler>(), &added);
    Steps(10);
    EXPECT_EQ(old, nullptr);
    EXPECT_EQ(heard, 1);
}

TEST_F(Physics, CollidersOnChildrenBelongToTheBodyAbove) {
    Object& brick = Make(R"({ "position": [0, 1], "components": { "Body": { "kind": "MovedByCode" } }, "children": [
        { "name": "Root", "scale": 2, "layer": "Brick", "components": { "BoxCollider": {} } } ] })");
    brick.Add<Feeler>();
    brick.Children()[0]->Add<Feeler>();
    Object& ball = Ball({0, -1}, {0, 12});
    Steps(10);
    EXPECT_EQ(brick.Get<Feeler>()->solid, 1);
    EXPECT_EQ(brick.Children()[0]->Get<Feeler>()->solid, 1);
    EXPECT_NEAR(ball.Get<Feeler>()->points[0].y, 0, 0.05f) << "the box has its object's world scale";
    auto* box = brick.Children()[0]->Get<BoxCollider>();
    EXPECT_EQ(box->ClosestPoint({5, 1.5f}), Vector2(1, 1.5f));
    brick.GetTransform().SetPosition({10, 1});
    EXPECT_TRUE(box->Contains({10.9f, 1})) << "a written place counts before the next step";
    EXPECT_FALSE(box->Contains({0, 1}));

    // Without its body the box collides by itself, and only its own object is told.
    brick.Get<Body>()->SetEnabled(false);
    brick.GetTransform().SetPosition({0, 1});
    ball.GetTransform().SetPosition({0, -1});
    ball.Get<Body>()->SetVelocity({0, 12});
    Steps(10);
    EXPECT_EQ(brick.Get<Feeler>()->solid, 1);
    EXPECT_EQ(brick.Children()[0]->Get<Feeler>()->solid, 2);
}

TEST_F(Physics, TurningAnObjectDoesNotMoveItsBody) {
    Object &plain = Ball({0.1f, 0.2f}, {3.3f, 1.7f}), &turned = Ball({0.1f, 0.2f}, {3.3f, 1.7f});
    for (int i = 0; i < 100; ++i) {
        turned.GetTransform().SetUp(Rotated({0, 1}, static_cast<float>(i) * 7));
        Steps(1);
        ASSERT_EQ(turned.GetTransform().Position(), plain.GetTransform().Position());
    }
    EXPECT_NEAR(turned.GetTransform().Angle(), 99 * 7 - 360, 0.1f);
}

TEST_F(Physics, SmoothBodiesStandBetweenStepsOnlyWhileDrawn) {
    Object &ball = Ball({0, 0}, {10, 0}), &plain = Ball({0, 0}, {10, 0});
    ball.Get<Body>()->isSmooth = true;
    for (int i = 0; i < 5; ++i) {
        Steps(1);
        ball.GetTransform().SetUp({0.3f, static_cast<float>(i)});  // rotated after the step, as balls are after a hit
        Vector3 place = ball.GetTransform().Position();
        EXPECT_EQ(place, plain.GetTransform().Position());
        CurrentScene().Physics().ShowBetweenSteps(0.25f);
        EXPECT_NEAR(ball.GetTransform().Position().x, place.x - 0.15f, 1e-5f);
        EXPECT_EQ(plain.GetTransform().Position(), place);
        CurrentScene().Physics().ShowTruePlaces();
        EXPECT_EQ(ball.GetTransform().Position(), place);
    }
    ball.GetTransform().SetPosition({-4, 0});
    CurrentScene().Physics().ShowBetweenSteps(0.25f);
    EXPECT_EQ(ball.GetTransform().Position(), Vector3(-4, 0)) << "a jump is not smoothed";
    CurrentScene().Physics().ShowTruePlaces();
}

TEST_F(Physics, ATreeTakesItsPhysicsToAnotherScene) {
    Object& ball = Ball({0, 0}, {0, 5});
    Object& child = MakeObject("child", &ball);
    child.SetLayer(Layer::Ball);
    child.Add<CircleCollider>().offset = {2, 0};
    Object& bare = MakeObject("bare");
    bare.Add<Body>().SetVelocity({1, 0});
    Scene& preview = engine::MakeScene("preview");
    Object& brick = Box({2, 2}, {1, 1}, Layer::Brick, &preview);
    for (Object* moved : {&ball, &bare}) MoveToScene(*moved, preview);
    Steps(20);
    EXPECT_EQ(ball.GetTransform().Position(), Vector3()) << "this world is stepped by hand";
    for (int i = 0; i < 20; ++i) preview.Physics().Step();
    EXPECT_EQ(brick.Get<Feeler>()->solid, 1);
    EXPECT_NEAR(bare.GetTransform().Position().x, 0.4f, 1e-4f);
    Destroy(&bare);
    Destroy(&ball);
    Steps(1);
    preview.Physics().Step();
    UnloadScene(preview);
    Steps(1);
}

TEST_F(Physics, TwoWorldsAgreeBitByBit) {
    Scene& preview = engine::MakeScene("preview");
    std::vector<Object*> balls[2];
    for (Scene* scene : {static_cast<Scene*>(nullptr), &preview}) {
        for (Vector2 side : {Vector2(0, 5), Vector2(0, -5)}) Box(side, {12, 1}, Layer::Wall, scene);
        for (Vector2 side : {Vector2(5, 0), Vector2(-5, 0)}) Box(side, {1, 12}, Layer::Wall, scene);
        for (int i = 0; i < 9; ++i) Box({static_cast<float>(i % 3 * 2 - 2), static_cast<float>(i / 3)}, {1, 1}, Layer::Brick, scene);
        for (int i = 0; i < 20; ++i) balls[scene ? 1 : 0].push_back(&Ball({0, -3}, Rotated({0, 12}, static_cast<float>(i * 7 - 70)), scene));
    }
    Time::SetScale(1);
    Steps(600);
    Time::SetScale(0);
    Steps(1);
    for (int i = 0; i < 600; ++i) preview.Physics().Step();
    for (size_t i = 0; i < balls[0].size(); ++i) EXPECT_EQ(balls[0][i]->GetTransform().Position(), balls[1][i]->GetTransform().Position());
}

TEST_F(Physics, ACopiedFieldTellsWhereAShotWillGo) {
    // A field in the middle of a battle: it has moved, some bricks are destroyed, and others are rotated.
    Object& field = MakeObject("field");
    for (int i = 0; i < 24; ++i) {
        Object& brick = Make(R"({ "layer": "Brick", "components": { "Body": { "kind": "MovedByCode" } }, "children": [
            { "position": [0.05, 0.1], "scale": 0.9, "layer": "Brick", "components": { "BoxCollider": {} } } ] })",
                             &field);
        brick.GetTransform().SetLocalPosition({static_cast<float>(i % 7 - 3) * 1.07f, static_cast<float>(i / 7) * 1.1f});
        brick.GetTransform().SetLocalAngle(i % 3 ? 0 : 31.7f);
        if (i % 5 == 2) Destroy(&brick);
    }
    Box({0, -6}, {14, 1}, Layer::Wall).SetParent(&field);
    Steps(3);
    field.GetTransform().SetPosition({0.13f, 1.31f});
    Steps(3);

    Scene& preview = engine::MakeScene("preview");
    Object& ghosts = MakeObject("ghosts");
    MoveToScene(ghosts, preview);
    CopyParts(field, &ghosts, [](const Component& part) { return dynamic_cast<const Collider*>(&part) || dynamic_cast<const Body*>(&part); });
    for (float angle : {-31.0f, -20.0f, 3.0f, 27.0f}) {
        Vector2 velocity = Rotated({0, 18}, angle);
        Object &ghost = Ball({0, -3}, velocity, &preview), &ball = Ball({0, -3}, velocity);
        std::vector<Vector3> path;
        for (int i = 0; i < 60; ++i) {
            preview.Physics().Step();
            path.push_back(ghost.GetTransform().Position());
        }
        for (const Vector3& place : path) {
            Steps(1);
            ASSERT_EQ(ball.GetTransform().Position(), place);
        }
        EXPECT_GT(ball.Get<Feeler>()->solid, 0);
        Destroy(&ball);
        Destroy(&ghost);
    }
}

TEST_F(Physics, ForcesLastOneStepAndActivityForgetsVelocity) {
    Object& ball = Ball({0, 0}, {0, 0});
    ball.Get<Body>()->AddForce({50, 0});
    Steps(1);
    EXPECT_NEAR(ball.Get<Body>()->Velocity().x, 1, 1e-4f);
    Steps(1);
    EXPECT_NEAR(ball.Get<Body>()->Velocity().x, 1, 1e-4f);
    ball.Get<Body>()->SetVelocity({500, 0});
    EXPECT_NEAR(ball.Get<Body>()->Velocity().x, 100, 1e-2f);
    ball.SetActive(false);
    ball.GetTransform().SetPosition({7, 7});
    ball.SetActive(true);
    Steps(1);
    EXPECT_EQ(ball.GetTransform().Position(), Vector3(7, 7));
    EXPECT_EQ(ball.Get<Body>()->Velocity(), Vector2());
    ball.SetActive(false);
    ball.Get<Body>()->SetVelocity({3, 0});
    ball.SetActive(true);
    EXPECT_EQ(ball.Get<Body>()->Velocity(), Vector2(3, 0)) << "set meanwhile";
    ball.Get<Body>()->kind = BodyKind::Static;
    Steps(1);
    EXPECT_EQ(ball.GetTransform().Position(), Vector3(7, 7));
    ball.Get<Body>()->kind = BodyKind::Dynamic;
    ball.Get<Body>()->SetVelocity({0, 3});
    Steps(1);
    EXPECT_NEAR(ball.GetTransform().Position().y, 7.06f, 1e-4f);
}

}  // namespace
