// The part of `UImage` that builds filled pictures, such as progress bars and rings that close.
#include <array>
#include <cmath>
#include <numbers>

#include "ui/core/VertexHelper.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

namespace {

constexpr float NOTHING = 0.001f, ALL = 0.999f;
constexpr float QUARTER_TURN = std::numbers::pi_v<float> / 2;

/// Corners: lower left, upper left, upper right, lower right.
using Quad = std::array<Vector2, 4>;

Quad QuadOf(const engine::Vector4& r) { return {Vector2{r.x, r.y}, {r.x, r.w}, {r.z, r.w}, {r.z, r.y}}; }

engine::Vector4 Part(const engine::Vector4& whole, float x0, float y0, float x1, float y1) {
    float width = whole.z - whole.x, height = whole.w - whole.y;
    return {whole.x + width * x0, whole.y + height * y0, whole.x + width * x1, whole.y + height * y1};
}

void Add(VertexHelper& mesh, std::span<const Vector2> places, std::span<const Vector2> uv, engine::Color::Bytes color) {
    int first = mesh.CurrentVertCount();
    for (size_t i = 0; i < places.size(); ++i) mesh.AddVert({places[i].x, places[i].y}, color, {uv[i].x, uv[i].y, 0, 0});
    mesh.AddTriangle(first, first + 1, first + 2);
    if (places.size() == 4) mesh.AddTriangle(first + 2, first + 3, first);
}

/// Cuts a quad along a line that starts at `corner`, at the angle of the fill: the corners beyond the line are moved onto it.
void Fold(Quad& xy, float cos, float sin, bool isInverted, size_t corner) {
    Vector2 &own = xy[corner], &next = xy[(corner + 1) % 4], &far = xy[(corner + 2) % 4], &last = xy[(corner + 3) % 4];
    auto x = [&] { return engine::Lerp(own.x, far.x, engine::Clamp01(cos)); };
    auto y = [&] { return engine::Lerp(own.y, far.y, engine::Clamp01(sin)); };
    bool isOdd = corner % 2 == 1;
    if (sin > cos) {
        cos /= sin;
        sin = 1;
        if (isInverted) (isOdd ? next : far).x = x(), (isOdd ? far : last).x = (isOdd ? next : far).x;
    } else if (cos > sin) {
        sin /= cos;
        cos = 1;
        if (!isInverted) (isOdd ? far : next).y = y(), (isOdd ? last : far).y = (isOdd ? far : next).y;
    } else {
        cos = sin = 1;
    }
    if (isOdd) isInverted ? next.y = y() : last.x = x();
    else isInverted ? last.y = y() : next.x = x();
}

/// Cuts a shape so that `share` of it is left: calls `fold` with the angle of the cut, if one is needed. Returns false if nothing is left.
template <class F>
bool Cut(float share, bool isInverted, size_t corner, F&& fold) {
    share = engine::Clamp01(share);
    if (share < NOTHING) return false;
    if (corner % 2 == 1) isInverted = !isInverted;
    if (isInverted || share <= ALL) fold((isInverted ? 1 - share : share) * QUARTER_TURN, isInverted);
    return true;
}

bool CutQuad(Quad& places, Quad& uv, float share, bool isInverted, size_t corner) {
    return Cut(share, isInverted, corner, [&](float angle, bool inverted) {
        for (Quad* quad : {&places, &uv}) Fold(*quad, std::cos(angle), std::sin(angle), inverted, corner);
    });
}

/// Cuts a triangle between the middle of the picture and one of its edges. The cut moves along that edge.
bool CutTriangle(std::array<Vector2, 3>& places, std::array<Vector2, 3>& uv, float share, bool isInverted, size_t edge) {
    return Cut(share, isInverted, edge, [&](float angle, bool inverted) {
        constexpr float HALF_ROOT = 0.707f;
        float way = engine::Clamp01(HALF_ROOT * std::cos(angle) / std::cos(angle - QUARTER_TURN / 2));
        for (auto* triangle : {&places, &uv}) {
            Vector2 &first = (*triangle)[1], &second = (*triangle)[2];
            if (edge % 2 == 0) (inverted ? second : first).x = engine::Lerp(first.x, second.x, way);
            else (inverted ? first : second).y = engine::Lerp(second.y, first.y, way);
        }
    });
}

}  // namespace

