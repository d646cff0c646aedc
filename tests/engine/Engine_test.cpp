#include "engine/Engine.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tween.h"
#include "engine/system/Threads.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

std::vector<std::string> engineSaid;

std::vector<std::string> SaidByEngine() { return std::exchange(engineSaid, {}); }

struct Phases : Component {
    void OnFirstFrame() override { engineSaid.push_back("first frame"); }
    void OnStep() override { engineSaid.push_back("step"); }
    void OnFrame() override { engineSaid.push_back("frame"); }
    void OnLateFrame() override { engineSaid.push_back("late"); }
    void OnDestroyed() override { engineSaid.push_back("destroyed"); }

    Routine Wait() {
        co_await NextFrame{};
        engineSaid.push_back("routine");
        co_await EndOfFrame{};
        engineSaid.push_back("end of frame");
        Destroy(this);
    }
};

struct EngineFrame : test::EngineTest {
    EngineFrame() { engineSaid.clear(); }
    using Words = std::vector<std::string>;
};

TEST_F(EngineFrame, RunsItsPhasesInOrder) {
    Phases& phases = MakeObject("o").Add<Phases>();
    phases.Start(phases.Wait());
    TweenValue(0, 1, 0, [](float) { engineSaid.push_back("tween"); });
    Canvases::willRender.Add(Callback<>([] { engineSaid.push_back("canvases"); }));
    RunOnMain([] { engineSaid.push_back("from a thread"); });
    Step(1, 0.04f);
    EXPECT_EQ(SaidByEngine(),
              (Words{"from a thread", "first frame", "step", "step", "frame", "routine", "tween", "late", "canvases", "end of frame", "destroyed"}));
}

Routine MakePhases(Object& parent) {
    co_await NextFrame{};
    MakeObject("made", &parent).Add<Phases>();
}

TEST_F(EngineFrame, WhatARoutineMakesHasItsFirstMomentBeforeItIsDrawn) {
    Object& maker = MakeObject("maker");
    maker.Add<Component>().Start(MakePhases(maker));
    Canvases::willRender.Add(Callback<>([] { engineSaid.push_back("canvases"); }));
    Step();
    EXPECT_EQ(SaidByEngine(), (Words{"first frame", "late", "canvases"}));
}

TEST_F(EngineFrame, CanvasesAreAnnouncedExactlyOnceWhoeverComesAndGoes) {
    Callback<> late([] { engineSaid.push_back("late"); }), always([] { engineSaid.push_back("always"); }), once;
    once = Callback<>([&] {
        engineSaid.push_back("once");
        Canvases::willRender.Remove(once);
        Canvases::willRender.Add(late);
        Canvases::UpdateNow();  // does nothing, because an update is running
    });
    Callback<> careless([] { throw std::runtime_error("careless"); });
    for (const auto& handler : {once, careless, always}) Canvases::willRender.Add(handler);

    ExpectLog("careless");
    Step();
    EXPECT_EQ(SaidByEngine(), (Words{"once", "always"}));
    Canvases::willRender.Remove(careless);
    Time::SetScale(0);
    Step(2);
    EXPECT_EQ(SaidByEngine(), (Words{"always", "late", "always", "late"}));
}

}  // namespace
