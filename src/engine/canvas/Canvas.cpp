#include "engine/canvas/Canvas.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Batcher.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/system/Screen.h"

namespace engine {

REGISTER_COMPONENT(Canvas)
REGISTER_COMPONENT(CanvasGroup)

namespace {
std::vector<Canvas*> canvases;
std::vector<Callback<>> builds;
bool isUpdating = false;
}  // namespace

Signal<> Canvases::willRender;
Signal<Canvas*> Canvases::onScaleChanged;

void Canvases::UpdateNow() {
    if (isUpdating) return;
    isUpdating = true;
    auto fitted = canvases;
    for (Canvas* canvas : fitted) canvas->Fit();
    while (!builds.empty()) {  // a build may change the size of others
        auto due = std::exchange(builds, {});
        for (const Callback<>& build : due) Guarded(nullptr, "a widget", build);
    }
    willRender();
    isUpdating = false;
}

void Canvases::BeforeNextDraw(Callback<> build) { builds.push_back(std::move(build)); }

const std::vector<Canvas*>& Canvases::All() { return canvases; }

void Canvases::DrawOverlays() {
    std::vector<Canvas*> overlays;
    for (Canvas* canvas : canvases)
        if (canvas->mode == CanvasMode::Overlay && (canvas->IsRoot() || canvas->overridesSorting)) overlays.push_back(canvas);
    if (overlays.empty()) return;
    std::sort(overlays.begin(), overlays.end(), [](const Canvas* a, const Canvas* b) {
        return std::tuple(a->sortingLayer, a->order, a->GetObject().TreeOrder()) < std::tuple(b->sortingLayer, b->order, b->GetObject().TreeOrder());
    });
    Graphics::SetTarget(nullptr);
    Device::ClearStencil();
    auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    Batcher batcher;
    batcher.Begin(Matrix4::Orthographic(0, width, 0, height, -10000, 10000));
    for (Canvas* canvas : overlays) canvas->DrawOverlay(batcher);
    batcher.End();
}

// --- Canvas --------------------------------------------------------------------------------------------------------

void Canvas::OnEnabled() {
    Renderer::OnEnabled();
    canvases.push_back(this);
    Fit();
    GetRectTransform().OnParentChanged();  // what stands below finds its canvas anew
}

void Canvas::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(canvases, this);
    if (GetObject().IsActive()) GetRectTransform().OnParentChanged();
}

RectTransform& Canvas::GetRectTransform() const {
    if (auto* rect = dynamic_cast<RectTransform*>(&GetTransform())) return *rect;
    GetObject().SetTransform(std::make_unique<RectTransform>());
    return static_cast<RectTransform&>(GetTransform());
}

Canvas* Canvas::Root() {
    Canvas* root = this;
    for (Object* object = GetObject().Parent(); object; object = object->Parent())
        if (auto* canvas = object->Get<Canvas>(); canvas && canvas->IsActiveAndEnabled()) root = canvas;
    return root;
}

Rect Canvas::PixelRect() const { return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}; }

Camera* Canvas::EventCamera() {
    Canvas& root = *Root();
    if (root.mode == CanvasMode::Overlay) return nullptr;
    auto* own = dynamic_cast<Camera*>(root.camera.Get());
    return own ? own : Camera::Main();
}

void Canvas::Fit() {
    Canvas& root = *Root();
    if (&root != this) {
        mode = root.mode;
        scaleFactor_ = root.scaleFactor_;
        return;
    }
    if (mode == CanvasMode::World) return;
    Vector2 pixels = PixelRect().Size();
    float scale = reference.x > 0 && reference.y > 0 ? std::min(pixels.x / reference.x, pixels.y / reference.y) : 1;
    if (std::exchange(scaleFactor_, scale) != scale) Canvases::onScaleChanged(this);
    RectTransform& rect = GetRectTransform();
    Vector2 size = pixels / scaleFactor_;
    if (mode == CanvasMode::Overlay) {
        rect.SetRotation({});
        rect.SetLocalScale(Vector3(1, 1, 1) * scaleFactor_);
        rect.SetPosition(pixels / 2);
    } else if (Camera* view = EventCamera()) {
        Vector3 middle = view->ViewportToWorld({0.5f, 0.5f, planeDistance}), top = view->ViewportToWorld({0.5f, 1, planeDistance});
        rect.SetRotation(view->GetTransform().Rotation());
        rect.SetLocalScale(Vector3(1, 1, 1) * (Distance(middle, top) * 2 / size.y));
        rect.SetPosition(middle);
    }
    if (!(rect.GetRect().Size() == size)) rect.SetByCanvas(size);
}

