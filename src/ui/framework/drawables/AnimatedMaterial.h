// How clips move the material of something on a canvas. They write into a mesh renderer on the same object, which is switched off and draws
// nothing; from there the values go into a private copy of the material, each time the drawable builds its material anew.
//
// The configuration names the properties that are carried over: `matFloatList`, `matVectorList`.
#pragma once

#include <memory>

#include "engine/render/Mesh.h"

namespace Lumora {

/// Either may be null.
void CopyAnimatedProperties(const engine::MeshRenderer* from, engine::Material* to);
/// Of the default material when there is none.
std::unique_ptr<engine::Material> CopyOf(const engine::Material* material);

}  // namespace Lumora