void UImage::AddFilled(VertexHelper& mesh) const {
    if (fillAmount_ < NOTHING) return;
    engine::Vector4 place = DrawingDimensions(preserveAspect_), read = GetMeasures().outer;
    engine::Color::Bytes color = GetColor().ToBytes();
    auto addPart = [&](float x0, float y0, float x1, float y1, float share, size_t corner) {
        Quad places = QuadOf(Part(place, x0, y0, x1, y1)), uv = QuadOf(Part(read, x0, y0, x1, y1));
        if (CutQuad(places, uv, share, fillClockwise_, corner)) Add(mesh, places, uv, color);
    };
    // The parts of a picture fill one after the other. Returns how much of this one shows.
    auto shareOf = [&](int part, int parts) {
        return fillAmount_ * static_cast<float>(parts) - static_cast<float>(fillClockwise_ ? part : parts - 1 - part);
    };

    float a = fillAmount_;
    bool isFar = fillOrigin_ == 1;
    int origin = ((fillOrigin_ % 4) + 4) % 4;
    if (fillMethod_ == EFillMethod::Horizontal || fillMethod_ == EFillMethod::Vertical || a >= 1) {
        float low = isFar ? 1 - a : 0, high = isFar ? 1 : a;
        bool isLevel = fillMethod_ == EFillMethod::Horizontal;
        if (a >= 1) low = 0, high = 1;
        auto part = [&](const engine::Vector4& whole) { return QuadOf(isLevel ? Part(whole, low, 0, high, 1) : Part(whole, 0, low, 1, high)); };
        Add(mesh, part(place), part(read), color);
    } else if (fillMethod_ == EFillMethod::Radial90) {
        addPart(0, 0, 1, 1, a, static_cast<size_t>(origin));
    } else if (fillMethod_ == EFillMethod::Radial180) {
        for (int side = 0; side < 2; ++side) {
            bool isFirst = side == (origin > 1 ? 1 : 0);
            auto corner = static_cast<size_t>((side + origin + 3) % 4);
            if (origin % 2 == 0) addPart(isFirst ? 0 : 0.5f, 0, isFirst ? 0.5f : 1, 1, shareOf(side, 2), corner);
            else addPart(0, isFirst ? 0.5f : 0, 1, isFirst ? 1 : 0.5f, shareOf(side, 2), corner);
        }
    } else if (!fillDiagonal_) {
        for (int quarter = 0; quarter < 4; ++quarter) {
            float x = quarter < 2 ? 0 : 0.5f, y = quarter == 0 || quarter == 3 ? 0 : 0.5f;
            addPart(x, y, x + 0.5f, y + 0.5f, shareOf((quarter + origin) % 4, 4), static_cast<size_t>((quarter + 2) % 4));
        }
    } else {
        Quad places = QuadOf(place), uv = QuadOf(read);
        Vector2 middle{(place.x + place.z) / 2, (place.y + place.w) / 2}, uvMiddle{(read.x + read.z) / 2, (read.y + read.w) / 2};
        for (size_t edge = 0; edge < 4; ++edge) {  // bottom, left, top, right
            std::array<Vector2, 3> corners{middle, places[(edge + 3) % 4], places[edge]}, uvCorners{uvMiddle, uv[(edge + 3) % 4], uv[edge]};
            if (CutTriangle(corners, uvCorners, shareOf((origin + static_cast<int>(edge)) % 4, 4), fillClockwise_, edge))
                Add(mesh, corners, uvCorners, color);
        }
    }
}

}  // namespace Lumora
