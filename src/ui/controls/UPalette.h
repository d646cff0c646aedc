// A colour gradient: a strip or a ring along which hue, saturation or value changes, or a square of saturation and value. The shader computes each
// pixel's colour from these three, so that the gradient between two hues passes through all hues between them.
#pragma once

#include "ui/drawables/UMaskableGraphic.h"

namespace Lumora {

/// What changes along the gradient. `RGB` is a square in which saturation changes along one side and value along the other.
enum class EPaletteType { Hue, Saturation, Value, RGB };
ENUM_NAMES(EPaletteType, Hue, Saturation, Value, RGB)

enum class EPaletteShape { Horizontalbar, Verticalbar, Circlebar };
ENUM_NAMES(EPaletteShape, Horizontalbar, Verticalbar, Circlebar)

class UPalette final : public UMaskableGraphic {
public:
    EPaletteType PaletteType() const { return paletteType_; }
    void SetPaletteType(EPaletteType type) { Change(paletteType_, type); }
    EPaletteShape PaletteShape() const { return paletteShape_; }
    void SetPaletteShape(EPaletteShape shape) { Change(paletteShape_, shape); }

    // --- The ring; degrees counter-clockwise from the right ---
    int StartAngle() const { return startAngle_; }
    void SetStartAngle(int degrees) { Change(startAngle_, degrees); }
    int EndAngle() const { return endAngle_; }
    void SetEndAngle(int degrees) { Change(endAngle_, degrees); }
    float CircleSize() const { return circleSize_; }  ///< outer diameter of the ring, as a fraction of the shorter side of the rectangle
    void SetCircleSize(float share) { Change(circleSize_, share); }
    int CircleSegments() const { return circleSegments_; }
    void SetCircleSegments(int count) { Change(circleSegments_, count); }
    float FrameThickness() const { return frameThickness_; }
    void SetFrameThickness(float thickness) { Change(frameThickness_, thickness); }
    float Softness() const { return softness_; }  ///< despite the name, how sharp the ring's edges are: from 0 (faded) to 1 (sharp)
    void SetSoftness(float softness) { Change(softness_, softness); }

    // --- The palette's colour. Hue, saturation and value go from 0 to 1 ---
    float Hue() const { return hue_; }
    void SetHue(float hue) { Change(hue_, engine::Clamp01(hue)); }
    float Saturation() const { return saturation_; }
    void SetSaturation(float saturation) { Change(saturation_, engine::Clamp01(saturation)); }
    float Value() const { return value_; }
    void SetValue(float value) { Change(value_, engine::Clamp01(value)); }

    const engine::Color& GetColor() const override { return color_; }
    void SetColor(const engine::Color& color) override;  ///< sets hue, saturation and value from a colour, and ignores its opacity
    engine::Material* GetMaterial() const override;  ///< the material with the gradient's shader; it can't be replaced
    void SetMaterial(engine::Material*) override {}

    FIELDS_AND(UMaskableGraphic, paletteType_, paletteShape_, startAngle_, endAngle_, circleSize_, circleSegments_, frameThickness_, softness_, hue_,
               saturation_, value_)

protected:
    void OnInit() override;
    void OnPopulateMesh(VertexHelper& helper) override;

private:
    template <class T>
    void Change(T& field, std::type_identity_t<T> value) {
        if (field == value) return;
        field = value;
        FollowColor();
    }
    void FollowColor();
    /// Returns the colour at a point of the gradient. The fields `r`, `g` and `b` of the result hold hue, saturation and value: it isn't an RGB
    /// colour. `along`: place on the strip or ring, from 0 to 1. `across`: only for `EPaletteType::RGB`, where `along` is the saturation and `across`
    /// the value.
    engine::Color ColorAt(float along, float across) const;
    void AddBar(VertexHelper& helper, const engine::Rect& area) const;
    void AddRing(VertexHelper& helper, const engine::Rect& area) const;

    EPaletteType paletteType_ = EPaletteType::Hue;
    EPaletteShape paletteShape_ = EPaletteShape::Horizontalbar;
    int startAngle_ = 0, endAngle_ = 360;
    float circleSize_ = 1;
    int circleSegments_ = 36;
    float frameThickness_ = 20, softness_ = 0.95f;
    float hue_ = 1, saturation_ = 1, value_ = 1;
    engine::Color color_{1, 0, 0, 1};  ///< the colour that `hue_`, `saturation_` and `value_` result in
};

}  // namespace Lumora
