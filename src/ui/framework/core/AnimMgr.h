// Animates objects and widgets of the interface: position, rotation, scale, opacity, colour and shakes.
//
//     AnimMgr::Move(GetObject(), "Position", {0, 200}, {.duration = 0.2f, .ease = engine::Ease::OutCubic}, [] { ... });
//
// An animation ends exactly on its target value and then calls `onComplete` once. Both happen inside the call if `instant` is true, if duration
// and delay are 0, or if the object is inactive. Both also happen when the object is deactivated during the animation. If the object is
// destroyed, the animation just stops.
//
// Animations run on unscaled time: they go on while the game is paused.
//
// `id` names an animation of its object. A second one with the same id runs beside the first. To replace the first, call `Kill` before.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "ui/framework/core/FTweenData.h"

namespace engine {
class Object;
}

namespace Lumora {

class UWidget;

class AnimMgr {
public:
    using Callback = std::function<void()>;

    /// Moves an object to a local position. Even if the ease overshoots, the object never goes beyond the target.
    static void Move(engine::Object& target, std::string_view id, const engine::Vector3& localPosition, const FTweenData& data,
                     Callback onComplete = nullptr, bool instant = false);
    /// Moves an object to an anchored position. Even if the ease overshoots, the object never goes beyond the target. Does nothing, and never calls
    /// back, if the object has no `RectTransform`.
    static void AnchorPositionMove(engine::Object& target, std::string_view id, const engine::Vector3& anchoredPosition, const FTweenData& data,
                                   Callback onComplete = nullptr, bool instant = false);
    /// Rotates an object to local Euler angles, the shorter way round.
    static void Rotate(engine::Object& target, std::string_view id, const engine::Vector3& degrees, const FTweenData& data,
                       Callback onComplete = nullptr, bool instant = false);
    static void Scale(engine::Object& target, std::string_view id, const engine::Vector3& scale, const FTweenData& data,
                      Callback onComplete = nullptr, bool instant = false);
    /// Calls `onUpdate` with a number that goes from `start` to `end`, and beyond them if the ease overshoots.
    static void Scalar(engine::Object& target, std::string_view id, float start, float end, const FTweenData& data,
                       std::function<void(float)> onUpdate, Callback onComplete = nullptr, bool instant = false);
    static void DoAlpha(UWidget& target, std::string_view id, float opacity, const FTweenData& data, Callback onComplete = nullptr,
                        bool instant = false);
    /// Changes the colour of a drawable (`UGraphic`). For other widgets it does nothing and never calls back.
    static void DoColor(UWidget& target, std::string_view id, const engine::Color& color, const FTweenData& data, Callback onComplete = nullptr,
                        bool instant = false);

    /// How an object is shaken: it swings around its present position, rotation or scale, less and less. On an inactive object nothing happens, and
    /// nobody is called back.
    struct Shake {
        engine::Vector3 strength;  ///< largest distance from the present value on each axis, in local units, degrees or scale
        int vibrato = 10;  ///< swings per second
        float randomness = 90;  ///< degrees by which the direction of each swing turns at most
    };
    static void ShakePosition(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);
    static void ShakeRotation(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);
    static void ShakeScale(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);

    /// Stops every animation of this object with this id. If `complete` is true, each one first jumps to its end value and calls back.
    static void Kill(const engine::Object& target, std::string_view id, bool complete = false);
    static bool IsTweening(const engine::Object& target, std::string_view id);
    /// Returns the opposite ease: `OutQuad` for `InQuad` and the other way round. An ease that is neither In nor Out stays as it is.
    static engine::Ease Reverse(engine::Ease ease);
};

}  // namespace Lumora
