// Copies of materials that obey a mask. Equal requests share one copy, so that what stands under one mask is still drawn together; each is
// given back as often as it was asked for.
#pragma once

#include "engine/render/Material.h"

namespace Lumora {

class URoundMask;
class USoftMask;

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

class SoftStencilMaterial {
public:
    /// `stencil`: how many soft masks stand above.
    static engine::Material* Add(engine::Material* baseMat, USoftMask* target, int stencil);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
};

class RoundMaskMaterial {
public:
    static engine::Material* Add(engine::Material* baseMat, URoundMask* target);
    static void Remove(const engine::Material* customMat);
    static void ClearAll();
    /// Middle, radius and softness on the screen.
    static engine::Vector4 GetRoundMaskInfo(const URoundMask& target);
    /// The mask has moved: all its copies learn where it is.
    static void UpdateRoundMaskInfo(const URoundMask& target);
};

}  // namespace Lumora
