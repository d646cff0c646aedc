// Copies of materials that obey a mask. Equal requests share one copy, so that what stands under one mask is still drawn together; each is
// given back as often as it was asked for.
#pragma once

#include "engine/render/Material.h"
#include "ui/framework/core/Masks.h"

namespace Lumora {

enum class EStencilOp { Keep, Zero, Replace };
enum class EStencilComp { Equal = 3, Always = 8 };

class StencilMaterial {
public:
    static constexpr int ALL_CHANNELS = 15;
    /// On in what writes a mask: its transparent places are left out.
    static constexpr const char* ALPHA_CLIP = "ALPHA_CLIP";

    /// The material itself when nothing would change.
    static engine::Material* Add(engine::Material* baseMat, int stencilID, EStencilOp operation, EStencilComp compareFunction,
                                 int colorWriteMask = ALL_CHANNELS, int readMask = 255, int writeMask = 255);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
};

/// For drawables inside soft masks: the keyword is on, `_SoftMaskTex` is the mask, and each component of `_MaskInteraction` says for one
/// depth whether the inside (1) or the outside (2) shows; 0 beyond the last.
class SoftStencilMaterial {
public:
    static constexpr const char* KEY_WORD = "SOFTMASK";

    /// `target` is the nearest of so many soft masks above; `holes` has a bit for each further one whose outside shows, the outermost first.
    /// Without a mask the material itself.
    static engine::Material* Add(engine::Material* baseMat, ISoftMask* target, int stencil, int holes = 0);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
};

/// The same for round masks, with `_RoundMaskInfo`.
class RoundMaskMaterial {
public:
    static constexpr const char* KEY_WORD = "ROUNDMASK";

    static engine::Material* Add(engine::Material* baseMat, IRoundMask* target);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
    /// Middle, radius and softness on the screen.
    static engine::Vector4 GetRoundMaskInfo(const IRoundMask& target);
    /// The mask has moved: all its copies learn where it is.
    static void UpdateRoundMaskInfo(const IRoundMask& target);
};

}  // namespace Lumora
