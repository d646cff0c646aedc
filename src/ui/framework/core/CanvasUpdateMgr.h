// Rebuilds what has changed in the interface. Runs once a frame, right before the interface is drawn, in this order:
//
//     layout      widgets that asked for a layout are measured, children first, and then placed, parents first
//     clipping    rectangle and round masks compute what they cut off
//     graphics    drawables whose shape or material changed rebuild them
//     afterwards  the handlers of `AfterGraphics` run
//
// Widgets ask for a layout with `UWidget::SetLayoutDirty`. An exception ends only the step of the widget that threw it, and is logged with that
// widget's path.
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

/// A widget that places its children.
class ILayoutWidget {
public:
    virtual ~ILayoutWidget() = default;
    /// Rows and columns of its grid. 0 or less means as many as fit.
    virtual int RowCount() const = 0;
    virtual void SetRowCount(int count) = 0;
    virtual int ColCount() const = 0;
    virtual void SetColCount(int count) = 0;
    virtual int RowSpacing() const = 0;
    virtual void SetRowSpacing(int spacing) = 0;
    virtual int ColSpacing() const = 0;
    virtual void SetColSpacing(int spacing) = 0;
    /// Fill the grid from the right instead of the left, and from the bottom instead of the top.
    virtual bool FlipHorizontal() const = 0;
    virtual void SetFlipHorizontal(bool isFlipped) = 0;
    virtual bool FlipVertical() const = 0;
    virtual void SetFlipVertical(bool isFlipped) = 0;

    virtual void CalculateLayout() = 0;  ///< measures the widget; its children have been measured before
    virtual void SetLayout() = 0;        ///< places the children; the widget itself has been placed before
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
    /// Call these two before and after some work. `EndCheckLayoutDirty` returns whether the work asked for a layout.
    static void BeginCheckLayoutDirty(UWidget* widget);
    static bool EndCheckLayoutDirty(UWidget* widget);
    static void ForceRebuildLayoutImmediate(UWidget* widget);
    static void ForceRebuildLayoutImmediateIfDirty(UWidget* widget);
    /// The two passes over a layout widget and the layouts inside it, for widgets that place their content themselves. Exceptions are logged.
    static void MeasureLayout(UWidget* widget);
    static void PlaceLayout(UWidget* widget);
    /// Called by a layout while it is placed, if its size differs from the one that it was measured with. Both passes then run once more.
    static void MeasureAgain();

    // --- Clipping ---
    static void RegisterClipper(IClipper* clipper);
    static void UnRegisterClipper(IClipper* clipper);
    /// Repeats the clipping step. Needed after moving widgets later in the same frame: they would be drawn outside their mask for one frame.
    static void ClipAgain();

    // --- Graphics. Requests made while graphics are being rebuilt are dropped ---
    static void RegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static void UnRegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static bool IsRebuildingGraphics();

    // --- After graphics. The signals are raised in this order ---
    enum class Place {
        TextParts,       ///< rich texts place their icons and lines; graphics that this changes are still rebuilt in this frame
        SoftMasks,       ///< soft masks draw their textures
        MovingPictures,  ///< emoji, models and particles show their next picture
    };
    static engine::Signal<>& AfterGraphics(Place place);

    /// Runs all steps. Called by the canvases once a frame.
    static void PerformUpdate();
};

/// The widgets of each canvas that touches may hit.
class RaycastMgr {
public:
    static void RegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    static void UnRegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    /// Returns the list itself, in no particular order. It changes whenever a widget registers or unregisters.
    static const std::vector<engine::Ref<URaycastableWidget>>& GetRaycastableWidgetsForCanvas(const engine::Canvas* canvas);
};

}  // namespace Lumora
