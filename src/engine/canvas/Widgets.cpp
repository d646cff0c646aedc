#include "engine/canvas/Widgets.h"

#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_COMPONENT(CanvasImage)
REGISTER_COMPONENT(CanvasText)
REGISTER_COMPONENT(Button)
REGISTER_COMPONENT(CanvasRaycaster)

// --- Pictures ------------------------------------------------------------------------------------------------------

RectTransform& CanvasPicture::GetRectTransform() const {
    if (auto* rect = dynamic_cast<RectTransform*>(&GetTransform())) return *rect;
    GetObject().SetTransform(std::make_unique<RectTransform>());
    return static_cast<RectTransform&>(GetTransform());
}

void CanvasPicture::OnEnabled() {
    GetObject().GetOrAdd<CanvasRenderer>();
    Refresh();
}

void CanvasPicture::OnDisabled() {
    if (auto* renderer = GetObject().Get<CanvasRenderer>()) renderer->Clear();
}

void CanvasPicture::Refresh() {
    if (!std::exchange(isStale_, true)) Canvases::BeforeNextDraw({this, &CanvasPicture::BuildNow});
}

void CanvasPicture::BuildNow() {
    isStale_ = false;
    if (IsActiveAndEnabled()) Build(GetObject().GetOrAdd<CanvasRenderer>());
}

bool CanvasPicture::IsHit(Vector2 screen, const Camera* camera) const {
    return isHitTarget && GetRectTransform().ContainsScreenPoint(screen, camera);
}

namespace {

void AppendQuad(Mesh& mesh, const Rect& place, const Rect& uv, Color::Bytes color) {
    if (place.width <= 0 || place.height <= 0) return;
    auto first = static_cast<uint16_t>(mesh.positions.size());
    mesh.positions.insert(mesh.positions.end(), {{place.x, place.y}, {place.Right(), place.y}, {place.Right(), place.Top()}, {place.x, place.Top()}});
    mesh.uv0.insert(mesh.uv0.end(), {{uv.x, uv.y, 0, 0}, {uv.Right(), uv.y, 0, 0}, {uv.Right(), uv.Top(), 0, 0}, {uv.x, uv.Top(), 0, 0}});
    mesh.colors.insert(mesh.colors.end(), 4, color);
    for (uint16_t corner : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(static_cast<uint16_t>(first + corner));
}

}  // namespace

void CanvasImage::SetSprite(Sprite* newSprite) {
    if (sprite == newSprite) return;
    sprite = newSprite;
    Refresh();
}
void CanvasImage::SetColor(const Color& newColor) {
    if (color == newColor) return;
    color = newColor;
    Refresh();
}

void CanvasImage::Build(CanvasRenderer& renderer) {
    Mesh mesh;
    const Sprite& picture = sprite ? *sprite : Sprite::White();
    const Rect& area = GetRectTransform().GetRect();
    const Rect& uv = picture.OuterUv();
    if (picture.HasBorder()) {
        const Vector4& border = picture.Border();
        const Rect& inner = picture.InnerUv();
        float shrink = std::min({1.0f, area.width / std::max(border.x + border.z, 1e-3f), area.height / std::max(border.y + border.w, 1e-3f)});
        float x[] = {area.x, area.x + border.x * shrink, area.Right() - border.z * shrink, area.Right()};
        float y[] = {area.y, area.y + border.y * shrink, area.Top() - border.w * shrink, area.Top()};
        float u[] = {uv.x, inner.x, inner.Right(), uv.Right()}, v[] = {uv.y, inner.y, inner.Top(), uv.Top()};
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 3; ++column)
                AppendQuad(mesh, {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                           {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, color.ToBytes());
    } else {
        // The texture holds the sprite without its transparent edges, which still take up their share of the rectangle.
        Vector2 unit{area.width / picture.PixelSize().x, area.height / picture.PixelSize().y};
        const Vector4& padding = picture.Padding();
        Rect place{area.x + padding.x * unit.x, area.y + padding.y * unit.y, area.width - (padding.x + padding.z) * unit.x,
                   area.height - (padding.y + padding.w) * unit.y};
        AppendQuad(mesh, place, uv, color.ToBytes());
    }
    renderer.SetTexture(&picture.GetTexture());
    renderer.SetMesh(mesh);
}

void CanvasText::OnEnabled() {
    Font::onTextureRebuilt.Add(this, &CanvasText::OnFontRebuilt);
    CanvasPicture::OnEnabled();
}
void CanvasText::OnDisabled() {
    Font::onTextureRebuilt.Remove(this, &CanvasText::OnFontRebuilt);
    CanvasPicture::OnDisabled();
}

void CanvasText::SetColor(const Color& newColor) {
    if (style.color == newColor) return;
    style.color = newColor;
    Refresh();
}

void CanvasText::SetText(std::string newText) {
    if (newText == text) return;
    text = std::move(newText);
    Refresh();
}

void CanvasText::Build(CanvasRenderer& renderer) {
    const Rect& area = GetRectTransform().GetRect();
    TextSettings settings = style.SettingsFor(area.Size());
    settings.pivot = GetRectTransform().Pivot();
    TextGenerator generator;
    generator.Generate(ToUtf16(text), settings);
    Mesh mesh;
    generator.AppendTo(mesh);
    renderer.SetTexture(&Font::GlyphTexture());
    renderer.SetMesh(mesh);
}

// --- Button --------------------------------------------------------------------------------------------------------

void Button::OnEvent(EventKind kind, EventData&) {
    if (kind == EventKind::Click && isInteractable) onClick();
}

// --- Hits ----------------------------------------------------------------------------------------------------------

Camera* CanvasRaycaster::EventCamera() const {
    auto* canvas = GetObject().Get<Canvas>();
    return canvas ? canvas->EventCamera() : nullptr;
}

int CanvasRaycaster::RenderPriority() const {
    auto* canvas = GetObject().Get<Canvas>();
    return canvas && canvas->mode == CanvasMode::Overlay ? canvas->RenderOrder() : Raycaster::RenderPriority();
}

void CanvasRaycaster::Raycast(const PointerEvent& pointer, std::vector<RaycastHit>& hits) {
    auto* canvas = GetObject().Get<Canvas>();
    if (!canvas) return;
    Camera* camera = EventCamera();
    const auto& order = canvas->Order();
    for (size_t i = order.size(); i-- > 0;) {
        if (!order[i] || !order[i]->GetObject().IsChildOf(GetObject())) continue;  // drawn with this canvas, but not below it
        auto* picture = order[i]->GetObject().Get<CanvasPicture>();
        if (!picture || !picture->IsActiveAndEnabled() || !picture->IsHit(pointer.position, camera)) continue;
        RaycastHit hit;
        hit.object = &picture->GetObject();
        hit.raycaster = this;
        hit.index = static_cast<int>(hits.size());
        hit.depth = static_cast<int>(i);
        hit.sortingLayer = static_cast<int>(canvas->sortingLayer);
        hit.order = canvas->order;
        hit.renderOrder = canvas->RenderOrder();
        hit.screenPosition = pointer.position;
        hits.push_back(hit);
        return;  // what is drawn on top takes the touch
    }
}

}  // namespace engine
