// Which layers touch each other: content/physics/collisions.json lists for each layer the layers that it meets.
#pragma once

namespace engine {

/// Returns whether colliders on these two layers can touch, in whatever order the layers are given. A pair that isn't listed never touches.
bool LayersMeet(int a, int b);
/// Has the file read again when it's needed next.
void ForgetCollisionMatrix();

}  // namespace engine
