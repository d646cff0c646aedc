#include "engine/system/WorkerPool.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <functional>
#include <stdexcept>

#include "engine/system/Threads.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;

struct WorkerPoolTest : testing::Test {
    struct Job : TaskJob {
        Job(std::vector<std::string>& log, std::string name, std::function<void()> work = {})
            : log(log), name(std::move(name)), work(std::move(work)) {}
        void DoThreadedWork() override {
            log.push_back(name);
            if (work) work();
        }
        void Abandon() override { log.push_back(name + " abandoned"); }
        void OnError(const std::string& error) override { log.push_back(error); }
        void OnComplete() override { completed.Trigger(); }
        void Hurry() override { hurried.Trigger(); }

        std::vector<std::string>& log;
        std::string name;
        std::function<void()> work;
        ThreadEvent completed, hurried;
    };
    std::shared_ptr<Job> Add(TaskThreadPool& pool, std::string name, std::function<void()> work = {}) {
        auto job = std::make_shared<Job>(log, std::move(name), std::move(work));
        pool.AddTask(job);
        return job;
    }
    std::vector<std::string> log;  // only one worker writes it at a time
};

TEST_F(WorkerPoolTest, TheNewestJobGoesFirstAndOneThatThrowsHarmsNobody) {
    TaskThreadPool pool(1);
    ThreadEvent begun, goOn;
    Add(pool, "busy", [&] {
        begun.Trigger();
        goOn.Wait();
        throw std::runtime_error("oops");
    });
    begun.Wait();
    auto a = Add(pool, "A"), b = Add(pool, "B"), c = Add(pool, "C");
    EXPECT_TRUE(pool.RetractTask(*b));
    EXPECT_FALSE(pool.RetractTask(*b)) << "taken back already";
    goOn.Trigger();
    a->completed.Wait();
    EXPECT_THAT(log, ElementsAre("busy", HasSubstr("Message:oops"), "C", "A"));
}

TEST_F(WorkerPoolTest, TheEndWaitsForWorkAndAbandonsWhatWaits) {
    TaskThreadPool pool(1);
    ThreadEvent begun;
    std::shared_ptr<Job> busy = std::make_shared<Job>(log, "busy");
    busy->work = [&, job = busy.get()] {
        begun.Trigger();
        job->hurried.Wait();  // would wait for ever if the pool did not ask the job to end
    };
    pool.AddTask(busy);
    begun.Wait();
    Add(pool, "A");
    pool.Destroy();
    busy->completed.Wait();
    Add(pool, "late");
    EXPECT_THAT(log, ElementsAre("busy", "A abandoned", "late abandoned"));
}

TEST_F(WorkerPoolTest, AJobThatComesRightBeforeTheEndIsDoneOrAbandoned) {
    for (int i = 0; i < 50; ++i, log.clear()) {
        {
            TaskThreadPool pool(1);
            Add(pool, "last");  // the pool ends when its worker has hardly begun
        }
        ASSERT_THAT(log, ElementsAre(AnyOf("last", "last abandoned")));
    }
}

TEST_F(WorkerPoolTest, ATriggerIsNeverLostAndOnlyATriggerEndsAWait) {
    ThreadEvent event;
    event.Trigger();
    event.Wait();
    std::atomic<bool> isOver = false;
    std::thread waiter([&] {
        event.Wait();
        isOver = true;
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_FALSE(isOver);
    event.Trigger();
    waiter.join();
}

using PostponedWorkTest = test::EngineTest;

TEST_F(PostponedWorkTest, WorkThatNoWorkerHasBegunRunsWhereItIsNeeded) {
    ThreadEvent goOn(ThreadEvent::Kind::AllWaits);
    std::vector<std::shared_ptr<WorkerOperation<void>>> busy;
    for (int i = 0; i < 3; ++i) busy.push_back(RunOnWorker([&] { goOn.Wait(); }));
    auto place = RunOnWorker([] { return std::this_thread::get_id(); });
    bool wasDone = false;
    RunOnWorker([&] { wasDone = true; }).reset();
    EXPECT_EQ(place->Join(), std::this_thread::get_id()) << "all workers are busy";
    EXPECT_TRUE(place->IsDone());
    goOn.Trigger();
    for (const auto& one : busy) one->Join();
    EXPECT_FALSE(wasDone) << "dropped before it began";

    auto kept = RunOnWorker([] { return 7; });
    EndEngine();
    EXPECT_EQ(kept->Join(), 7) << "whether a worker came to it or not";
}

}  // namespace
