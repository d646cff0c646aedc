#include "engine/system/Threads.h"

#include <unistd.h>

#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using ThreadsTest = test::EngineTest;

TEST_F(ThreadsTest, WorkersHandTheirResultsBackInAFrame) {
    auto sum = RunOnWorker([] { return 2 + 3; });
    EXPECT_EQ(sum->Join(), 5);
    auto broken = RunOnWorker([]() -> int { throw std::runtime_error("no"); });
    EXPECT_THROW(broken->Join(), std::runtime_error);
    int written = 0;
    auto silent = RunOnWorker([&written] { written = 3; });
    silent->Join();
    EXPECT_EQ(written, 3) << "work without a result";
    auto slow = RunOnWorker([] {
        usleep(2000);
        return std::string("done");
    });
    EXPECT_FALSE(slow->IsDone());
    for (int i = 0; i < 1000 && !slow->IsDone(); ++i) {
        usleep(1000);
        Step();
    }
    EXPECT_TRUE(slow->IsDone());
}

}  // namespace
