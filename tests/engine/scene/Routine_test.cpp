#include "engine/scene/Routine.h"

#include "engine/scene/Tween.h"
#include "engine/system/Threads.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct Worker : Component {
    int count = 0;
    std::vector<std::string> log;

    /// Counts itself in `counter` while it exists. As a local variable of a routine, it shows whether the routine has destroyed its locals.
    struct Unit {
        explicit Unit(int& c) : counter(c) { ++counter; }
        ~Unit() { --counter; }
        int& counter;
    };

    Routine RaiseThenWait() {
        ++count;
        co_await NextFrame{};
        ++count;
    }
    Routine HoldForever() {
        Unit unit(count);
        co_await Until{[] { return false; }};
    }
    Routine DeactivateItself() {
        Unit unit(count);
        GetObject().SetActive(false);
        log.push_back("goes on");
        co_await NextFrame{};
        log.push_back("never");
    }
    Routine Say(std::string word, float seconds) {
        co_await Seconds{seconds};
        log.push_back(word);
    }
    Routine Outer() {
        co_await Say("inner", 0.1f);
        log.push_back("outer");
    }
    Routine WaitFor(RoutineHandle handle) {
        Unit unit(count);
        co_await handle;
        log.push_back("after");
    }
    Routine StopEverybodyThenGoOn() {
        co_await NextFrame{};
        StopRoutines();
        log.push_back("still running");
    }
    Routine Nested() {
        Unit unit(count);
        co_await StopEverybodyThenGoOn();
        log.push_back("never");
    }
    Routine Throw() {
        Unit unit(count);
        co_await NextFrame{};
        throw std::runtime_error("oops");
    }
};

struct RoutineTest : test::EngineTest {
    Worker& worker = MakeObject("worker").Add<Worker>();
    using Words = std::vector<std::string>;
};

TEST_F(RoutineTest, TheFirstSegmentRunsInsideStart) {
    RoutineHandle handle = worker.Start(worker.RaiseThenWait());
    EXPECT_EQ(worker.count, 1);
    EXPECT_TRUE(handle.IsRunning());
    Step();
    EXPECT_EQ(worker.count, 2);
    EXPECT_FALSE(handle.IsRunning());
    handle.Stop();
}

TEST_F(RoutineTest, ARunningSegmentSurvivesItsOwner) {
    worker.Start(worker.DeactivateItself());
    EXPECT_EQ(worker.log, Words{"goes on"});
    EXPECT_EQ(worker.count, 0);
    worker.GetObject().SetActive(true);
    Step(3);
    EXPECT_EQ(worker.log, Words{"goes on"});
}

TEST_F(RoutineTest, RefusedOnAnInactiveObjectBeforeAnythingRuns) {
    worker.GetObject().SetActive(false);
    ExpectLog("a routine cannot start on an inactive object");
    EXPECT_FALSE(worker.Start(worker.RaiseThenWait()));
    EXPECT_EQ(worker.count, 0);
}

TEST_F(RoutineTest, StoppingFromARoutineThatIsAwaited) {
    worker.Start(worker.Nested());
    worker.Start(worker.WaitFor(worker.Start(worker.StopEverybodyThenGoOn())));
    Step(3);
    EXPECT_EQ(worker.log, Words{"still running"}) << "the first one stopped the second before it came to speak";
    EXPECT_EQ(worker.count, 0);
}

TEST_F(RoutineTest, HoweverItEndsItsLocalsAreDestroyed) {
    RoutineHandle handle = worker.Start(worker.HoldForever());
    EXPECT_EQ(worker.count, 1);
    handle.Stop();
    EXPECT_EQ(worker.count, 0);

    worker.Start(worker.HoldForever());
    worker.SetEnabled(false);
    Step();
    EXPECT_EQ(worker.count, 1) << "switching off the component alone changes nothing";
    worker.GetObject().SetActive(false);
    EXPECT_EQ(worker.count, 0);
    worker.GetObject().SetActive(true);

    ExpectLog("a routine failed: oops");
    worker.Start(worker.Throw());
    Step();
    EXPECT_EQ(worker.count, 0);
}

TEST_F(RoutineTest, WhoWaitsForAStoppedRoutineEndsWithIt) {
    RoutineHandle first = worker.Start(worker.HoldForever());
    worker.Start(worker.WaitFor(first));
    EXPECT_EQ(worker.count, 2);
    first.Stop();
    EXPECT_EQ(worker.count, 0);

    worker.Start(worker.WaitFor(worker.Start(worker.Say("said", 0.05f))));
    Run(0.2f);
    EXPECT_EQ(worker.log, (Words{"said", "after"}));
}

TEST_F(RoutineTest, WaitsEndInOrderAndAtTheirTime) {
    worker.Start(worker.Say("b", 0.5f));
    worker.Start(worker.Say("a", 0.0f));
    worker.Start(worker.Outer());
    worker.Start(worker.Say("c", 0.5f));
    RoutineHandle cancelled = worker.After(0.3f, [this] { worker.log.push_back("never"); });
    worker.After(0.3f, [this] { worker.log.push_back("call"); });
    EXPECT_TRUE(worker.log.empty());
    Step();
    EXPECT_EQ(worker.log, Words{"a"});
    cancelled.Stop();
    Run(0.6f);
    EXPECT_EQ(worker.log, (Words{"a", "inner", "outer", "call", "b", "c"}));
}

/// Has routines that stop themselves, destroy or disable their own object, or wait for a condition that throws.
struct Daring : Component {
    std::vector<std::string> log;
    RoutineHandle own;
    int units = 0;

