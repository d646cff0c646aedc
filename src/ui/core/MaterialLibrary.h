// The materials of the framework's own shaders. Each is created when it is first needed, and then shared.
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

    /// Returns the shared material of a shader. If a `keyword` is given, returns another one, in which this shader keyword is on. Null if the shader
    /// isn't in `UIConfig::defaultShaders`.
    static engine::Material* Get(std::string_view shader, std::string_view keyword = {});
    /// Makes `Get` return another material for this shader when it is called without a keyword. Null brings the built-in one back.
    static void Replace(std::string_view shader, engine::AssetRef<engine::Material> material);
};

}  // namespace Lumora
