// Tints the drawable on the same object with a gradient of four colours, one for each corner.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

/// What the four colours of a gradient are spread over: the widget's rectangle, the drawn part, or each letter.
enum class GradientStyle {
    Rect,   ///< one gradient covers the widget's whole rectangle
    Fit,    ///< one gradient covers the smallest rectangle around what is drawn, such as the letters of a text
    Split,  ///< for texts: each letter has a whole gradient of its own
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

    float Offset() const { return offset1_; }  ///< how far the gradient is shifted down before it is rotated; 1: its whole height
    void SetOffset(float y);
    Vector2 Offset2() const { return {offset2_, offset1_}; }  ///< how far the gradient is shifted left (x) and down (y), as a share of its size
    void SetOffset2(Vector2 offset);

    GradientStyle Style() const { return gradientStyle_; }
    void SetStyle(GradientStyle style);
    /// Rotates the gradient as if its area were a square: at 45 degrees it runs from corner to corner, however wide the area is.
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

/// Replaces plain colours by gradients: each quad whose colour is a key in `UIConfig::gradientMap` gets the four colours of that entry.
class UGradientMap final : public UBaseEffect {
public:
    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect)
};

}  // namespace Lumora
