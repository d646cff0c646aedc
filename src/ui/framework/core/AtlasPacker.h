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
    /// Pixels kept free on each side of a sprite, so that texture filtering doesn't mix its edge with the sprite beside it.
    static constexpr int PADDING = 1;

    explicit AtlasPacker(engine::Vector2Int size) : root_{{0, 0}, {static_cast<float>(size.x), static_cast<float>(size.y)}} {}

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
    /// An area of the texture, as a node of a tree. Its children divide the area along one axis, and their children divide them along the other: the
    /// texture into strips, a strip into columns, and so on.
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

    Place root_;
    std::unordered_map<int, Used> pictures_;
};

}  // namespace Lumora
