// The component on which the classes in src/platform/ run their routines, and through which they get a call in each frame. Only one exists, and it
// survives scene changes.
#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class MonoObject final : public engine::Component {
public:
    static void Init();
    /// Returns the only `MonoObject`; null, with an error in the log, before `Init` was called.
    static MonoObject* Inst();
    /// Destroys the only `MonoObject`, which also stops the routines that run on it.
    static void Dispose();

    engine::Signal<> OnUpdate;
    engine::Signal<> OnExit;  ///< raised once, when the app quits

    void OnFrame() override { OnUpdate(); }
    void OnAppQuits() override;
    void OnDestroyed() override;

private:
    static engine::Ref<MonoObject> instance;
};

}  // namespace Vantorel
