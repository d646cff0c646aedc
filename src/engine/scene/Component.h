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

/// The callbacks `OnFirstFrame`, `OnStep`, `OnFrame` and `OnLateFrame`. The engine lists the components that override them, and calls only these.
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

    /// The component's own flag, as last set by `SetEnabled`. Its object may be inactive all the same; see `IsActiveAndEnabled`.
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// True if the component is enabled, and its object and all ancestors are active.
    bool IsActiveAndEnabled() const;

    int hideFlags = 0;  ///< flags that the engine itself ignores, for code above it; a copy of the component has them, too

    /// Starts a routine that belongs to this component; see Routine.h. Its code up to the first wait runs before this returns. If the
    /// object is inactive, logs an error and runs nothing.
    RoutineHandle Start(Routine routine);
    void StopRoutines();
    /// Calls `callback` after this many seconds of game time (`Time::Scale`), unless the component's routines are stopped before.
    RoutineHandle After(float seconds, std::function<void()> callback);

    // --- Moments: the callbacks of a component's life, in their order ---
    virtual void OnCreated() {}     ///< called once, as soon as the component is on an active object
    virtual void OnEnabled() {}     ///< called when the component becomes active and enabled; the first time right after `OnCreated`
    virtual void OnFirstFrame() {}  ///< called once, before the first `OnStep`, `OnFrame` or `OnLateFrame`
    virtual void OnStep() {}        ///< called before each physics step: not at all, once or several times a frame
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}  ///< called once per frame, after all `OnFrame`, routines, tweens and animations
    virtual void OnDisabled() {}   ///< called when the component is disabled, deactivated or destroyed; once for each `OnEnabled`
    /// Called before the memory is freed, if `OnCreated` was called. During this call a `Ref` to a destroyed object of the same tree works again.
    virtual void OnDestroyed() {}

    // --- Notices: callbacks for changes around the component ---
    virtual void OnBeforeParentChange() {}  ///< called before the object or an ancestor gets another parent, also if it is inactive
    virtual void OnParentChanged() {}
    virtual void OnSceneChanged() {}  ///< the object has moved to another scene, and so to another physics world
    virtual void OnLayerChanged() {}
    virtual void OnRectChanged() {}  ///< the object's rectangle on a canvas has another size or pivot; also once after the first activation
    virtual void OnCanvasChanged() {}  ///< the object is drawn by another canvas, or by none; also once after the first activation
    virtual void OnAnimationWrote() {}  ///< an animation clip has set fields of this object; also called for disabled components
    virtual void OnSolidContact(const Contact&) {}
    virtual void OnTriggerContact(const Contact&) {}
    virtual void OnAppPaused(bool) {}  ///< the app was paused (true) or goes on (false)
    virtual void OnAppFocus(bool) {}  ///< the window has got (true) or lost (false) the focus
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
    bool started_ = false;  ///< `OnFirstFrame` was called: `OnStep`, `OnFrame` and `OnLateFrame` may follow
    bool dying_ = false;
    bool destroyedCalled_ = false;
    int routines_ = 0;  ///< number of the component's running routines
};

}  // namespace engine
