// Which layers touch each other: content/physics/collisions.json lists for each layer the layers that it meets.
#pragma once

namespace engine {

/// The same in both orders; a pair that is listed nowhere never touches.
bool LayersMeet(int a, int b);
/// The file is read anew when it is needed next.
void ForgetCollisionMatrix();

}  // namespace engine
