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

/// A widget that places its children, usually in a grid.
class ILayoutWidget {
public:
    virtual ~ILayoutWidget() = default;
    /// Number of rows in the widget's grid. 0 or less means as many as fit. `ColCount` is the same for the columns.
    virtual int RowCount() const = 0;
    virtual void SetRowCount(int count) = 0;
    virtual int ColCount() const = 0;
    virtual void SetColCount(int count) = 0;
    virtual int RowSpacing() const = 0;
    virtual void SetRowSpacing(int spacing) = 0;
    virtual int ColSpacing() const = 0;
    virtual void SetColSpacing(int spacing) = 0;
    /// True if the grid is filled from the right instead of the left. With `FlipVertical` it is filled from the bottom instead of the top.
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
    /// Starts to watch for requests for a layout: `EndCheckLayoutDirty` returns whether there was one for this widget in between.
    static void BeginCheckLayoutDirty(UWidget* widget);
    static bool EndCheckLayoutDirty(UWidget* widget);
    static void ForceRebuildLayoutImmediate(UWidget* widget);
    static void ForceRebuildLayoutImmediateIfDirty(UWidget* widget);
    /// Measures a layout widget and the layouts inside it. For widgets that place their content themselves, and call `PlaceLayout` next. Exceptions
    /// are logged.
    static void MeasureLayout(UWidget* widget);
    static void PlaceLayout(UWidget* widget);
    /// Called by a layout while it is placed, if its size differs from the one with which it was measured. The layout that is being rebuilt is then
    /// measured and placed once more.
    static void MeasureAgain();

    // --- Clipping ---
    static void RegisterClipper(IClipper* clipper);
    static void UnRegisterClipper(IClipper* clipper);
    /// Makes all masks compute again what they cut off. Needed after moving widgets late in a frame: they would be drawn outside their mask for one
    /// frame.
    static void ClipAgain();

    // --- Graphics. Requests made while graphics are being rebuilt are dropped ---
    static void RegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static void UnRegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static bool IsRebuildingGraphics();

    // --- After graphics. The signals are raised in this order ---
    enum class Place {
        TextParts,  ///< rich texts place their icons and lines; graphics that this changes are still rebuilt in this frame
        SoftMasks,  ///< soft masks draw their textures
        MovingPictures,  ///< emoji, models and particles show their next picture
    };
    static engine::Signal<>& AfterGraphics(Place place);

    /// Rebuilds all that has changed: layouts, clipping and graphics. Called by the canvases once a frame.
    static void PerformUpdate();
};

/// Knows the widgets that touches may hit, for each canvas.
class RaycastMgr {
public:
    static void RegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    static void UnRegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    /// Returns the widgets of a canvas that touches may hit, in no particular order. The list changes whenever a widget registers or unregisters.
    static const std::vector<engine::Ref<URaycastableWidget>>& GetRaycastableWidgetsForCanvas(const engine::Canvas* canvas);
};

}  // namespace Lumora
