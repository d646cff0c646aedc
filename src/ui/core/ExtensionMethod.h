// Helpers for `RectTransform`, `ClipPlayer` and texts that only the UI needs.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {
class Camera;
class ClipPlayer;
class Object;
class RectTransform;
class Transform;
}  // namespace engine

namespace Lumora {

class ExtensionMethod {
public:
    // --- Bounding boxes. A `RectTransform` may be rotated; its bounding box is the upright rectangle around its four corners ---
    /// Returns the axis-aligned bounding box of `rect`, in world space or in the local space of `space`.
    static engine::Rect GetRectBound(const engine::RectTransform& rect, const engine::Transform* space = nullptr);
    /// Returns a part of the axis-aligned bounding box of `rect`, in world space: the part between two anchors (0 to 1).
    static engine::Rect GetRectBoundWithAnchor(const engine::RectTransform& rect, engine::Vector2 anchorMin, engine::Vector2 anchorMax);
    /// Returns where the pivot of `target` may be, in world space, so that all of `target` lies inside `rect`. If `target` is too wide or too high
    /// for that, it can only be centred on that axis.
    static engine::Rect GetRectBoundWithSize(const engine::RectTransform& rect, const engine::RectTransform& target);
    /// Returns where the pivot of `target` may be, in world space, so that all of `target` lies inside a part of `rect`. The anchors (0 to 1) are the
    /// corners of this part.
    static engine::Rect GetRectBoundWithSizeAndAnchor(const engine::RectTransform& rect, const engine::RectTransform& target,
                                                      engine::Vector2 anchorMin, engine::Vector2 anchorMax);
    /// Returns the axis-aligned bounding box of `rect` in screen pixels. `camera` shows the canvas; null for an overlay canvas.
    static engine::Rect GetScreenRectBound(const engine::RectTransform& rect, const engine::Camera* camera);

    // --- Placing ---
    /// Makes a rectangle fill the part of its parent that lies between two anchors, by default the whole parent.
    static void AnchorFill(engine::RectTransform& rect, engine::Vector2 anchorMin = {0, 0}, engine::Vector2 anchorMax = {1, 1});
    static void SameAs(engine::RectTransform& rect, const engine::RectTransform& target);
    /// Gives an object another parent, and resets its local position, rotation and scale.
    static void SetUIParent(engine::Object& object, engine::Object* parent);
    static void ResetTransform(engine::Transform& transform);

    // --- Texts ---
    static bool IsChinese(char32_t character) { return character >= 0x4E00 && character <= 0x9FBB; }
    /// If a text has more than `length` characters, returns the first `length` - 1 of them and "...". Otherwise returns the whole text.
    static std::string GetShortName(std::string_view source, int length);

    /// Returns true if no component of the vector is zero.
    static bool IsNoZero(const engine::Vector3& v) { return v.x != 0 && v.y != 0 && v.z != 0; }

    // --- Clips. They start at their beginning, or at their end if the speed is negative. An unknown name plays nothing ---
    static void PlayAnimation(engine::ClipPlayer& player, std::string_view clip, float fadeLength = 0);
    static void PlayAnimationQueued(engine::ClipPlayer& player, std::string_view clip, float fadeLength = 0);
    static void PlayAnimationWithSpeed(engine::ClipPlayer& player, std::string_view clip, float speed, float fadeLength = 0);
    /// Plays a clip faster or slower, so that it takes `duration` seconds. If `duration` is 0, plays it at normal speed.
    static void PlayAnimationWithDuration(engine::ClipPlayer& player, std::string_view clip, float duration, float fadeLength = 0);
    /// Plays the first clip whose name ends in the digit `clipIndex`: 2 finds "Open2".
    static void PlayAnimation(engine::ClipPlayer& player, int clipIndex, float fadeLength = 0);
    /// Stops all clips, and shows the object as it looks at `time` of this clip, in seconds.
    static void PlayAnimationInstant(engine::ClipPlayer& player, std::string_view clip, float time);
    static void PlayAnimationInstant(engine::ClipPlayer& player, int clipIndex, float time);
    /// Shows the object as it looks at `time` of this clip, in seconds. Doesn't stop the clips that are playing.
    static void SampleTargetAnimation(engine::ClipPlayer& player, std::string_view clip, float time);
    /// Shows the object as it looks when the playing clip is at `time`, in seconds. If `time` is negative, uses the clip's current time.
    static void SampleCurrentAnimation(engine::ClipPlayer& player, float time);
};

}  // namespace Lumora
