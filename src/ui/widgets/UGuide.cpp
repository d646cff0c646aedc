#include "ui/widgets/UGuide.h"

#include "engine/base/Statics.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Time.h"
#include "ui/controls/UButton.h"
#include "ui/core/AnimMgr.h"
#include "ui/core/Defines.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/core/UpdateMgr.h"
#include "ui/core/Utils.h"
#include "ui/drawables/URawImage.h"
#include "ui/drawables/USoftMask.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/EventListeners.h"
#include "ui/widgets/GuideMgr.h"

namespace Lumora {

REGISTER_COMPONENT(UGuide)

namespace {

constexpr const char* GUIDE_ANIM = "GUIDE_ANIM";
constexpr size_t CLICK_VFX_MAX = 10;
constexpr float BARELY = 0.01f;  ///< an opacity that is invisible, but still lets touches hit the widget, unlike 0

std::vector<UGuide*> guides;  ///< all guides that are enabled
Ref<UGuide> active;

/// The blurred picture of the screen. All guides share it, since only one is open at a time.
struct {
    engine::Ref<engine::RenderTexture> picture;
    std::unique_ptr<engine::Material> material;

    void Release() {
        if (picture) engine::Graphics::GiveBack(*picture);
        picture = nullptr;
        material.reset();
    }
} blur;
AT_START = engine::RegisterReset([] { blur.material.reset(); });

template <class T>
engine::RectTransform& RectOf(T& widget) {
    return *widget.GetRectTransform();
}

/// Gives a widget on the guides' canvas the position and size of another widget.
void PlaceOver(UWidget& placed, const UWidget& target) {
    engine::RectTransform& rect = RectOf(placed);
    rect.SetPivot(target.GetRectTransform()->Pivot());
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetSizeDelta(target.RectSize());
    rect.SetPosition(target.Position());
}

void CoverScreen(engine::RectTransform& rect) {
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetSizeDelta(ScreenMgr::CanvasSize());
    rect.SetPosition(ScreenMgr::CanvasCenter());
}

void Remove(Ref<UWidget>& widget) {
    if (widget) widget->DestroySafely();
    widget = nullptr;
}

/// Lets the darkness of a closed guide fade out, slowly at first. If the pressed button opens a popup, which darkens the screen too, the screen would
/// otherwise flash up between the two. `share`: how much of the screen the guide has darkened; less than 1 if it closes while it still opens.
void FadeDarkness(float share) {
    UWidget& darkness = GuideMgr::UnMaskedBackground();
    darkness.SetRenderOpacity(share);
    const FTweenData fading{UIConfig::Instance().guideFadeDuration, 0, engine::Ease::InQuad};
    AnimMgr::DoAlpha(darkness, GUIDE_ANIM, 0, fading, [] { blur.Release(); });
}

}  // namespace

UGuide::UGuide() {
    setting_.backgroundColor = {0.5f, 0.5f, 0.5f, 0.5f};
    setting_.enabledWeakBackground = true;
}

void UGuide::ListFields(engine::FieldList& fieldList) {
    UWidget::ListFields(fieldList);
    fieldList.Add("guideID, autoSynchronizeData, emphasizeWidget, popupTool", guideID_, autoSynchronizeData, emphasizeWidget, popupTool_);
    setting_.ListFields(fieldList);
}

// --- Opening and closing -----------------------------------------------------------------------------------------------

UGuide* UGuide::ActiveGuide() { return active.Get(); }

bool UGuide::TryOpenGuide() {
    const auto present = guides;
    return std::any_of(present.begin(), present.end(), [](UGuide* guide) { return guide->TryOpenSelfGuide(); });
}

void UGuide::CloseActiveGuide() {
    if (active) active->CloseGuide();
}

bool UGuide::TryOpenSelfGuide() {
    if (guideID_.empty() || guideID_ != GuideMgr::NeedActiveGuideID() || active || !GuideMgr::Valid()) return false;
    OpenGuide();
    return true;
}

void UGuide::SetGuideID(const std::string& id) {
    if (guideID_ == id) return;
    if (IsOpen()) CloseGuide();
    guideID_ = id;
    if (IsActiveAndEnabled()) TryOpenSelfGuide();
}

void UGuide::OnEnableInRuntime() {
    UWidget::OnEnableInRuntime();
    AddSelfToList(guides);
    TryOpenSelfGuide();
}

void UGuide::OnDisableInRuntime() {
    CloseGuide();
    RemoveSelfFromList(guides);
    UWidget::OnDisableInRuntime();
}

void UGuide::OnWidgetDestroy() {
    if (IsOpen()) GuideMgr::onIncorrectCloseGuide(guideID_);
    RemoveSelfFromList(guides);
    popup_.reset();
    UWidget::OnWidgetDestroy();
}

void UGuide::OpenGuide() {
    active = this;
    if (autoSynchronizeData) setting_ = GuideMgr::Setting();
    GuideMgr::GuideRoot().SetActiveQuickly(true);
    PlaceOverlay();
    ShowEmphasis();
    ShowMaskSprite();
    PlayOpening();
    ShowInfo();
    ShowTooltip();
    ShowVfx(baseGuideVfx_, setting_.baseGuideVfxTemplate);
    ShowVfx(gestureGuideVfx_, setting_.gestureGuideVfxTemplate);
    UpdateMgr::RegisterForUpdate(this, &UGuide::UpdateGuide);
    ScreenMgr::onResolutionChanged.Add(this, &UGuide::OnResolutionChanged);
    GuideMgr::onOpenGuide(guideID_);
}

void UGuide::CloseGuide() {
    if (!IsOpen()) return;
    active = nullptr;
    UpdateMgr::UnRegisterForUpdate(this, &UGuide::UpdateGuide);
    ScreenMgr::onResolutionChanged.Remove(this, &UGuide::OnResolutionChanged);
    if (GuideMgr::Valid()) {
        GuideMgr::GuideRoot().SetActiveQuickly(false);
        const float opened = (engine::Time::UnscaledNow() - startTime_) / UIConfig::Instance().guideScaleDuration;
        FadeDarkness(setting_.guideMode == EGuideMode::Weak ? 0 : IsEmphasizeMode() ? 1 : engine::Clamp01(opened));
    } else {
        blur.Release();
    }
    for (Ref<UWidget>* part : {&emphasized_, &info_, &baseGuideVfx_, &gestureGuideVfx_}) Remove(*part);
    for (Ref<UWidget>& effect : clickVfx_) Remove(effect);
    clickVfx_.clear();
    if (popup_) popup_->ClosePopup(true);
    GuideMgr::onCloseGuide(guideID_);
}

void UGuide::SetSetting(const FGuideSetting& setting) {
    const FGuideSetting before = std::exchange(setting_, setting);
    if (!IsOpen()) return;
    if (!(before.maskSprite == setting.maskSprite)) ShowMaskSprite();
    if (!(before.infoTemplate == setting.infoTemplate)) ShowInfo();
    if (!(before.popupTemplate == setting.popupTemplate)) ShowTooltip();
    if (!(before.baseGuideVfxTemplate == setting.baseGuideVfxTemplate)) ShowVfx(baseGuideVfx_, setting.baseGuideVfxTemplate);
    if (!(before.gestureGuideVfxTemplate == setting.gestureGuideVfxTemplate)) ShowVfx(gestureGuideVfx_, setting.gestureGuideVfxTemplate);
}

// --- The widgets shown over the screen ---------------------------------------------------------------------------------

void UGuide::PlaceOverlay() {
    PlaceOver(GuideMgr::GuideRoot(), *this);
    engine::RectTransform& backdrop = RectOf(GuideMgr::Background());
    backdrop.SetPivot({0.5f, 0.5f});
    CoverScreen(backdrop);
    if (emphasized_ && EmphasizedWidget()) PlaceOver(*emphasized_, *EmphasizedWidget());
}

UWidget* UGuide::EmphasizedWidget() const { return emphasizeWidget ? emphasizeWidget.Get() : ParentComponent(); }
bool UGuide::IsEmphasizeMode() const { return setting_.enabledEmphasizeMode && setting_.guideMode != EGuideMode::Weak && EmphasizedWidget(); }

void UGuide::ShowEmphasis() {
    Remove(emphasized_);
    if (!IsEmphasizeMode()) return;
    UWidget* source = EmphasizedWidget();
    if (auto* button = dynamic_cast<UButton*>(source); button && button->GetObject().IsActive()) button->Tooltip().Close();
    emphasized_ = Utils::InstantiateWidget(source, &GuideMgr::GuideRoot().GetObject());
    if (!emphasized_) return;
    emphasized_->SetVisibility(EVisibility::HitTestInvisible);
    PlaceOver(*emphasized_, *source);
}

void UGuide::ShowMaskSprite() {
    engine::Sprite* sprite = setting_.maskSprite.Get();
    USoftMask& mask = GuideMgr::Mask();
    mask.SetSprite(sprite);
    if (sprite) mask.SetDrawType(sprite->HasBorder() ? EDrawType::Sliced : EDrawType::Simple);
}

void UGuide::ShowInfo() {
    Remove(info_);
    info_ = Utils::InstantiateWidget<UComponent>(setting_.infoTemplate, &GuideMgr::GuideCanvas()->GetObject());
    if (!info_) return;
    ExtensionMethod::AnchorFill(RectOf(*info_));
    if (auto* close = info_->GetChild<UButton>(Defines::NAME_CLOSEBTN, 2))
        close->onClick.SetListener({this, [this](UContent*, FPointerEventData&) { GuideMgr::onSkipGuide(guideID_); }});
}

void UGuide::ShowTooltip() {
    if (popup_) popup_->ClosePopup(true);
    popupTool_.popupTemplate = setting_.popupTemplate;
    if (!popupTool_.popupTemplate) return;
    popupTool_.enabledAutoClose = popupTool_.enabledConstrainToScreen = false;
    popupTool_.forceStayHierarchy = true;
    popup_ = std::make_unique<UPopupTool>(GuideMgr::GuideRoot(), popupTool_);
    popup_->onRenderPopup.SetListener(this, &UGuide::OnRenderPopup);
    popup_->onPopup.SetListener(this, &UGuide::OnPopup);
    popup_->OpenPopup();
}

void UGuide::OnRenderPopup(UComponent* popup) {
    popup->GetTransform().SetLocalRotation({});
    popup->GetTransform().SetLocalScale({1, 1, 1});
    popup->SetVisibility(EVisibility::HitTestInvisible);
    if (popup->Title()) popup->Title()->SetTextId(setting_.tipId);
    GuideMgr::onRenderGuidePopup(guideID_, popup);
}

void UGuide::OnPopup(bool isOpened) {
    popupWait_.Stop();
    float seconds = UIConfig::Instance().guidePopupDuration;
    if (isOpened && setting_.guideMode == EGuideMode::Weak && seconds > 0) popupWait_ = Start(ClosePopupLater(seconds));
}

engine::Routine UGuide::ClosePopupLater(float seconds) {
    co_await engine::RealSeconds{seconds};
    popupWait_ = {};
    popup_->ClosePopup(false);
}

void UGuide::ShowVfx(Ref<UWidget>& instance, const FWidgetTemplate& source) {
    Remove(instance);
    instance = Utils::InstantiateWidget<UWidget>(source, &GuideMgr::GuideRoot().GetObject());
    if (instance) ExtensionMethod::AnchorFill(RectOf(*instance));
}

void UGuide::AddClickVfx(const FWidgetTemplate& source, const Vector3& place) {
    auto* effect = Utils::InstantiateWidget<UWidget>(source, &GuideMgr::GuideCanvas()->GetObject());
    if (!effect) return;
    effect->SetPos(place);
    clickVfx_.emplace_back(effect);
    if (clickVfx_.size() <= CLICK_VFX_MAX) return;
    Remove(clickVfx_.front());
    clickVfx_.pop_front();
}

// --- The hole ----------------------------------------------------------------------------------------------------------

void UGuide::PlayOpening() {
    startTime_ = engine::Time::UnscaledNow();
    ShowBackdrop();
    USoftMask& mask = GuideMgr::Mask();
    engine::RectTransform& hole = RectOf(mask);
    ClickEventListener::Get(GuideMgr::Background().GetObject()).onClick = {this, &UGuide::OnBackgroundClick};
    AnimMgr::Kill(mask.GetObject(), GUIDE_ANIM);
    AnimMgr::Kill(GuideMgr::UnMaskedBackground().GetObject(), GUIDE_ANIM);
    mask.SetActiveQuickly(true);
    GuideMgr::UnMaskedBackground().SetRenderOpacity(IsEmphasizeMode() ? 1 : BARELY);
    GuideMgr::Background().SetRenderOpacity(IsEmphasizeMode() ? BARELY : 1);
    if (IsEmphasizeMode()) {
        ExtensionMethod::AnchorFill(hole);
        return SetMaskRaycast(1);
    }

    // The hole shrinks from the size of the whole screen onto the guide.
    CoverScreen(hole);
    hole.SetAnchors({0, 0}, {1, 1});
    holeStart_ = {hole.AnchoredPosition().XY()};
    holeStartSize_ = hole.SizeDelta();
    SetHole(0);
    const UIConfig& config = UIConfig::Instance();
    const FTweenData shrinking{config.guideScaleDuration, 0, config.guideScaleEase};
    auto guarded = [self = Ref<UGuide>(this)](auto step) {
        return [self, step](float progress) {
            if (self && self->IsOpen()) step(*self, progress);
        };
    };
    if (setting_.guideMode != EGuideMode::Weak)
        return AnimMgr::Scalar(mask.GetObject(), GUIDE_ANIM, 0, 1, shrinking, guarded([](UGuide& self, float progress) { self.SetHole(progress); }));

    auto hide = [] { GuideMgr::Mask().SetActiveQuickly(false); };
    if (!setting_.enabledWeakBackground) return hide();
    // The weak mode shows the backdrop for a moment: first the hole shrinks, then the backdrop fades.
    FTweenData whole = shrinking;
    whole.duration += config.guideFadeDuration;
    auto flash = guarded([shrink = config.guideScaleDuration, fade = config.guideFadeDuration](UGuide& self, float progress) {
        float time = (shrink + fade) * progress;
        self.SetHole(shrink > 0 ? engine::Clamp01(time / shrink) : 1);
        if (fade > 0) GuideMgr::Background().SetRenderOpacity(1 - engine::Clamp01((time - shrink) / fade));
    });
    AnimMgr::Scalar(mask.GetObject(), GUIDE_ANIM, 0, 1, whole, flash, [self = Ref<UGuide>(this), hide] {
        if (self && self->IsOpen()) hide();
    });
}

void UGuide::SetHole(float progress) {
    engine::RectTransform& hole = RectOf(GuideMgr::Mask());
    float rest = 1 - engine::Clamp01(progress);
    hole.SetSizeDelta(holeStartSize_ * rest);
    hole.SetAnchoredPosition(holeStart_ * rest);
    // The backdrop is a child of the mask, which has just moved, and has to cover the screen again. Not in the opening frame: the hole is
    // still as large as the screen then, so the backdrop would darken nothing and only take touches.
    if (engine::Time::UnscaledNow() > startTime_) CoverScreen(RectOf(GuideMgr::Background()));
    SetMaskRaycast(progress);
}

/// Lets touches through the hole, but only when it has stopped shrinking, and never in the base mode.
void UGuide::SetMaskRaycast(float progress) { GuideMgr::Mask().ignoreRaycastValid = setting_.guideMode == EGuideMode::Base || progress != 1; }

void UGuide::OnBackgroundClick(FPointerEventData& eventData) {
    if (setting_.guideMode == EGuideMode::Force) {
        AddClickVfx(setting_.errorGuideVfxTemplate, Utils::ScreenToWorldPoint(UICamera(), eventData.Position()));
        AddClickVfx(setting_.emphasizeGuideVfxTemplate, Position());
    } else if (setting_.guideMode == EGuideMode::Base) {
        bool isLocked = setting_.guideLockDuration > 0 && engine::Time::UnscaledNow() < startTime_ + setting_.guideLockDuration;
        if (!isLocked) GuideMgr::onNextGuide(guideID_);
    }
}

// --- The blurred screen ------------------------------------------------------------------------------------------------

void UGuide::ShowBackdrop() {
    blur.Release();
    isBlurDirty_ = setting_.enabledBackgroundBlur;
    isBlurLocked_ = false;
    for (URawImage* backdrop : {&GuideMgr::Background(), &GuideMgr::UnMaskedBackground()}) {
        backdrop->SetTexture(&Defines::WhiteTexture());
        backdrop->SetMaterial(nullptr);
        backdrop->SetColor(isBlurDirty_ ? engine::Color{0, 0, 0, 0} : setting_.backgroundColor);  // transparent until there is a picture
    }
}

bool UGuide::NeedsBlur() const {
    if (isBlurDirty_ || setting_.blurUpdateDuration == -1) return true;
    return setting_.blurUpdateDuration > 0 && engine::Time::UnscaledNow() <= startTime_ + setting_.blurUpdateDuration;
}

void UGuide::UpdateGuide() {
    PlaceOverlay();
    if (!NeedsBlur()) return;
    if (!isBlurLocked_) SynchronizeBlur();
    isBlurLocked_ = !isBlurLocked_;  // the blur is updated only in every other frame
}

void UGuide::SynchronizeBlur() {
    isBlurDirty_ = false;
    if (!setting_.enabledBackgroundBlur) return;
    const UIConfig& config = UIConfig::Instance();
    engine::Canvas& canvas = *GuideMgr::GuideCanvas();
    blur.Release();
    Utils::ForceUpdateCanvasesSafely();  // widgets that open in this frame have no mesh yet
    canvas.GetTransform().SetLocalScale({});  // hides the guide itself while the picture is taken
    blur.picture = ScreenMgr::GetStaticScreenBlur(MainCamera(), UICamera(), config.guideBlurSetting, canvas.order);
    canvas.GetTransform().SetLocalScale({1, 1, 1});
    const engine::Material* look = MaterialLibrary::Get(MaterialLibrary::M_STATIC_BLUR);
    if (!blur.picture || !look) return;
    blur.material = std::make_unique<engine::Material>(*look);
    blur.material->Set("_BlurMix", config.guideBlurMixValue);
    blur.material->Set("_BlurTex", static_cast<engine::Texture*>(blur.picture.Get()));
    for (URawImage* backdrop : {&GuideMgr::Background(), &GuideMgr::UnMaskedBackground()}) {
        backdrop->SetMaterial(blur.material.get());
        backdrop->SetColor(setting_.backgroundColor.WithAlpha(1));
    }
}

}  // namespace Lumora
