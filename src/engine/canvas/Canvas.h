// A canvas draws all `CanvasRenderer`s on its object and the descendants, in the order of the object tree, joined into as few draws as possible.
//
// The mode says where the canvas appears. Overlay: on the screen itself, above everything that cameras draw. Camera: at a distance before a camera,
// filling its view. World: in the world, like any other object.
//
// Canvases may be nested. An inner canvas takes over the mode, camera and scale of the outer one. It's also drawn as part of the outer one, unless
// its `overridesSorting` is set.
//
// While nothing on a canvas changes, it costs only its draws. When a renderer changes, all batches (joined draws) of the canvas that draws it are
// rebuilt.
#pragma once

#include <vector>

#include "engine/base/Signal.h"
#include "engine/render/Renderer.h"

namespace engine {

class CanvasGroup;
class CanvasRenderer;
class RectTransform;

enum class CanvasMode { Overlay, Camera, World };
ENUM_NAMES(CanvasMode, Overlay, Camera, World)

class Canvas final : public Renderer {
public:
    CanvasMode mode = CanvasMode::Overlay;
    /// The camera that shows the canvas (mode Camera), or that converts touches to points on it (mode World). Null: the main camera.
    Ref<Component> camera;
    float planeDistance = 10;  ///< distance from the camera to the canvas in units, in the mode Camera
    /// True: a nested canvas is drawn separately from the outer one, at its own `sortingLayer` and `order`. To set this at run time, call
    /// `SortApart`.
    bool overridesSorting = false;
    /// Width and height, in units, of an area that always fits on the screen: the canvas is scaled for that. Zero: one unit is one pixel.
    Vector2 reference;
    bool isPixelPerfect = false;  ///< true: code that builds meshes for this canvas should align them to whole pixels with `Snap`

    /// Draws this nested canvas separately from the outer one, at the given layer and order. Call this instead of writing `overridesSorting`: it also
    /// tells the components on the canvas, so that masks on the outer canvas stop clipping them.
    void SortApart(SortingLayer layer, int newOrder);
    /// Returns the outermost canvas that contains this one; this canvas itself if it isn't nested.
    Canvas* Root();
    /// Returns the canvas that draws this canvas's renderers: usually this one. For a nested canvas without `overridesSorting`, it's the nearest
    /// outer canvas that has `overridesSorting` or isn't nested.
    Canvas& Drawer() const;
    float ScaleFactor() const { return scaleFactor_; }
    float ReferencePixelsPerUnit() const { return 100; }
    Rect PixelRect() const;
    /// Returns the camera that converts screen points, such as touches, to points on this canvas; null for an overlay.
    Camera* EventCamera();

    /// Marks the canvas's batches (its joined draws) as outdated, so that they are rebuilt before the next draw. Call it when something on the canvas
    /// looks different.
    void MarkChanged() { Mark(false); }
    /// Makes the `RectTransform`s of this object and its descendants look up their canvas again, and calls `OnCanvasChanged` on the components whose
    /// canvas has changed.
    void RefreshCanvasesBelow();
    /// Marks the drawing order and the batches (joined draws) as outdated, so that they are rebuilt before the next draw. Call it when a renderer was
    /// added, removed, or moved within the object tree.
    void MarkOrderChanged() { Mark(true); }
    RectTransform& GetRectTransform() const;

    /// Fits the canvas's rectangle to the screen or to its camera's view; in the mode World it stays as it is. A nested canvas instead takes over the
    /// mode and the scale factor of its root canvas.
    void Fit();
    /// Returns `point`, moved to the nearest corner of a screen pixel, so that edges are drawn sharp. `point` and the result are in the local space
    /// of `space`.
    Vector2 Snap(Vector2 point, const Transform& space);
    Rect Snap(const Rect& area, const Transform& space);

    /// Returns the active renderers that are drawn together with this canvas, in drawing order. For a nested canvas without `overridesSorting`, they
    /// include the outer canvas's renderers.
    const std::vector<Ref<CanvasRenderer>>& Order();
    /// Returns this canvas's index in the drawing order of all canvases. A canvas covers the canvases with a lower index, and gets touches before
    /// them.
    int RenderOrder() const;
    int BatchCount() const { return static_cast<int>(batches_.size()); }
    int RebuildCount() const { return rebuilds_; }  ///< how many times the batches were built since the canvas was created

