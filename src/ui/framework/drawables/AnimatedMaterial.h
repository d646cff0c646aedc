// Lets animation clips change the material of a drawable. They write the values into an `engine::MeshRenderer` on the same object, which is
// disabled and draws nothing. Whenever the drawable rebuilds its material, the values are copied from there into the drawable's material.
//
// Only properties that the configuration lists are copied: `matFloatList`, `matVectorList`.
#pragma once

#include <memory>

#include "engine/render/Mesh.h"

namespace Lumora {

/// Copies the values that clips have written into `from` to the material `to`. Does nothing if either is null.
void CopyAnimatedProperties(const engine::MeshRenderer* from, engine::Material* to);
/// Returns a new copy of a material; null stands for the default material.
std::unique_ptr<engine::Material> CopyOf(const engine::Material* material);

}  // namespace Lumora
