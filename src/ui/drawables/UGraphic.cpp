#include "ui/drawables/UGraphic.h"

#include "engine/canvas/Canvas.h"
#include "engine/render/Material.h"
#include "engine/render/RenderSystem.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/core/VertexHelper.h"

namespace Lumora {

using engine::Color;
using engine::Material;
using engine::Rect;
using engine::Texture;

namespace {

engine::AssetRef<Texture> defaultTexture;
engine::AssetRef<Material> defaultMaterial;

// Shared by all drawables, because they are built one after the other.
VertexHelper vertexHelper;
engine::Mesh workerMesh;

}  // namespace

// --- Looks ---------------------------------------------------------------------------------------------------------

void UGraphic::SetColor(const Color& color) {
    if (SetProperty(color_, color)) SetVerticesDirty();
}

std::string UGraphic::ColorCode() const { return GetColor().ToText().substr(0, 7); }

void UGraphic::SetColorCode(std::string_view code) {
    if (Color color; Color::FromText(code, color)) SetColor(color);
}

Texture* UGraphic::DefaultTexture() { return defaultTexture ? defaultTexture.Get() : &Texture::White(); }
void UGraphic::SetDefaultTexture(Texture* texture) { defaultTexture = texture; }
Material* UGraphic::DefaultMaterial() { return defaultMaterial.Get(); }
void UGraphic::SetDefaultMaterial(Material* material) { defaultMaterial = material; }

Material* UGraphic::GetMaterial() const { return material_ ? material_.Get() : DefaultMaterial(); }

void UGraphic::SetMaterial(Material* material) {
    if (material_ == material) return;
    material_ = material;
    SetMaterialDirty();
}

Material* UGraphic::MaterialInRendering() const { return CanvasRenderer() ? CanvasRenderer()->GetMaterial() : nullptr; }

Material* UGraphic::MaterialForRendering() const {
    Material* material = GetMaterial();
    for (IMaterialModifier* modifier : GetObject().GetAll<IMaterialModifier>()) material = modifier->GetModifiedMaterial(material);
    return material;
}

// --- Building ------------------------------------------------------------------------------------------------------

void UGraphic::SetVerticesDirty() {
    if (!SupportsRebuild()) return;
    areVertsDirty_ = true;
    CanvasUpdateMgr::RegisterGraphicForGraphicRebuild(this);
    onVerticesDirty();
}

void UGraphic::SetMaterialDirty() {
    if (!SupportsRebuild()) return;
    isMaterialDirty_ = true;
    CanvasUpdateMgr::RegisterGraphicForGraphicRebuild(this);
    onMaterialDirty();
}

void UGraphic::SetAllDirty(bool skipLayout, bool skipMaterial) {
    if (!skipLayout) SetLayoutDirty();
    if (!skipMaterial) SetMaterialDirty();
    SetVerticesDirty();
}

void UGraphic::Rebuild() {
    if (!CanvasRenderer() || CanvasRenderer()->IsCulled()) return;
    // If a step throws an exception, it stays marked as dirty.
    if (areVertsDirty_) UpdateGeometry();
    areVertsDirty_ = false;
    if (isMaterialDirty_) UpdateMaterial();
    isMaterialDirty_ = false;
}

void UGraphic::OnCullingChanged() {
    bool isWaiting = areVertsDirty_ || isMaterialDirty_;
    if (isWaiting && CanvasRenderer() && !CanvasRenderer()->IsCulled()) CanvasUpdateMgr::RegisterGraphicForGraphicRebuild(this);
}

void UGraphic::UpdateGeometry() {
    const Rect& rect = GetRectTransform()->GetRect();
    vertexHelper.Clear();
    if (rect.width >= 0 && rect.height >= 0) OnPopulateMesh(vertexHelper);
    for (IMeshModifier* modifier : GetObject().GetAll<IMeshModifier>()) modifier->ModifyMesh(vertexHelper);
    vertexHelper.FillMesh(workerMesh);
    CanvasRenderer()->SetMesh(workerMesh);
    ApplyOpacity();
}

void UGraphic::OnPopulateMesh(VertexHelper& mesh) {
    Rect rect = GetPixelAdjustedRect();
    Color::Bytes color = GetColor().ToBytes();
    mesh.Clear();
    mesh.AddVert({rect.x, rect.y}, color, {0, 0, 0, 0});
    mesh.AddVert({rect.x, rect.Top()}, color, {0, 1, 0, 0});
    mesh.AddVert({rect.Right(), rect.Top()}, color, {1, 1, 0, 0});
    mesh.AddVert({rect.Right(), rect.y}, color, {1, 0, 0, 0});
    mesh.AddTriangle(0, 1, 2);
    mesh.AddTriangle(2, 3, 0);
}

void UGraphic::UpdateMaterial() {
    CanvasRenderer()->SetMaterial(MaterialForRendering());
    CanvasRenderer()->SetTexture(MainTexture());
}

namespace {
engine::Canvas* PixelPerfect(engine::Canvas* canvas) {
    bool keepsToPixels = canvas && canvas->isPixelPerfect && canvas->mode != engine::CanvasMode::World && canvas->ScaleFactor() != 0;
    return keepsToPixels ? canvas : nullptr;
}
}  // namespace

Rect UGraphic::GetPixelAdjustedRect() const {
    const Rect& rect = GetRectTransform()->GetRect();
    engine::Canvas* canvas = PixelPerfect(GetCanvas());
    return canvas ? canvas->Snap(rect, GetTransform()) : rect;
}

engine::Vector2 UGraphic::PixelAdjustPoint(Vector2 point) const {
    engine::Canvas* canvas = PixelPerfect(GetCanvas());
    return canvas ? canvas->Snap(point, GetTransform()) : point;
}

// --- Opacity -------------------------------------------------------------------------------------------------------

void UGraphic::ApplyOpacity() {
    if (CanvasRenderer()) CanvasRenderer()->SetOpacity(selfAlpha_ * selfOpacity_);
}

void UGraphic::SetAlphaActive(bool isActive) {
    if (SetProperty(selfAlpha_, isActive ? 1.0f : 0.0f)) ApplyOpacity();
}

void UGraphic::ApplyRendererOpacity(float opacity) {
    if (SetProperty(selfOpacity_, opacity)) ApplyOpacity();
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UGraphic::OnQuickShow() {
    URaycastableWidget::OnQuickShow();
    SetAlphaActive(true);
}

void UGraphic::OnQuickHide() {
    URaycastableWidget::OnQuickHide();
    SetAlphaActive(false);
}

void UGraphic::OnDefaultShow() {
    URaycastableWidget::OnDefaultShow();
    SetMaterialDirty();
    SetVerticesDirty();
}

void UGraphic::OnDefaultHide() {
    URaycastableWidget::OnDefaultHide();
    CanvasUpdateMgr::UnRegisterGraphicForGraphicRebuild(this);
    if (CanvasRenderer()) CanvasRenderer()->Clear();
}

void UGraphic::OnRectChanged() {
    URaycastableWidget::OnRectChanged();
    SetVerticesDirty();
}

void UGraphic::OnAnimationWrote() {
    URaycastableWidget::OnAnimationWrote();
    SetMaterialDirty();
    SetVerticesDirty();
}

}  // namespace Lumora
