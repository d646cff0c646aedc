#include "ui/drawables/UGradient.h"

#include <array>
#include <cmath>

#include "engine/canvas/RectTransform.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/core/UIConfig.h"
#include "ui/drawables/Matrix2x3.h"

using engine::Color, engine::Rect;

namespace Lumora {

REGISTER_COMPONENT(UGradient)
REGISTER_COMPONENT(UGradientMap)

namespace {

/// The corners of a letter's quad, in the order of its vertices.
constexpr std::array<Vector2, 4> SPLITTED_CHARACTER_POSITION{Vector2{0, 1}, {1, 1}, {1, 0}, {0, 0}};

Color FromBytes(Color::Bytes bytes) {
    return {static_cast<float>(bytes.r) / 255, static_cast<float>(bytes.g) / 255, static_cast<float>(bytes.b) / 255,
            static_cast<float>(bytes.a) / 255};
}

}  // namespace

// --- Settings ------------------------------------------------------------------------------------------------------

void UGradient::SetRotation(float degrees) {
    if (engine::Approximately(rotation_, degrees)) return;
    rotation_ = degrees;
    MarkDirty();
}

void UGradient::SetColor(Color& present, const Color& color) {
    float r = present.r - color.r, g = present.g - color.g, b = present.b - color.b, a = present.a - color.a;
    if (r * r + g * g + b * b + a * a < 1e-10f) return;
    present = color;
    MarkDirty();
}

void UGradient::SetOffset(float y) {
    if (SetProperty(offset1_, y)) MarkDirty();
}
void UGradient::SetOffset2(Vector2 offset) {
    if (offset == Offset2()) return;
    offset1_ = offset.y;
    offset2_ = offset.x;
    MarkDirty();
}
void UGradient::SetStyle(GradientStyle style) {
    if (SetProperty(gradientStyle_, style)) MarkDirty();
}
void UGradient::SetIgnoreAspectRatio(bool isOn) {
    if (SetProperty(ignoreAspectRatio_, isOn)) MarkDirty();
}

// --- Colours -------------------------------------------------------------------------------------------------------

void UGradient::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled() || !Graphic()) return;
    bool isSplit = gradientStyle_ == GradientStyle::Split;
    Rect area = isSplit                                ? Rect{0, 0, 1, 1}
                : gradientStyle_ == GradientStyle::Fit ? mesh.Streams().Bounds()
                                                       : Graphic()->GetRectTransform()->GetRect();
    if (area.width <= 0 || area.height <= 0) return;

    float angle = rotation_ * engine::DEGREES_TO_RADIANS, sine = std::sin(angle), cosine = std::cos(angle);
    if (!ignoreAspectRatio_) {
        cosine *= area.height / area.width;
        float length = std::hypot(sine, cosine);
        sine = length > 1e-5f ? sine / length : 0;
        cosine = length > 1e-5f ? cosine / length : 0;
    }
    Matrix2x3 turn(area, cosine, sine);

    engine::Mesh& streams = mesh.Streams();
    streams.colors.resize(streams.positions.size(), {255, 255, 255, 255});
    for (size_t i = 0; i < streams.positions.size(); ++i) {
        Vector2 place = turn * (isSplit ? SPLITTED_CHARACTER_POSITION[i % 4] : streams.positions[i].XY()) + Offset2();
        Color tint = Lerp(Lerp(color1_, color2_, place.x), Lerp(color3_, color4_, place.x), place.y);
        streams.colors[i] = (tint * FromBytes(streams.colors[i])).ToBytes();
    }
}

void UGradientMap::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    std::vector<Color::Bytes>& colors = mesh.Streams().colors;
    for (size_t first = 0; first + 3 < colors.size(); first += 4) {
        const FGradientMap* map = UIConfig::Instance().TryGetGradientMap(FromBytes(colors[first]));
        if (!map) continue;
        const Color* corners[]{&map->colorA, &map->colorB, &map->colorC, &map->colorD};
        for (size_t i = 0; i < 4; ++i) colors[first + i] = corners[i]->ToBytes();
    }
}

}  // namespace Lumora
