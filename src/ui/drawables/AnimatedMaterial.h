// Lets animation clips change the material of a drawable. The clips write the values into an `engine::MeshRenderer` on the same object. This renderer
// is disabled and draws nothing. Whenever the drawable's material is rebuilt, the values are copied into it.
//
// Only shader properties that are listed in `UIConfig::matFloatList` or `UIConfig::matVectorList` are copied.
#pragma once

#include <memory>

#include "engine/render/Mesh.h"

namespace Lumora {

/// Copies the shader properties that animation clips have written into `from` to the material `to`: only those that `UIConfig` lists. No-op if either
/// is null.
void CopyAnimatedProperties(const engine::MeshRenderer* from, engine::Material* to);
/// Returns a copy of a material, or of the engine's sprite material if `material` is null.
std::unique_ptr<engine::Material> CopyOf(const engine::Material* material);

}  // namespace Lumora