    void Draw(Batcher& batcher, const Camera& camera) override;
    bool Covers(const Camera& camera) override;
    void DrawOverlay(Batcher& batcher);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS_AND(Renderer, mode, camera, planeDistance, overridesSorting, reference, isPixelPerfect)

private:
    friend class RectTransform;

    /// One step of drawing the canvas: draws the mesh of one renderer. A mask's mesh is drawn twice: first to begin the mask, and again after the
    /// object's descendants, to end it.
    struct Step {
        size_t renderer;  ///< which renderer is drawn: its index in the list of all renderers (`order_`)
        int fade;  ///< index in `fades_` of the nearest `CanvasGroup` that fades the renderer; -1: none
        bool isClosing;  ///< true: this step draws a mask's mesh again after the mask's descendants, which ends the mask
    };
    /// An entry of `fades_`, the list of all `CanvasGroup`s that fade renderers of this canvas.
    struct Fade {
        Ref<CanvasGroup> group;
        int above;  ///< index in `fades_` of the nearest outer `CanvasGroup`, whose opacity is multiplied with this one's; -1: none
    };
    struct Batch {
        AssetRef<const Material> material;
        AssetRef<const Texture> texture;
        std::optional<Rect> clipArea;  ///< in the local space of the root canvas; what lies outside of this area is cut off
        Vector2 clipSoftness;
        std::vector<Vertex> vertices;  ///< in the local space of the canvas
        std::vector<uint16_t> indices;
        VertexExtras extras;
    };
    void Mark(bool isOrderChanged);
    /// Finds canvases whose `overridesSorting` was written since the last call, and marks their drawing order as outdated.
    static void NoticeSorting();
    void FindOrder();
    void Build();
    void Append(const CanvasRenderer& renderer, const Material* material, float opacity, const Matrix4& toCanvas);
    void Put(Batcher& batcher);

    Ref<Canvas> above_;  ///< the nearest outer canvas; null if this canvas isn't nested
    bool isChanged_ = true, isOrderChanged_ = true;
    bool overrodeSorting_ = false;  ///< the value of `overridesSorting` that `NoticeSorting` saw last
    float scaleFactor_ = 1;
    int rebuilds_ = 0;
    std::vector<Ref<CanvasRenderer>> order_;
    std::vector<Step> steps_;
    std::vector<Fade> fades_;
    std::vector<Batch> batches_;
    Ref<const CanvasRenderer> cover_;  ///< the first solid renderer with full opacity, usually a panel's background; null if there is none
};

/// Multiplies the opacity of everything that a canvas draws on this component's object and its descendants, so that all of it can be faded together.
class CanvasGroup final : public Component {
public:
    float Opacity() const { return opacity; }
    void SetOpacity(float newOpacity);  ///< clamped to 0..1

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimationWrote() override;

    float opacity = 1;
    FIELDS(opacity)

private:
    void Tell(void (Canvas::*mark)());
};

class Canvases {
public:
    /// Raised by every `UpdateNow`, so at least once in each frame, before the canvases are drawn. UI code then updates its layouts and meshes.
    static Signal<> willRender;
    /// Raised when a canvas's scale factor (pixels per unit) has changed. Not raised for nested canvases.
    static Signal<Canvas*> onScaleChanged;
    /// Calls `build` once, before the next draw. A widget that has changed calls this to rebuild its mesh, so that unchanged widgets cost nothing.
    static void BeforeNextDraw(Callback<> build);
    /// Fits all canvases to the screen or their cameras, and builds the meshes of all widgets that have changed. The engine does this before it
    /// draws; call it only if you need the result earlier in the frame. A re-entrant call does nothing.
    static void UpdateNow();
    static void DrawOverlays();  ///< draws all overlay canvases; called by the engine after all cameras have drawn
    /// Returns the canvases in the order in which they are drawn: first the canvases that cameras show, sorted by the cameras' `depth`, then the
    /// overlays. A nested canvas is only included if its `overridesSorting` is set.
    static std::vector<Canvas*> InDrawingOrder();
};

}  // namespace engine
