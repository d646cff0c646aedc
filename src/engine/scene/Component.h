// A component: behaviour and data of one object, which owns it.
//
// The engine calls the moments below; a kind that does not override a moment costs nothing in it. Constructors must not
// touch the world: one instance of every class is also made to learn its fields.
//
// An exception in a moment or notice ends that one callback and is logged with the object's path.
#pragma once

#include <functional>
#include <string>

#include "engine/base/Fields.h"
#include "engine/base/Ref.h"

namespace engine {

class Object;
class Transform;
class Scene;
class Routine;
class RoutineHandle;
struct ComponentClass;
struct Contact;

/// The moments that the engine keeps lists for.
enum class Moment { FirstFrame, Step, Frame, LateFrame };

/// An operation without arguments that a scene may bind to a button; see `LIST_OPERATIONS`.
struct ComponentOperation {
    std::string name;
    std::function<void(class Component&)> call;
};

class Component : public Handled {
public:
    ~Component() override;

    Object& GetObject() const { return *object_; }
    Transform& GetTransform() const;
    Scene& GetScene() const;
    const ComponentClass& Class() const { return *class_; }
    std::string LogName() const override;

    /// The component's own switch.
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// Own switch on, and the object active in the hierarchy.
    bool IsActiveAndEnabled() const;

    int hideFlags = 0;  ///< kept for whoever wants it; without effect

    /// Runs the first segment inside the call, up to the first wait. Refused with an error on an inactive object,
    /// before anything runs.
    RoutineHandle Start(Routine routine);
    void StopRoutines();
    /// A delayed call in scaled time; ends with the component like a routine.
    RoutineHandle After(float seconds, std::function<void()> callback);

    // --- Moments ---
    virtual void OnCreated() {}     ///< once, in the call that makes the object, or when it first becomes active
    virtual void OnEnabled() {}     ///< right after created, and at every later activation or switch-on
    virtual void OnFirstFrame() {}  ///< once, before the component's first step, frame or late moment
    virtual void OnStep() {}        ///< before each physics step
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}   ///< deactivation, switch-off, destruction; once for each enabled
    virtual void OnDestroyed() {}  ///< only for components that were created; the dying tree is readable from inside

    // --- Notices ---
    virtual void OnBeforeParentChange() {}  ///< every component of the moved tree, inactive ones included
    virtual void OnParentChanged() {}
    virtual void OnSceneChanged() {}   ///< the object moved into another scene (and its physics world)
    virtual void OnLayerChanged() {}
    virtual void OnRectChanged() {}    ///< the rectangle has another size or another pivot; also once after the first activation
    virtual void OnCanvasChanged() {}  ///< the canvas above was added, removed, switched, or is another one
    virtual void OnAnimationWrote() {} ///< a clip wrote fields of this object, after the last field; also while it is off
    virtual void OnSolidContact(const Contact&) {}
    virtual void OnTriggerContact(const Contact&) {}
    virtual void OnAppPaused(bool) {}  ///< on a change only
    virtual void OnAppFocus(bool) {}   ///< on a change only; never at the start
    virtual void OnAppQuits() {}

    FIELDS()

private:
    friend class Object;
    friend class SceneWorld;
    friend class TreeBuilder;
    friend class TreeCopier;
    friend class RoutineRunner;

    void CallEnabled();
    void CallDisabled();

    Object* object_ = nullptr;
    const ComponentClass* class_ = nullptr;
    bool enabled_ = true;
    bool created_ = false;
    bool isBeingCreated_ = false;
    bool enabledCalled_ = false;  ///< between "enabled" and "disabled"
    bool started_ = false;        ///< the first-frame moment is over: steps, frames and late moments may run
    bool dying_ = false;
    bool destroyedCalled_ = false;
    int routines_ = 0;  ///< how many run for this component
};

}  // namespace engine
