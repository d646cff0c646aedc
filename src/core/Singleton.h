// Base classes of managers: components of which only one instance exists, reached through `Instance()`.
//
// If a second instance is created, it destroys its own object in `OnCreated`. A manager that derives from `PersistentSingleton` survives scene
// changes, and its `OnFirstAwake` is called only once in the process.
#pragma once

#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"

namespace Vantorel {

template <class T>
class Singleton : public engine::Component {
public:
    /// Returns the manager; null before it is created and after it was destroyed.
    static T* Instance() { return m_Instance.Get(); }
    static bool IsInitialized() { return Instance() != nullptr; }

    /// Makes `Instance` return this manager. If there already is another one, destroys this manager's object instead. Overrides must call this first.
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
    /// Override it for initialisation that must happen only once in the process. Called when the first instance is created.
    virtual void OnFirstAwake() {}

private:
    inline static bool alreadyAwake = false;
    inline static const bool registered = engine::RegisterReset([] { alreadyAwake = false; });
};

}  // namespace Vantorel
