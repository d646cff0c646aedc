// Copies of materials with the settings that a mask needs: one class for each kind of mask in Masks.h. Equal requests share one copy, so that
// the drawables below one mask can be drawn in one batch. Each `Add` needs one `Remove`.
#pragma once

#include "engine/render/Material.h"
#include "ui/framework/core/Masks.h"

namespace Lumora {

enum class EStencilOp { Keep, Zero, Replace };
enum class EStencilComp { Equal = 3, Always = 8 };

class StencilMaterial {
public:
    static constexpr int ALL_CHANNELS = 15;
    /// Keyword of the materials that draw a mask's shape: transparent pixels don't belong to the mask.
    static constexpr const char* ALPHA_CLIP = "ALPHA_CLIP";

    /// Returns a copy of `baseMat` with these stencil settings. If they would change nothing, returns `baseMat` itself.
    static engine::Material* Add(engine::Material* baseMat, int stencilID, EStencilOp operation, EStencilComp compareFunction,
                                 int colorWriteMask = ALL_CHANNELS, int readMask = 255, int writeMask = 255);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
};

/// Materials for drawables inside soft masks. In the copy, `KEY_WORD` is on and `_SoftMaskTex` is the masks' texture. `_MaskInteraction` has a
/// component for each soft mask above, the outermost first: 1 shows what lies inside the mask, 2 what lies outside. 0 means that there is none.
class SoftStencilMaterial {
public:
    static constexpr const char* KEY_WORD = "SOFTMASK";

    /// Returns a copy of `baseMat` for drawables inside soft masks. `target` is the nearest of these masks, and `stencil` is their number. `holes`
    /// has a bit for each of them, the outermost in the lowest bit: set if that mask shows what lies outside. The bit of `target` may be missing.
    /// Returns `baseMat` itself if there is no mask.
    static engine::Material* Add(engine::Material* baseMat, ISoftMask* target, int stencil, int holes = 0);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
};

/// Materials for drawables inside a round mask. In the copy, `KEY_WORD` is on and `_RoundMaskInfo` is the mask's circle.
class RoundMaskMaterial {
public:
    static constexpr const char* KEY_WORD = "ROUNDMASK";

    static engine::Material* Add(engine::Material* baseMat, IRoundMask* target);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
    /// Returns the mask's centre, radius and softness, in screen pixels.
    static engine::Vector4 GetRoundMaskInfo(const IRoundMask& target);
    /// Updates all materials for this round mask. Call it when the mask has moved or changed its size.
    static void UpdateRoundMaskInfo(const IRoundMask& target);
};

}  // namespace Lumora
