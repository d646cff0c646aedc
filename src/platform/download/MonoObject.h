// The main thread's side of the platform services: called every frame, and host of their routines. It survives scene changes.
#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class MonoObject final : public engine::Component {
public:
    static void Init();
    /// Null, and an error in the log, before `Init`.
    static MonoObject* Inst();
    /// Its routines end with it.
    static void Dispose();

    engine::Signal<> OnUpdate;
    engine::Signal<> OnExit;  ///< once, when the app quits

    void OnFrame() override { OnUpdate(); }
    void OnAppQuits() override;
    void OnDestroyed() override;

private:
    static engine::Ref<MonoObject> instance;
};

}  // namespace Vantorel
