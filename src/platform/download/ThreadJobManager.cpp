#include "platform/download/ThreadJobManager.h"

#include <atomic>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "platform/download/LogUtils.h"

namespace Vantorel {

static std::unique_ptr<ThreadJobManager> jobManager;
AT_START = engine::RegisterReset([] { jobManager.reset(); });

class ThreadJobManager::Job final : public engine::TaskJob {
public:
    explicit Job(std::shared_ptr<ThreadTask> asked) : task(std::move(asked)) {}
    void DoThreadedWork() override {
        if (task->action) task->action(*task);
    }
    void Abandon() override { End("Abandon"); }
    void OnError(const std::string& problem) override { error_ = problem; }
    void OnComplete() override { End(error_); }

    bool IsDone() const { return isDone_; }
    void Wait() { end_.Wait(); }
    void Tell() {
        engine::Guarded(nullptr, "the end of a job", [this] {
            if (error_.empty() && task->OnSuccess) task->OnSuccess(*task);
            if (!error_.empty() && task->OnFailure) task->OnFailure(*task, error_);
        });
    }

private:
    void End(std::string error) {
        error_ = std::move(error);
        isDone_ = true;  // last, for then the main thread may read `error_`
        end_.Trigger();
    }
    std::shared_ptr<ThreadTask> task;
    std::string error_;
    std::atomic<bool> isDone_ = false;
    engine::ThreadEvent end_{engine::ThreadEvent::Kind::AllWaits};
};

void ThreadJobManager::Init() {
    if (jobManager) return LogUtils::LogError("非法初始化，ThreadJobManager实例已经存在。");
    jobManager = std::make_unique<ThreadJobManager>();
}

ThreadJobManager* ThreadJobManager::Inst() {
    if (!jobManager) LogUtils::LogError("非法调用，ThreadJobManager实例不存在，请先初始化。");
    return jobManager.get();
}

void ThreadJobManager::Destroy() {
    if (!jobManager) return LogUtils::LogError("非法销毁，ThreadJobManager实例不存在");
    jobManager.reset();
}

std::shared_ptr<ThreadTask> ThreadJobManager::AddJob(ThreadTask::Action action, ThreadTask::Action onSuccess, ThreadTask::Failure onFailure) {
    auto task = std::make_shared<ThreadTask>();
    task->id = nextId_++;
    task->action = std::move(action);
    task->OnSuccess = std::move(onSuccess);
    task->OnFailure = std::move(onFailure);
    AddJob(jobs_.emplace_back(std::make_shared<Job>(task)));
    return task;
}

void ThreadJobManager::OnUpdate() {
    if (!jobManager || jobManager->jobs_.empty()) return;
    auto& jobs = jobManager->jobs_;
    std::vector<std::shared_ptr<Job>> ended;
    for (size_t i = jobs.size(); i-- > 0;) {
        if (!jobs[i]->IsDone()) continue;
        ended.push_back(std::move(jobs[i]));
        jobs.erase(jobs.begin() + static_cast<ptrdiff_t>(i));
    }
    for (const auto& job : ended) job->Tell();
}

void ThreadJobManager::WaitForCompletion() {
    while (!jobs_.empty()) {
        std::shared_ptr<Job>(jobs_.back())->Wait();
        OnUpdate();
    }
}

}  // namespace Vantorel
