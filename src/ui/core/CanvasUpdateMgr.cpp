#include "ui/core/CanvasUpdateMgr.h"

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/scene/Object.h"
#include "ui/core/IndexedSet.h"
#include "ui/core/ListPool.h"
#include "ui/core/UpdateMgr.h"
#include "ui/drawables/UGraphic.h"
#include "ui/widgets/URaycastableWidget.h"

using engine::Ref;

namespace Lumora {

namespace {

/// Maximum number of times that the layout step repeats in one frame. Requests that are left after that wait until a later frame in which another
/// layout is requested.
constexpr int LAYOUT_PASSES = 5;

struct Requests {
    // Two queues take turns: while one is processed, the other collects new requests.
    IndexedSet<Ref<UWidget>> layouts, lateLayouts;
    bool lateCollects = false;
    IndexedSet<Ref<UWidget>> forced;  ///< layouts inside `ForceRebuildLayoutImmediate`
    bool isRebuildingLayout = false;
    bool measuresAgain = false;

    IndexedSet<Ref<IClipper>> clippers;
    IndexedSet<Ref<UGraphic>> graphics;
    bool isRebuildingGraphics = false;

    engine::Signal<> afterGraphics[3];
    Ref<UpdateMgr> caller;  ///< owns the subscription to `Canvases::willRender`, which ends with it

