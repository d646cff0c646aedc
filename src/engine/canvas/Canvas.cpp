#include "engine/canvas/Canvas.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Batcher.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/scene/SceneWorld.h"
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
    for (Canvas* canvas : fitted)
        if (canvas->IsActiveAndEnabled()) canvas->Fit();
    while (!builds.empty()) {  // building one widget may change others, which are then built as well
        auto due = std::exchange(builds, {});
        for (const Callback<>& build : due) Guarded(nullptr, "a widget", build);
    }
    willRender();
    isUpdating = false;
}

void Canvases::BeforeNextDraw(Callback<> build) { builds.push_back(std::move(build)); }

std::vector<Canvas*> Canvases::InDrawingOrder() {
    SceneWorld::Get().UpdateTreeOrder();
    struct Entry {
        bool isOverlay;
        float cameraDepth;
        int camera;
        DrawPlace place;
        Canvas* canvas;
    };
    std::vector<Entry> entries;
    for (Canvas* canvas : canvases) {
        if (&canvas->Drawer() != canvas) continue;
        const Camera* view = canvas->EventCamera();
        entries.push_back(
            {canvas->Root()->mode == CanvasMode::Overlay, view ? view->depth : 0, view ? view->InstanceId() : 0, canvas->PlaceInDrawing(), canvas});
    }
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        return std::tie(a.isOverlay, a.cameraDepth, a.camera, a.place) < std::tie(b.isOverlay, b.cameraDepth, b.camera, b.place);
    });
    std::vector<Canvas*> ordered;
    for (const Entry& entry : entries) ordered.push_back(entry.canvas);
    return ordered;
}

void Canvases::DrawOverlays() {
    auto drawn = InDrawingOrder();
    std::erase_if(drawn, [](Canvas* canvas) { return canvas->Root()->mode != CanvasMode::Overlay; });
    if (drawn.empty()) return;
    Graphics::SetTarget(nullptr);
    Device::ClearStencil();
    auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    Batcher batcher;
    batcher.Begin(Matrix4::Orthographic(0, width, 0, height, -10000, 10000));
    for (Canvas* canvas : drawn) canvas->DrawOverlay(batcher);
    batcher.End();
}

// --- Canvas --------------------------------------------------------------------------------------------------------

void Canvas::OnEnabled() {
    Renderer::OnEnabled();
    canvases.push_back(this);
    Fit();
    RefreshCanvasesBelow();
}

void Canvas::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(canvases, this);
    if (GetObject().IsActive()) RefreshCanvasesBelow();
}

void Canvas::RefreshCanvasesBelow() { GetRectTransform().OnParentChanged(); }

