// Component: the base class of all behaviour and data that objects carry. Each component belongs to one object, which owns it.
//
// Derive from it and override the callbacks below: the "moments" of its life and the "notices" of changes around it. A class costs nothing
// in the per-frame callbacks that it doesn't override. How templates get to know a class: ClassRegistry.h.
//
// A constructor must not use the scene or other objects. The engine also creates one instance of each class without an object, only to read
// its list of fields (`FIELDS`). Use `OnCreated` instead.
//
// An exception in a callback ends that call alone, and is logged with the object's path.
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

/// The callbacks for which the engine keeps a list of the components that override them.
enum class Moment { FirstFrame, Step, Frame, LateFrame };

/// A member function without arguments that templates may bind to a button; see `OPERATION` in ClassRegistry.h.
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

    /// The component's own flag. Per-frame callbacks also need an active object: `IsActiveAndEnabled`.
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// True if the component is enabled, and its object and all ancestors are active.
    bool IsActiveAndEnabled() const;

    int hideFlags = 0;  ///< free for use by code above the engine; the engine only copies it

    /// Starts a routine that belongs to this component; see Routine.h. Its code up to the first wait runs before this returns. If the
    /// object is inactive, logs an error and runs nothing.
    RoutineHandle Start(Routine routine);
    void StopRoutines();
    /// Calls `callback` after this many scaled seconds, unless the component's routines are stopped before.
    RoutineHandle After(float seconds, std::function<void()> callback);

    // --- Moments: the callbacks of a component's life, in their order ---
    virtual void OnCreated() {}     ///< once, as soon as the component is on an active object
    virtual void OnEnabled() {}     ///< when it becomes active and enabled; the first time right after `OnCreated`
    virtual void OnFirstFrame() {}  ///< once, before the first `OnStep`, `OnFrame` or `OnLateFrame`
    virtual void OnStep() {}        ///< before each physics step: none, one or several times a frame
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}  ///< after `OnFrame` of all components, routines, tweens and animations
    virtual void OnDisabled() {}   ///< when it is disabled, deactivated or destroyed; once for each `OnEnabled`
    virtual void OnDestroyed() {}  ///< before its memory is freed, if `OnCreated` was called; inside, a `Ref` to the destroyed tree works again

    // --- Notices: callbacks for changes around the component ---
    virtual void OnBeforeParentChange() {}  ///< called for every component of the moved tree, also if inactive
    virtual void OnParentChanged() {}
    virtual void OnSceneChanged() {}   ///< the object moved into another scene (and its physics world)
    virtual void OnLayerChanged() {}
    virtual void OnRectChanged() {}    ///< the rectangle has another size or another pivot; also once after the first activation
    virtual void OnCanvasChanged() {}  ///< the object is drawn by another canvas, or by none; also once after the first activation
    virtual void OnAnimationWrote() {} ///< an animation clip has written all its fields of this object; also called for disabled components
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
    bool enabledCalled_ = false;  ///< `OnEnabled` was called, and `OnDisabled` not yet
    bool started_ = false;        ///< `OnFirstFrame` was called: `OnStep`, `OnFrame` and `OnLateFrame` may follow
    bool dying_ = false;
    bool destroyedCalled_ = false;
    int routines_ = 0;  ///< number of its running routines
};

}  // namespace engine
