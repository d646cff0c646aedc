// What happens to the interface right before it is drawn, once a frame and in this order:
//
//     layout      widgets that asked for one are measured, children first, and placed, parents first
//     clipping    rectangles and round masks find out what they cut off
//     graphics    drawables whose shape or material changed build them anew
//     afterwards  whoever listens to `AfterGraphics`
//
// What fails ends its own step alone and is logged with the widget's path.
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
    /// Cells of its grid; 0 or less: as many as fit.
    virtual int RowCount() const = 0;
    virtual void SetRowCount(int count) = 0;
    virtual int ColCount() const = 0;
    virtual void SetColCount(int count) = 0;
    virtual int RowSpacing() const = 0;
    virtual void SetRowSpacing(int spacing) = 0;
    virtual int ColSpacing() const = 0;
    virtual void SetColSpacing(int spacing) = 0;
    /// Counts from the right, from the bottom.
    virtual bool FlipHorizontal() const = 0;
    virtual void SetFlipHorizontal(bool isFlipped) = 0;
    virtual bool FlipVertical() const = 0;
    virtual void SetFlipVertical(bool isFlipped) = 0;

    virtual void CalculateLayout() = 0;  ///< measures; its children have been measured
    virtual void SetLayout() = 0;        ///< places; its parent has placed it
};

/// A widget that cuts off what is drawn inside it.
class IClipper {
public:
    virtual ~IClipper() = default;
    virtual void PerformClipping() = 0;
};

class CanvasUpdateMgr {
public:
    // --- Layout. What is asked for a widget happens to the topmost layout that decides over it ---
    static void RegisterWidgetForLayoutRebuild(UWidget* widget);
    static void UnRegisterWidgetForLayoutRebuild(UWidget* widget);
    static bool IsRebuildingLayout();
    /// Around work that may or may not ask for a layout: `EndCheckLayoutDirty` tells whether it did.
    static void BeginCheckLayoutDirty(UWidget* widget);
    static bool EndCheckLayoutDirty(UWidget* widget);
    static void ForceRebuildLayoutImmediate(UWidget* widget);
    static void ForceRebuildLayoutImmediateIfDirty(UWidget* widget);
    /// The two passes over one layout widget and those inside it, for hosts that place their content themselves. What fails is logged.
    static void MeasureLayout(UWidget* widget);
    static void PlaceLayout(UWidget* widget);
    /// By a layout that is placed in another size than the one that it was measured in: both passes run once more.
    static void MeasureAgain();

    // --- Clipping ---
    static void RegisterClipper(IClipper* clipper);
    static void UnRegisterClipper(IClipper* clipper);
    /// For who has placed widgets when all was clipped already: they would show outside for a frame.
    static void ClipAgain();

    // --- Graphics. Requests made while graphics are built are dropped ---
    static void RegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static void UnRegisterGraphicForGraphicRebuild(UGraphic* graphic);
    static bool IsRebuildingGraphics();

    // --- Afterwards, in this order, whoever listened first ---
    enum class Place {
        TextParts,       ///< rich texts place their icons and lines; what these ask for is still built in this frame
        SoftMasks,       ///< draw their textures
        MovingPictures,  ///< emoji, models and particles ask for the next frame
    };
    static engine::Signal<>& AfterGraphics(Place place);

    /// All of it. By the canvases, once a frame.
    static void PerformUpdate();
};

/// The widgets of each canvas that touches may hit.
class RaycastMgr {
public:
    static void RegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    static void UnRegisterRaycastableWidgetForCanvas(engine::Canvas* canvas, URaycastableWidget* widget);
    /// In no order. It changes as widgets come and go.
    static const std::vector<engine::Ref<URaycastableWidget>>& GetRaycastableWidgetsForCanvas(const engine::Canvas* canvas);
};

}  // namespace Lumora
