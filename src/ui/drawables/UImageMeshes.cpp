// The part of `UImage` that builds stretched, sliced and tiled pictures, circles and frames.
#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Log.h"
#include "ui/drawables/PictureShapes.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

using engine::Rect;
using engine::Vector4;

namespace {

Vector4 Corners(const Rect& rect) { return {rect.x, rect.y, rect.Right(), rect.Top()}; }

}  // namespace

void UImage::OnPopulateMesh(VertexHelper& mesh) {
    mesh.Clear();
    CanvasRenderer()->isOpaque = sprite_ ? sprite_->IsOpaque() : MainTexture() == &engine::Texture::White();
    if (!sprite_ && !DynamicAtlasValid()) {
        if (forceRenderWhite_) UBaseImage::OnPopulateMesh(mesh);
        return;
    }
    switch (drawType_) {
        case EDrawType::Sliced: return AddSliced(mesh);
        case EDrawType::Tiled: return AddTiled(mesh);
        case EDrawType::Filled: return AddFilled(mesh);
        case EDrawType::Simple: return useSpriteMesh_ && !DynamicAtlasValid() ? AddOutlined(mesh) : AddSimple(mesh, preserveAspect_);
        default: return AddShape(mesh);
    }
}

// --- Measures ------------------------------------------------------------------------------------------------------

UImage::Measures UImage::GetMeasures() const {
    if (DynamicAtlasValid()) return {spriteInfo_.outerUV, spriteInfo_.innerUV, spriteInfo_.padding, spriteInfo_.border, spriteInfo_.spriteSize};
    return {Corners(sprite_->OuterUv()), Corners(sprite_->InnerUv()), sprite_->Padding(), sprite_->Border(), sprite_->PixelSize()};
}

Vector4 UImage::OuterUv() const { return sprite_ || DynamicAtlasValid() ? GetMeasures().outer : Vector4{0, 0, 1, 1}; }

Vector4 UImage::DrawingDimensions(bool preservesAspect) const {
    Measures sprite = GetMeasures();
    Rect area = GetPixelAdjustedRect();
    if (preservesAspect) FitAspect(area, sprite.size, GetRectTransform()->Pivot());
    // The transparent edges of the sprite were cut off, but still count as part of its size.
    float width = std::max(std::nearbyint(sprite.size.x), 1.0f), height = std::max(std::nearbyint(sprite.size.y), 1.0f);
    const Vector4& padding = sprite.padding;
    return {area.x + area.width * padding.x / width, area.y + area.height * padding.y / height, area.x + area.width * (width - padding.z) / width,
            area.y + area.height * (height - padding.w) / height};
}

Vector4 UImage::AdjustedBorders(const Rect& area) const {
    float scale = PixelsPerUnit() * pixelsPerUnitMultiplier_;
    const Vector4 pixels = GetMeasures().border;
    const Rect& whole = GetRectTransform()->GetRect();
    auto fit = [](float& low, float& high, float size, float wholeSize) {
        if (wholeSize != 0) low *= size / wholeSize, high *= size / wholeSize;
        if (float sum = low + high; sum != 0 && size < sum) low *= size / sum, high *= size / sum;
    };
    Vector4 border{pixels.x / scale, pixels.y / scale, pixels.z / scale, pixels.w / scale};
    fit(border.x, border.z, area.width, whole.width);
    fit(border.y, border.w, area.height, whole.height);
    return border;
}

// --- Stretched -----------------------------------------------------------------------------------------------------

void UImage::AddSimple(VertexHelper& mesh, bool preservesAspect) const {
    Vector4 place = DrawingDimensions(preservesAspect && !emojiMode_), uv = GetMeasures().outer;
    Vector2 middle{(place.x + place.z) / 2, (place.y + place.w) / 2};
    if (emojiMode_) {
        float width = uv.z - uv.x, height = uv.w - uv.y;
        uv = {uv.x + width * emojiRect_.x, uv.y + height * emojiRect_.y, uv.x + width * emojiRect_.Right(), uv.y + height * emojiRect_.Top()};
        float across = place.z - place.x, up = place.w - place.y;
        if (preservesAspect && emojiAspectRatio_ > 0) {
            if (emojiAspectRatio_ * up <= across) across = up * emojiAspectRatio_;
            else up = across / emojiAspectRatio_;
            place = {middle.x - across / 2, middle.y - up / 2, middle.x + across / 2, middle.y + up / 2};
        }
    }
    AddWhole(mesh, {place, uv, GetColor().ToBytes()}, flipType_, mirrorType_);
}

