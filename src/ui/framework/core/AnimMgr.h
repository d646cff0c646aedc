// Moves, fades and shakes widgets.
//
//     AnimMgr::Move(GetObject(), "Position", {0, 200}, {.duration = 0.2f, .ease = engine::Ease::OutBack}, [] { ... });
//
// Each movement ends exactly on its target. Without anything to animate (instant, no time, an inactive object) it is there at once, and so
// it is when its object is switched off on the way. The callback comes once, in each of these cases. Time is the player's: it goes on
// while the game pauses.
//
// A second movement of the same name runs beside the first; whoever wants to replace it calls `Kill` before.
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

    static void Move(engine::Object& target, std::string_view id, const engine::Vector3& localPosition, const FTweenData& data,
                     Callback onComplete = nullptr, bool instant = false);
    /// Also raises the widget's change of place, at each step.
    static void AnchorPositionMove(engine::Object& target, std::string_view id, const engine::Vector3& anchoredPosition, const FTweenData& data,
                                   Callback onComplete = nullptr, bool instant = false);
    /// To local angles, the short way.
    static void Rotate(engine::Object& target, std::string_view id, const engine::Vector3& degrees, const FTweenData& data,
                       Callback onComplete = nullptr, bool instant = false);
    static void Scale(engine::Object& target, std::string_view id, const engine::Vector3& scale, const FTweenData& data,
                      Callback onComplete = nullptr, bool instant = false);
    /// A number from `start` to `end`; an ease may overshoot.
    static void Scalar(engine::Object& target, std::string_view id, float start, float end, const FTweenData& data,
                       std::function<void(float)> onUpdate, Callback onComplete = nullptr, bool instant = false);
    static void DoAlpha(UWidget& target, std::string_view id, float opacity, const FTweenData& data, Callback onComplete = nullptr,
                        bool instant = false);
    /// For drawables; does nothing to other widgets.
    static void DoColor(UWidget& target, std::string_view id, const engine::Color& color, const FTweenData& data, Callback onComplete = nullptr,
                        bool instant = false);

    /// How far, how often in a second, and by how many degrees each swing turns. On an inactive object nothing happens.
    struct Shake {
        engine::Vector3 strength;
        int vibrato = 10;
        float randomness = 90;
    };
    static void ShakePosition(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);
    static void ShakeRotation(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);
    static void ShakeScale(engine::Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete = nullptr);

    /// Every movement of this name. `complete`: brought to its end first, with its callback.
    static void Kill(const engine::Object& target, std::string_view id, bool complete = false);
    static bool IsTweening(const engine::Object& target, std::string_view id);
    /// In and out change places.
    static engine::Ease Reverse(engine::Ease ease);
};

}  // namespace Lumora
