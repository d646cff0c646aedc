// A canvas draws the canvas renderers below it in the order of the tree, joined into as few draws as possible.
//
// Overlay: one unit is one pixel, above everything. Camera: stands before a camera and fills its view. World: an object like any
// other. Canvases may be nested; a nested one is drawn as part of the canvas above, unless it overrides the sorting.
//
// An unchanged canvas costs nothing but its draws; one changed renderer rebuilds its own mesh and this canvas's batches.
#pragma once

#include <vector>

#include "engine/base/Signal.h"
#include "engine/render/Renderer.h"

namespace engine {

class CanvasRenderer;
class RectTransform;

enum class CanvasMode { Overlay, Camera, World };
ENUM_NAMES(CanvasMode, Overlay, Camera, World)

class Canvas final : public Renderer {
public:
    CanvasMode mode = CanvasMode::Overlay;
    Ref<Component> camera;  ///< for the camera mode; null: the main camera
    float planeDistance = 10;
    bool overridesSorting = false;  ///< for nested canvases; the order is -32768 to 32767
    Vector2 reference;  ///< size that the design counts on; the canvas is never smaller. Zero: one unit is one pixel

    Canvas* Root();
    bool IsRoot() { return Root() == this; }
    float ScaleFactor() const { return scaleFactor_; }
    float ReferencePixelsPerUnit() const { return 100; }
    Rect PixelRect() const;
    /// The camera that points go through: none for an overlay.
    Camera* EventCamera();

    /// Something below changed: the batches are made anew before the next draw.
    void MarkChanged() { isChanged_ = true; }
    RectTransform& GetRectTransform() const;

    /// Fits the rectangle to the screen or to the camera's view.
    void Fit();
    /// Renderers in drawing order; brings their depths up to date.
    const std::vector<Ref<CanvasRenderer>>& Order();
    int BatchCount() const { return static_cast<int>(batches_.size()); }
    int RebuildCount() const { return rebuilds_; }  ///< how often the batches were made

    void Draw(Batcher& batcher, const Camera& camera) override;
    void DrawOverlay(Batcher& batcher);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS_AND(Renderer, mode, camera, planeDistance, overridesSorting, reference)

private:
    struct Batch {
        const Material* material;
        const Texture* texture;
        std::vector<Vertex> vertices;  ///< in the canvas's own space
        std::vector<uint16_t> indices;
        std::vector<VertexExtras> extras;
    };
    void Rebuild();
    void Put(Batcher& batcher);

    bool isChanged_ = true;
    float scaleFactor_ = 1;
    int rebuilds_ = 0;
    std::vector<Ref<CanvasRenderer>> order_;
    std::vector<Batch> batches_;
};

/// Fades everything below it.
class CanvasGroup final : public Component {
public:
    float Opacity() const { return opacity; }
    void SetOpacity(float newOpacity);  ///< cut to 0..1

    float opacity = 1;
    FIELDS(opacity)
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
};

}  // namespace engine
