// Tints the drawable on the same object with a gradient of four colours, one for each corner.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

/// What the colours are spread over.
enum class GradientStyle {
    Rect,   ///< the widget's rectangle
    Fit,    ///< the bounds of the mesh
    Split,  ///< each quad has a gradient of its own: each letter of a text
};
ENUM_NAMES(GradientStyle, Rect, Fit, Split)

class UGradient final : public UBaseEffect {
public:
    float Rotation() const { return rotation_; }  ///< in degrees, clockwise
    void SetRotation(float degrees);

    const engine::Color& Color1() const { return color1_; }  ///< lower left
    const engine::Color& Color2() const { return color2_; }  ///< lower right
    const engine::Color& Color3() const { return color3_; }  ///< upper left
    const engine::Color& Color4() const { return color4_; }  ///< upper right
    void SetColor1(const engine::Color& color) { SetColor(color1_, color); }
    void SetColor2(const engine::Color& color) { SetColor(color2_, color); }
    void SetColor3(const engine::Color& color) { SetColor(color3_, color); }
    void SetColor4(const engine::Color& color) { SetColor(color4_, color); }

    // How far the colours are moved: `Offset` as a share of the height, `Offset2` as shares of width and height.
    float Offset() const { return offset1_; }
    void SetOffset(float y);
    Vector2 Offset2() const { return {offset2_, offset1_}; }
    void SetOffset2(Vector2 offset);

    GradientStyle Style() const { return gradientStyle_; }
    void SetStyle(GradientStyle style);
    bool IgnoreAspectRatio() const { return ignoreAspectRatio_; }  ///< at 45 degrees the gradient always runs from corner to corner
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
