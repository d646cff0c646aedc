// Shows a sprite: stretched over its rectangle, sliced, tiled, filled in part as in a progress bar, or cut to a circle or a frame (`EDrawType`).
//
//     image.SetSprite(Load<Sprite>("icons/coin"));
//     image.SetUrl("icons/coin");        // the old picture stays until the new one is loaded
#pragma once

#include "engine/render/Sprite.h"
#include "ui/core/FSpriteInfo.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/EDrawType.h"
#include "ui/drawables/UBaseImage.h"

namespace Lumora {

class UImage : public UBaseImage {
public:
    engine::Sprite* GetSprite() const { return sprite_.Get(); }
    void SetSprite(engine::Sprite* sprite);
    void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) override;
    void SetNativeSize() override;

    // --- Looks ---
    bool Grayed() const { return grayed_; }
    void SetGrayed(bool isGrayed);
    bool Silhouettes() const { return silhouettes_; }  ///< draws only the sprite's shape, in the widget's colour; ignored while `Grayed`
    void SetSilhouettes(bool isOn);
    bool ForceRenderWhite() const { return forceRenderWhite_; }  ///< draws a plain rectangle while the widget has no sprite
    void SetForceRenderWhite(bool isOn) { Set(forceRenderWhite_, isOn); }

    // --- Shape ---
    EDrawType DrawType() const { return drawType_; }
    void SetDrawType(EDrawType type) { Set(drawType_, type); }
    /// `Horizontal`: the right half of the rectangle shows the picture, the left half its mirror image. `Vertical`: likewise the upper and the lower
    /// half. Only for the draw types `Simple` and `Sliced`.
    ETransType MirrorType() const { return mirrorType_; }
    void SetMirrorType(ETransType type) { Set(mirrorType_, type); }
    ETransType FlipType() const { return flipType_; }  ///< the axes on which the picture is reversed; only for the draw types `Simple` and `Sliced`
    void SetFlipType(ETransType type) { Set(flipType_, type); }
    bool PreserveAspect() const { return preserveAspect_; }
    void SetPreserveAspect(bool isOn) { Set(preserveAspect_, isOn); }
    bool FillCenter() const { return fillCenter_; }  ///< for sliced and tiled pictures: whether the part inside the sprite's border is drawn
    void SetFillCenter(bool isOn) { Set(fillCenter_, isOn); }
    /// Cuts a picture with the draw type `Simple` to the outline of its sprite, if the sprite has one. While this is on, the picture isn't flipped or
    /// mirrored.
    bool UseSpriteMesh() const { return useSpriteMesh_; }
    void SetUseSpriteMesh(bool isOn) { Set(useSpriteMesh_, isOn); }
    /// In sliced and tiled pictures, divides the size of the borders and tiles. A change shows only when the mesh is next rebuilt.
    float PixelsPerUnitMultiplier() const { return pixelsPerUnitMultiplier_; }
    void SetPixelsPerUnitMultiplier(float factor) { pixelsPerUnitMultiplier_ = std::max(factor, 0.01f); }

    // --- Filled pictures ---
    EFillMethod FillMethod() const { return fillMethod_; }
    void SetFillMethod(EFillMethod method);  ///< also resets `FillOrigin` to 0
    int FillOrigin() const { return fillOrigin_; }  ///< side or corner from which, or around which, the picture is filled: see `EOrigin360`
    void SetFillOrigin(int origin) { Set(fillOrigin_, origin); }
    float FillAmount() const { return fillAmount_; }
    void SetFillAmount(float amount) { Set(fillAmount_, engine::Clamp01(amount)); }
    bool FillClockwise() const { return fillClockwise_; }
    void SetFillClockwise(bool isOn) { Set(fillClockwise_, isOn); }
    /// With `Radial360`: the picture begins to fill at a corner, not at the middle of a side. `FillOrigin` is then the index of the corner: lower
    /// right, upper right, upper left, lower left.
    bool FillDiagonal() const { return fillDiagonal_; }
    void SetFillDiagonal(bool isOn) { Set(fillDiagonal_, isOn); }

    // --- Circles and frames ---
    /// Outer radius of a picture with the draw type `Circle` or `CircleFrame`. 1 is half the shorter side of the rectangle.
    float CircleSize() const { return circleSize_; }
    void SetCircleSize(float size) { Set(circleSize_, size); }
    /// Radius of the hole in a picture with the draw type `Circle`. 1 is half the shorter side of the rectangle; 0: no hole.
    float CircleInnerSize() const { return circleInnerSize_; }
    void SetCircleInnerSize(float size) { Set(circleInnerSize_, size); }
    int CircleSegments() const { return circleSegments_; }
    void SetCircleSegments(int count) { Set(circleSegments_, count); }
    float FrameThickness() const { return frameThickness_; }
    void SetFrameThickness(float thickness) { Set(frameThickness_, thickness); }

