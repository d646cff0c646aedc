// The methods that every template can bind to events of its widgets and to changes of the state of an `FController`; see FStaticMethod.h.
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/ParticleSystem.h"
#include "ui/containers/IOffsetable.h"
#include "ui/controls/UComponent.h"
#include "ui/core/AnimMgr.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/UIConfig.h"
#include "ui/core/VibrationMgr.h"
#include "ui/widgets/FStaticMethod.h"

namespace Lumora {

namespace {

constexpr const char *ANIM_ALPHA_ID = "ANIM_ALPHA_ID", *ANIM_POS_ID = "ANIM_POS_ID", *ANIM_SCA_ID = "ANIM_SCA_ID";
constexpr float END_OF_CLIP = 10000;

class E_CustomEvent {
public:
    // --- Appearing and disappearing with a configured animation, see FQuickTween.h ---
    struct FQuickTweenData {
        std::string id;
        float delay = 0;
        FIELDS(id, delay)
    };
    static void DoQuickTweenIn(UWidget& widget, const FQuickTweenData& data, bool isInstant) { QuickTween(widget, data, isInstant, true); }
    static void DoQuickTweenOut(UWidget& widget, const FQuickTweenData& data, bool isInstant) { QuickTween(widget, data, isInstant, false); }

    // --- Activation, particles and vibration ---
    struct FActiveData {
        bool bActive = false;
        Ref<engine::Object> target;
        FIELDS(bActive, target)
    };
    static void DoActive(UWidget&, const FActiveData& data, bool) {
        if (!data.target) return;
        if (auto* widget = data.target->Get<UWidget>()) widget->SetActive(data.bActive);
        else data.target->SetActive(data.bActive);
    }

    static void PlayParticle(UWidget&, const Ref<engine::ParticleSystem>& particles, bool) {
        if (!particles) return;
        particles->Stop(true);
        particles->Play();
    }

    static void Vibrate(UWidget&, const std::string& id, bool) {
        if (id.empty()) VibrationMgr::Instance().Vibrate();
        else VibrationMgr::Instance().Haptic(id);
    }

    // --- Animation clips ---
    // After the widget's first frame, `DoAnimation`, `DoAnimationByIndex` and `DoSpeedAnimation` jump to the end of the clip if `isInstant` is true
    // or the widget is disabled.
    struct FAnimationData {
        Ref<engine::ClipPlayer> animation;
        std::string trigger;  ///< the clip's name
        float fadeLength = 0.1f;
        FIELDS(animation, trigger, fadeLength)
    };
    static void DoAnimation(UWidget& widget, const FAnimationData& data, bool isInstant) {
        if (!data.animation) return;
        if (IsAtOnce(widget, isInstant)) ExtensionMethod::PlayAnimationInstant(*data.animation, data.trigger, END_OF_CLIP);
        else ExtensionMethod::PlayAnimation(*data.animation, data.trigger, FadeOf(widget, data.fadeLength));
    }

    struct FAnimationIndexData {
        Ref<engine::ClipPlayer> animation;
        int index = 0;  ///< the last digit of the clip's name
        float fadeLength = 0.1f;
        FIELDS(animation, index, fadeLength)
    };
    static void DoAnimationByIndex(UWidget& widget, const FAnimationIndexData& data, bool isInstant) {
        if (!data.animation) return;
        if (IsAtOnce(widget, isInstant)) ExtensionMethod::PlayAnimationInstant(*data.animation, data.index, END_OF_CLIP);
        else ExtensionMethod::PlayAnimation(*data.animation, data.index, FadeOf(widget, data.fadeLength));
    }

    struct FAnimationQueueData {
        Ref<engine::ClipPlayer> animation;
        std::string trigger, loop;  ///< the clip that plays first, and the one that follows it
        float fadeLength = 0.1f;
        FIELDS(animation, trigger, loop, fadeLength)
    };
    static void DoAnimationQueue(UWidget&, const FAnimationQueueData& data, bool isInstant) {
        if (!data.animation || !data.animation->IsActiveAndEnabled()) return;
        if (!isInstant) ExtensionMethod::PlayAnimation(*data.animation, data.trigger, data.fadeLength);
        if (!data.loop.empty()) ExtensionMethod::PlayAnimationQueued(*data.animation, data.loop, data.fadeLength);
    }

    static void StopAnimation(UWidget&, const Ref<engine::ClipPlayer>& animation, bool) {
        if (!animation || !animation->IsActiveAndEnabled()) return;
        animation->Stop();
        animation->Rewind();
    }

