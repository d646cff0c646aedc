// Cuts its object's sprite into pieces that can fly apart. The pieces are children of the object, and inactive at first. The code that uses them
// activates them, and has to move them back to their original positions afterwards.
#pragma once

#include <memory>
#include <vector>

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Object.h"

namespace engine {

class SpriteBreaker final : public Component {
public:
    int columns = 3, rows = 3;
    float pieceGravity = 1;

    /// Returns the pieces of the sprite row by row, from the lower left. The first call creates them as inactive objects: activate them to show them.
    /// There are no pieces for areas that lie completely in the sprite's transparent edges.
    const std::vector<Ref<Object>>& Pieces();

    /// Pushes the pieces of the sprite away from a place in the world, near ones more than far ones. Pieces outside the radius aren't pushed.
    void Push(Vector2 place, float force, float radius);

    FIELDS(columns, rows, pieceGravity)

private:
    std::vector<Ref<Object>> pieces_;
    std::vector<std::unique_ptr<Sprite>> sprites_;
};

}  // namespace engine
