// Shows a texture, or a part of it, stretched over its rectangle or as a disc.
#pragma once

#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/EDrawType.h"
#include "ui/drawables/UBaseImage.h"

namespace Lumora {

class URawImage : public UBaseImage {
public:
    engine::Texture* GetTexture() const { return texture_.Get(); }
    void SetTexture(engine::Texture* texture);
    /// Returns the widget's own texture. If it has none, returns the texture of the material, or else the default texture.
    engine::Texture* MainTexture() const override;
    void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) override;
    void SetNativeSize() override;

    bool ForceRenderWhite() const { return forceRenderWhite_; }  ///< draws a plain rectangle while the widget has no texture
    void SetForceRenderWhite(bool isOn) { Set(forceRenderWhite_, isOn); }
    const engine::Rect& UvRect() const { return uvRect_; }  ///< the part of the texture that is shown, in texture coordinates from 0 to 1
    void SetUvRect(const engine::Rect& part) { Set(uvRect_, part); }
    EDrawType DrawType() const { return drawType_; }  ///< `Circle` draws a disc; all other values stretch the texture over the rectangle
    void SetDrawType(EDrawType type) { Set(drawType_, type); }
    /// `Horizontal`: the right half of the rectangle shows the picture, the left half its mirror image. `Vertical`: likewise the upper and the lower
    /// half. No effect if `DrawType` is `Circle`.
    ETransType MirrorType() const { return mirrorType_; }
    void SetMirrorType(ETransType type) { Set(mirrorType_, type); }
    ETransType FlipType() const { return flipType_; }  ///< the axes on which the picture is reversed; no effect if `DrawType` is `Circle`
    void SetFlipType(ETransType type) { Set(flipType_, type); }
    bool PreserveAspect() const { return preserveAspect_; }
    void SetPreserveAspect(bool isOn) { Set(preserveAspect_, isOn); }
    float CircleSize() const { return circleSize_; }  ///< radius of the disc; 1 is half the shorter side of the rectangle
    void SetCircleSize(float size) { Set(circleSize_, size); }
    int CircleSegments() const { return circleSegments_; }
    void SetCircleSegments(int count) { Set(circleSegments_, count); }

    float GetPreferredWidth(float crossSize) override;
    float GetPreferredHeight(float crossSize) override;
    void SetForPreview(const std::string& value, const std::string& data) override;
    void PreviewInRuntime() override { SetForPreview(previewUrl, ""); }

    FIELDS_AND(UBaseImage, texture_, forceRenderWhite_, uvRect_, drawType_, mirrorType_, flipType_, preserveAspect_, circleSize_, circleSegments_)

protected:
    void OnPopulateMesh(VertexHelper& mesh) override;

private:
    template <class V>
    void Set(V& field, std::type_identity_t<V> value) {
        if (SetProperty(field, value)) SetVerticesDirty();
    }
    /// Returns the size of the part of the texture that is shown, in whole pixels.
    Vector2 PixelSize(const engine::Texture& texture) const;

    engine::AssetRef<engine::Texture> texture_;
    bool forceRenderWhite_ = false;
    engine::Rect uvRect_{0, 0, 1, 1};
    EDrawType drawType_ = EDrawType::Simple;
    ETransType mirrorType_ = ETransType::None, flipType_ = ETransType::None;
    bool preserveAspect_ = false;
    float circleSize_ = 1;
    int circleSegments_ = 24;
};

}  // namespace Lumora