void UImage::AddOutlined(VertexHelper& mesh) const {
    const Stretched picture{DrawingDimensions(preserveAspect_), GetMeasures().outer, GetColor().ToBytes()};
    if (sprite_->Outline().empty()) return AddWhole(mesh, picture, ETransType::None, ETransType::None);
    Rect area = GetPixelAdjustedRect();
    if (preserveAspect_) FitAspect(area, sprite_->PixelSize(), GetRectTransform()->Pivot());
    std::vector<Vector2> corners;
    for (Vector2 share : sprite_->Outline()) corners.push_back({area.x + area.width * share.x, area.y + area.height * share.y});
    AddConvex(mesh, picture, corners);
}

/// Adds a circle or a frame. Flipping, mirroring and the sprite's border have no effect on these.
void UImage::AddShape(VertexHelper& mesh) const {
    Stretched picture{DrawingDimensions(preserveAspect_), GetMeasures().outer, GetColor().ToBytes()};
    float unit = picture.ShorterSide() / 2, radius = circleSize_ * unit;
    if (drawType_ == EDrawType::RectFrame) return AddRectFrame(mesh, picture, frameThickness_);
    if (drawType_ == EDrawType::CircleFrame) {
        if (frameThickness_ > 0) AddRing(mesh, picture, radius, radius - frameThickness_, circleSegments_);
    } else if (circleInnerSize_ <= 0) {
        AddCircle(mesh, picture, radius, circleSegments_);
    } else if (circleInnerSize_ < circleSize_) {
        AddRing(mesh, picture, radius, circleInnerSize_ * unit, circleSegments_);
    }
}

// --- Sliced --------------------------------------------------------------------------------------------------------

void UImage::AddSliced(VertexHelper& mesh) const {
    Measures sprite = GetMeasures();
    if (sprite.border == Vector4()) return AddSimple(mesh, false);
    Rect area = GetPixelAdjustedRect();
    Vector4 border = AdjustedBorders(area);
    float scale = PixelsPerUnit() * pixelsPerUnitMultiplier_;

    // The nine parts lie between four lines on each axis. These are the places of the lines and their texture coordinates.
    using Lines = std::array<float, 4>;
    Lines x{sprite.padding.x / scale, border.x, area.width - border.z, area.width - sprite.padding.z / scale};
    Lines y{sprite.padding.y / scale, border.y, area.height - border.w, area.height - sprite.padding.w / scale};
    Lines u{sprite.outer.x, sprite.inner.x, sprite.inner.z, sprite.outer.z}, v{sprite.outer.y, sprite.inner.y, sprite.inner.w, sprite.outer.w};
    auto flip = [](Lines& place, Lines& read, float size) {  // the borders are flipped, too
        std::ranges::reverse(read);
        float low = place[1];
        place[1] = size - place[2];
        place[2] = size - low;
    };
    if (IsOn(flipType_, ETransType::Horizontal)) flip(x, u, area.width);
    if (IsOn(flipType_, ETransType::Vertical)) flip(y, v, area.height);

    // A mirrored picture begins in the middle of the rectangle, and its inner part is shortened so that the picture fits into one half.
    auto halve = [](Lines& place, float size) {
        float start = place[1] - place[0], end = place[3] - place[2], room = size / 2 - place[0];
        float half = std::max(std::min((place[3] - place[0]) / 2, room), 0.0f);
        float share = start + end > half ? half / (start + end) : 1;  // below 1 if the borders are too wide for one half
        place[0] += size / 2;
        place[1] = place[0] + start * share;
        place[3] = place[0] + half;
        place[2] = place[3] - end * share;
    };
    bool isWide = IsOn(mirrorType_, ETransType::Horizontal), isHigh = IsOn(mirrorType_, ETransType::Vertical);
    if (isWide) halve(x, area.width);
    if (isHigh) halve(y, area.height);

    engine::Color::Bytes color = GetColor().ToBytes();
    for (int copy = 0; copy < (isWide ? 2 : 1) * (isHigh ? 2 : 1); ++copy) {
        bool turnsX = isWide && copy % 2 == 1, turnsY = isHigh && copy >= (isWide ? 2 : 1);
        auto placeX = [&](size_t line) { return area.x + (turnsX ? area.width - x[line] : x[line]); };
        auto placeY = [&](size_t line) { return area.y + (turnsY ? area.height - y[line] : y[line]); };
        for (size_t column = 0; column < 3; ++column)
            for (size_t row = 0; row < 3; ++row) {
                if (!fillCenter_ && column == 1 && row == 1) continue;
                AddQuad(mesh, {placeX(column), placeY(row)}, {placeX(column + 1), placeY(row + 1)}, color, {u[column], v[row]},
                        {u[column + 1], v[row + 1]});
            }
    }
}

// --- Tiled ---------------------------------------------------------------------------------------------------------

