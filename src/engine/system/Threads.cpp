#include "engine/system/Threads.h"

#include <mutex>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"

namespace engine {

namespace {
std::mutex queueLock;
std::vector<std::function<void()>> callbacks;
AT_START = RegisterReset([] {
    std::scoped_lock guard(queueLock);
    callbacks.clear();
});
}  // namespace

void RunOnMain(std::function<void()> callback) {
    std::scoped_lock guard(queueLock);
    callbacks.push_back(std::move(callback));
}

void RunMainCallbacks() {
    std::vector<std::function<void()>> due;
    {
        std::scoped_lock guard(queueLock);
        due.swap(callbacks);
    }
    for (const auto& callback : due) Guarded(nullptr, "a callback of another thread", callback);
}

}  // namespace engine