    struct FSpeedAnimationData {
        Ref<engine::ClipPlayer> animation;
        std::string trigger;
        float speed = 1;
        float fadeLength = 0.1f;
        FIELDS(animation, trigger, speed, fadeLength)
    };
    static void DoSpeedAnimation(UWidget& widget, const FSpeedAnimationData& data, bool isInstant) {
        if (!data.animation) return;
        if (IsAtOnce(widget, isInstant)) ExtensionMethod::PlayAnimationInstant(*data.animation, data.trigger, data.speed >= 0 ? END_OF_CLIP : 0);
        else ExtensionMethod::PlayAnimationWithSpeed(*data.animation, data.trigger, data.speed, FadeOf(widget, data.fadeLength));
    }

    struct FSampleCurrentAnimationData {
        Ref<engine::ClipPlayer> animation;
        float time = 0;
        FIELDS(animation, time)
    };
    static void SampleCurrentAnimation(UWidget& widget, const FSampleCurrentAnimationData& data, bool) {
        if (data.animation && widget.HasStarted()) ExtensionMethod::SampleCurrentAnimation(*data.animation, data.time);
    }

    struct FSampleTargetAnimationData {
        Ref<engine::ClipPlayer> animation;
        std::string clipName;
        float time = 0;
        FIELDS(animation, clipName, time)
    };
    static void SampleTargetAnimation(UWidget& widget, const FSampleTargetAnimationData& data, bool) {
        if (data.animation && widget.HasStarted()) ExtensionMethod::SampleTargetAnimation(*data.animation, data.clipName, data.time);
    }

    struct FAnimatorData {
        Ref<engine::Animator> animator;
        std::string trigger = "init";
        FIELDS(animator, trigger)
    };
    static void DoAnimatior(UWidget&, const FAnimatorData& data, bool) {
        if (!data.animator) return;
        data.animator->ResetTrigger(data.trigger);
        data.animator->SetTrigger(data.trigger);
    }

    // --- Shakes. Ignored while the widget still shakes in the same way ---
    struct FShakeData {
        float duration = 0.5f;
        float strength = 1;
        int vibrato = 30;
        float randomness = 90;
        FIELDS(duration, strength, vibrato, randomness)
    };
    static void ShakeRotation(UWidget& widget, const FShakeData& data, bool isInstant) {
        Shake(widget, data, isInstant, "ShakeRotation", &AnimMgr::ShakeRotation);
    }
    static void ShakePosition(UWidget& widget, const FShakeData& data, bool isInstant) {
        Shake(widget, data, isInstant, "ShakePosition", &AnimMgr::ShakePosition);
    }
    static void ShakeScale(UWidget& widget, const FShakeData& data, bool isInstant) {
        Shake(widget, data, isInstant, "ShakeScale", &AnimMgr::ShakeScale);
    }

    // --- Pages ---
    struct FPageIndex {
        Ref<UComponent> component;
        std::string controllerName;
        int pageIndex = 0;
        FIELDS(component, controllerName, pageIndex)
    };
    static void ChangePageByIndex(UWidget&, const FPageIndex& data, bool isInstant) {
        if (data.component) data.component->TryChangePage(data.controllerName, data.pageIndex, isInstant);
    }

    struct FPageNext {
        Ref<UComponent> component;
        std::string controllerName;
        FIELDS(component, controllerName)
    };
    static void ChangePageNext(UWidget&, const FPageNext& data, bool isInstant) {
        FController* controller = data.component ? data.component->GetController(data.controllerName) : nullptr;
        if (!controller || controller->PageCount() == 0) return;
        controller->TryChangePage((controller->CurrentPage().pageIndex + 1) % controller->PageCount(), isInstant, true);
    }

