#include "ui/controls/UPalette.h"

#include <algorithm>
#include <cmath>

#include "ui/core/MaterialLibrary.h"
#include "ui/core/Utils.h"
#include "ui/core/VertexHelper.h"

namespace Lumora {

REGISTER_COMPONENT(UPalette)

void UPalette::OnInit() {
    UMaskableGraphic::OnInit();
    FollowColor();  // templates set only hue, saturation and value
}

void UPalette::FollowColor() {
    color_ = Utils::HSVtoRGB(hue_, saturation_, value_);
    SetVerticesDirty();
}

void UPalette::SetColor(const engine::Color& color) {
    const engine::Color hsv = Utils::RGBtoHSV(color.r, color.g, color.b);
    hue_ = hsv.r;
    saturation_ = hsv.g;
    value_ = hsv.b;
    FollowColor();
}

engine::Material* UPalette::GetMaterial() const { return MaterialLibrary::Get(MaterialLibrary::M_PALETTE); }

engine::Color UPalette::ColorAt(float along, float across) const {
    switch (paletteType_) {
        case EPaletteType::Hue: return {along, saturation_, value_, 1};
        case EPaletteType::Saturation: return {hue_, along, value_, 1};
        case EPaletteType::Value: return {hue_, saturation_, along, 1};
        case EPaletteType::RGB: return {hue_, along, across, 1};
    }
    return {};
}

void UPalette::OnPopulateMesh(VertexHelper& helper) {
    helper.Clear();
    const engine::Rect area = GetPixelAdjustedRect();
    if (paletteShape_ == EPaletteShape::Circlebar) AddRing(helper, area);
    else AddBar(helper, area);
}

void UPalette::AddBar(VertexHelper& helper, const engine::Rect& area) const {
    bool isLevel = paletteShape_ == EPaletteShape::Horizontalbar;
    for (Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
        UIVertex vertex;
        vertex.position = {area.x + corner.x * area.width, area.y + corner.y * area.height};
        vertex.color = (isLevel ? ColorAt(corner.x, corner.y) : ColorAt(corner.y, 1 - corner.x)).ToBytes();
        vertex.uv0 = {corner.x, corner.y, 0, 0};
        vertex.uv1 = {1, 1, 0, 0};
        helper.AddVert(vertex);
    }
    helper.AddTriangle(0, 1, 2);
    helper.AddTriangle(2, 3, 0);
}

void UPalette::AddRing(VertexHelper& helper, const engine::Rect& area) const {
    if (frameThickness_ <= 0 || startAngle_ == endAngle_ || area.width <= 0 || area.height <= 0 || circleSegments_ < 0) return;
    float outer = std::min(area.width, area.height) * circleSize_ * 0.5f;
    float span = static_cast<float>(endAngle_ - startAngle_);
    for (int i = 0; i <= circleSegments_; ++i) {
        float angle = (static_cast<float>(startAngle_) + (i ? span * static_cast<float>(i) / static_cast<float>(circleSegments_) : 0)) *
                      engine::DEGREES_TO_RADIANS;
        // Divides by one part more than there are, so that the end of a full circle doesn't repeat the colour of its beginning.
        const engine::Color color = paletteType_ == EPaletteType::RGB ? engine::Color{hue_, 1, 1, 1}
                                                                      : ColorAt(static_cast<float>(i) / static_cast<float>(circleSegments_ + 1), 0);
        for (float edge : {1.0f, 0.0f}) {
            UIVertex vertex;
            vertex.position = area.Center() + Vector2{std::cos(angle), std::sin(angle)} * (outer - (1 - edge) * frameThickness_);
            vertex.color = color.ToBytes();
            vertex.uv0 = {edge, edge, 0, 0};
            vertex.uv1 = {1, engine::Clamp01(softness_), 0, 0};
            helper.AddVert(vertex);
        }
        if (i == 0) continue;
        int last = 2 * i + 1;  // the inner corner of this pair
        if (span > 0) {
            helper.AddTriangle(last - 1, last - 3, last - 2);
            helper.AddTriangle(last, last - 1, last - 2);
        } else {
            helper.AddTriangle(last - 1, last - 2, last - 3);
            helper.AddTriangle(last, last - 2, last - 1);
        }
    }
}

}  // namespace Lumora
