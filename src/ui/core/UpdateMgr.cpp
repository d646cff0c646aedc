#include "ui/core/UpdateMgr.h"

#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "ui/core/Defines.h"
#include "ui/core/IndexedSet.h"

namespace Lumora {

REGISTER_COMPONENT(UpdateMgr)

namespace {

/// The callbacks of one moment of the frame. A callback that is registered while they run is first called by the next `Run`.
class Pass {
public:
    void Register(const UpdateMgr::Action& action) {
        if (isRunning_) added_.insert(action);
        else queue_.AddUnique(action);
        removed_.erase(action);
    }
    void UnRegister(const UpdateMgr::Action& action) {
        if (isRunning_) removed_.insert(action);
        else queue_.Remove(action);
        added_.erase(action);
    }
    void Run() {
        for (const auto& action : added_) queue_.AddUnique(action);
        for (const auto& action : removed_) queue_.Remove(action);
        added_.clear();
        removed_.clear();

        isRunning_ = true;
        for (int i = queue_.Count() - 1; i >= 0; --i) {
            const UpdateMgr::Action& action = queue_[i];
            if (action.OwnerIsDead()) removed_.insert(action);
            else if (!removed_.contains(action)) engine::Guarded(action.Owner(), "an update", [&] { action(); });
        }
        isRunning_ = false;
    }

private:
    IndexedSet<UpdateMgr::Action> queue_;
    std::unordered_set<UpdateMgr::Action> added_, removed_;
    bool isRunning_ = false;
};

Pass update, lateUpdate;
engine::Ref<UpdateMgr> instance;
AT_START = engine::RegisterReset([] { update = lateUpdate = Pass(); });

}  // namespace

UpdateMgr& UpdateMgr::Instance() {
    if (!instance) instance = &Defines::Root().Add<UpdateMgr>();
    return *instance;
}

void UpdateMgr::RegisterForUpdate(const Action& action) {
    Instance();
    update.Register(action);
}
void UpdateMgr::UnRegisterForUpdate(const Action& action) { update.UnRegister(action); }

void UpdateMgr::RegisterForLateUpdate(const Action& action) {
    Instance();
    lateUpdate.Register(action);
}
void UpdateMgr::UnRegisterForLateUpdate(const Action& action) { lateUpdate.UnRegister(action); }

void UpdateMgr::OnFrame() { update.Run(); }
void UpdateMgr::OnLateFrame() { lateUpdate.Run(); }

}  // namespace Lumora
