// Component: the base class of all behaviour and data that objects carry. Each component belongs to one object, which owns it.
//
// Derive from it and override the callbacks below: the "moments" of its life and the "notices" of changes around it. Per-frame callbacks that a class
// doesn't override cost nothing. To make a class known to templates, see ClassRegistry.h.
//
// A constructor must not use the scene or other objects. The engine also creates one instance of each class without an object, only to read
// its list of fields (`FIELDS`). Use `OnCreated` instead.
//
// An exception in a callback ends only that call, and is logged with the object's path.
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

/// One of the callbacks `OnFirstFrame`, `OnStep`, `OnFrame` and `OnLateFrame`. The engine only calls them on components that override them.
enum class Moment { FirstFrame, Step, Frame, LateFrame };

/// A member function without arguments that animation clips may call by its name; see `OPERATION` in ClassRegistry.h.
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

    /// The component's own flag, as last set by `SetEnabled`. Even if it is true, the object may be inactive; see `IsActiveAndEnabled`.
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// True if the component is enabled, and its object and all ancestors of the object are active.
    bool IsActiveAndEnabled() const;

    /// Starts a routine that belongs to this component; see Routine.h. The routine's code up to its first wait runs before this call returns. If the
    /// object is inactive, logs an error and runs nothing.
    RoutineHandle Start(Routine routine);
    void StopRoutines();
    /// Calls `callback` after this many seconds of game time (`Time::Scale`), unless the object is deactivated or `StopRoutines` is called before.
    RoutineHandle After(float seconds, std::function<void()> callback);

    // --- Moments: the callbacks of a component's life, in their order ---
    virtual void OnCreated() {}  ///< called once, as soon as the component is on an active object, even if the component is disabled
    virtual void OnEnabled() {}  ///< called each time that the component becomes both active and enabled; never before `OnCreated`
    virtual void OnFirstFrame() {}  ///< called once, before the first `OnStep`, `OnFrame` or `OnLateFrame`
    virtual void OnStep() {}  ///< called before each physics step; a frame has none, one or several of them
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}  ///< called once per frame, after `OnFrame`, routines, tweens and animations of all components
    virtual void OnDisabled() {}  ///< called when the component is disabled, deactivated or destroyed; once for each `OnEnabled`
    /// Called before the memory is freed, if `OnCreated` was called. During the call, `Ref`s to other parts of the destroyed object tree still work.
    virtual void OnDestroyed() {}

    // --- Notices: callbacks for changes around the component ---
    virtual void OnBeforeParentChange() {}  ///< called before the object or an ancestor gets another parent, even on inactive objects
    virtual void OnParentChanged() {}
    virtual void OnSceneChanged() {}  ///< called when the object has moved to another scene, which may have another physics world
    virtual void OnLayerChanged() {}
    /// Called when the rectangle of an active object on a canvas has got another size or pivot, and once when the object first becomes active.
    virtual void OnRectChanged() {}
    /// Called when the canvas that draws the object has changed, perhaps to none, and once when the object first becomes active on a canvas.
    virtual void OnCanvasChanged() {}
    virtual void OnAnimationWrote() {}  ///< called when an animation clip has set fields of this object, even if the component is disabled
    virtual void OnSolidContact(const Contact&) {}
    virtual void OnTriggerContact(const Contact&) {}
    virtual void OnAppPaused(bool) {}  ///< called when the app was paused (true) or goes on (false)
    virtual void OnAppFocus(bool) {}  ///< called when the window has got (true) or lost (false) the focus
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
    bool enabledCalled_ = false;  ///< true from the call of `OnEnabled` until `OnDisabled` is called
    bool started_ = false;  ///< true once `OnFirstFrame` was called: `OnStep`, `OnFrame` and `OnLateFrame` may follow
    bool dying_ = false;
    bool destroyedCalled_ = false;
    int routines_ = 0;  ///< number of the component's running routines
};

}  // namespace engine
