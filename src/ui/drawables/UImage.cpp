#include "ui/drawables/UImage.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/DynamicAtlasMgr.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/drawables/PictureShapes.h"
#include "ui/drawables/UMaterialEffect.h"

namespace Lumora {

REGISTER_COMPONENT(UImage)

using engine::Sprite;

// --- Sprite --------------------------------------------------------------------------------------------------------

void UImage::SetSprite(Sprite* sprite) {
    if (SupportDynamicAtlas() && HasStarted()) Pack(sprite);
    else Apply(sprite);
}

void UImage::Apply(Sprite* sprite) {
    if (sprite_ == sprite) return;
    Vector2 before = sprite_ ? sprite_->PixelSize() : Vector2(), now = sprite ? sprite->PixelSize() : Vector2();
    bool keepsTexture = (sprite_ ? &sprite_->GetTexture() : nullptr) == (sprite ? &sprite->GetTexture() : nullptr);
    sprite_ = sprite;
    SetAllDirty(!AdaptiveSize() || before == now, keepsTexture);
}

void UImage::Pack(Sprite* sprite) {
    int atlas = GetCanvas() ? GetCanvas()->GetObject().InstanceId() : 0;
    int rectangle = sprite ? static_cast<int>(std::hash<std::string>()(sprite->Name())) : 0;
    if (atlas && rectangle && spriteInfo_.atlasID == atlas && spriteInfo_.rectangleID == rectangle) return;
    DynamicAtlasMgr::RemoveFromDynamicAtlas(spriteInfo_);  // also if there is no canvas: otherwise the old picture would show again
    engine::Texture* page = atlas && sprite ? DynamicAtlasMgr::TryAddToDynamicAtlas(atlas, rectangle, *sprite, spriteInfo_) : nullptr;
    Apply(sprite);
    if (dynamicAtlas_ == page && !page) return;
    dynamicAtlas_ = page;
    SetMaterialDirty();
    SetVerticesDirty();
}

void UImage::SetSupportDynamicAtlas(bool isOn) {
    if (!SetProperty(supportDynamicAtlas_, isOn)) return;
    if (DynamicAtlasValid()) Pack(sprite_.Get());  // the atlas may still hold an older sprite
    SetMaterialDirty();
    SetVerticesDirty();
}

// --- Address -------------------------------------------------------------------------------------------------------

void UImage::SetUrlWithCallback(const std::string& url, engine::Callback<> callback) {
    ShowAsset(*this, &UImage::SetSprite, "Sprite", url, std::move(callback));
}

void UImage::SetForPreview(const std::string& value, const std::string& data) {
    previewUrl = value;
    if (data == "PS_ClearImage") SetSprite(nullptr);
}

// --- Looks ---------------------------------------------------------------------------------------------------------

void UImage::SetGrayed(bool isGrayed) {
    if (SetProperty(grayed_, isGrayed)) SetMaterialDirty();
}
void UImage::SetSilhouettes(bool isOn) {
    if (SetProperty(silhouettes_, isOn)) SetMaterialDirty();
}
void UImage::SetFillMethod(EFillMethod method) {
    if (!SetProperty(fillMethod_, method)) return;
    SetVerticesDirty();
    fillOrigin_ = 0;
}

engine::Material* UImage::GetModifiedMaterial(engine::Material* material) {
    if (grayed_ || silhouettes_) {
        material = MaterialLibrary::Get(grayed_ ? MaterialLibrary::M_GRAYED : MaterialLibrary::M_SILHOUETTES);
        // An effect on the same object needs its own material, which can also be grey or a silhouette.
        for (const UMaterialEffect* effect : GetObject().GetAll<UMaterialEffect>())
            if (effect->IsActiveAndEnabled()) material = MaterialLibrary::Get(effect->Shader(), grayed_ ? "GRAYED" : "SILHOUETTE");
    }
    return UBaseImage::GetModifiedMaterial(material);
}

engine::Texture* UImage::MainTexture() const {
    if (DynamicAtlasValid()) return dynamicAtlas_.Get();
    if (sprite_) return &sprite_->GetTexture();
    engine::Texture* own = GetMaterial() ? GetMaterial()->GetTexture("_MainTex") : nullptr;
    return own ? own : DefaultTexture();
}

// --- Sizes ---------------------------------------------------------------------------------------------------------

float UImage::PixelsPerUnit() const {
    const engine::Canvas* canvas = GetCanvas();
    return (sprite_ ? sprite_->PixelsPerUnit() : 100) / (canvas ? canvas->ReferencePixelsPerUnit() : 100);
}

float UImage::GetPreferredWidth(float) {
    if (!sprite_) return 0;
    bool isBordered = drawType_ == EDrawType::Sliced || drawType_ == EDrawType::Tiled;
    return (isBordered ? sprite_->Border().x + sprite_->Border().z : sprite_->PixelSize().x) / PixelsPerUnit();
}

float UImage::GetPreferredHeight(float) {
    if (!sprite_) return 0;
    bool isBordered = drawType_ == EDrawType::Sliced || drawType_ == EDrawType::Tiled;
    return (isBordered ? sprite_->Border().y + sprite_->Border().w : sprite_->PixelSize().y) / PixelsPerUnit();
}

void UImage::SetNativeSize() {
    if (!sprite_) return;
    Vector2 native = sprite_->PixelSize() / PixelsPerUnit();
    engine::Rect area{0, 0, AdaptiveWidth() ? GetTargetWidth(-1) : native.x, AdaptiveHeight() ? GetTargetHeight(-1) : native.y};
    if (preserveAspect_) FitAspect(area, native, GetRectTransform()->Pivot());
    SetSize(area.Size());
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UImage::StartInRuntime() {
    UBaseImage::StartInRuntime();
    if (SupportDynamicAtlas() && sprite_) Pack(sprite_.Get());
}

void UImage::OnCanvasChanged() {
    UBaseImage::OnCanvasChanged();
    if (drawType_ == EDrawType::Sliced || drawType_ == EDrawType::Tiled) SetVerticesDirty();
}

void UImage::OnWidgetDestroy() {
    DynamicAtlasMgr::RemoveFromDynamicAtlas(spriteInfo_);
    UBaseImage::OnWidgetDestroy();
}

}  // namespace Lumora
