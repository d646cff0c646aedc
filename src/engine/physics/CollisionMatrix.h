// Says which layers can touch each other. The file content/physics/collisions.json lists the pairs.
#pragma once

namespace engine {

/// Returns whether colliders on these two layers can touch each other, as content/physics/collisions.json says.
bool LayersMeet(int a, int b);
/// Drops what was read from content/physics/collisions.json. The file is read again when it's next needed.
void ForgetCollisionMatrix();

}  // namespace engine
