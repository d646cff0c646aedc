// Manages the space in one texture of an atlas: finds a free area for each sprite, and frees it again. `DynamicAtlasMgr` draws the sprites there.
//
// The texture is divided into horizontal strips, each as high as the first sprite in it. In a strip, sprites stand side by side, and lower ones are
// stacked. A freed area is used again for a sprite of the same size, or divided for smaller ones. Free neighbours are never merged.
#pragma once

#include <array>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"

namespace Lumora {

class AtlasPacker {
public:
    /// Pixels that stay free at each edge of a sprite's area, so that texture filtering doesn't mix neighbouring sprites. The sprite is drawn smaller
    /// to make room for them.
    static constexpr int PADDING = 1;

    explicit AtlasPacker(engine::Vector2Int size)
        : root_(new Place{.at = {0, 0}, .length = {static_cast<float>(size.x), static_cast<float>(size.y)}}) {}

    bool IsEmpty() const { return pictures_.empty(); }
    /// Reserves an area for a sprite that isn't in the texture yet. `size` includes the padding; `rect` is set to the area without padding. Both are
    /// in pixels. Returns false if there is no room.
    [[nodiscard]] bool Insert(int rectangleID, engine::Vector2 size, engine::Rect& rect);
    /// Sets `rect` to the area of a sprite that is in the texture already, and counts one more user of it. Returns false if the sprite isn't there.
    [[nodiscard]] bool Find(int rectangleID, engine::Rect& rect);
    /// Counts one user less of a sprite in the texture. When no user is left, the area is free again. Returns false if the sprite isn't there.
    bool Remove(int rectangleID);

private:
    enum Axis { X, Y };
    /// A rectangle of the texture. `parts` divide it: the whole texture into rows, a row into columns, a column into rows again, and so on.
    struct Place {
        std::array<float, 2> at, length;
        bool used = false;
        std::vector<std::unique_ptr<Place>> parts = {};
    };
    struct Used {
        Place* place;
        int users;
    };
    static Place* Insert(Place& place, Axis axis, const std::array<float, 2>& size);
    static engine::Rect Inside(const Place& place);

    std::unique_ptr<Place> root_;  ///< the whole texture; on the heap, because `pictures_` may refer to it, and packers are moved
    std::unordered_map<int, Used> pictures_;
};

}  // namespace Lumora
