// Cuts its object's sprite into pieces that can fly apart. The pieces are objects below this one. They are inactive at first: the code that uses
// them activates them, and has to put them back to their places afterwards.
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

    /// Returns the pieces of the sprite row by row, from the lower left. They are made at the first call. Where the sprite is transparent, there
    /// is no piece.
    const std::vector<Ref<Object>>& Pieces();

    /// Pushes the pieces of the sprite away from a place in the world, the farther ones less. Pieces outside the radius stay.
    void Push(Vector2 place, float force, float radius);

    FIELDS(columns, rows, pieceGravity)

private:
    std::vector<Ref<Object>> pieces_;
    std::vector<std::unique_ptr<Sprite>> sprites_;
};

}  // namespace engine
