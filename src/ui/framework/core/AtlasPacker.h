// Packs rectangles into one texture of an atlas: finds room for each picture, and frees it again.
//
// The texture is divided into horizontal shelves, each as high as the first picture in it. Within a shelf, pictures stand side by side, and
// lower ones on top of one another. A freed place is used again for a picture of the same size, or divided for smaller ones. Free neighbours
// are never merged.
#pragma once

#include <array>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"

namespace Lumora {

class AtlasPacker {
public:
    /// Pixels kept free on each side of a picture, so that smoothing at its edges doesn't mix it with its neighbour.
    static constexpr int PADDING = 1;

    explicit AtlasPacker(engine::Vector2Int size) : root_{{0, 0}, {static_cast<float>(size.x), static_cast<float>(size.y)}} {}

    bool IsEmpty() const { return pictures_.empty(); }
    /// Finds a new place for a picture. `size` includes the padding, `rect` leaves it out. Returns false if there is no room.
    [[nodiscard]] bool Insert(int rectangleID, engine::Vector2 size, engine::Rect& rect);
    /// Returns the place of a picture that was inserted before, and counts one more user of it. False if the picture isn't here.
    [[nodiscard]] bool Find(int rectangleID, engine::Rect& rect);
    /// Counts one user of a picture less; the last one frees its place. Returns false if the picture isn't here.
    bool Remove(int rectangleID);

private:
    enum Axis { X, Y };
    /// An area of the texture, as a node in a tree. Its parts divide it along one axis, their parts divide them along the other, and so on: the
    /// texture into shelves, a shelf into columns.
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
