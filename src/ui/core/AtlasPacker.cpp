#include "ui/core/AtlasPacker.h"

#include <algorithm>

namespace Lumora {

AtlasPacker::Place* AtlasPacker::Insert(Place& place, Axis axis, const std::array<float, 2>& size) {
    Axis other = axis == X ? Y : X;
    if (place.used || place.length[other] < size[other]) return nullptr;
    if (place.parts.empty() && place.length == size) {
        place.used = true;
        return &place;
    }
    float free = place.length[axis];
    for (const auto& part : place.parts) {
        if (Place* found = Insert(*part, other, size)) return found;
        free -= part->length[axis];
    }
    if (free < size[axis]) return nullptr;

    auto made = std::make_unique<Place>(place.at, place.length);
    made->at[axis] += place.length[axis] - free;
    made->length[axis] = size[axis];
    Place& part = *place.parts.emplace_back(std::move(made));
    // The lowest strip that is high enough is tried first.
    if (axis == Y) std::sort(place.parts.begin(), place.parts.end(), [](const auto& a, const auto& b) { return a->length[Y] < b->length[Y]; });
    return Insert(part, other, size);
}

engine::Rect AtlasPacker::Inside(const Place& place) {
    return {place.at[X] + PADDING, place.at[Y] + PADDING, place.length[X] - 2 * PADDING, place.length[Y] - 2 * PADDING};
}

bool AtlasPacker::Insert(int rectangleID, engine::Vector2 size, engine::Rect& rect) {
    Place* place = Insert(*root_, Y, {size.x, size.y});
    if (!place) return false;
    pictures_[rectangleID] = {place, 1};
    rect = Inside(*place);
    return true;
}

bool AtlasPacker::Find(int rectangleID, engine::Rect& rect) {
    auto found = pictures_.find(rectangleID);
    if (found == pictures_.end()) return false;
    ++found->second.users;
    rect = Inside(*found->second.place);
    return true;
}

bool AtlasPacker::Remove(int rectangleID) {
    auto found = pictures_.find(rectangleID);
    if (found == pictures_.end()) return false;
    if (--found->second.users <= 0) {
        found->second.place->used = false;
        pictures_.erase(found);
    }
    return true;
}

}  // namespace Lumora
