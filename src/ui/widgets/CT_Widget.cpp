// Visibility, opacity and the bounds of the adaptive size as properties that can have another value on each page (state) of an `FController`; see
// AttrCtrl.h.
#include "ui/widgets/AttrKinds.h"

namespace Lumora {

namespace {

/// Shows a widget immediately, but hides it only after the delay of `tweenData`, so that the animations of other properties can end before.
class CT_Visibility final : public CT_Base {
public:
    void Invoke(UWidget& widget, const AttrCtrl& data, PageReader& value, bool isInstant) override {
        AnimMgr::Kill(widget.GetObject(), ID);
        auto target = value.Get<EVisibility>();
        if (target == widget.Visibility()) return;
        if (isInstant || !Any(target & INVISIBLE) || Any(widget.Visibility() & INVISIBLE)) return widget.SetVisibility(target);
        FTweenData wait = data.tweenData;
        wait.duration = 0;
        auto hide = [owner = Ref<UWidget>(&widget), target] {
            if (owner) owner->SetVisibility(target);
        };
        AnimMgr::Scalar(widget.GetObject(), ID, 0, 1, wait, [](float) {}, hide);
    }
    void SetData(UWidget& widget, PageWriter& value) override { value.Set(widget.Visibility()); }

private:
    static constexpr const char* ID = "Visibility";
};

class CT_Opacity final : public GlidingKind<float> {
public:
    CT_Opacity() : GlidingKind(AnimMgr::OPACITY_ID) {}
    float Present(UWidget& widget) const override { return widget.RenderOpacity(); }
    void Settle(UWidget& widget, const float& target) const override { widget.SetOriginLooks(widget.OriginLocalScale(), target); }
    void Glide(UWidget& widget, const float& target, const FTweenData& data, bool isInstant) const override {
        AnimMgr::DoAlpha(widget, id, target, data, nullptr, isInstant);
    }
};

using CT_AdaptiveSize = SettingKind<UWidget, float, float, float, float, float, float>;

REGISTER_ATTR_KIND(CT_Visibility)
REGISTER_ATTR_KIND(CT_Opacity)
REGISTER_ATTR_KIND(CT_AdaptiveSize, PropertyOf(&UWidget::MinWidth, &UWidget::SetMinWidth), PropertyOf(&UWidget::MinHeight, &UWidget::SetMinHeight),
                   PropertyOf(&UWidget::MaxWidth, &UWidget::SetMaxWidth), PropertyOf(&UWidget::MaxHeight, &UWidget::SetMaxHeight),
                   PropertyOf(&UWidget::WidthExtension, &UWidget::SetWidthExtension),
                   PropertyOf(&UWidget::HeightExtension, &UWidget::SetHeightExtension))

}  // namespace

}  // namespace Lumora
