// The frame service: calls registered callbacks in each frame, until they are unregistered or their owner is destroyed.
//
//     UpdateMgr::RegisterForUpdate(this, &UKeyboardAdapter::UpdateAdapter);      // called from the next update on
//     UpdateMgr::UnRegisterForUpdate(this, &UKeyboardAdapter::UpdateAdapter);    // not called any more, not even in an update that is running
//
// Registering a callback twice changes nothing. Callbacks run in no particular order. An exception is logged, and ends only the callback that threw
// it.
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Component.h"

namespace Lumora {

class UpdateMgr final : public engine::Component {
public:
    using Action = engine::Callback<>;

    /// Returns the component that calls the callbacks. Creates it on the framework's root object if there is none yet.
    static UpdateMgr& Instance();

    static void RegisterForUpdate(const Action& action);
    static void UnRegisterForUpdate(const Action& action);
    /// Registers a callback that runs in each frame after all updates, tweens and clips, and before the UI is rebuilt.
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
