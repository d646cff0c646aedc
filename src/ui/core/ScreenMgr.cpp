#include "ui/core/ScreenMgr.h"

#include <algorithm>

#include "engine/base/Statics.h"
#include "engine/canvas/Canvas.h"
#include "engine/system/App.h"
#include "engine/system/Screen.h"
#include "ui/core/ListPool.h"
#include "ui/core/UIConfig.h"
#include "ui/core/UpdateMgr.h"
#include "ui/core/Utils.h"
#include "ui/widgets/UWidget.h"

using engine::Ref, engine::Screen, engine::ScreenOrientation, engine::Vector2, engine::Vector2Int, engine::Vector3, engine::Vector4;

namespace Lumora {

engine::Signal<> ScreenMgr::onResolutionChanged, ScreenMgr::onResolutionChangedNextFrame;
bool ScreenMgr::enabledCustomSafeArea = false;

namespace {

/// Widgets that are refreshed when the screen changes. Refreshing one may add and destroy others, so `ForEach` goes through a copy.
class Followers {
public:
    void Add(UWidget* widget) {
        if (std::find(widgets_.begin(), widgets_.end(), widget) == widgets_.end()) widgets_.emplace_back(widget);
    }
    void Remove(UWidget* widget) { std::erase(widgets_, Ref<UWidget>(widget)); }
    template <class F>
    void ForEach(const F& refresh) {
        std::erase(widgets_, nullptr);
        if (widgets_.empty()) return;
        auto present = ListPool<Ref<UWidget>>::Get();
        *present = widgets_;
        for (const Ref<UWidget>& widget : present)
            if (widget) refresh(*widget);
    }

private:
    std::vector<Ref<UWidget>> widgets_;
};

/// The last known state of the screen. The flags mark a change that is reported as soon as the value stays the same for a frame.
struct Seen {
    ScreenOrientation orientation = ScreenOrientation::Portrait;
    engine::Rect safeArea;
    Vector2Int size;
    bool safeAreaIsDirty = false, sizeIsDirty = false;
    Vector4 safeAreaAnchor{0, 0, 1, 1}, safeAreaAnchorOffset;
    Followers safeAreaAdaptors, resolutionAdaptors;
};
Seen seen;
AT_START = engine::RegisterReset([] {
    seen = Seen();
    ScreenMgr::enabledCustomSafeArea = false;
    ScreenMgr::onResolutionChanged.Clear();
    ScreenMgr::onResolutionChangedNextFrame.Clear();
});

void UpdateSafeArea() {
    seen.safeAreaAdaptors.ForEach([](UWidget& widget) { widget.UpdateSizeWithSafeArea(); });
}

void UpdateOrientation() {
    if (Screen::Orientation() != seen.orientation || !(Screen::SafeArea() == seen.safeArea)) {
        seen.orientation = Screen::Orientation();
        seen.safeArea = Screen::SafeArea();
        seen.safeAreaIsDirty = true;
    } else if (seen.safeAreaIsDirty) {
        seen.safeAreaIsDirty = false;
        if (engine::Canvas* canvas = UWidget::RootCanvas()) Utils::SyncCanvasScalerSetting(*canvas);
        UpdateSafeArea();
    }
}

void UpdateResolution() {
    if (Screen::Size() != seen.size) {
        seen.size = Screen::Size();
        seen.sizeIsDirty = true;
        ScreenMgr::onResolutionChanged();
    } else if (seen.sizeIsDirty) {
        seen.sizeIsDirty = false;
        ScreenMgr::onResolutionChangedNextFrame();
    }
    seen.resolutionAdaptors.ForEach([](UWidget& widget) {
        if (widget.IsVisible() && widget.ActualRenderOpacity() != 0) widget.UpdateScreenAdaptor();
    });
}

Vector2 SeenSize() { return {static_cast<float>(seen.size.x), static_cast<float>(seen.size.y)}; }

}  // namespace

void ScreenMgr::Init() {
    if (const FCustomSafeArea* custom = UIConfig::Instance().TryGetCustomSafeArea(engine::App::DeviceModel())) {
        enabledCustomSafeArea = true;
        const engine::Rect& area = custom->safeArea;
        Vector2 size = custom->standardResolution;
        SetCustomSafeAreaAnchor({area.x / size.x, area.y / size.y, area.Right() / size.x, area.Top() / size.y});
    }
    seen.orientation = Screen::Orientation();
    seen.safeArea = Screen::SafeArea();
    seen.size = Screen::Size();
    static const UpdateMgr::Action update = &UpdateScreen;
    UpdateMgr::RegisterForLateUpdate(update);
}

void ScreenMgr::UpdateScreen() {
    UpdateOrientation();
    UpdateResolution();
}

Vector2 ScreenMgr::ScreenSize() {
    engine::Canvas* canvas = UWidget::RootCanvas();
    return canvas ? canvas->PixelRect().Size() : SeenSize();
}

Vector2 ScreenMgr::CanvasSize() {
    engine::Canvas* canvas = UWidget::RootCanvas();
    if (!canvas) return SeenSize();
    canvas->Fit();
    return canvas->GetRectTransform().GetRect().Size();
}

Vector3 ScreenMgr::CanvasCenter() { return UWidget::RootPosition(); }

// --- Safe area -----------------------------------------------------------------------------------------------------------

ScreenMgr::Anchors ScreenMgr::GetSafeAreaAnchor(bool top, bool bottom, bool left, bool right) {
    const Vector4 &custom = seen.safeAreaAnchor, &offset = seen.safeAreaAnchorOffset;
    bool isUpsideDown = Screen::IsFlipped() && Screen::IsPortrait(), isMirrored = Screen::IsFlipped() && !Screen::IsPortrait();
    Anchors anchors;
    if (enabledCustomSafeArea && Screen::IsPortrait() == UIConfig::Instance().IsVerticalScreenGame()) {
        // The custom area was measured on a screen that isn't flipped. On a flipped one its margins are on the opposite side.
        anchors = {{custom.x + offset.x, custom.y + offset.y}, {custom.z - offset.z, custom.w - offset.w}};
        if (isMirrored) std::tie(anchors.min.x, anchors.max.x) = std::pair(1 - anchors.max.x, 1 - anchors.min.x);
        if (isUpsideDown) std::tie(anchors.min.y, anchors.max.y) = std::pair(1 - anchors.max.y, 1 - anchors.min.y);
    } else {
        engine::Rect area = Screen::SafeArea();
        Vector2 size = ScreenSize();
        anchors = {{area.x / size.x + offset.x, area.y / size.y + offset.y}, {area.Right() / size.x - offset.z, area.Top() / size.y - offset.w}};
    }
    // On a flipped screen, `top` and `bottom` (portrait) or `left` and `right` (landscape) mean the opposite edges.
    if (!top) (isUpsideDown ? anchors.min.y : anchors.max.y) = isUpsideDown ? 0.0f : 1.0f;
    if (!bottom) (isUpsideDown ? anchors.max.y : anchors.min.y) = isUpsideDown ? 1.0f : 0.0f;
    if (!left) (isMirrored ? anchors.max.x : anchors.min.x) = isMirrored ? 1.0f : 0.0f;
    if (!right) (isMirrored ? anchors.min.x : anchors.max.x) = isMirrored ? 0.0f : 1.0f;
    return anchors;
}

const Vector4& ScreenMgr::CustomSafeAreaAnchor() { return seen.safeAreaAnchor; }
void ScreenMgr::SetCustomSafeAreaAnchor(const Vector4& anchor) {
    seen.safeAreaAnchor = anchor;
    UpdateSafeArea();
}
const Vector4& ScreenMgr::SafeAreaAnchorOffset() { return seen.safeAreaAnchorOffset; }
void ScreenMgr::SetSafeAreaAnchorOffset(const Vector4& offset) {
    seen.safeAreaAnchorOffset = offset;
    UpdateSafeArea();
}

void ScreenMgr::RegisterForSafeAreaAdaptor(UWidget* widget) {
    widget->UpdateSizeWithSafeArea();
    seen.safeAreaAdaptors.Add(widget);
}
void ScreenMgr::UnRegisterForSafeAreaAdaptor(UWidget* widget) { seen.safeAreaAdaptors.Remove(widget); }

void ScreenMgr::RegisterForResolutionAdaptor(UWidget* widget) {
    widget->UpdateScreenAdaptor();
    seen.resolutionAdaptors.Add(widget);
}
void ScreenMgr::UnRegisterForResolutionAdaptor(UWidget* widget) { seen.resolutionAdaptors.Remove(widget); }

}  // namespace Lumora
