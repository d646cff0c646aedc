// Tweens: change a value smoothly over time, such as the position of an object.
//
//     MoveTo(transform, target, 0.3f).SetEase(Ease::OutCubic).OnComplete([...] { ... });
//     TweenValue(0, 1, 0.5f, [this](float v) { ... }).SetOwner(this);
//
// A tween runs automatically from the call that made it. It first changes the value in the next `Tweens::Advance`, never inside that call.
// `OnComplete` is called once, at the end, but not if the tween is killed before, or its owner or object destroyed. Only a tween with
// `CompleteWhenDisabled` also completes when its object is destroyed.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace engine {

class Object;
class Transform;

// clang-format off
/// The curve that a tween's value follows from its start to its end. "In", "Out" and "InOut" say where the curve is special, for example slow or
/// bouncing: at the start, at the end or at both.
enum class Ease {
    Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
    InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic,
    InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash,
};
// clang-format on
ENUM_NAMES(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
           InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack,
           OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash)

/// Returns how far a value has moved from its start (0) to its end (1). `t` is the share of the time that has passed, from 0 to 1. With some eases
/// the value swings beyond its start or end, and the `Flash` eases end at the start again. `Unset` means `OutQuad`.
float Evaluate(Ease ease, float t);

enum class TweenClock {
    Scaled,     ///< slows down and stops with the game (`Time::Scale`, `Tweens::SetScale`): for the battle
    Unscaled,   ///< ignores slow motion (`Time::Scale`), but stops while the game is paused (`Tweens::SetScale`)
    Interface,  ///< always runs at the same speed: for buttons and panels, which also move while the game is paused
};
enum class TweenLoop { Restart, BackAndForth };

struct TweenState;

/// A handle to a tween, a smooth change of a value over time. The tween goes on if the handle is dropped.
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}

    Tween& SetEase(Ease ease);
    Tween& SetEase(const Curve& curve);
    Tween& SetDelay(float seconds);
    Tween& SetClock(TweenClock clock);
    Tween& SetId(std::string id);
    /// Kills the tween when `owner` is destroyed, and lets `Tweens::Kill(owner)` find it. A tween of an object's own values, such as `MoveTo`, also
    /// ends when that object is destroyed.
    Tween& SetOwner(const Handled* owner);
    /// Sets how many times the tween runs in all; -1 repeats it without end. With `BackAndForth`, 2 is once there and back.
    Tween& SetLoops(int count, TweenLoop loop = TweenLoop::Restart);
    /// Lets the tween jump to its end value and call `OnComplete` when an object is deactivated or destroyed: the owner's object or, without an
    /// owner, the object that the tween changes.
    Tween& CompleteWhenDisabled();
    Tween& OnUpdate(std::function<void()> callback);
    Tween& OnComplete(std::function<void()> callback);

    bool IsAlive() const;  ///< false once the tween has ended or was killed; true while it is delayed
    bool IsDone() const { return !IsAlive(); }  ///< lets a routine wait for the end: `co_await tween`
    void Kill();  ///< ends the tween without calling `OnComplete`; the value stays as it is
    void Rewind();  ///< ends the tween without calling `OnComplete`, and puts the start value back
    void Complete();  ///< sets the end value and calls `OnComplete` before it returns; an endless tween only ends

private:
    std::shared_ptr<TweenState> state_;
};

/// Calls `set` in each frame with a value that goes smoothly from `from` to `to` within `seconds`.
Tween TweenValue(float from, float to, float seconds, std::function<void(float)> set);
/// Changes a value smoothly to `to`, within `seconds`. Begins with the value that `get` returns once the tween's delay is over.
Tween TweenTo(std::function<float()> get, std::function<void(float)> set, float to, float seconds);
Tween TweenTo(std::function<Vector3()> get, std::function<void(Vector3)> set, Vector3 to, float seconds);
Tween TweenTo(std::function<Color()> get, std::function<void(Color)> set, Color to, float seconds);

enum class Axis { X, Y, Z };
Tween MoveTo(Transform& transform, Vector3 position, float seconds);
Tween MoveAxisTo(Transform& transform, Axis axis, float value, float seconds);
Tween LocalMoveTo(Transform& transform, Vector3 position, float seconds);
Tween ScaleTo(Transform& transform, Vector3 scale, float seconds);
/// Rotates to these Euler angles in the world, by the shorter way.
Tween RotateTo(Transform& transform, Vector3 degrees, float seconds);
Tween LocalRotateTo(Transform& transform, Vector3 degrees, float seconds);
/// Rotates by these angles about the local axes. The angles may be larger than a full turn.
Tween RotateBy(Transform& transform, Vector3 degrees, float seconds);
/// Changes `Time::Scale` smoothly. `seconds` are unscaled, because otherwise the tween would slow itself down.
Tween TimeScaleTo(float scale, float seconds);

/// How `ShakePosition`, `ShakeRotation` and `ShakeScale` shake an object. The local value swings around the one at the start, and ends exactly there.
struct Shake {
    float duration = 0.5f;  ///< seconds
    Vector3 strength{1, 1, 0};  ///< maximum offset on each axis; degrees for a rotation
    int vibrato = 10;  ///< swings per second
    float randomness = 90;  ///< each swing goes in the opposite direction of the last one, turned at random by up to this many degrees
    bool fadeOut = true;  ///< makes the swings smaller towards the end
};
Tween ShakePosition(Transform& transform, const Shake& shake);
Tween ShakeRotation(Transform& transform, const Shake& shake);
Tween ShakeScale(Transform& transform, const Shake& shake);

/// Functions for all tweens together, or for those with an id or an owner: advance them, kill them, set their speed.
class Tweens {
public:
    /// Advances all tweens by one frame. Called by the engine after `OnFrame` and the routines.
    static void Advance();
    static void Begin();
    static void End();

    /// Sets a speed factor for all tweens except those with `TweenClock::Interface`: 1 is normal, and 0 stops them while the game is paused. For
    /// tweens with `TweenClock::Scaled`, this factor is multiplied by `Time::Scale`.
    static void SetScale(float scale);
    /// Kills all tweens except those with `TweenClock::Interface`.
    static void KillAll();
    /// Kills the tweens with this id and returns their number. If `complete` is true, all but endless tweens first jump to their end value and call
    /// `OnComplete`.
    static int Kill(std::string_view id, bool complete = false);
    /// Kills the tweens that a component or object owns, and returns their number. For an object, also kills the tweens that its components own or
    /// that change its position, rotation or scale. If `complete` is true, all but endless tweens first jump to their end value and call
    /// `OnComplete`.
    static int Kill(const Handled* owner, bool complete = false);
    /// Called when an object was deactivated. Completes the object's tweens that have `Tween::CompleteWhenDisabled`.
    static void FinishDisabled(const Object& object);
    static bool IsPlaying(std::string_view id);  ///< true if a tween with this id hasn't ended
    static bool IsRunning();  ///< true from the engine's start to its end
    static int Count();
};

}  // namespace engine
