// A canvas draws the canvas renderers below it in the order of the tree, joined into as few draws as possible.
//
// Overlay: one unit is one pixel, above everything. Camera: stands before a camera and fills its view. World: an object like any
// other. Canvases may be nested; a nested one is drawn as part of the canvas above, unless it overrides the sorting.
//
// An unchanged canvas costs nothing but its draws; one changed renderer rebuilds its own mesh and the batches of the canvas that
// draws it.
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
    Ref<Component> camera;  ///< for the camera mode; null: the main camera
    float planeDistance = 10;
    bool overridesSorting = false;  ///< a nested canvas is drawn apart, by its own layer and order, which is -32768 to 32767
    Vector2 reference;  ///< size that the design counts on; the canvas is never smaller. Zero: one unit is one pixel
    bool isPixelPerfect = false;  ///< whoever builds meshes for it keeps to whole pixels; see `Snap`

    /// Draws it apart from now on, and tells what stands below: masks further up cut it no longer. A written field would tell nobody.
    void SortApart(SortingLayer layer, int newOrder);
    Canvas* Root();
    /// The one that draws what stands here: this canvas, or the nearest one above that is drawn by itself.
    Canvas& Drawer() const;
    float ScaleFactor() const { return scaleFactor_; }
    float ReferencePixelsPerUnit() const { return 100; }
    Rect PixelRect() const;
    /// The camera that points go through: none for an overlay.
    Camera* EventCamera();

    /// Something below looks different: the batches are made anew before the next draw.
    void MarkChanged() { Mark(false); }
    /// They find their canvas anew.
    void TellThoseBelow();
    /// Something came, went, or stands elsewhere in the tree.
    void MarkOrderChanged() { Mark(true); }
    RectTransform& GetRectTransform() const;

    /// Fits the rectangle to the screen or to the camera's view.
    void Fit();
    /// A place in that space, moved to the nearest corner of four pixels, and a rectangle with such corners.
    Vector2 Snap(Vector2 point, const Transform& space);
    Rect Snap(const Rect& area, const Transform& space);

    /// Renderers in drawing order, those with nothing to draw included; brings their depths up to date, but builds no batches.
    const std::vector<Ref<CanvasRenderer>>& Order();
    /// Place among all canvases: a later one covers an earlier one, and takes its touches.
    int RenderOrder() const;
    int BatchCount() const { return static_cast<int>(batches_.size()); }
    int RebuildCount() const { return rebuilds_; }  ///< how often the batches were made

    void Draw(Batcher& batcher, const Camera& camera) override;
    void DrawOverlay(Batcher& batcher);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS_AND(Renderer, mode, camera, planeDistance, overridesSorting, reference, isPixelPerfect)

private:
    friend class RectTransform;

    /// One draw of a renderer, or the closing one, which follows all that stands below it.
    struct Step {
        size_t renderer;  ///< in `order_`
        int fade;         ///< in `fades_`; -1: none
        bool isClosing;
    };
    struct Fade {
        Ref<CanvasGroup> group;
        int above;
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
    static void NoticeSorting();
    void FindOrder();
    void Build();
    void Append(const CanvasRenderer& renderer, const Material* material, float opacity, const Matrix4& toCanvas);
    void Put(Batcher& batcher);

    Ref<Canvas> above_;  ///< the next one up; kept by the rectangles
    bool isChanged_ = true, isOrderChanged_ = true;
    bool overrodeSorting_ = false;  ///< when the order was looked at last
    float scaleFactor_ = 1;
    int rebuilds_ = 0;
    std::vector<Ref<CanvasRenderer>> order_;
    std::vector<Step> steps_;
    std::vector<Fade> fades_;
    std::vector<Batch> batches_;
};

/// Fades everything below it.
class CanvasGroup final : public Component {
public:
    float Opacity() const { return opacity; }
    void SetOpacity(float newOpacity);  ///< cut to 0..1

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
    /// Raised exactly once a frame, before drawing, also without a renderer: whoever builds meshes does it now.
    static Signal<> willRender;
    /// A root canvas shows its units in more or fewer pixels than before.
    static Signal<Canvas*> onScaleChanged;
    /// Once, before the next drawing: how a widget builds what changed, while unchanged ones cost nothing.
    static void BeforeNextDraw(Callback<> build);
    /// For a caller in the middle of a frame; does nothing while the event runs.
    static void UpdateNow();
    static void DrawOverlays();  ///< after all cameras
    static const std::vector<Canvas*>& All();
    /// Those that are drawn by themselves, back to front: cameras by their depth, then the overlays.
    static std::vector<Canvas*> InDrawingOrder();
};

}  // namespace engine
