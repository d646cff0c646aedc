// Rebuilds the parts of the UI that have changed. Runs once a frame, right before the UI is drawn, in this order:
//
//     layout      widgets that asked for a layout are measured, children first, and then placed, parents first
//     clipping    rectangle and round masks compute what they cut off
//     graphics    drawables whose mesh or material has changed rebuild it
//     afterwards  the handlers of `AfterGraphics` run
//
// Widgets ask for a layout with `UWidget::SetLayoutDirty`. If a widget throws an exception, only its own step ends, and the exception is logged with
// the widget's path.
#pragma once

#include <vector>

#include "engine/base/Signal.h"

namespace engine {
class Canvas;
}

namespace Lumora {

class UGraphic;
class URaycastableWidget;
class UWidget;

/// A widget that places its children, usually in a grid. A widget overrides the settings that its grid has. The others have fixed values, and their
/// setters do nothing.
class ILayoutWidget {
public:
    virtual ~ILayoutWidget() = default;
    /// If the layout fills one column after the other: the number of widgets in a column. If it fills one row after the other: the number of rows on
    /// a page, ignored if there are no pages. 0 or less: as many as fit.
    virtual int RowCount() const { return 1; }
    virtual void SetRowCount(int count) {}
    /// If the layout fills one row after the other: the number of widgets in a row. If it fills one column after the other: the number of columns on
    /// a page, ignored if there are no pages. 0 or less: as many as fit.
    virtual int ColCount() const { return 1; }
    virtual void SetColCount(int count) {}
    virtual int RowSpacing() const { return 1; }
    virtual void SetRowSpacing(int spacing) {}
    virtual int ColSpacing() const { return 1; }
    virtual void SetColSpacing(int spacing) {}
    /// True if the layout is filled from the right instead of the left.
    virtual bool FlipHorizontal() const { return false; }
    virtual void SetFlipHorizontal(bool isFlipped) {}
    /// True if the layout is filled from the bottom instead of the top.
    virtual bool FlipVertical() const { return false; }
    virtual void SetFlipVertical(bool isFlipped) {}

    virtual void CalculateLayout() = 0;  ///< measures the widget, after its children have been measured
    virtual void SetLayout() = 0;  ///< places the children, after the widget itself has been placed
};

/// A widget that cuts off what is drawn inside it.
class IClipper {
public:
    virtual ~IClipper() = default;
    virtual void PerformClipping() = 0;
};

class CanvasUpdateMgr {
public:
    // --- Layout. A request for any widget rebuilds the topmost layout that it belongs to: `UWidget::RootLayoutWidget` ---
    static void RegisterWidgetForLayoutRebuild(UWidget* widget);
    static void UnRegisterWidgetForLayoutRebuild(UWidget* widget);
    static bool IsRebuildingLayout();
    /// Remembers whether a new layout is requested for this widget. `EndCheckLayoutDirty` returns whether that has changed in the meantime.
    static void BeginCheckLayoutDirty(UWidget* widget);
    static bool EndCheckLayoutDirty(UWidget* widget);
    static void ForceRebuildLayoutImmediate(UWidget* widget);
    static void ForceRebuildLayoutImmediateIfDirty(UWidget* widget);
    /// Measures the layout widgets among the children of `widget`, then `widget` itself. Usually this happens automatically. A widget with separate
    /// content, such as `UScrollRect`, has to call it for that content, in `CalculateLayout`.
    static void MeasureLayout(UWidget* widget);
    /// Lets `widget` place its children, then lets the layout widgets among them place theirs. A widget with separate content, such as `UScrollRect`,
    /// has to call it for that content, in `SetLayout`.
    static void PlaceLayout(UWidget* widget);
    /// Makes the layout that is being rebuilt measure and place its widgets once more. A widget calls this in `SetLayout` if its size has changed
    /// since it was measured.
    static void MeasureAgain();

    // --- Clipping ---
    static void RegisterClipper(IClipper* clipper);
    static void UnRegisterClipper(IClipper* clipper);
    /// Immediately updates the clipping of all rectangle and round masks. Call it if you move widgets after this frame's clipping. Otherwise parts of
    /// them may be drawn outside their mask for one frame.
    static void ClipAgain();

    // --- Graphics. Requests made while graphics are being rebuilt are dropped ---
    static void RegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static void UnRegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static bool IsRebuildingGraphics();

    // --- After graphics. The signals are raised in this order ---
    enum class Place {
        TextParts,  ///< the step in which rich texts place their icons and underlines; drawables that this changes are still rebuilt in this frame
        SoftMasks,  ///< the step in which soft masks draw their textures
        MovingPictures,  ///< the step in which animated emoji, 3D models and particles are updated
    };
    static engine::Signal<>& AfterGraphics(Place place);

    /// Rebuilds all layouts, clipping and drawables that have changed. Called once a frame before drawing, and by each further `Canvases::UpdateNow`.
    static void PerformUpdate();
};

/// Keeps a list of the widgets that touches can hit, for each canvas.
class RaycastMgr {
public:
    static void RegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    static void UnRegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    /// Returns the widgets of a canvas that touches can hit, in no particular order. Copy the list if widgets may register or unregister while you
    /// use it.
    static const std::vector<engine::Ref<URaycastableWidget>>& GetRaycastableWidgetsForCanvas(const engine::Canvas* canvas);
};

}  // namespace Lumora
