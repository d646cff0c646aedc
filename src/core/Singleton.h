// Managers: one instance of each kind, reached through `Instance()`.
//
// The first instance wins; a later one destroys its own object in its created moment. A persistent manager (declared with
// `PersistentSingleton`) survives scene changes and runs `OnFirstAwake` once in the process.
#pragma once

#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"

namespace Vantorel {

template <class T>
class Singleton : public engine::Component {
public:
    /// Null before the manager exists and after it was destroyed; never creates one.
    static T* Instance() { return m_Instance.Get(); }
    static bool IsInitialized() { return Instance() != nullptr; }

    /// Overrides call the base first.
    void OnCreated() override {
        if (m_Instance && m_Instance != static_cast<T*>(this)) {
            engine::Destroy(&GetObject());
            return;
        }
        m_Instance = static_cast<T*>(this);
    }
    void OnDestroyed() override {
        if (m_Instance.Id() == InstanceId()) m_Instance = nullptr;
    }

protected:
    bool IsTheInstance() const { return m_Instance.Id() == InstanceId(); }

private:
    inline static engine::Ref<T> m_Instance;
};

template <class T>
class PersistentSingleton : public Singleton<T> {
public:
    void OnCreated() override {
        Singleton<T>::OnCreated();
        static_cast<void>(registered);  // a static of a template exists only when something uses it
        if (alreadyAwake) return;
        alreadyAwake = true;
        this->GetObject().KeepThroughSceneChanges();
        OnFirstAwake();
    }

protected:
    /// The one-time set-up: at most once in a process.
    virtual void OnFirstAwake() {}

private:
    inline static bool alreadyAwake = false;
    inline static const bool registered = engine::RegisterReset([] { alreadyAwake = false; });
};

}  // namespace Vantorel
