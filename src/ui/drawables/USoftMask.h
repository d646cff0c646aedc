// A mask with soft edges: at each point, its descendants are as transparent as the mask's picture. An inverse mask cuts a hole instead. At most four
// soft masks can be nested.
//
// The mask is drawn into a texture that covers the whole screen, and the materials of its descendants read this texture. Nested masks share one
// texture. It is redrawn only when a mask or the camera has moved or changed.
#pragma once

#include <memory>

#include "ui/core/MaskUtilities.h"
#include "ui/drawables/UMask.h"

namespace engine {
class Batcher;
class RenderTexture;
}  // namespace engine

namespace Lumora {

/// The size of a soft mask's texture, as a part of the screen's width and height: about a half (`x1` and `None`), a quarter (`x2`), an eighth
/// (`x4`) or a sixteenth (`x8`).
enum class DesamplingRate { None = 0, x1 = 1, x2 = 2, x4 = 4, x8 = 8 };
ENUM_NAMES(DesamplingRate, None, x1, x2, x4, x8)

class USoftMask final : public UMask, public ISoftMask {
public:
    DesamplingRate GetDesamplingRate() const { return desamplingRate_; }
    void SetDesamplingRate(DesamplingRate rate);
    float Softness() const { return softness_; }  ///< 1: the edge is as soft as in the mask's picture; the nearer to 0, the harder it is
    void SetSoftness(float softness);
    bool Inverse() const override { return inverse_; }
    void SetInverse(bool isInverse);

    /// Makes the mask redraw its texture before the next frame is shown.
    void SetChanged() { hasChanged_ = true; }
    /// Makes the mask redraw its texture before the next frame, and its descendants fetch the texture again. For nested masks, which share one
    /// texture, the outermost mask does this. Needed when the texture gets another size or belongs to another mask.
    void SetMaskTextureDirty();
    /// Returns the texture into which this mask is drawn. Nested masks share the texture of the outermost one. It's created lazily.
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
    uint32_t seenVersion_ = 0;  ///< version of the mask's transform at the last check, to notice movements
    engine::Matrix4 seenView_;
    std::unique_ptr<engine::Material> shapeMaterial_;
    Ref<engine::RenderTexture> buffer_;
};

}  // namespace Lumora
