// Tweens: change a value smoothly over time, such as the position of an object.
//
//     MoveTo(transform, target, 0.3f).SetEase(Ease::OutCubic).OnComplete([...] { ... });
//     TweenValue(0, 1, 0.5f, [this](float v) { ... }).SetOwner(this);
//
// A tween runs by itself from the call that made it. It first changes the value in the next tween phase (`Tweens::Advance`), never inside
// that call. `OnComplete` is called once, at the end; never if the tween is killed, or its owner destroyed, before.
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
enum class Ease {
    Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
    InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic,
    InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash,
};
// clang-format on
ENUM_NAMES(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
           InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack,
           OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash)

/// Returns the progress of the value at the part `t` (0 to 1) of the time. Some eases leave the range 0 to 1. `Unset` means `OutQuad`.
float Evaluate(Ease ease, float t);

enum class TweenClock {
    Scaled,     ///< `Time::Delta` times `Tweens::Scale`: for the battle
    Unscaled,   ///< `Time::UnscaledDelta` times `Tweens::Scale`: ignores slow motion, but stops while the game is paused
    Interface,  ///< `Time::UnscaledDelta`: for buttons and panels, which also move while the game is paused
};
enum class TweenLoop { Restart, BackAndForth };

struct TweenState;

/// A handle to a tween. The tween goes on if the handle is dropped.
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}

    Tween& SetEase(Ease ease);
    Tween& SetEase(const Curve& curve);
    Tween& SetDelay(float seconds);
    Tween& SetClock(TweenClock clock);
    Tween& SetId(std::string id);
    /// Kills the tween when `owner` is destroyed, and lets `Tweens::Kill(owner)` find it. A tween of an object's own values, such as `MoveTo`,
    /// also ends with that object.
    Tween& SetOwner(const Handled* owner);
    /// How many times it runs; -1 is endless.
    Tween& SetLoops(int count, TweenLoop loop = TweenLoop::Restart);
    /// When the object of the owner (without one: the object that moves) is deactivated, sets the end value and calls `OnComplete` at once.
    Tween& CompleteWhenDisabled();
    Tween& OnUpdate(std::function<void()> callback);
    Tween& OnComplete(std::function<void()> callback);

    bool IsAlive() const;  ///< playing, delayed or paused
    bool IsDone() const { return !IsAlive(); }  ///< for `co_await tween`
    void Pause();
    void Play();
    void Rewind();  ///< puts the start value back and pauses
    void Kill();    ///< ends the tween; the value stays as it is, and `OnComplete` isn't called
    void Complete();  ///< sets the end value and calls `OnComplete` at once; an endless tween is only ended

private:
    std::shared_ptr<TweenState> state_;
};

Tween TweenValue(float from, float to, float seconds, std::function<void(float)> set);
/// Changes a value from what `get` returns when the delay is over.
Tween TweenTo(std::function<float()> get, std::function<void(float)> set, float to, float seconds);
Tween TweenTo(std::function<Vector3()> get, std::function<void(Vector3)> set, Vector3 to, float seconds);
Tween TweenTo(std::function<Color()> get, std::function<void(Color)> set, Color to, float seconds);

enum class Axis { X, Y, Z };
Tween MoveTo(Transform& transform, Vector3 position, float seconds);
Tween MoveAxisTo(Transform& transform, Axis axis, float value, float seconds);
Tween LocalMoveTo(Transform& transform, Vector3 position, float seconds);
Tween ScaleTo(Transform& transform, Vector3 scale, float seconds);
/// Rotates to these Euler angles, by the shorter way.
Tween RotateTo(Transform& transform, Vector3 degrees, float seconds);
Tween LocalRotateTo(Transform& transform, Vector3 degrees, float seconds);
/// Rotates by these angles about the local axes. They may be larger than a full turn.
Tween RotateBy(Transform& transform, Vector3 degrees, float seconds);
/// Changes `Time::Scale`. Uses unscaled time, or it would slow itself down.
Tween TimeScaleTo(float scale, float seconds);

/// How an object shakes: it swings around the local value that it has at the start, and ends exactly there.
struct Shake {
    float duration = 0.5f;  ///< seconds
    Vector3 strength{1, 1, 0};  ///< largest offset on each axis; degrees for a rotation
    int vibrato = 10;  ///< swings per second
    float randomness = 90;  ///< degrees by which the direction of each swing may differ from straight back
    bool fadeOut = true;  ///< swings become smaller towards the end
};
Tween ShakePosition(Transform& transform, const Shake& shake);
Tween ShakeRotation(Transform& transform, const Shake& shake);
Tween ShakeScale(Transform& transform, const Shake& shake);

/// Works on all tweens.
class Tweens {
public:
    /// Called once per frame, after `OnFrame` and the routines.
    static void Advance();
    static void Begin();
    static void End();

    static void SetScale(float scale);  ///< speed of tweens without `TweenClock::Interface`: 0 while paused, 3 in the automatic tester, else 1
    static float Scale();
    /// Kills all tweens without `TweenClock::Interface`.
    static void KillAll();
    /// Kills the tweens with this id and returns their number. `complete` ends them by `Tween::Complete` instead.
    static int Kill(std::string_view id, bool complete = false);
    /// The same for an owner: a component, or an object. For an object, also the tweens of its own values and those that its components own.
    static int Kill(const Handled* owner, bool complete = false);
    /// Called when an object was deactivated; see `Tween::CompleteWhenDisabled`.
    static void FinishDisabled(const Object& object);
    static bool IsPlaying(std::string_view id);  ///< playing or paused
    static bool IsRunning();                     ///< from the engine's start to its end
    static int Count();
};

}  // namespace engine
