#include "ui/containers/UOffsetTool.h"

#include <algorithm>
#include <initializer_list>

#include "engine/animation/ClipPlayer.h"
#include "ui/core/AnimMgr.h"

namespace Lumora {

using engine::Vector3;

namespace {

constexpr std::string_view OFFSET_ANIM = "OFFSET_ANIM", OFFSET_BASE_ANIM = "OFFSET_BASE_ANIM";

float Stack(const FStacked& stacked, float target, float at, float viewFactor, float min, float max) {
    if (stacked.enabledStartStacked && at <= stacked.startStackedPadding * viewFactor) return min + stacked.startStackedPadding;
    if (stacked.enabledEndStacked && at >= 1 - stacked.endStackedPadding * viewFactor) return max - stacked.endStackedPadding;
    return target;
}

}  // namespace

void UOffsetTool::Init(UWidget* owner, engine::Callback<> onRefresh) {
    widget_ = owner;
    onRefresh_ = std::move(onRefresh);
}

void UOffsetTool::Enable() {
    if (playAutomatically) PlayStartAnim(delay);
}

void UOffsetTool::End() {
    if (widget_)
        for (std::string_view id : {OFFSET_ANIM, OFFSET_BASE_ANIM}) AnimMgr::Kill(widget_->GetObject(), id);
    Init(nullptr, {});
}

void UOffsetTool::CopyData(const UOffsetTool& source, bool isPreset) {
    const auto takes = [&](bool& own, bool other) {
        if (isPreset && !other) return false;
        own = other;
        return true;
    };
    const auto copy = [&](std::initializer_list<engine::Curve FOffsetCurves::*> group) {
        for (auto curve : group) curves.*curve = source.curves.*curve;
    };
    using Curves = FOffsetCurves;
    enabledOffset = source.enabledOffset;
    if (takes(enabledScale, source.enabledScale)) copy({&Curves::scaleX, &Curves::scaleY});
    if (takes(enabledPos, source.enabledPos)) copy({&Curves::posX, &Curves::posY, &Curves::posZ});
    if (takes(enabledRot, source.enabledRot)) copy({&Curves::rotX, &Curves::rotY, &Curves::rotZ});
    if (takes(enabledAlpha, source.enabledAlpha)) copy({&Curves::alpha});
    if (takes(start.enabled, source.start.enabled)) {
        start = source.start;
        start.isActive = false;
        playAutomatically = source.playAutomatically;
        delay = source.delay;
    }
    if (takes(end.enabled, source.end.enabled)) {
        end = source.end;
        end.isActive = false;
    }
    if (takes(base.enabled, source.base.enabled)) {
        base.progress = source.base.progress;
        base.change = source.base.change;
        base.curves = source.base.curves;
    }
}

// --- Animations ---

void UOffsetTool::Play(Animation& animation, Animation& other, float wait) {
    if (!CanPlay() || !animation.enabled) return;
    AnimMgr::Kill(widget_->GetObject(), OFFSET_ANIM, true);
    // A listener to the end of that animation may have closed the container.
    if (!CanPlay()) return;
    other.isActive = false;
    animation.isActive = true;
    animation.progress = 0;
    onRefresh_();
    if (!CanPlay()) return;
    AnimMgr::Scalar(
        widget_->GetObject(), OFFSET_ANIM, 0, 1, {.duration = animation.duration, .delay = wait, .ease = engine::Ease::Linear},
        [this, &animation](float progress) {
            animation.progress = progress;
            onRefresh_();
        },
        [this, &animation] {
            animation.isActive = false;
            // After a start animation, the items take the looks of their positions. After an end animation, they change only at the next refresh.
            if (&animation == &start) onRefresh_();
        });
}

void UOffsetTool::PlayBaseAnim(float target, float wait, bool isInstant) {
    if (!CanPlay() || !base.enabled) return;
    AnimMgr::Kill(widget_->GetObject(), OFFSET_BASE_ANIM, true);
    if (!CanPlay()) return;
    FTweenData change = base.change;
    change.delay = wait;
    AnimMgr::Scalar(
        widget_->GetObject(), OFFSET_BASE_ANIM, base.progress, engine::Clamp01(target), change,
        [this](float progress) {
            base.progress = progress;
            onRefresh_();
        },
        nullptr, isInstant);
}

// --- Looks ---

float UOffsetTool::Animation::ItemTime(int index, int count) const {
    if (progress >= 1) return duration;  // also for the items that began last
    const float order = static_cast<float>(index) / static_cast<float>(std::max(count - 1, 1));
    return progress * duration - (easyMode ? interval * static_cast<float>(index) : showTime.Evaluate(order));
}

void UOffsetTool::SampleItemAnimation(UWidget& item, std::string_view clipName, float seconds) {
    engine::ClipPlayer* player = clipName.empty() ? nullptr : item.Anim();
    if (player) player->Pose(clipName, seconds);
}

void UOffsetTool::Add(const Animation& animation, UWidget& item, int index, int count, FOffsetLook& look) {
    if (!animation.enabled || !animation.isActive) return;
    const float seconds = animation.ItemTime(index, count);
    look.opacity += animation.added.alpha.Evaluate(seconds);
    look.scale += Vector3{animation.added.scaleX.Evaluate(seconds), animation.added.scaleY.Evaluate(seconds), 0};
    look.rotation += animation.added.Rotation(seconds);
    look.position += animation.added.Position(seconds);
    SampleItemAnimation(item, animation.animSampleName, animation.animSample.Evaluate(seconds));
}

Vector3 UOffsetTool::SetOffsetItem(UWidget& item, int index, int count, float at) const {
    FOffsetLook look;
    if (enabledAlpha) look.opacity = curves.alpha.Evaluate(at);
    if (enabledScale) look.scale = curves.Scale(at);
    if (enabledRot) look.rotation = curves.Rotation(at);
    if (enabledPos) look.position = curves.Position(at);
    if (base.enabled) {
        look.opacity = engine::Lerp(look.opacity, base.curves.alpha.Evaluate(at), base.progress);
        look.scale += (base.curves.Scale(at) - look.scale) * base.progress;
        look.rotation += (base.curves.Rotation(at) - look.rotation) * base.progress;
        look.position += (base.curves.Position(at) - look.position) * base.progress;
    }
    if (enabledAnimSample) {
        const float seconds = animSample.Evaluate(at);
        SampleItemAnimation(item, animSampleName,
                            base.enabled ? engine::Lerp(seconds, base.animSample.Evaluate(at), engine::Clamp01(base.progress)) : seconds);
    }
    Add(start, item, index, count, look);
    Add(end, item, index, count, look);

    look.opacity = engine::Clamp01(look.opacity);
    item.SetRenderOpacity(look.opacity);
    item.GetTransform().SetLocalScale(look.scale);
    item.SetOriginLooks(look.scale, look.opacity);  // the looks to which an item returns after a press
    item.GetTransform().SetLocalRotation(engine::Quaternion::FromEuler(look.rotation));
    return look.position;
}

float UOffsetTool::PostProcessOffset(float target, float at, float viewFactor, float min, float max) const {
    const float stackedPlace = Stack(stacked, target, at, viewFactor, min, max);
    if (!base.enabled) return stackedPlace;
    return engine::Lerp(stackedPlace, Stack(base.stacked, target, at, viewFactor, min, max), base.progress);
}

UOffsetTool::Pass::Pass(const UOffsetTool& tool, const engine::RectTransform& content, const engine::RectTransform& view,
                        const UBaseLayoutTool& layout)
    : tool_(tool), layout_(layout), axis_(layout.MainAxis()), viewSize_(axis_ == 0 ? view.GetRect().width : view.GetRect().height) {
    if (!IsUseful()) return;
    if (!CanvasUpdateMgr::IsRebuildingLayout()) CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(tool_.widget_.Get());
    contentSize_ = axis_ == 0 ? content.GetRect().width : content.GetRect().height;
    if (&content != &view) scrolled_ = axis_ == 0 ? -content.AnchoredPosition().x : content.AnchoredPosition().y;
    quiet_.emplace(tool_.widget_.Get());
}

void UOffsetTool::Pass::Place(UWidget& item, int index, int count, int layoutIndex) const {
    if (layoutIndex < 0 || layoutIndex >= layout_.ChildrenCount()) return;
    FItemRect rect = layout_.GetCachedTrans(layoutIndex);
    const size_t main = static_cast<size_t>(axis_);
    const float half = rect.size[main] / 2;
    // `turn` converts a distance from the edge that the layout measures from into one from the content's left or upper edge, and back.
    const auto turn = [&](float place) { return layout_.FlipMainAxis() ? contentSize_ - place : place; };
    const auto along = [&](float place) { return engine::Clamp01((place - scrolled_) / viewSize_); };

    const Vector3 offset = tool_.SetOffsetItem(item, index, count, along(turn(rect.inset[main] + half)));
    rect.inset[0] += offset.x;
    rect.inset[1] += offset.y;
    const float middle = turn(rect.inset[main] + half);
    rect.inset[main] = turn(tool_.PostProcessOffset(middle, along(middle), 1 / viewSize_, scrolled_, scrolled_ + viewSize_)) - half;
    layout_.SetItem(rect, item, offset.z);
}

}  // namespace Lumora
