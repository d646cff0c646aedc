// Tweens: values that move over time.
//
//     MoveTo(transform, target, 0.3f).SetEase(Ease::OutCubic).OnComplete([...] { ... });
//     TweenValue(0, 1, 0.5f, [this](float v) { ... }).SetOwner(this);
//
// A tween first moves in the tween phase after the call that made it, never inside it. It completes exactly once, or never:
// killed or with a dead owner it just stops.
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

/// 0..1 in, unclamped out. `Unset` is the default ease, OutQuad.
float Evaluate(Ease ease, float t);

enum class TweenClock {
    Scaled,     ///< scaled frame time x library scale: the battle
    Unscaled,   ///< unscaled frame time x library scale: freezes with a pause
    Interface,  ///< unscaled frame time alone: buttons and panels
};
enum class TweenLoop { Restart, BackAndForth };

struct TweenState;

/// A handle: keeping or dropping it changes nothing.
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}

    Tween& SetEase(Ease ease);
    Tween& SetEase(const Curve& curve);
    Tween& SetDelay(float seconds);
    Tween& SetClock(TweenClock clock);
    Tween& SetId(std::string id);
    /// Ends silently with it, and is found by it. A tween of an object's own value always ends with that object too.
    Tween& SetOwner(const Handled* owner);
    /// -1: endless.
    Tween& SetLoops(int count, TweenLoop loop = TweenLoop::Restart);
    /// Sets the end value and completes inside the call that deactivates the owner's object.
    Tween& CompleteWhenDisabled();
    Tween& OnUpdate(std::function<void()> callback);
    Tween& OnComplete(std::function<void()> callback);

    bool IsAlive() const;  ///< playing, delayed or paused
    bool IsDone() const { return !IsAlive(); }  ///< for `co_await tween`
    void Pause();
    void Play();
    void Rewind();  ///< puts the start value back and pauses
    void Kill();    ///< stays where it is, never completes
    void Complete();  ///< end value and completion callback, inside the call; an endless loop just stops

private:
    std::shared_ptr<TweenState> state_;
};

Tween TweenValue(float from, float to, float seconds, std::function<void(float)> set);
/// Reads the start value at its first move, after the delay.
Tween TweenTo(std::function<float()> get, std::function<void(float)> set, float to, float seconds);
Tween TweenTo(std::function<Vector3()> get, std::function<void(Vector3)> set, Vector3 to, float seconds);
Tween TweenTo(std::function<Color()> get, std::function<void(Color)> set, Color to, float seconds);

enum class Axis { X, Y, Z };
Tween MoveTo(Transform& transform, Vector3 position, float seconds);
Tween MoveAxisTo(Transform& transform, Axis axis, float value, float seconds);
Tween LocalMoveTo(Transform& transform, Vector3 position, float seconds);
Tween ScaleTo(Transform& transform, Vector3 scale, float seconds);
/// To Euler angles, the short way.
Tween RotateTo(Transform& transform, Vector3 degrees, float seconds);
Tween LocalRotateTo(Transform& transform, Vector3 degrees, float seconds);
/// A turn of any size added about the local axes.
Tween RotateBy(Transform& transform, Vector3 degrees, float seconds);
/// On unscaled time, or it would slow itself down.
Tween TimeScaleTo(float scale, float seconds);

/// Swings around the LOCAL start value and ends exactly there.
struct Shake {
    float duration = 0.5f;
    Vector3 strength{1, 1, 0};
    int vibrato = 10;
    float randomness = 90;  ///< degrees by which each swing turns
    bool fadeOut = true;
};
Tween ShakePosition(Transform& transform, const Shake& shake);
Tween ShakeRotation(Transform& transform, const Shake& shake);
Tween ShakeScale(Transform& transform, const Shake& shake);

/// The whole library.
class Tweens {
public:
    /// Phase of the frame.
    static void Advance();
    static void Begin();
    static void End();

    static void SetScale(float scale);  ///< 0 while paused, 3 in the automatic tester, else 1
    static float Scale();
    /// Ends scaled and unscaled tweens without completing them; interface tweens go on.
    static void KillAll();
    static int Kill(std::string_view id, bool complete = false);
    /// Tweens of this object's values or owned by it, by this component, or by a component of this object.
    static int Kill(const Handled* owner, bool complete = false);
    /// By an object that was deactivated.
    static void FinishDisabled(const Object& object);
    static bool IsPlaying(std::string_view id);  ///< playing or paused
    static bool IsRunning();                     ///< from the engine's start to its end
    static int Count();
};

}  // namespace engine
