// A canvas draws all `CanvasRenderer`s below it in the order of the tree, joined into as few draws as possible.
//
// The mode says where. Overlay: on the screen itself, above everything that cameras draw. Camera: at a distance before a camera, filling its view.
// World: in the world, like any other object. Canvases may be nested; a nested one is drawn as part of the canvas above it, unless it overrides the
// sorting.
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
    Ref<Component> camera;  ///< shows the canvas in the camera mode, and finds touches in the world mode; null: the main camera
    float planeDistance = 10;  ///< units between the camera and the canvas, in the camera mode
    bool overridesSorting = false;  ///< a nested canvas is drawn by itself, at its own layer and order (-32768 to 32767)
    Vector2 reference;  ///< smallest size in units: the canvas is scaled so that this always fits. Zero: one unit is one pixel
    bool isPixelPerfect = false;  ///< tells the code that builds meshes for this canvas to align them to whole pixels, by `Snap`

    /// Makes a nested canvas be drawn by itself, at this layer and order. Use this instead of writing `overridesSorting`: it also tells
    /// everything below that the canvas has changed, so that masks above the canvas stop clipping it.
    void SortApart(SortingLayer layer, int newOrder);
    /// Returns the topmost canvas above this one; this one if there is none.
    Canvas* Root();
    /// Returns the canvas that draws the renderers of this one: itself, or the nearest canvas above that is drawn by itself.
    Canvas& Drawer() const;
    float ScaleFactor() const { return scaleFactor_; }
    float ReferencePixelsPerUnit() const { return 100; }
    Rect PixelRect() const;
    /// Returns the camera that converts screen points for this canvas; null for an overlay.
    Camera* EventCamera();

    /// To be called when something on the canvas looks different: the batches are rebuilt before the next draw.
    void MarkChanged() { Mark(false); }
    /// Makes every rectangle on this object and below it look for its canvas again, and calls `OnCanvasChanged` where that is another one.
    void RefreshCanvasesBelow();
    /// To be called when a renderer was added, removed, or moved within the tree: drawing order and batches are rebuilt before the next draw.
    void MarkOrderChanged() { Mark(true); }
    RectTransform& GetRectTransform() const;

    /// Fits the rectangle to the screen or to the camera's view. A nested canvas takes over the mode and the scale factor of its root instead.
    void Fit();
    /// Returns a point in the local space of `space`, moved to the nearest corner of a screen pixel; or a rectangle with its corners so moved.
    Vector2 Snap(Vector2 point, const Transform& space);
    Rect Snap(const Rect& area, const Transform& space);

    /// Returns all renderers that are drawn together with this canvas, in drawing order, including those with nothing to draw. Also updates
    /// their depths (`CanvasRenderer::AbsoluteDepth`), but builds no batches.
    const std::vector<Ref<CanvasRenderer>>& Order();
    /// Returns the place in the drawing order of all canvases. A canvas with a higher one covers the others, and gets the touches first.
    int RenderOrder() const;
    int BatchCount() const { return static_cast<int>(batches_.size()); }
    int RebuildCount() const { return rebuilds_; }  ///< how often the batches were built

    void Draw(Batcher& batcher, const Camera& camera) override;
    void DrawOverlay(Batcher& batcher);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS_AND(Renderer, mode, camera, planeDistance, overridesSorting, reference, isPixelPerfect)

private:
    friend class RectTransform;

    /// One draw of a renderer: its normal one, or the closing one (`SetClosingMaterial`), which follows everything below its object.
    struct Step {
        size_t renderer;  ///< in `order_`
        int fade;         ///< in `fades_`; -1: none
        bool isClosing;
    };
    /// The opacity of a group, which applies to all steps below it.
    struct Fade {
        Ref<CanvasGroup> group;
        int above;  ///< the next group up, in `fades_`; -1: none
    };
    struct Batch {
        AssetRef<const Material> material;
        AssetRef<const Texture> texture;
        std::optional<Rect> clipArea;  ///< in the space of the root canvas
        Vector2 clipSoftness;
        std::vector<Vertex> vertices;  ///< in the canvas's own space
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

    Ref<Canvas> above_;  ///< the next canvas up; written by `RectTransform::FindCanvas`
    bool isChanged_ = true, isOrderChanged_ = true;
    bool overrodeSorting_ = false;  ///< the value of `overridesSorting` that `NoticeSorting` saw last
    float scaleFactor_ = 1;
    int rebuilds_ = 0;
    std::vector<Ref<CanvasRenderer>> order_;
    std::vector<Step> steps_;
    std::vector<Fade> fades_;
    std::vector<Batch> batches_;
};

/// Multiplies the opacity of everything on its object and below it.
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
    /// Raised in each frame before drawing, even without a graphics device, and by every further `UpdateNow`: the moment to build meshes.
    static Signal<> willRender;
    /// Raised when the scale factor of a root canvas has changed, that is, how many pixels one of its units takes.
    static Signal<Canvas*> onScaleChanged;
    /// Calls `build` once, before the next draw. A widget asks for this when it has changed, so that unchanged widgets cost nothing.
    static void BeforeNextDraw(Callback<> build);
    /// Fits all canvases to the screen, and builds every widget that has changed. The engine does this before it draws; call it only if you
    /// need the result earlier in the frame. A re-entrant call does nothing.
    static void UpdateNow();
    static void DrawOverlays();  ///< called by the engine after all cameras have drawn
    static const std::vector<Canvas*>& All();
    /// Returns the canvases that are drawn by themselves, back to front: those that cameras show, by the camera's depth, then overlays.
    static std::vector<Canvas*> InDrawingOrder();
};

}  // namespace engine
