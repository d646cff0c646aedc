// What the framework asks of rectangles and of clip players beyond their own operations.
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
    // --- What a rectangle covers: the upright one around its four corners, however it is turned ---
    /// In the world, or in the space of another transform.
    static engine::Rect GetRectBound(const engine::RectTransform& rect, const engine::Transform* space = nullptr);
    /// The part between two anchors.
    static engine::Rect GetRectBoundWithAnchor(const engine::RectTransform& rect, engine::Vector2 anchorMin, engine::Vector2 anchorMax);
    /// Where the pivot of `target` may lie so that all of it stays inside. On an axis on which it doesn't fit, only the place that
    /// centres it.
    static engine::Rect GetRectBoundWithSize(const engine::RectTransform& rect, const engine::RectTransform& target);
    static engine::Rect GetRectBoundWithSizeAndAnchor(const engine::RectTransform& rect, const engine::RectTransform& target,
                                                      engine::Vector2 anchorMin, engine::Vector2 anchorMax);
    /// In pixels of the screen.
    static engine::Rect GetScreenRectBound(const engine::RectTransform& rect, const engine::Camera* camera);

    // --- Placing ---
    /// Fills exactly the part of its parent between the anchors: without any, all of it.
    static void AnchorFill(engine::RectTransform& rect, engine::Vector2 anchorMin = {0, 0}, engine::Vector2 anchorMax = {1, 1});
    static void SameAs(engine::RectTransform& rect, const engine::RectTransform& target);
    /// Below another parent, at its middle, upright and in natural size.
    static void SetUIParent(engine::Object& object, engine::Object* parent);
    static void ResetTransform(engine::Transform& transform);

    // --- Texts ---
    static bool IsChinese(char32_t character) { return character >= 0x4E00 && character <= 0x9FBB; }
    /// At most `length` characters, the last one then as "...".
    static std::string GetShortName(std::string_view source, int length);

    /// No component is zero.
    static bool IsNoZero(const engine::Vector3& v) { return v.x != 0 && v.y != 0 && v.z != 0; }

    // --- Clips: from their beginning, or from their end when they run backwards; unknown names do nothing ---
    static void PlayAnimation(engine::ClipPlayer& player, std::string_view clip, float fadeLength = 0);
    static void PlayAnimationQueued(engine::ClipPlayer& player, std::string_view clip, float fadeLength = 0);
    static void PlayAnimationWithSpeed(engine::ClipPlayer& player, std::string_view clip, float speed, float fadeLength = 0);
    /// A duration of 0: the clip's own.
    static void PlayAnimationWithDuration(engine::ClipPlayer& player, std::string_view clip, float duration, float fadeLength = 0);
    /// The first clip whose name ends in this digit.
    static void PlayAnimation(engine::ClipPlayer& player, int clipIndex, float fadeLength = 0);
    /// The pose of a time, without playing.
    static void PlayAnimationInstant(engine::ClipPlayer& player, std::string_view clip, float time);
    static void PlayAnimationInstant(engine::ClipPlayer& player, int clipIndex, float time);
    static void SampleTargetAnimation(engine::ClipPlayer& player, std::string_view clip, float time);
    /// All clips that play; a time below 0 stands for each one's own.
    static void SampleCurrentAnimation(engine::ClipPlayer& player, float time);
};

}  // namespace Lumora