    /// Shows only the part `EmojiRect` of the sprite (0 to 1 on both axes): for emoji that have all their frames in one sprite.
    bool EmojiMode() const { return emojiMode_; }
    void SetEmojiMode(bool isOn) { Set(emojiMode_, isOn); }
    const engine::Rect& EmojiRect() const { return emojiRect_; }
    void SetEmojiRect(const engine::Rect& part) { Set(emojiRect_, part); }
    float EmojiAspectRatio() const { return emojiAspectRatio_; }
    void SetEmojiAspectRatio(float ratio) { Set(emojiAspectRatio_, ratio); }

    // --- Dynamic atlas: the sprite is copied into a texture that all pictures of a canvas share, see DynamicAtlasMgr.h ---
    virtual bool SupportDynamicAtlas() const { return supportDynamicAtlas_; }
    virtual void SetSupportDynamicAtlas(bool isOn);
    bool DynamicAtlasValid() const { return SupportDynamicAtlas() && dynamicAtlas_; }
    const FSpriteInfo& SpriteInfo() const { return spriteInfo_; }
    /// Returns the sprite's area in `MainTexture`, in texture coordinates from 0 to 1: left, bottom, right, top.
    engine::Vector4 OuterUv() const;

    float PixelsPerUnit() const;
    engine::Texture* MainTexture() const override;
    engine::Material* GetModifiedMaterial(engine::Material* material) override;
    float GetPreferredWidth(float crossSize) override;
    float GetPreferredHeight(float crossSize) override;
    void SetForPreview(const std::string& value, const std::string& data) override;
    void PreviewInRuntime() override { SetForPreview(previewUrl, ""); }
    void OnCanvasChanged() override;

    FIELDS_AND(UBaseImage, sprite_, grayed_, silhouettes_, forceRenderWhite_, drawType_, mirrorType_, flipType_, preserveAspect_, fillCenter_,
               useSpriteMesh_, pixelsPerUnitMultiplier_, fillMethod_, fillOrigin_, fillAmount_, fillClockwise_, fillDiagonal_, circleSize_,
               circleInnerSize_, circleSegments_, frameThickness_, emojiMode_, emojiRect_, emojiAspectRatio_, supportDynamicAtlas_)

protected:
    void OnPopulateMesh(VertexHelper& mesh) override;
    void StartInRuntime() override;
    void OnWidgetDestroy() override;

private:
    /// The sprite's areas in the texture that is drawn, and its sizes. `outer` (with the border) and `inner` (without) are in texture coordinates.
    /// `padding`, the transparent edges that were cut off, and `border` are in pixels. All four are left, bottom, right, top.
    struct Measures {
        engine::Vector4 outer, inner, padding, border;
        Vector2 size;
    };
    template <class V>
    void Set(V& field, std::type_identity_t<V> value) {
        if (SetProperty(field, value)) SetVerticesDirty();
    }
    void Apply(engine::Sprite* sprite);
    void Pack(engine::Sprite* sprite);

    // --- UImageMeshes.cpp ---
    Measures GetMeasures() const;
    /// Returns where the sprite is drawn, without the transparent edges that were cut off: left, bottom, right, top.
    engine::Vector4 DrawingDimensions(bool preservesAspect) const;
    engine::Vector4 AdjustedBorders(const engine::Rect& area) const;
    void AddSimple(VertexHelper& mesh, bool preservesAspect) const;
    void AddOutlined(VertexHelper& mesh) const;
    void AddShape(VertexHelper& mesh) const;
    void AddSliced(VertexHelper& mesh) const;
    void AddTiled(VertexHelper& mesh) const;
    // --- UImageFilled.cpp ---
    void AddFilled(VertexHelper& mesh) const;

    engine::AssetRef<engine::Sprite> sprite_;
    bool grayed_ = false, silhouettes_ = false, forceRenderWhite_ = false;
    EDrawType drawType_ = EDrawType::Simple;
    ETransType mirrorType_ = ETransType::None, flipType_ = ETransType::None;
    bool preserveAspect_ = false, fillCenter_ = true, useSpriteMesh_ = false;
    float pixelsPerUnitMultiplier_ = 1;
    EFillMethod fillMethod_ = EFillMethod::Radial360;
    int fillOrigin_ = 0;
    float fillAmount_ = 1;
    bool fillClockwise_ = true, fillDiagonal_ = false;
    float circleSize_ = 1, circleInnerSize_ = 0;
    int circleSegments_ = 24;
    float frameThickness_ = 10;
    bool emojiMode_ = false;
    engine::Rect emojiRect_;
    float emojiAspectRatio_ = 1;
    bool supportDynamicAtlas_ = false;
    engine::AssetRef<engine::Texture> dynamicAtlas_;
    FSpriteInfo spriteInfo_;
};

}  // namespace Lumora
