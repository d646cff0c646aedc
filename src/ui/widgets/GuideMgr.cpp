#include "ui/widgets/GuideMgr.h"

#include "engine/base/Statics.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Scene.h"
#include "ui/controls/UComponent.h"
#include "ui/core/Defines.h"
#include "ui/core/Utils.h"
#include "ui/drawables/URawImage.h"
#include "ui/drawables/USoftMask.h"
#include "ui/widgets/GraphicRaycasterPro.h"
#include "ui/widgets/UGuide.h"

namespace Lumora {

using IdEvent = engine::Callback<const std::string&>;
IdEvent GuideMgr::onNextGuide, GuideMgr::onSkipGuide, GuideMgr::onOpenGuide, GuideMgr::onCloseGuide, GuideMgr::onIncorrectCloseGuide;
engine::Callback<const std::string&, UComponent*> GuideMgr::onRenderGuidePopup;

namespace {

struct Overlay {
    Ref<engine::Canvas> canvas;
    Ref<UComponent> root;
    Ref<USoftMask> mask;
    Ref<URawImage> background, unmaskedBackground;
    FGuideSetting setting;
    std::string neededID;
};
Overlay overlay;
AT_START = engine::RegisterReset([] {
    overlay = Overlay();
    for (IdEvent* event :
         {&GuideMgr::onNextGuide, &GuideMgr::onSkipGuide, &GuideMgr::onOpenGuide, &GuideMgr::onCloseGuide, &GuideMgr::onIncorrectCloseGuide})
        *event = {};
    GuideMgr::onRenderGuidePopup = {};
});

/// Returns the widget that `held` refers to. If there is none, creates one that fills `parent`.
template <class T>
T& Held(Ref<T>& held, const char* name, engine::Object& parent) {
    if (!held) {
        engine::Object& object = Utils::CreateUIObject(name, &parent);
        ExtensionMethod::AnchorFill(dynamic_cast<engine::RectTransform&>(object.GetTransform()));
        held = &object.Add<T>();
    }
    return *held;
}

template <class T>
void Drop(Ref<T>& held) {
    if (held) held->DestroySafely();
    held = nullptr;
}

}  // namespace

void GuideMgr::Init(engine::Canvas* root, int guideSortingOrder) {
    if (!root) return;
    engine::Object& object = Utils::CreateUIObject("GuideCanvas", &root->GetObject());
    ExtensionMethod::AnchorFill(dynamic_cast<engine::RectTransform&>(object.GetTransform()));
    object.SetLayer(Defines::LAYER_UI);
    auto& canvas = object.Add<engine::Canvas>();
    canvas.SortApart(root->sortingLayer, guideSortingOrder);
    object.Add<GraphicRaycasterPro>();
    overlay.canvas = &canvas;
    UGuide::TryOpenGuide();  // the widget of the wanted guide may have been created before this canvas
}

bool GuideMgr::Valid() { return GuideCanvas() != nullptr; }
engine::Canvas* GuideMgr::GuideCanvas() { return overlay.canvas.Get(); }

UComponent& GuideMgr::GuideRoot() { return Held(overlay.root, "GuideRoot", GuideCanvas()->GetObject()); }

USoftMask& GuideMgr::Mask() {
    bool isNew = !overlay.mask;
    USoftMask& mask = Held(overlay.mask, "Mask", GuideRoot().GetObject());
    if (isNew) mask.SetInverse(true);
    return mask;
}

URawImage& GuideMgr::Background() {
    bool isNew = !overlay.background;
    URawImage& background = Held(overlay.background, "Background", Mask().GetObject());
    if (isNew) background.SetVisibility(EVisibility::Visible);
    return background;
}

URawImage& GuideMgr::UnMaskedBackground() {
    bool isNew = !overlay.unmaskedBackground;
    URawImage& background = Held(overlay.unmaskedBackground, "UnMaskedBackground", GuideCanvas()->GetObject());
    if (isNew) background.GetObject().MoveToFirst();
    return background;
}

void GuideMgr::OpenGuide(const std::string& guideID) {
    if (!Valid() || guideID.empty()) return;
    overlay.neededID = guideID;
    UGuide::TryOpenGuide();
}

void GuideMgr::CloseActiveGuide() {
    if (!Valid()) return;
    overlay.neededID.clear();
    UGuide::CloseActiveGuide();
    if (UGuide::ActiveGuide()) return;  // a callback has opened the next guide, which uses these widgets
    Drop(overlay.background);
    Drop(overlay.mask);
}

const std::string& GuideMgr::NeedActiveGuideID() { return overlay.neededID; }

std::string GuideMgr::ActiveGuideID() {
    const UGuide* guide = UGuide::ActiveGuide();
    return guide ? guide->GuideID() : "";
}

UWidget* GuideMgr::BaseGuideVfxInstance() {
    const UGuide* guide = UGuide::ActiveGuide();
    return guide ? guide->BaseGuideVfxInstance() : nullptr;
}
UWidget* GuideMgr::GestureGuideVfxInstance() {
    const UGuide* guide = UGuide::ActiveGuide();
    return guide ? guide->GestureGuideVfxInstance() : nullptr;
}

const FGuideSetting& GuideMgr::Setting() { return overlay.setting; }

void GuideMgr::Change(const std::function<void(FGuideSetting&)>& change) {
    FGuideSetting changed = overlay.setting;
    change(changed);
    if (changed == overlay.setting) return;
    overlay.setting = changed;
    if (UGuide* guide = UGuide::ActiveGuide()) {
        FGuideSetting its = guide->Setting();
        change(its);
        guide->SetSetting(its);
    }
}

}  // namespace Lumora
