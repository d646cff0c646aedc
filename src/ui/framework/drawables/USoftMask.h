// A mask that also fades what is drawn below it, by the opacity of its own picture. Inverse, it cuts a hole.
//
// The outermost one of several within one another holds a small texture of the screen, and each depth has one channel of it: red, green,
// blue, alpha. What is drawn below reads it there. It is drawn anew when one of these masks has changed or moved, or the view has.
#pragma once

#include <memory>

#include "ui/framework/core/MaskUtilities.h"
#include "ui/framework/drawables/UMask.h"

namespace engine {
class Batcher;
class RenderTexture;
}  // namespace engine

namespace Lumora {

/// How much smaller than the screen the texture of a soft mask is.
enum class DesamplingRate { None = 0, x1 = 1, x2 = 2, x4 = 4, x8 = 8 };
ENUM_NAMES(DesamplingRate, None, x1, x2, x4, x8)

class USoftMask final : public UMask, public ISoftMask {
public:
    DesamplingRate GetDesamplingRate() const { return desamplingRate_; }
    void SetDesamplingRate(DesamplingRate rate);
    float Softness() const { return softness_; }  ///< 1: as soft as the picture. Towards 0 its edge gets hard
    void SetSoftness(float softness);
    bool Inverse() const override { return inverse_; }
    void SetInverse(bool isInverse);

    /// The texture shows something else.
    void SetChanged() { hasChanged_ = true; }
    /// The texture gets another size or owner: what stands below takes it anew.
    void SetMaskTextureDirty();
    /// That of the outermost mask, made when first asked for.
    engine::Texture* SoftMaskBuffer() override;

    bool IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const override;
    void OnParentChanged() override;
    void OnCanvasChanged() override;

    FIELDS_AND(UMask, desamplingRate_, softness_, inverse_)

protected:
    void UpdateGeometry() override;
    void OnDefaultShow() override;
    void OnDefaultHide() override;

private:
    static void UpdateMaskTextures();
    MaskUtilities::MaskInfo MasksAbove() const;
    USoftMask& Outermost();
    bool TakeChange();
    void UpdateMaskTexture();
    void DrawShape(engine::Batcher& batcher, int depth);
    void GiveBufferBack();

    DesamplingRate desamplingRate_ = DesamplingRate::x4;
    float softness_ = 1;
    bool inverse_ = false;
    bool hasChanged_ = true;
    uint32_t seenVersion_ = 0;  ///< of its place
    engine::Matrix4 seenView_;
    std::unique_ptr<engine::Material> shapeMaterial_;
    Ref<engine::RenderTexture> buffer_;
};

}  // namespace Lumora
