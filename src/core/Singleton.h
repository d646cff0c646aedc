// Managers: one instance of each kind, reached through `Instance()`.
//
// The first instance stays; a later one destroys its own object in `OnCreated`. A persistent manager (derived from `PersistentSingleton`)
// survives scene changes, and its `OnFirstAwake` is called once in the process.
#pragma once

#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"

namespace Vantorel {

template <class T>
class Singleton : public engine::Component {
public:
    /// Returns the manager; null before it was created and after it was destroyed. Never creates one.
    static T* Instance() { return m_Instance.Get(); }
    static bool IsInitialized() { return Instance() != nullptr; }

    /// Makes this the manager that `Instance` returns, or destroys its object if there already is one. Overrides must call this first.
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
    /// Called when the first instance is created, only once in the process. For set-up that must not be repeated.
    virtual void OnFirstAwake() {}

private:
    inline static bool alreadyAwake = false;
    inline static const bool registered = engine::RegisterReset([] { alreadyAwake = false; });
};

}  // namespace Vantorel
