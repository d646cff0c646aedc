// The framework's own materials, one for each of its shaders, made when first asked for.
#pragma once

#include <string_view>

#include "engine/render/Material.h"

namespace Lumora {

class MaterialLibrary {
public:
    static constexpr const char *M_STATIC_BLUR = "Lumora/StaticBlur", *M_GRAYED = "Lumora/Grayed", *M_SILHOUETTES = "Lumora/Silhouettes",
                                *M_OUTLINE = "Lumora/Outline", *M_SOFTMASKABLE = "Lumora/SoftMaskDefault", *M_DRAW = "Lumora/Hidden/DrawAtlas",
                                *M_EFFICIENT_BLUR = "Lumora/Hidden/EfficientBlur", *M_SOFTMASK = "Lumora/Hidden/SoftMask", *M_ROUND = "Lumora/Round",
                                *M_BLUR = "Lumora/Blur", *M_PALETTE = "Lumora/Palette";

    /// Returns the material of a shader, in which `keyword` is switched on, if one is given. Null if the shader isn't in `UIConfig::defaultShaders`.
    static engine::Material* Get(std::string_view shader, std::string_view keyword = {});
    /// Makes `Get` return another material for this shader. Null brings the built-in one back.
    static void Replace(std::string_view shader, engine::AssetRef<engine::Material> material);
};

}  // namespace Lumora
