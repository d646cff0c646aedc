#include "engine/Engine.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tween.h"
#include "engine/system/Threads.h"
#include "support/EngineTest.h"

using namespace engine;

namespace {

std::vector<std::string> said;

std::vector<std::string> Said() { return std::exchange(said, {}); }

struct Phases : Component {
    void OnFirstFrame() override { said.push_back("first frame"); }
    void OnStep() override { said.push_back("step"); }
    void OnFrame() override { said.push_back("frame"); }
    void OnLateFrame() override { said.push_back("late"); }
    void OnDestroyed() override { said.push_back("destroyed"); }

    Routine Wait() {
        co_await NextFrame{};
        said.push_back("routine");
        co_await EndOfFrame{};
        said.push_back("end of frame");
        Destroy(this);
    }
};

struct EngineFrame : test::EngineTest {
    EngineFrame() { said.clear(); }
    using Words = std::vector<std::string>;
};

TEST_F(EngineFrame, RunsItsPhasesInOrder) {
    Phases& phases = MakeObject("o").Add<Phases>();
    phases.Start(phases.Wait());
    TweenValue(0, 1, 0, [](float) { said.push_back("tween"); });
    Canvases::willRender.Add(Callback<>([] { said.push_back("canvases"); }));
    RunOnMain([] { said.push_back("from a thread"); });
    Step(1, 0.04f);
    EXPECT_EQ(Said(), (Words{"from a thread", "first frame", "step", "step", "frame", "routine", "tween", "late", "canvases",
                             "end of frame", "destroyed"}));
}

TEST_F(EngineFrame, CanvasesAreAnnouncedExactlyOnceWhoeverComesAndGoes) {
    Callback<> late([] { said.push_back("late"); }), always([] { said.push_back("always"); }), once;
    once = Callback<>([&] {
        said.push_back("once");
        Canvases::willRender.Remove(once);
        Canvases::willRender.Add(late);
        Canvases::UpdateNow();  // not while it runs
    });
    Callback<> careless([] { throw std::runtime_error("careless"); });
    for (const auto& handler : {once, careless, always}) Canvases::willRender.Add(handler);

    ExpectLog("careless");
    Step();
    EXPECT_EQ(Said(), (Words{"once", "always"}));
    Canvases::willRender.Remove(careless);
    Time::SetScale(0);
    Step(2);
    EXPECT_EQ(Said(), (Words{"always", "late", "always", "late"}));
}

}  // namespace
