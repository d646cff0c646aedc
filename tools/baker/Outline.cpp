#include "Outline.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace baker {

using engine::Image, engine::Vector2;

namespace {

constexpr size_t MOST_CORNERS = 12;

float Turn(Vector2 a, Vector2 b, Vector2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

/// Returns the convex hull of all visible pixels, clockwise. In pixels; y counts upwards.
std::vector<Vector2> Hull(const Image& picture) {
    std::vector<Vector2> points;  // for each x from left to right, the lowest and the highest corner of a visible pixel
    for (int x = 0; x <= picture.width; ++x) {
        int low = picture.height, high = 0;
        for (int column : {x - 1, x})
            for (int y = 0; y < picture.height; ++y)
                if (column >= 0 && column < picture.width && picture.At(column, y)[3] > 0)
                    low = std::min(low, picture.height - 1 - y), high = std::max(high, picture.height - y);
        if (high == 0) continue;
        for (int y : {low, high}) points.push_back({static_cast<float>(x), static_cast<float>(y)});
    }
    std::vector<Vector2> hull;
    auto add = [&hull](Vector2 point, size_t first) {
        while (hull.size() >= first + 2 && Turn(hull[hull.size() - 2], hull.back(), point) >= 0) hull.pop_back();
        hull.push_back(point);
    };
    for (Vector2 point : points) add(point, 0);  // the upper side, from left to right
    size_t lower = hull.size() - 1;
    for (size_t i = points.size() - 1; i-- > 0;) add(points[i], lower);
    hull.pop_back();
    return hull;
}

/// Returns the point where the two neighbours of a side would meet if they were longer.
Vector2 Meeting(const std::vector<Vector2>& hull, size_t side) {
    size_t count = hull.size();
    Vector2 a = hull[(side + count - 1) % count], b = hull[side], c = hull[(side + 1) % count], d = hull[(side + 2) % count];
    Vector2 first = b - a, second = d - c, between = c - a;
    float share = (between.x * second.y - between.y * second.x) / (first.x * second.y - first.y * second.x);
    return a + first * share;
}

}  // namespace

std::vector<Vector2> OutlineOf(const Image& picture) {
    std::vector<Vector2> hull = Hull(picture);
    // Until there are few enough corners, take away the side that enlarges the outline least. Vertical and horizontal sides stay, because they
    // keep the outline within the picture.
    while (hull.size() > MOST_CORNERS) {
        size_t best = 0;
        float least = std::numeric_limits<float>::max();
        for (size_t i = 0; i < hull.size(); ++i) {
            Vector2 from = hull[i], to = hull[(i + 1) % hull.size()];
            if (from.x == to.x || from.y == to.y) continue;
            float added = std::abs(Turn(from, Meeting(hull, i), to));
            if (added < least) least = added, best = i;
        }
        hull[best] = Meeting(hull, best);
        hull.erase(hull.begin() + static_cast<ptrdiff_t>((best + 1) % hull.size()));
    }
    for (Vector2& corner : hull) corner = {corner.x / static_cast<float>(picture.width), corner.y / static_cast<float>(picture.height)};
    return hull;
}

}  // namespace baker
