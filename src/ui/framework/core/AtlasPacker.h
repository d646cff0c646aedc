// Finds room for rectangles in one page of an atlas.
//
// A page is filled by shelves as high as the first picture in them; within a shelf, pictures stand side by side, and lower ones on top of one
// another. A freed place takes a picture of its own size or is divided for smaller ones. Places never join again.
#pragma once

#include <array>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"

namespace Lumora {

class AtlasPacker {
public:
    /// Kept free on each side of a picture, so that smooth edges don't mix.
    static constexpr int PADDING = 1;

    explicit AtlasPacker(engine::Vector2Int size) : root_{{0, 0}, {static_cast<float>(size.x), static_cast<float>(size.y)}} {}

    bool IsEmpty() const { return pictures_.empty(); }
    /// A new place for a picture of this size; false when there is no room. `rect` leaves the padding out.
    [[nodiscard]] bool Insert(int rectangleID, engine::Vector2 size, engine::Rect& rect);
    /// One that has a place already, for one more user.
    [[nodiscard]] bool Find(int rectangleID, engine::Rect& rect);
    /// For one user; the last one frees the place. False for a picture that is not here.
    bool Remove(int rectangleID);

private:
    enum Axis { X, Y };
    /// Divided along one axis, its parts along the other, and so on: the page into shelves, a shelf into columns.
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
