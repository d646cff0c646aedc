// Animates objects and widgets of the UI: position, rotation, scale, opacity, colour and shakes.
//
//     AnimMgr::Move(GetObject(), "Position", {0, 200}, {.duration = 0.2f, .ease = engine::Ease::OutCubic}, [] { ... });
//
// An animation ends exactly on its target value and then calls `onComplete` once. Both happen immediately, inside the call, if `instant` is true, if
// duration and delay are 0, or if the object is inactive. Both also happen as soon as the object is deactivated or destroyed.
//
// Shakes differ: if the object is inactive or the duration is 0, the object isn't shaken, and `onComplete` is never called.
//
// Animations run on unscaled time: they go on while the game is paused.
//
// `id` names an animation of its object. Starting a second one with the same id doesn't stop the first: call `Kill` to replace it.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "ui/core/FTweenData.h"

namespace engine {
class Object;
}

namespace Lumora {

class UWidget;

class AnimMgr {
public:
    using Callback = std::function<void()>;
    /// Ids of the animations with which presses and the states of an `FController` change scale and opacity. Both use the same, so that the newer
    /// animation replaces the older one.
    static constexpr const char *SCALE_ID = "Scale", *OPACITY_ID = "Opacity";

    /// Moves an object to a local position. Even if the ease overshoots, the object never goes beyond the target.
    static void Move(engine::Object& target, std::string_view id, const engine::Vector3& localPosition, const FTweenData& data,
                     Callback onComplete = nullptr, bool instant = false);
    /// Moves an object to an anchored position. Even if the ease overshoots, the object never goes beyond the target. If the object has no
    /// `RectTransform`, does nothing and never calls `onComplete`.
    static void AnchorPositionMove(engine::Object& target, std::string_view id, const engine::Vector3& anchoredPosition, const FTweenData& data,
                                   Callback onComplete = nullptr, bool instant = false);
    /// Rotates an object to local Euler angles, the shorter way round.
    static void Rotate(engine::Object& target, std::string_view id, const engine::Vector3& degrees, const FTweenData& data,
                       Callback onComplete = nullptr, bool instant = false);
    static void Scale(engine::Object& target, std::string_view id, const engine::Vector3& scale, const FTweenData& data,
                      Callback onComplete = nullptr, bool instant = false);
    /// Calls `onUpdate` in each frame with a number that goes from `start` to `end`, and beyond them if the ease overshoots.
    static void Scalar(engine::Object& target, std::string_view id, float start, float end, const FTweenData& data,
                       std::function<void(float)> onUpdate, Callback onComplete = nullptr, bool instant = false);
    static void DoAlpha(UWidget& target, std::string_view id, float opacity, const FTweenData& data, Callback onComplete = nullptr,
                        bool instant = false);
    /// Changes the colour of a drawable over time. `id` names the animation, for `Kill`. If `target` isn't a `UGraphic`, nothing happens, and
    /// `onComplete` is never called.
    static void DoColor(UWidget& target, std::string_view id, const engine::Color& color, const FTweenData& data, Callback onComplete = nullptr,
                        bool instant = false);

    /// How an object is shaken: it swings around its present position, rotation or scale, less and less, and ends exactly there. If the object is
    /// inactive or the duration is 0, it isn't shaken, and `onComplete` is never called.
    struct Shake {
        /// Largest distance of a swing from the original position (in units), rotation (in degrees) or scale, on each axis.
        engine::Vector3 strength;
        int vibrato = 10;  ///< swings per second
        float randomness = 90;  ///< 0: to and fro on one line; above 0: this line turns at random after each swing, by up to this many degrees
    };
    static void ShakePosition(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);
    static void ShakeRotation(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);
    static void ShakeScale(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);

    /// Stops every animation of this object with this id. If `complete` is true, each one first jumps to its end value and calls its `onComplete`.
    static void Kill(const engine::Object& target, std::string_view id, bool complete = false);
    static bool IsTweening(const engine::Object& target, std::string_view id);
    /// Returns `OutQuad` for `InQuad`, `InQuad` for `OutQuad`, and so on. Other eases, such as `Linear` and `InOutQuad`, are returned unchanged.
    static engine::Ease Reverse(engine::Ease ease);
};

}  // namespace Lumora
