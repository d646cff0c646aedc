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

    /// With a keyword on, if one is named. Null when the configuration does not list the shader.
    static engine::Material* Get(std::string_view shader, std::string_view keyword = {});
    /// Another material in its place; null: the built-in one again.
    static void Replace(std::string_view shader, engine::AssetRef<engine::Material> material);
};

}  // namespace Lumora
