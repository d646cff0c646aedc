// A canvas draws all `CanvasRenderer`s below it in the object tree, in the tree's order, joined into as few draws as possible.
//
// The mode says where the canvas appears. Overlay: on the screen itself, above everything that cameras draw. Camera: at a distance before a
// camera, filling its view. World: in the world, like any other object. Canvases may be nested; a nested one is drawn as part of the canvas above
// it, unless its `overridesSorting` is set.
//
// An unchanged canvas costs nothing but its draws. When a renderer changes, the batches of the canvas that draws it are rebuilt.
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
    Ref<Component> camera;  ///< in the mode Camera, shows the canvas; in the mode World, converts touches on it; null: the main camera
    float planeDistance = 10;  ///< distance from the camera to the canvas in units, in the mode Camera
    /// Whether a nested canvas is drawn separately from the canvas above it, at its own `sortingLayer` and `order` (-32768 to 32767). To set this
    /// at run time, call `SortApart`.
    bool overridesSorting = false;
    Vector2 reference;  ///< an area in units that always fits on the screen: the canvas is scaled for that. Zero: one unit is one pixel
    bool isPixelPerfect = false;  ///< tells the code that builds meshes for this canvas to align them to whole pixels, by `Snap`

    /// Draws this nested canvas separately from the canvas above it, at the given layer and order. Use this instead of writing `overridesSorting`:
    /// it also tells everything below that the canvas has changed, so that masks above the canvas stop clipping it.
    void SortApart(SortingLayer layer, int newOrder);
    /// Returns the topmost canvas above this one in the object tree, or this canvas if there is none above.
    Canvas* Root();
    /// Returns the canvas that draws this canvas's renderers: usually this one; for a nested canvas without `overridesSorting`, the nearest canvas
    /// above that is drawn separately.
    Canvas& Drawer() const;
    float ScaleFactor() const { return scaleFactor_; }
    float ReferencePixelsPerUnit() const { return 100; }
    Rect PixelRect() const;
    /// Returns the camera that converts screen points, such as touches, to places on this canvas; null for an overlay.
    Camera* EventCamera();

    /// Has the canvas's batches (its joined draws) rebuilt before the next draw. To be called when something on the canvas looks different.
    void MarkChanged() { Mark(false); }
    /// Makes every `RectTransform` on this object and below find its canvas again, and calls `OnCanvasChanged` on components whose canvas has
    /// changed.
    void RefreshCanvasesBelow();
    /// Has the drawing order and the batches rebuilt before the next draw. To be called when a renderer was added, removed, or moved within the
    /// object tree.
    void MarkOrderChanged() { Mark(true); }
    RectTransform& GetRectTransform() const;

    /// Fits the canvas's rectangle to the screen or to its camera's view. A nested canvas takes over the mode and the scale factor of its root
    /// canvas instead.
    void Fit();
    /// Moves a point, or the corners of a rectangle, to the nearest corners of screen pixels, so that edges are drawn sharp. Argument and result
    /// are in the local space of `space`.
    Vector2 Snap(Vector2 point, const Transform& space);
    Rect Snap(const Rect& area, const Transform& space);

    /// Returns all renderers that are drawn together with this canvas, in drawing order, including those with nothing to draw. Also updates
    /// their depths (`CanvasRenderer::AbsoluteDepth`), but builds no batches.
    const std::vector<Ref<CanvasRenderer>>& Order();
    /// Returns this canvas's place in the drawing order of all canvases. A canvas with a higher number covers those with lower ones, and gets
    /// touches first.
    int RenderOrder() const;
    int BatchCount() const { return static_cast<int>(batches_.size()); }
    int RebuildCount() const { return rebuilds_; }  ///< how often the batches were built since the canvas was created

    void Draw(Batcher& batcher, const Camera& camera) override;
    void DrawOverlay(Batcher& batcher);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS_AND(Renderer, mode, camera, planeDistance, overridesSorting, reference, isPixelPerfect)

private:
    friend class RectTransform;

    /// One draw of a renderer. A renderer with a closing material (`SetClosingMaterial`) has a second one, after everything below its object.
    struct Step {
        size_t renderer;  ///< index in `order_`
        int fade;  ///< index in `fades_` of the group whose opacity applies; -1: none
        bool isClosing;
    };
    /// A `CanvasGroup` whose opacity applies to the draws of several renderers.
    struct Fade {
        Ref<CanvasGroup> group;
        int above;  ///< index in `fades_` of the nearest group above this one; -1: none
    };
    struct Batch {
        AssetRef<const Material> material;
        AssetRef<const Texture> texture;
        std::optional<Rect> clipArea;  ///< what lies outside is cut off; in the local space of the root canvas
        Vector2 clipSoftness;
        std::vector<Vertex> vertices;  ///< in the local space of the canvas
        std::vector<uint16_t> indices;
        VertexExtras extras;
    };
    void Mark(bool isOrderChanged);
    /// Finds canvases whose `overridesSorting` was written since the last call, and marks them as changed.
    static void NoticeSorting();
    void FindOrder();
    void Build();
    void Append(const CanvasRenderer& renderer, const Material* material, float opacity, const Matrix4& toCanvas);
    void Put(Batcher& batcher);

    Ref<Canvas> above_;  ///< the nearest canvas above this one, or null; written by `RectTransform::FindCanvas`
    bool isChanged_ = true, isOrderChanged_ = true;
    bool overrodeSorting_ = false;  ///< the value of `overridesSorting` that `NoticeSorting` saw last
    float scaleFactor_ = 1;
    int rebuilds_ = 0;
    std::vector<Ref<CanvasRenderer>> order_;
    std::vector<Step> steps_;
    std::vector<Fade> fades_;
    std::vector<Batch> batches_;
};

/// Multiplies the opacity of everything that a canvas draws on this component's object and below, so that all of it can be faded together.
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
    /// Raised once a frame before drawing, and by every further `UpdateNow`, so that widgets can build their meshes. Also raised without a
    /// graphics device.
    static Signal<> willRender;
    /// Raised when a root canvas's scale factor has changed, which is the number of pixels that one of its units takes.
    static Signal<Canvas*> onScaleChanged;
    /// Calls `build` once, before the next draw. A widget that has changed calls this to rebuild its mesh, so that unchanged widgets cost nothing.
    static void BeforeNextDraw(Callback<> build);
    /// Fits all canvases to the screen, and builds every widget that has changed. The engine does this before it draws; call it only if you
    /// need the result earlier in the frame. A re-entrant call does nothing.
    static void UpdateNow();
    static void DrawOverlays();  ///< draws all overlay canvases; called by the engine after all cameras have drawn
    static const std::vector<Canvas*>& All();
    /// Returns all canvases except nested ones that another canvas draws, back to front: first those that cameras show, sorted by the cameras'
    /// `depth`, then the overlays.
    static std::vector<Canvas*> InDrawingOrder();
};

}  // namespace engine