const std::vector<Ref<CanvasRenderer>>& Canvas::Order() {
    if (isChanged_) Rebuild();
    return order_;
}

void Canvas::Rebuild() {
    isChanged_ = false;
    ++rebuilds_;
    order_.clear();
    batches_.clear();
    int depth = 0;
    Matrix4 toCanvas = GetTransform().LocalToWorld().Inverse();

    auto append = [&](CanvasRenderer& renderer, float opacity) {
        const Material* look = renderer.GetMaterial() ? renderer.GetMaterial() : &RenderSystem::Get().SpriteMaterial();
        const Texture* texture = renderer.GetTexture() ? renderer.GetTexture() : &Texture::White();
        const Mesh& mesh = renderer.mesh_;
        bool hasExtras = !mesh.uv1.empty() || !mesh.uv2.empty();
        bool fits = !batches_.empty() && batches_.back().material == look && batches_.back().texture == texture &&
                    batches_.back().extras.empty() != hasExtras && batches_.back().vertices.size() + mesh.positions.size() < 65536;
        if (!fits) batches_.push_back({look, texture, {}, {}, {}});
        Batch& batch = batches_.back();
        size_t first = batch.vertices.size();
        Matrix4 place = toCanvas * renderer.GetTransform().LocalToWorld();
        for (size_t i = 0; i < mesh.positions.size(); ++i) {
            Color::Bytes color = i < mesh.colors.size() ? mesh.colors[i] : Color::Bytes{255, 255, 255, 255};
            color.a = static_cast<uint8_t>(static_cast<float>(color.a) * opacity + 0.5f);
            batch.vertices.push_back({place.Point(mesh.positions[i]), color, i < mesh.uv0.size() ? Vector2{mesh.uv0[i].x, mesh.uv0[i].y} : Vector2()});
            if (hasExtras) batch.extras.push_back({i < mesh.uv1.size() ? mesh.uv1[i] : Vector4(), i < mesh.uv2.size() ? mesh.uv2[i] : Vector4()});
        }
        for (uint16_t index : mesh.indices) batch.indices.push_back(static_cast<uint16_t>(first + index));
    };
    auto visit = [&](auto& self, Object& object, float opacity) -> void {
        if (!object.IsActive()) return;
        if (auto* group = object.Get<CanvasGroup>(); group && group->IsEnabled()) opacity *= group->opacity;
        for (CanvasRenderer* renderer : object.GetAll<CanvasRenderer>()) {
            renderer->depth_ = depth++;
            order_.emplace_back(renderer);
            float shown = opacity * renderer->opacity_;
            if (renderer->IsDrawn() && shown > 0) append(*renderer, shown);
        }
        for (Object* child : object.Children()) {
            auto* nested = child->Get<Canvas>();
            if (!nested || !nested->IsActiveAndEnabled() || !nested->overridesSorting) self(self, *child, opacity);
        }
    };
    // A nested canvas with its own sorting still fades with the groups above it.
    float above = 1;
    for (Object* object = GetObject().Parent(); object; object = object->Parent())
        if (auto* group = object->Get<CanvasGroup>(); group && group->IsEnabled()) above *= group->opacity;
    visit(visit, GetObject(), above);
}

void Canvas::Put(Batcher& batcher) {
    if (isChanged_) Rebuild();
    Matrix4 place = GetTransform().LocalToWorld();
    for (const Batch& batch : batches_) {
        batcher.Use(*batch.material, *batch.texture);
        Vertex* vertex = batcher.AddMesh(batch.vertices.size(), batch.indices, batch.extras);
        for (const Vertex& source : batch.vertices) *vertex++ = {place.Point(source.position), source.color, source.uv};
    }
}

void Canvas::Draw(Batcher& batcher, const Camera& view) {
    if (mode == CanvasMode::Overlay || (!IsRoot() && !overridesSorting)) return;
    if (mode == CanvasMode::Camera && EventCamera() != &view) return;
    // Placed when the camera draws: scaled to nothing around a single picture, it is missing from that one only.
    if (IsRoot() && GetTransform().LocalScale().x != 0) Fit();
    Put(batcher);
}

void Canvas::DrawOverlay(Batcher& batcher) { Put(batcher); }

void CanvasGroup::SetOpacity(float newOpacity) {
    newOpacity = Clamp01(newOpacity);
    if (newOpacity == opacity) return;
    opacity = newOpacity;
    for (Canvas* canvas : GetObject().GetAllInChildren<Canvas>()) canvas->MarkChanged();
    auto* rect = dynamic_cast<RectTransform*>(&GetTransform());
    if (Canvas* canvas = rect ? rect->GetCanvas() : nullptr) canvas->MarkChanged();
}

}  // namespace engine