void Canvas::SortApart(SortingLayer layer, int newOrder) {
    if (!overridesSorting) SetEnabled(false);  // enabling it again tells the components on it that their canvas has changed
    overridesSorting = true;
    sortingLayer = layer;
    order = newOrder;
    SetEnabled(true);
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

Vector2 Canvas::Snap(Vector2 point, const Transform& space) {
    const Camera* view = EventCamera();
    Vector3 world = space.ToWorld(point), pixel = view ? view->WorldToScreen(world) : world;
    pixel = {std::round(pixel.x), std::round(pixel.y), pixel.z};
    return space.ToLocal(view ? view->ScreenToWorld(pixel) : pixel).XY();
}

Rect Canvas::Snap(const Rect& area, const Transform& space) {
    Vector2 low = Snap(Vector2{area.x, area.y}, space), high = Snap(Vector2{area.Right(), area.Top()}, space);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// --- Order ---------------------------------------------------------------------------------------------------------

Canvas& Canvas::Drawer() const {
    auto* drawer = const_cast<Canvas*>(this);
    while (!drawer->overridesSorting && drawer->above_) drawer = drawer->above_.Get();
    return *drawer;
}

void Canvas::NoticeSorting() {
    for (Canvas* canvas : canvases) {
        if (std::exchange(canvas->overrodeSorting_, canvas->overridesSorting) == canvas->overridesSorting) continue;
        canvas->MarkOrderChanged();  // from here on it is drawn separately, or by the outer canvas
        if (canvas->above_) canvas->above_->MarkOrderChanged();
    }
}

void Canvas::Mark(bool isOrderChanged) {
    Canvas& drawer = Drawer();
    drawer.isChanged_ = true;
    if (isOrderChanged) drawer.isOrderChanged_ = true;
    EventSystem::Get().MarkHitsChanged();
}

const std::vector<Ref<CanvasRenderer>>& Canvas::Order() {
    NoticeSorting();
    Canvas& drawer = Drawer();
    if (drawer.isOrderChanged_) drawer.FindOrder();
    return drawer.order_;
}

int Canvas::RenderOrder() const {
    auto drawn = Canvases::InDrawingOrder();
    return static_cast<int>(std::find(drawn.begin(), drawn.end(), &Drawer()) - drawn.begin());
}

void Canvas::FindOrder() {
    isOrderChanged_ = false;
    order_.clear();
    steps_.clear();
    fades_.clear();
    auto fadeOf = [this](const Object& object, int above) {
        auto* group = object.Get<CanvasGroup>();
        if (!group || !group->IsEnabled()) return above;
        fades_.push_back({group, above});
        return static_cast<int>(fades_.size()) - 1;
    };
    auto visit = [&](auto& self, const Object& object, int fade) -> void {
        if (!object.IsActive()) return;
        fade = fadeOf(object, fade);
        size_t first = steps_.size();
        for (CanvasRenderer* renderer : object.GetAll<CanvasRenderer>()) {
            if (!renderer->IsEnabled()) continue;
            renderer->depth_ = static_cast<int>(order_.size());
            steps_.push_back({order_.size(), fade, false});
            order_.emplace_back(renderer);
        }
        size_t last = steps_.size();
        for (const Object* child : object.Children()) {
            auto* nested = child->Get<Canvas>();
            if (!nested || !nested->IsActiveAndEnabled() || !nested->overridesSorting) self(self, *child, fade);
        }
        while (last-- > first)
            if (order_[steps_[last].renderer]->closingMaterial_ != nullptr) steps_.push_back({steps_[last].renderer, fade, true});
    };
    // A nested canvas with its own sorting still fades with the groups above it.
    auto fadeAbove = [&](auto& self, const Object* object) -> int { return object ? fadeOf(*object, self(self, object->Parent())) : -1; };
    visit(visit, GetObject(), fadeAbove(fadeAbove, GetObject().Parent()));
}

// --- Batches -------------------------------------------------------------------------------------------------------

void Canvas::Build() {
    Order();
    isChanged_ = false;
    ++rebuilds_;
    batches_.clear();
    cover_ = nullptr;
    std::vector<float> shares;  // the opacity of each fade, multiplied by those above it
    for (const Fade& fade : fades_)
        shares.push_back((fade.above < 0 ? 1 : shares[static_cast<size_t>(fade.above)]) * (fade.group ? Clamp01(fade.group->opacity) : 1));
    Matrix4 toCanvas = GetTransform().LocalToWorld().Inverse();
    for (const Step& step : steps_) {
        const CanvasRenderer* renderer = order_[step.renderer].Get();
        if (!renderer || !renderer->IsDrawn()) continue;
        float opacity = Clamp01(renderer->opacity_) * (step.fade < 0 ? 1 : shares[static_cast<size_t>(step.fade)]);
        const Material* material = step.isClosing ? renderer->ClosingMaterial() : renderer->GetMaterial();
        if (opacity > 0 && (material || !step.isClosing)) Append(*renderer, material, opacity, toCanvas);
        if (!cover_ && opacity == 1 && renderer->IsSolid()) cover_ = renderer;
    }
}

void Canvas::Append(const CanvasRenderer& renderer, const Material* material, float opacity, const Matrix4& toCanvas) {
    if (!material) material = &RenderSystem::Get().SpriteMaterial();
    const Texture* texture = renderer.GetTexture() ? renderer.GetTexture() : &Texture::White();
    const Mesh& mesh = renderer.mesh_;
    uint8_t channels = mesh.Channels(material->GetShader().Channels());
    Vector2 softness = renderer.clipArea_ ? renderer.clipSoftness_ : Vector2();
    auto joins = [&](const Batch& last) {
        return last.material == material && last.texture == texture && last.clipArea == renderer.clipArea_ && last.clipSoftness == softness &&
               last.extras.channels == channels && last.vertices.size() + mesh.positions.size() < 65536;
    };
    if (batches_.empty() || !joins(batches_.back())) batches_.push_back({material, texture, renderer.clipArea_, softness, {}, {}, {channels, {}}});
    Batch& batch = batches_.back();
    size_t first = batch.vertices.size();
    Matrix4 place = toCanvas * renderer.GetTransform().LocalToWorld();
    for (size_t i = 0; i < mesh.positions.size(); ++i) {
        Color::Bytes color = i < mesh.colors.size() ? mesh.colors[i] : Color::Bytes{255, 255, 255, 255};
        color.a = static_cast<uint8_t>(static_cast<float>(color.a) * opacity + 0.5f);
        batch.vertices.push_back({place.Point(mesh.positions[i]), color, i < mesh.uv0.size() ? Vector2{mesh.uv0[i].x, mesh.uv0[i].y} : Vector2()});
    }
    mesh.AddValues(channels, batch.extras.values);
    for (uint16_t index : mesh.indices) batch.indices.push_back(static_cast<uint16_t>(first + index));
}

void Canvas::Put(Batcher& batcher) {
    // Batches keep their material and texture loaded, but the owner of these may have destroyed them explicitly.
    auto hasLost = [](const Batch& batch) { return !batch.material || !batch.texture; };
    NoticeSorting();
    if (isChanged_ || std::ranges::any_of(batches_, hasLost)) Build();
    Matrix4 place = GetTransform().LocalToWorld();
    for (const Batch& batch : batches_) {
        std::optional<Clip> clip;
        if (batch.clipArea) clip = Clip{Root()->GetTransform().LocalToWorld().Inverse(), *batch.clipArea, batch.clipSoftness};
        batcher.Use(*batch.material, *batch.texture, clip);
        Vertex* vertex = batcher.AddMesh(batch.vertices.size(), batch.indices, batch.extras);
        for (const Vertex& source : batch.vertices) *vertex++ = {place.Point(source.position), source.color, source.uv};
    }
}

void Canvas::Draw(Batcher& batcher, const Camera& view) {
    Canvas& root = *Root();
    if (root.mode == CanvasMode::Overlay || (&root != this && !overridesSorting)) return;
    if (root.mode == CanvasMode::Camera && EventCamera() != &view) return;
    // Fitted once more, since the camera may have moved. A scale of 0 stays: code sets it to hide the canvas while it takes a picture of the screen.
    if (&root == this && GetTransform().LocalScale().x != 0) Fit();
    Put(batcher);
}

void Canvas::DrawOverlay(Batcher& batcher) { Put(batcher); }

bool Canvas::Covers(const Camera& view) {
    if (EventCamera() != &view || &Drawer() != this) return false;
    NoticeSorting();
    if (isChanged_) Build();
    if (!cover_) return false;
    // Each corner of the rectangle has to lie on or beyond the same corner of the view.
    constexpr Vector2 CORNERS[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    return std::ranges::equal(cover_->GetMesh().positions, CORNERS, [&](const Vector3& position, Vector2 corner) {
        Vector3 place = view.WorldToViewport(cover_->GetTransform().ToWorld(position));
        return (place.x - 0.5f) * corner.x >= 0.5f && (place.y - 0.5f) * corner.y >= 0.5f;
    });
}

// --- Groups --------------------------------------------------------------------------------------------------------

void CanvasGroup::SetOpacity(float newOpacity) {
    newOpacity = Clamp01(newOpacity);
    if (newOpacity == opacity) return;
    opacity = newOpacity;
    Tell(&Canvas::MarkChanged);
}

void CanvasGroup::OnEnabled() { Tell(&Canvas::MarkOrderChanged); }
void CanvasGroup::OnDisabled() { Tell(&Canvas::MarkOrderChanged); }
void CanvasGroup::OnAnimationWrote() { Tell(&Canvas::MarkChanged); }

void CanvasGroup::Tell(void (Canvas::*mark)()) {
    for (Canvas* canvas : GetObject().GetAllInChildren<Canvas>()) (canvas->*mark)();
    auto* rect = dynamic_cast<RectTransform*>(&GetTransform());
    if (Canvas* canvas = rect ? rect->GetCanvas() : nullptr) (canvas->*mark)();
}

}  // namespace engine
