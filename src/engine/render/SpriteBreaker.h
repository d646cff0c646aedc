// Cuts its object's sprite into pieces that can fly apart. The pieces are made once, hidden until used, and listed in a fixed
// order, row by row from the lower left; whoever uses them puts them back.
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

    const std::vector<Ref<Object>>& Pieces();

    /// Pushes the pieces within a radius away from a place, less with distance.
    void Push(Vector2 place, float force, float radius);

    FIELDS(columns, rows, pieceGravity)

private:
    std::vector<Ref<Object>> pieces_;
    std::vector<std::unique_ptr<Sprite>> sprites_;
};

}  // namespace engine
