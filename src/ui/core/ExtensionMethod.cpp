#include "ui/core/ExtensionMethod.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Camera.h"
#include "engine/scene/Object.h"

using engine::ClipPlayer, engine::Object, engine::Rect, engine::RectTransform, engine::Vector2, engine::Vector3;

namespace Lumora {

namespace {

/// Returns the axis-aligned bounding box of the four corners of `rect`, after `place` has converted each corner.
template <class F>
Rect Around(const RectTransform& rect, F&& place) {
    Vector2 low{INFINITY, INFINITY}, high = -low;
    for (const Vector3& corner : rect.WorldCorners()) {
        const Vector2 at = place(corner);
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

/// Narrows a range along one axis to the positions that a pivot can take, if an object extends by `before` and `behind` on its two sides and
/// must stay within the range. If the object is too long, only the position that centres it is left.
void Narrow(float& start, float& length, float before, float behind) {
    float low = start + before, high = start + length - behind;
    if (low > high) low = high = (low + high) / 2;
    start = low;
    length = high - low;
}

Rect WithSize(Rect region, const RectTransform& target) {
    const Rect bounds = ExtensionMethod::GetRectBound(target);
    const Vector3 pivot = target.Position();
    Narrow(region.x, region.width, pivot.x - bounds.x, bounds.Right() - pivot.x);
    Narrow(region.y, region.height, pivot.y - bounds.y, bounds.Top() - pivot.y);
    return region;
}

}  // namespace

// --- Rectangles ----------------------------------------------------------------------------------------------------------

Rect ExtensionMethod::GetRectBound(const RectTransform& rect, const engine::Transform* space) {
    return Around(rect, [space](const Vector3& corner) { return (space ? space->ToLocal(corner) : corner).XY(); });
}

Rect ExtensionMethod::GetRectBoundWithAnchor(const RectTransform& rect, Vector2 anchorMin, Vector2 anchorMax) {
    Rect all = GetRectBound(rect);
    return {all.x + anchorMin.x * all.width, all.y + anchorMin.y * all.height, (anchorMax.x - anchorMin.x) * all.width,
            (anchorMax.y - anchorMin.y) * all.height};
}

Rect ExtensionMethod::GetRectBoundWithSize(const RectTransform& rect, const RectTransform& target) { return WithSize(GetRectBound(rect), target); }

Rect ExtensionMethod::GetRectBoundWithSizeAndAnchor(const RectTransform& rect, const RectTransform& target, Vector2 anchorMin, Vector2 anchorMax) {
    return WithSize(GetRectBoundWithAnchor(rect, anchorMin, anchorMax), target);
}

Rect ExtensionMethod::GetScreenRectBound(const RectTransform& rect, const engine::Camera* camera) {
    return Around(rect, [camera](const Vector3& corner) { return (camera ? camera->WorldToScreen(corner) : corner).XY(); });
}

void ExtensionMethod::AnchorFill(RectTransform& rect, Vector2 anchorMin, Vector2 anchorMax) {
    rect.SetAnchors(anchorMin, anchorMax);
    rect.SetAnchoredPosition({});
    rect.SetSizeDelta({});
}

void ExtensionMethod::SameAs(RectTransform& rect, const RectTransform& target) {
    rect.SetPivot(target.Pivot());
    rect.SetAnchors(target.AnchorMin(), target.AnchorMax());
    rect.SetAnchoredPosition(target.AnchoredPosition());
    rect.SetSizeDelta(target.SizeDelta());
}

void ExtensionMethod::SetUIParent(Object& object, Object* parent) {
    object.SetParent(parent, engine::Place::KeepLocal);
    ResetTransform(object.GetTransform());
}

void ExtensionMethod::ResetTransform(engine::Transform& transform) {
    transform.SetLocalPosition({});
    transform.SetLocalScale({1, 1, 1});
    transform.SetLocalRotation({});
}

std::string ExtensionMethod::GetShortName(std::string_view source, int length) {
    std::u16string units = engine::ToUtf16(source);
    if (static_cast<int>(units.size()) <= length) return std::string(source);
    return engine::ToUtf8(std::u16string_view(units).substr(0, static_cast<size_t>(std::max(length - 1, 0)))) + "...";
}

// --- Clips ---------------------------------------------------------------------------------------------------------------

namespace {

/// "Open2" is the clip with the index 2.
ClipPlayer::State* FindByIndex(ClipPlayer& player, int index) {
    for (ClipPlayer::State& state : player.clips)
        if (!state.name.empty() && state.name.back() == '0' + index) return &state;
    return nullptr;
}

}  // namespace

void ExtensionMethod::PlayAnimation(ClipPlayer& player, std::string_view clip, float fadeLength) {
    PlayAnimationWithSpeed(player, clip, 1, fadeLength);
}

void ExtensionMethod::PlayAnimationQueued(ClipPlayer& player, std::string_view clip, float fadeLength) {
    ClipPlayer::State* state = player.Find(clip);
    if (!state) return;
    state->speed = 1;
    state->time = 0;
    player.CrossFadeQueued(clip, fadeLength);
}

void ExtensionMethod::PlayAnimationWithSpeed(ClipPlayer& player, std::string_view clip, float speed, float fadeLength) {
    ClipPlayer::State* state = player.Find(clip);
    if (!state) return;
    state->speed = speed;
    state->time = speed < 0 ? state->Length() : 0;
    player.CrossFade(clip, fadeLength);
}

void ExtensionMethod::PlayAnimationWithDuration(ClipPlayer& player, std::string_view clip, float duration, float fadeLength) {
    if (ClipPlayer::State* state = player.Find(clip))
        PlayAnimationWithSpeed(player, clip, duration == 0 ? 1 : state->Length() / duration, fadeLength);
}

void ExtensionMethod::PlayAnimation(ClipPlayer& player, int clipIndex, float fadeLength) {
    if (ClipPlayer::State* state = FindByIndex(player, clipIndex)) PlayAnimation(player, state->name, fadeLength);
}

void ExtensionMethod::PlayAnimationInstant(ClipPlayer& player, std::string_view clip, float time) {
    player.Stop();
    SampleTargetAnimation(player, clip, time);
}

void ExtensionMethod::PlayAnimationInstant(ClipPlayer& player, int clipIndex, float time) {
    if (ClipPlayer::State* state = FindByIndex(player, clipIndex)) PlayAnimationInstant(player, state->name, time);
}

void ExtensionMethod::SampleTargetAnimation(ClipPlayer& player, std::string_view clip, float time) {
    ClipPlayer::State* state = player.Find(clip);
    if (state && state->clip) player.Pose(clip, engine::Clamp(time, 0.0f, state->Length()));
}

void ExtensionMethod::SampleCurrentAnimation(ClipPlayer& player, float time) {
    if (!player.IsPlaying()) return;
    for (const ClipPlayer::State& state : player.clips) {
        if (!state.isOn || !state.clip) continue;
        time = engine::Clamp(time, -1.0f, state.Length());
        player.Pose(state.name, time < 0 ? state.time : time);
    }
}

}  // namespace Lumora
