// The frame service: calls whoever has work in each frame, for as long as it has some.
//
//     UpdateMgr::RegisterForUpdate(this, &UCountDown::Count);      // from the next frame on; once, however often it is registered
//     UpdateMgr::UnRegisterForUpdate(this, &UCountDown::Count);    // from now on
//
// In the middle of a pass the last request counts. The order is nobody's business. What fails ends its own call alone.
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Component.h"

namespace Lumora {

class UpdateMgr final : public engine::Component {
public:
    using Action = engine::Callback<>;

    /// Made on the framework's root when somebody first has work.
    static UpdateMgr& Instance();

    static void RegisterForUpdate(const Action& action);
    static void UnRegisterForUpdate(const Action& action);
    /// After all updates, tweens and clips.
    static void RegisterForLateUpdate(const Action& action);
    static void UnRegisterForLateUpdate(const Action& action);

    template <class T, class U>
    static void RegisterForUpdate(T* owner, void (U::*operation)()) {
        RegisterForUpdate(Action(owner, operation));
    }
    template <class T, class U>
    static void UnRegisterForUpdate(T* owner, void (U::*operation)()) {
        UnRegisterForUpdate(Action(owner, operation));
    }
    template <class T, class U>
    static void RegisterForLateUpdate(T* owner, void (U::*operation)()) {
        RegisterForLateUpdate(Action(owner, operation));
    }
    template <class T, class U>
    static void UnRegisterForLateUpdate(T* owner, void (U::*operation)()) {
        UnRegisterForLateUpdate(Action(owner, operation));
    }

    void OnFrame() override;
    void OnLateFrame() override;
};

}  // namespace Lumora