    // --- Animations of the items of a container, see IOffsetable.h ---
    struct FOffsetAnim {
        Ref<UWidget> widget;
        float delay = 0, target = 0;
        bool instant = false;
        FIELDS(widget, delay, target, instant)
    };
    static void PlayBaseOffsetAnim(UWidget&, const FOffsetAnim& data, bool isInstant) {
        if (auto* container = dynamic_cast<IOffsetable*>(data.widget.Get()))
            container->PlayBaseOffsetAnim(data.target, data.delay, isInstant || data.instant);
    }
    static void PlayStartOffsetAnim(UWidget&, const FOffsetAnim& data, bool isInstant) {
        auto* container = dynamic_cast<IOffsetable*>(data.widget.Get());
        if (container && !isInstant) container->PlayStartOffsetAnim(data.delay);
    }
    static void PlayEndOffsetAnim(UWidget&, const FOffsetAnim& data, bool isInstant) {
        auto* container = dynamic_cast<IOffsetable*>(data.widget.Get());
        if (container && !isInstant) container->PlayEndOffsetAnim(data.delay);
    }

private:
    /// Animates opacity, position and scale, each if it has a duration: from the configured start to the widget's original state, or, if
    /// `comes` is false, the way back. An earlier animation that is still running is stopped.
    static void QuickTween(UWidget& widget, const FQuickTweenData& data, bool isInstant, bool comes) {
        const FQuickTween* tween = UIConfig::Instance().TryGetQuickTween(data.id);
        if (!tween) return;
        // `show` is called with 1 for the configured start, with 0 for the original state, and with shares between them. It reads the widget's
        // original values anew each time, because a layout or a page may change them meanwhile.
        auto animate = [&](const char* id, float seconds, engine::Ease ease, auto show, AnimMgr::Callback end = nullptr) {
            if (seconds <= 0) return;
            auto step = [owner = Ref<UWidget>(&widget), show](float share) {
                if (owner) show(*owner, share);
            };
            const float start = comes ? 1 : 0;
            AnimMgr::Kill(widget.GetObject(), id);
            step(start);
            AnimMgr::Scalar(widget.GetObject(), id, start, 1 - start, {seconds, data.delay, ease}, step, std::move(end), isInstant);
        };
        animate(ANIM_ALPHA_ID, tween->alphaDuration, tween->alphaEase,
                [](UWidget& shown, float share) { shown.SetRenderOpacity(shown.OriginRenderOpacity() * (1 - share)); });
        auto slide = [aside = tween->localPos](UWidget& shown, float share) {
            shown.slideOffset = aside * engine::Clamp01(share);
            shown.SetLocalPos(shown.OriginAnchoredLocalPos() + shown.slideOffset);
        };
        animate(ANIM_POS_ID, tween->localPosDuration, tween->localPosEase, slide, [owner = Ref<UWidget>(&widget)] {
            if (owner) owner->slideOffset = {};
        });
        animate(ANIM_SCA_ID, tween->localScaleDuration, tween->localScaleEase, [other = tween->localScale](UWidget& shown, float share) {
            const Vector3 own = shown.OriginLocalScale();
            shown.GetTransform().SetLocalScale(Lerp(own, {own.x * other.x, own.y * other.y, own.z * other.z}, share));
        });
    }

    static bool IsAtOnce(const UWidget& widget, bool isInstant) { return widget.HasStarted() && (isInstant || !widget.IsActiveAndEnabled()); }
    static float FadeOf(const UWidget& widget, float seconds) { return widget.IsActiveAndEnabled() ? seconds : 0; }

    template <class F>
    static void Shake(UWidget& widget, const FShakeData& data, bool isInstant, const char* id, F&& shake) {
        if (isInstant || AnimMgr::IsTweening(widget.GetObject(), id)) return;
        const Vector3 strength = Vector3(1, 1, 1) * data.strength;
        shake(widget.GetObject(), id, {strength, data.vibrato, data.randomness}, {data.duration, 0, engine::Ease::OutQuad}, nullptr);
    }
};

BINDABLE_METHOD(E_CustomEvent, DoQuickTweenIn)
BINDABLE_METHOD(E_CustomEvent, DoQuickTweenOut)
BINDABLE_METHOD(E_CustomEvent, DoActive)
BINDABLE_METHOD(E_CustomEvent, PlayParticle)
BINDABLE_METHOD(E_CustomEvent, Vibrate)
BINDABLE_METHOD(E_CustomEvent, DoAnimation)
BINDABLE_METHOD(E_CustomEvent, DoAnimationByIndex)
BINDABLE_METHOD(E_CustomEvent, DoAnimationQueue)
BINDABLE_METHOD(E_CustomEvent, StopAnimation)
BINDABLE_METHOD(E_CustomEvent, DoSpeedAnimation)
BINDABLE_METHOD(E_CustomEvent, SampleCurrentAnimation)
BINDABLE_METHOD(E_CustomEvent, SampleTargetAnimation)
BINDABLE_METHOD(E_CustomEvent, DoAnimatior)
BINDABLE_METHOD(E_CustomEvent, ShakeRotation)
BINDABLE_METHOD(E_CustomEvent, ShakePosition)
BINDABLE_METHOD(E_CustomEvent, ShakeScale)
BINDABLE_METHOD(E_CustomEvent, ChangePageByIndex)
BINDABLE_METHOD(E_CustomEvent, ChangePageNext)
BINDABLE_METHOD(E_CustomEvent, PlayBaseOffsetAnim)
BINDABLE_METHOD(E_CustomEvent, PlayStartOffsetAnim)
BINDABLE_METHOD(E_CustomEvent, PlayEndOffsetAnim)

}  // namespace

}  // namespace Lumora