void UImage::AddTiled(VertexHelper& mesh) const {
    Measures sprite = GetMeasures();
    bool hasBorder = !(sprite.border == Vector4());
    if (!fillCenter_ && !hasBorder) return;
    Rect area = GetPixelAdjustedRect();
    float scale = PixelsPerUnit() * pixelsPerUnitMultiplier_;
    Vector4 border = AdjustedBorders(area);
    Rect inside{border.x, border.y, area.width - border.x - border.z, area.height - border.y - border.w};
    if (inside.width <= 0 || inside.height <= 0) inside.width = std::max(inside.width, 0.0f), inside.height = std::max(inside.height, 0.0f);
    Vector2 tile{(sprite.size.x - sprite.border.x - sprite.border.z) / scale, (sprite.size.y - sprite.border.y - sprite.border.w) / scale};
    if (tile.x <= 0) tile.x = inside.width;
    if (tile.y <= 0) tile.y = inside.height;
    engine::Color::Bytes color = GetColor().ToBytes();
    bool isWholeTexture = !DynamicAtlasValid() && sprite_->GetTexture().Repeats() && sprite.outer == Vector4{0, 0, 1, 1};
    if (isWholeTexture && !hasBorder && tile.x > 0 && tile.y > 0) {
        return AddQuad(mesh, {area.x, area.y}, {area.Right(), area.Top()}, color, {0, 0}, {inside.width / tile.x, inside.height / tile.y});
    }

    // An empty area has no tiles. If there are too many tiles for one mesh, they are enlarged in proportion until they fit.
    double columns = inside.width > 0 ? std::ceil(inside.width / tile.x) : 0, rows = inside.height > 0 ? std::ceil(inside.height / tile.y) : 0;
    auto quads = [&](double across, double up) {
        double edges = hasBorder ? 2 * (across + up) + 4 : 0;
        return (fillCenter_ ? across * up : 0) + edges;
    };
    constexpr double MOST_QUADS = (VertexHelper::VERTEX_LIMIT - 1) / 4;
    if (quads(columns, rows) > MOST_QUADS) {
        engine::LogErrorAt(this,
                           "Too many sprite tiles on Image \"{}\". The tile size will be increased. To remove the limit on the number of tiles, "
                           "set the Wrap mode to Repeat in the Image Import Settings",
                           GetObject().Name());
        double wantedColumns = columns, wantedRows = rows, low = 0, high = 1;
        auto shrunk = [](double count, double share) { return std::max(std::floor(count * share), 1.0); };
        for (int i = 0; i < 50; ++i) {
            double share = (low + high) / 2;
            (quads(shrunk(wantedColumns, share), shrunk(wantedRows, share)) > MOST_QUADS ? high : low) = share;
        }
        columns = shrunk(wantedColumns, low);
        rows = shrunk(wantedRows, low);
        tile = {inside.width / static_cast<float>(columns), inside.height / static_cast<float>(rows)};
    }

    QuadWriter writer(mesh, static_cast<size_t>(quads(columns, rows)));
    auto add = [&](float x0, float y0, float x1, float y1, const Vector4& uv) {
        writer.Add({area.x + x0, area.y + y0}, {area.x + x1, area.y + y1}, color, {uv.x, uv.y}, {uv.z, uv.w});
    };
    struct Span {
        float from, to, read;  ///< begin and end of a tile, and the texture coordinate at its end: the last tile may be cut off
    };
    auto spans = [](double count, float start, float size, float tileSize, float readLow, float readHigh) {
        std::vector<Span> found;
        for (int i = 0; i < static_cast<int>(count); ++i) {
            float from = static_cast<float>(i) * tileSize, to = std::min(from + tileSize, size);
            found.push_back({start + from, start + to, readLow + (readHigh - readLow) * engine::Clamp01((to - from) / tileSize)});
        }
        return found;
    };
    const Vector4 &outer = sprite.outer, &inner = sprite.inner;
    auto across = spans(columns, inside.x, inside.width, tile.x, inner.x, inner.z),
         up = spans(rows, inside.y, inside.height, tile.y, inner.y, inner.w);
    if (fillCenter_)
        for (const Span& row : up)
            for (const Span& column : across) add(column.from, row.from, column.to, row.to, {inner.x, inner.y, column.read, row.read});
    if (!hasBorder) return;
    float left = inside.x, right = inside.Right(), bottom = inside.y, top = inside.Top();
    for (const Span& row : up) {
        add(0, row.from, left, row.to, {outer.x, inner.y, inner.x, row.read});
        add(right, row.from, area.width, row.to, {inner.z, inner.y, outer.z, row.read});
    }
    for (const Span& column : across) {
        add(column.from, 0, column.to, bottom, {inner.x, outer.y, column.read, inner.y});
        add(column.from, top, column.to, area.height, {inner.x, inner.w, column.read, outer.w});
    }
    add(0, 0, left, bottom, {outer.x, outer.y, inner.x, inner.y});
    add(right, 0, area.width, bottom, {inner.z, outer.y, outer.z, inner.y});
    add(0, top, left, area.height, {outer.x, inner.w, inner.x, outer.w});
    add(right, top, area.width, area.height, {inner.z, inner.w, outer.z, outer.w});
}

}  // namespace Lumora
