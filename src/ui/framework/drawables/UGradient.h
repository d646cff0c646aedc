// Tints the drawable on the same object with a gradient of four colours, one for each corner.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

/// The area over which the four colours of a gradient are spread.
enum class GradientStyle {
    Rect,   ///< the widget's rectangle
    Fit,    ///< the bounds of the mesh
    Split,  ///< each quad by itself, so that each letter of a text has the whole gradient
};
ENUM_NAMES(GradientStyle, Rect, Fit, Split)

class UGradient final : public UBaseEffect {
public:
    float Rotation() const { return rotation_; }  ///< in degrees, clockwise
    void SetRotation(float degrees);

    const engine::Color& Color1() const { return color1_; }  ///< colour of the lower left corner
    const engine::Color& Color2() const { return color2_; }  ///< colour of the lower right corner
    const engine::Color& Color3() const { return color3_; }  ///< colour of the upper left corner
    const engine::Color& Color4() const { return color4_; }  ///< colour of the upper right corner
    void SetColor1(const engine::Color& color) { SetColor(color1_, color); }
    void SetColor2(const engine::Color& color) { SetColor(color2_, color); }
    void SetColor3(const engine::Color& color) { SetColor(color3_, color); }
    void SetColor4(const engine::Color& color) { SetColor(color4_, color); }

    // How far the gradient is shifted within its area: 1 is the whole height. `Offset2` shifts it on both axes.
    float Offset() const { return offset1_; }
    void SetOffset(float y);
    Vector2 Offset2() const { return {offset2_, offset1_}; }
    void SetOffset2(Vector2 offset);

    GradientStyle Style() const { return gradientStyle_; }
    void SetStyle(GradientStyle style);
    /// With a `Rotation` of 45 the gradient runs from corner to corner in every rectangle, not only in a square.
    bool IgnoreAspectRatio() const { return ignoreAspectRatio_; }
    void SetIgnoreAspectRatio(bool isOn);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, rotation_, color1_, color2_, color3_, color4_, offset1_, offset2_, gradientStyle_, ignoreAspectRatio_)

private:
    void SetColor(engine::Color& present, const engine::Color& color);

    float rotation_ = 0;
    engine::Color color1_, color2_, color3_, color4_;
    float offset1_ = 0, offset2_ = 0;
    GradientStyle gradientStyle_ = GradientStyle::Rect;
    bool ignoreAspectRatio_ = true;
};

/// Replaces plain colours by gradients: each quad whose colour is a key in the configured `gradientMap` gets the four colours of that entry.
class UGradientMap final : public UBaseEffect {
public:
    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect)
};

}  // namespace Lumora