    Routine DestroyOwnObjectAndEnd() {
        co_await NextFrame{};
        Destroy(&GetObject());
        log.push_back("end");
    }
    Routine StopInItsOwnQuestion() {
        Worker::Unit unit(units);
        int asked = 0;
        co_await Until{[this, &asked] {
            if (++asked == 2) own.Stop();
            return asked < 0;  // `asked` is a local of the routine: it must live until this lambda returns
        }};
        log.push_back("never");
    }
    Routine AskBadly() {
        Worker::Unit unit(units);
        co_await Until{[first = true]() mutable {
            if (std::exchange(first, false)) return false;
            throw std::runtime_error("no answer");
        }};
    }
    /// Clears the handle `own` while the routine is being stopped through that handle.
    Routine DropOwnHandle() {
        struct Dropper {
            RoutineHandle& handle;
            ~Dropper() { handle = {}; }
        } dropper{own};
        co_await Until{[] { return false; }};
    }
    Routine SwitchOffThenCall() {
        GetObject().SetActive(false);
        co_await Called();
    }
    Routine Called() {
        log.push_back("never");
        co_return;
    }
    void OnDestroyed() override {
        if (startsWhenDestroyed) Start(Called());
    }
    bool startsWhenDestroyed = false;
};

TEST_F(RoutineTest, WhatRunsToItsEndHasEndedThoughItDestroyedItsObject) {
    Daring& daring = MakeObject("daring").Add<Daring>();
    worker.Start(worker.WaitFor(daring.Start(daring.DestroyOwnObjectAndEnd())));
    Step();
    EXPECT_EQ(worker.log, Words{"after"});
}

TEST_F(RoutineTest, AQuestionMayStopItsRoutineOrFail) {
    Daring& daring = MakeObject("daring").Add<Daring>();
    daring.own = daring.Start(daring.StopInItsOwnQuestion());
    Step(3);
    EXPECT_FALSE(daring.own.IsRunning());
    EXPECT_EQ(daring.units, 0);

    ExpectLog("a routine failed: no answer");
    daring.Start(daring.AskBadly());
    Step(3);
    EXPECT_EQ(daring.units, 0);
    EXPECT_EQ(daring.log, Words{});
}

TEST_F(RoutineTest, ARoutineMayDropTheHandleThatStopsIt) {
    Daring& daring = MakeObject("daring").Add<Daring>();
    daring.own = daring.Start(daring.DropOwnHandle());
    worker.Start(worker.WaitFor(daring.own));
    daring.own.Stop();
    EXPECT_FALSE(daring.own);
    EXPECT_EQ(worker.count, 0) << "who waited for it ended too";
}

TEST_F(RoutineTest, NothingStartsOnTheSwitchedOffOrTheDying) {
    Daring& daring = MakeObject("daring").Add<Daring>();
    daring.Start(daring.SwitchOffThenCall());
    EXPECT_EQ(daring.log, Words{}) << "awaiting another routine is a wait";

    daring.GetObject().SetActive(true);
    daring.startsWhenDestroyed = true;
    ExpectLog("a routine cannot start");
    Destroy(&daring);
    Step(2);
}

TEST_F(RoutineTest, ACustomWaitServesManyTimes) {
    struct Frames : CustomWait {
        int left = 0, count;
        explicit Frames(int c) : count(c) {}
        void Begin() override { left = count; }
        bool KeepWaiting() override { return left-- > 0; }
    };
    struct Waiter : Component {
        Frames wait{2};
        int rounds = 0;
        Routine Go() {
            for (; rounds < 2; ++rounds) co_await wait;
            co_await Frames(0);  // is over immediately, without a frame in between
            ++rounds;
        }
    };
    Waiter& waiter = MakeObject("w").Add<Waiter>();
    waiter.Start(waiter.Go());
    Step(1);
    EXPECT_EQ(waiter.rounds, 0);
    Step(1);
    EXPECT_EQ(waiter.rounds, 1);
    Step(2);
    EXPECT_EQ(waiter.rounds, 3);
}

TEST_F(RoutineTest, OperationsAreAwaitedFromTheFrameAfterTheyAreDone) {
    struct Waiter : Component {
        int done = 0;
        Tween fade;
        Routine Go() {
            co_await TweenValue(0, 1, 0, [](float) {}).SetEase(Ease::Linear);
            ++done;
            fade = TweenValue(0, 1, 9, [](float) {});
            co_await fade;
            ++done;
            auto work = RunOnWorker([] { return 7; });
            work->Join();
            co_await work;
            done += work->Join();
        }
    };
    Waiter& waiter = MakeObject("w").Add<Waiter>();
    waiter.Start(waiter.Go());
    Step();
    EXPECT_EQ(waiter.done, 0);
    Step();
    EXPECT_EQ(waiter.done, 1);
    waiter.fade.Kill();
    Step();
    EXPECT_EQ(waiter.done, 2) << "killed is done";
    Step();
    EXPECT_EQ(waiter.done, 9);
}

TEST_F(RoutineTest, DisabledMomentsComeBeforeTheEndOfTheRoutines) {
    struct Last : Worker {
        int seen = 0;
        void OnDisabled() override { seen = count; }
    };
    Last& last = MakeObject("last").Add<Last>();
    last.Start(last.HoldForever());
    last.GetObject().SetActive(false);
    EXPECT_EQ(last.seen, 1);
    EXPECT_EQ(last.count, 0);
}

TEST_F(RoutineTest, FramesAddUpToTheSecondsTheyMake) {
    worker.Start(worker.Say("now", 0.1f));
    Step(4, 0.02f);
    EXPECT_EQ(worker.log, Words{});
    Step(1, 0.02f);
    EXPECT_EQ(worker.log, Words{"now"});
}

}  // namespace
