#include "ui/core/AnimMgr.h"

#include "engine/canvas/RectTransform.h"
#include "engine/scene/Object.h"
#include "ui/drawables/UGraphic.h"
#include "ui/widgets/UWidget.h"

using engine::Clamp01, engine::Color, engine::Ease, engine::Object, engine::Quaternion, engine::RectTransform, engine::Tween, engine::Tweens,
    engine::Vector3;

namespace Lumora {

namespace {

std::string TweenId(const Object& target, std::string_view id) { return std::to_string(target.InstanceId()).append(id); }

void Prepare(Tween& tween, Object& target, std::string_view id, const FTweenData& data, AnimMgr::Callback onComplete) {
    tween.SetClock(engine::TweenClock::Interface).SetOwner(&target).SetId(TweenId(target, id)).CompleteWhenDisabled();
    tween.SetEase(data.ease).SetDelay(data.delay).OnComplete(std::move(onComplete));
}

/// Starts the tween that `begin` makes. `arrive` sets the exact end value: when the tween completes, or immediately if there is nothing to animate.
template <class Begin, class Arrive>
void Animate(Object& target, std::string_view id, const FTweenData& data, AnimMgr::Callback onComplete, bool instant, const Begin& begin,
             const Arrive& arrive) {
    if (!Tweens::IsRunning()) return;
    auto end = [arrive, onComplete = std::move(onComplete)] {
        arrive();
        if (onComplete) onComplete();
    };
    if (instant || (data.duration <= 0 && data.delay <= 0) || !target.IsActive()) return end();
    Tween tween = begin();
    Prepare(tween, target, id, data, end);
}

/// Animates a vector. If the ease overshoots, the vector is clamped to the range between `from` and `to`.
template <class Set>
void Glide(Object& target, std::string_view id, const Vector3& from, const Vector3& to, const FTweenData& data, AnimMgr::Callback onComplete,
           bool instant, const Set& set) {
    Animate(
        target, id, data, std::move(onComplete), instant,
        [&] { return engine::TweenValue(0, 1, data.duration, [=](float t) { set(Lerp(from, to, Clamp01(t))); }); }, [=] { set(to); });
}

void Shake(Object& target, std::string_view id, const AnimMgr::Shake& shake, const FTweenData& data, AnimMgr::Callback onComplete,
           Tween (*begin)(engine::Transform&, const engine::Shake&)) {
    if (!Tweens::IsRunning() || data.duration <= 0 || !target.IsActive()) return;
    Tween tween = begin(target.GetTransform(), {data.duration, shake.strength, shake.vibrato, shake.randomness});
    Prepare(tween, target, id, data, std::move(onComplete));
}

}  // namespace

void AnimMgr::Move(Object& target, std::string_view id, const Vector3& localPosition, const FTweenData& data, Callback onComplete, bool instant) {
    Glide(target, id, target.GetTransform().LocalPosition(), localPosition, data, std::move(onComplete), instant, [&target](const Vector3& place) {
        if (auto* widget = target.Get<UWidget>()) widget->SetLocalPos(place);
        else target.GetTransform().SetLocalPosition(place);
    });
}

void AnimMgr::AnchorPositionMove(Object& target, std::string_view id, const Vector3& anchoredPosition, const FTweenData& data, Callback onComplete,
                                 bool instant) {
    auto* rect = dynamic_cast<RectTransform*>(&target.GetTransform());
    if (!rect) return;
    Glide(target, id, rect->AnchoredPosition(), anchoredPosition, data, std::move(onComplete), instant, [&target, rect](const Vector3& place) {
        rect->SetAnchoredPosition(place);
        if (auto* widget = target.Get<UWidget>()) widget->InvokePosChanged();
    });
}

void AnimMgr::Rotate(Object& target, std::string_view id, const Vector3& degrees, const FTweenData& data, Callback onComplete, bool instant) {
    engine::Transform& transform = target.GetTransform();
    Animate(
        target, id, data, std::move(onComplete), instant, [&] { return engine::LocalRotateTo(transform, degrees, data.duration); },
        [&transform, degrees] { transform.SetLocalRotation(Quaternion::FromEuler(degrees)); });
}

void AnimMgr::Scale(Object& target, std::string_view id, const Vector3& scale, const FTweenData& data, Callback onComplete, bool instant) {
    engine::Transform& transform = target.GetTransform();
    Animate(
        target, id, data, std::move(onComplete), instant, [&] { return engine::ScaleTo(transform, scale, data.duration); },
        [&transform, scale] { transform.SetLocalScale(scale); });
}

void AnimMgr::Scalar(Object& target, std::string_view id, float start, float end, const FTweenData& data, std::function<void(float)> onUpdate,
                     Callback onComplete, bool instant) {
    Animate(
        target, id, data, std::move(onComplete), instant, [&] { return engine::TweenValue(start, end, data.duration, onUpdate); },
        [onUpdate, end] { onUpdate(end); });
}

void AnimMgr::DoAlpha(UWidget& target, std::string_view id, float opacity, const FTweenData& data, Callback onComplete, bool instant) {
    auto set = [widget = engine::Ref<UWidget>(&target)](float value) {
        if (widget) widget->SetRenderOpacity(value);
    };
    Scalar(target.GetObject(), id, target.RenderOpacity(), opacity, data, set, std::move(onComplete), instant);
}

void AnimMgr::DoColor(UWidget& target, std::string_view id, const Color& color, const FTweenData& data, Callback onComplete, bool instant) {
    engine::Ref<UGraphic> graphic = dynamic_cast<UGraphic*>(&target);
    if (!graphic) return;
    auto set = [graphic](const Color& value) {
        if (graphic) graphic->SetColor(value);
    };
    Color from = graphic->GetColor();
    Animate(
        target.GetObject(), id, data, std::move(onComplete), instant,
        [&] { return engine::TweenValue(0, 1, data.duration, [=](float t) { set(Lerp(from, color, Clamp01(t))); }); }, [=] { set(color); });
}

void AnimMgr::ShakePosition(Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete) {
    Lumora::Shake(target, id, shake, data, std::move(onComplete), &engine::ShakePosition);
}
void AnimMgr::ShakeRotation(Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete) {
    Lumora::Shake(target, id, shake, data, std::move(onComplete), &engine::ShakeRotation);
}
void AnimMgr::ShakeScale(Object& target, std::string_view id, const Shake& shake, const FTweenData& data, Callback onComplete) {
    Lumora::Shake(target, id, shake, data, std::move(onComplete), &engine::ShakeScale);
}

void AnimMgr::Kill(const Object& target, std::string_view id, bool complete) { Tweens::Kill(TweenId(target, id), complete); }
bool AnimMgr::IsTweening(const Object& target, std::string_view id) { return Tweens::IsPlaying(TweenId(target, id)); }

Ease AnimMgr::Reverse(Ease ease) {
    // In the enum, each family of eases stands in the order In, Out, InOut.
    auto turned = [ease](Ease first) {
        int value = static_cast<int>(ease), form = (value - static_cast<int>(first)) % 3;
        return static_cast<Ease>(form == 0 ? value + 1 : form == 1 ? value - 1 : value);
    };
    if (ease >= Ease::InSine && ease <= Ease::InOutBounce) return turned(Ease::InSine);
    if (ease >= Ease::InFlash && ease <= Ease::InOutFlash) return turned(Ease::InFlash);
    return ease >= Ease::Unset && ease <= Ease::Flash ? ease : Ease::Linear;
}

}  // namespace Lumora
