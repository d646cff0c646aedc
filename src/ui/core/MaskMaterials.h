// Copies of materials with the settings that a mask needs: one class each for stencil, soft and round masks (Masks.h). Equal requests share one copy,
// so that the drawables inside a mask can be drawn in one batch. Each `Add` needs one `Remove`.
#pragma once

#include "engine/render/Material.h"
#include "ui/core/Masks.h"

namespace Lumora {

enum class EStencilOp { Keep, Zero, Replace };
enum class EStencilComp { Equal = 3, Always = 8 };

class StencilMaterial {
public:
    static constexpr int ALL_CHANNELS = 15;
    /// Shader keyword of the materials that draw the shape of a mask: transparent pixels then don't belong to the mask.
    static constexpr const char* ALPHA_CLIP = "ALPHA_CLIP";

    /// Returns a shared copy of `baseMat` with these stencil settings. Each call needs one `Remove`. If `stencilID` is 0 and `colorWriteMask` has all
    /// channels, returns `baseMat` itself.
    static engine::Material* Add(engine::Material* baseMat, int stencilID, EStencilOp operation, EStencilComp compareFunction,
                                 int colorWriteMask = ALL_CHANNELS, int readMask = 255, int writeMask = 255);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
};

/// Copies materials, so that soft masks can cut off what is drawn with them. For the shader, the keyword `KEY_WORD` is on, and `_SoftMaskTex` is the
/// texture of the masks. `_MaskInteraction` has a number for each of up to four nested masks, the outermost first. 0: there is no mask; 1: the mask
/// shows what lies inside its shape; 2: what lies outside.
class SoftStencilMaterial {
public:
    static constexpr const char* KEY_WORD = "SOFTMASK";

    /// Returns a shared copy of `baseMat` for drawables inside soft masks. Each call needs one `Remove`.
    /// `target`: the innermost mask; if it is null, the function returns `baseMat` itself. `stencil`: how many soft masks are around the drawable.
    /// `holes`: a bit for each mask, the outermost in the lowest bit; 1: the mask is inverted, and shows what lies outside its shape.
    static engine::Material* Add(engine::Material* baseMat, ISoftMask* target, int stencil, int holes = 0);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
};

/// Copies materials for drawables inside a round mask. In each copy, the shader keyword `KEY_WORD` is on, and `_RoundMaskInfo` is the mask's circle.
class RoundMaskMaterial {
public:
    static constexpr const char* KEY_WORD = "ROUNDMASK";

    static engine::Material* Add(engine::Material* baseMat, IRoundMask* target);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
    /// Returns the circle that a mask shows, in screen pixels: x and y of the centre, radius, and width of the soft edge.
    static engine::Vector4 GetRoundMaskInfo(const IRoundMask& target);
    /// Updates all materials for this round mask. Call it when the mask has moved or changed its size or softness.
    static void UpdateRoundMaskInfo(const IRoundMask& target);
};

}  // namespace Lumora