    IndexedSet<Ref<UWidget>>& Collecting() { return lateCollects ? lateLayouts : layouts; }
};
Requests requests;
AT_START = engine::RegisterReset([] { requests = Requests(); });

/// Returns the requests. Subscribes to `Canvases::willRender` on first use, and again if the frame service was destroyed with its engine.
Requests& Heard() {
    if (!requests.caller) {
        requests.caller = &UpdateMgr::Instance();
        engine::Canvases::willRender.Add({requests.caller.Get(), [] { CanvasUpdateMgr::PerformUpdate(); }});
    }
    return requests;
}

/// Returns the topmost layout that a widget belongs to. Null if it belongs to none.
UWidget* LayoutOf(UWidget* widget) {
    UWidget* root = widget ? widget->RootLayoutWidget() : nullptr;
    return dynamic_cast<ILayoutWidget*>(root) ? root : nullptr;
}

ILayoutWidget* ActiveLayout(UWidget* widget) { return widget && widget->IsActiveAndEnabled() ? dynamic_cast<ILayoutWidget*>(widget) : nullptr; }

int DepthInTree(const Ref<UWidget>& widget) {
    int depth = 0;
    if (widget && widget->IsActiveAndEnabled())
        for (const engine::Object* above = widget->GetObject().Parent(); above; above = above->Parent()) ++depth;
    return depth;
}

int QueuesWith(UWidget* root) { return (requests.layouts.Contains(root) ? 1 : 0) | (requests.lateLayouts.Contains(root) ? 2 : 0); }

void RebuildLayout(UWidget* widget) {
    const Ref<UWidget> present = widget;
    const bool measuredAgain = std::exchange(requests.measuresAgain, false);  // this rebuild may run inside another one, whose flag is put back below
    for (int pass = 0; pass < 2 && present; ++pass) {
        CanvasUpdateMgr::MeasureLayout(present.Get());
        if (present) CanvasUpdateMgr::PlaceLayout(present.Get());
        if (!std::exchange(requests.measuresAgain, false)) break;
    }
    requests.measuresAgain = measuredAgain;
}

void RebuildLayouts() {
    if (requests.layouts.IsEmpty()) return;
    requests.isRebuildingLayout = true;
    for (int pass = 0; pass < LAYOUT_PASSES && !requests.Collecting().IsEmpty(); ++pass) {
        IndexedSet<Ref<UWidget>>& current = requests.Collecting();
        requests.lateCollects = !requests.lateCollects;
        current.Sort([](const auto& a, const auto& b) { return DepthInTree(a) < DepthInTree(b); });
        for (int i = 0; i < current.Count(); ++i) RebuildLayout(current[i].Get());
        current.Clear();
    }
    requests.isRebuildingLayout = false;
    requests.lateCollects = false;
}

/// Clips with a copy of the list, because clipping may add and remove clippers. Removed ones are skipped, new ones wait for the next frame.
void Clip() {
    if (requests.clippers.IsEmpty()) return;
    auto present = ListPool<Ref<IClipper>>::Get();
    *present = requests.clippers.Items();
    for (const Ref<IClipper>& clipper : present)
        if (clipper && requests.clippers.Contains(clipper))
            engine::Guarded(dynamic_cast<engine::Handled*>(clipper.Get()), "PerformClipping", [&] { clipper->PerformClipping(); });
}

void RebuildGraphics() {
    if (requests.graphics.IsEmpty()) return;
    requests.isRebuildingGraphics = true;
    for (int i = 0; i < requests.graphics.Count(); ++i)
        if (UGraphic* graphic = requests.graphics[i].Get(); graphic && graphic->SupportsRebuild())
            engine::Guarded(graphic, "Rebuild", [&] { graphic->Rebuild(); });
    requests.graphics.Clear();
    requests.isRebuildingGraphics = false;
}

}  // namespace

void CanvasUpdateMgr::PerformUpdate() {
    RebuildLayouts();
    Clip();
    RebuildGraphics();

    AfterGraphics(Place::TextParts)();
    RebuildGraphics();
    AfterGraphics(Place::SoftMasks)();
    AfterGraphics(Place::MovingPictures)();
}

engine::Signal<>& CanvasUpdateMgr::AfterGraphics(Place place) { return Heard().afterGraphics[static_cast<int>(place)]; }

// --- Layout --------------------------------------------------------------------------------------------------------------

void CanvasUpdateMgr::RegisterWidgetForLayoutRebuild(UWidget* widget) {
    UWidget* root = LayoutOf(widget);
    if (root && !requests.forced.Contains(root)) Heard().Collecting().AddUnique(root);
}

void CanvasUpdateMgr::UnRegisterWidgetForLayoutRebuild(UWidget* widget) {
    if (UWidget* root = LayoutOf(widget)) requests.Collecting().Remove(root);
}

bool CanvasUpdateMgr::IsRebuildingLayout() { return requests.isRebuildingLayout; }

void CanvasUpdateMgr::BeginCheckLayoutDirty(UWidget* widget) {
    UWidget* root = widget->RootLayoutWidget();
    root->isCheckDirty = QueuesWith(root);
}

bool CanvasUpdateMgr::EndCheckLayoutDirty(UWidget* widget) {
    UWidget* root = widget->RootLayoutWidget();
    return root->isCheckDirty != QueuesWith(root);
}

void CanvasUpdateMgr::ForceRebuildLayoutImmediate(UWidget* widget) {
    Ref<UWidget> root = widget->RootLayoutWidget();
    if (!requests.forced.AddUnique(root)) return;
    UnRegisterWidgetForLayoutRebuild(widget);
    RebuildLayout(root.Get());
    requests.forced.Remove(root);
}

void CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(UWidget* widget) {
    if (QueuesWith(widget->RootLayoutWidget())) ForceRebuildLayoutImmediate(widget);
}

void CanvasUpdateMgr::MeasureLayout(UWidget* widget) {
    if (!ActiveLayout(widget)) return;
    Ref<UWidget> present = widget;
    widget->ForEachChild([](UWidget& child) { MeasureLayout(&child); });
    if (ILayoutWidget* layout = ActiveLayout(present.Get())) engine::Guarded(widget, "CalculateLayout", [&] { layout->CalculateLayout(); });
}

void CanvasUpdateMgr::PlaceLayout(UWidget* widget) {
    ILayoutWidget* layout = ActiveLayout(widget);
    if (!layout) return;
    Ref<UWidget> present = widget;
    engine::Guarded(widget, "SetLayout", [&] { layout->SetLayout(); });
    if (present) present->ForEachChild([](UWidget& child) { PlaceLayout(&child); });
}

void CanvasUpdateMgr::MeasureAgain() { requests.measuresAgain = true; }

// --- Clipping and graphics -----------------------------------------------------------------------------------------------

void CanvasUpdateMgr::RegisterClipper(IClipper* clipper) { Heard().clippers.AddUnique(clipper); }
void CanvasUpdateMgr::UnRegisterClipper(IClipper* clipper) { requests.clippers.Remove(clipper); }
void CanvasUpdateMgr::ClipAgain() { Clip(); }

bool CanvasUpdateMgr::IsRebuildingGraphics() { return requests.isRebuildingGraphics; }

void CanvasUpdateMgr::RegisterGraphicForGraphicRebuild(UGraphic* graphic) {
    if (!requests.isRebuildingGraphics) Heard().graphics.AddUnique(graphic);
}
void CanvasUpdateMgr::UnRegisterGraphicForGraphicRebuild(UGraphic* graphic) {
    if (!requests.isRebuildingGraphics) requests.graphics.Remove(graphic);
}

// --- Widgets that touches may hit ----------------------------------------------------------------------------------------

namespace {
using RaycastableWidgets = IndexedSet<Ref<URaycastableWidget>>;
std::unordered_map<Ref<engine::Canvas>, RaycastableWidgets> raycastableWidgets;
AT_START = engine::RegisterReset([] { raycastableWidgets.clear(); });
}  // namespace

void RaycastMgr::RegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget) {
    if (canvas) raycastableWidgets[canvas].AddUnique(widget);
    engine::EventSystem::Get().MarkHitsChanged();
}

void RaycastMgr::UnRegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget) {
    auto found = raycastableWidgets.find(canvas);
    if (found == raycastableWidgets.end()) return;
    found->second.Remove(widget);
    engine::EventSystem::Get().MarkHitsChanged();
    if (found->second.IsEmpty()) raycastableWidgets.erase(found);
}

const std::vector<Ref<URaycastableWidget>>& RaycastMgr::GetRaycastableWidgetsForCanvas(const engine::Canvas* canvas) {
    static const std::vector<Ref<URaycastableWidget>> none;
    auto found = raycastableWidgets.find(const_cast<engine::Canvas*>(canvas));
    return found == raycastableWidgets.end() ? none : found->second.Items();
}

}  // namespace Lumora
