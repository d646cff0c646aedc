// Effects that draw copies of the drawable on the same object behind it, in one colour: `UShadow` a single one, `UOutline` several around it as a
// thin outline. For thick outlines see UMatOutline.h.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class UBaseShadow : public UBaseEffect {
public:
    static constexpr float MAX_EFFECT_DISTANCE = 600;

    const engine::Color& EffectColor() const { return effectColor_; }
    void SetEffectColor(const engine::Color& color);
    Vector2 EffectDistance() const { return effectDistance_; }
    void SetEffectDistance(Vector2 distance);
    bool UseGraphicAlpha() const { return useGraphicAlpha_; }  ///< multiplies the opacity of the copies by the alpha of the drawable's colour
    void SetUseGraphicAlpha(bool isOn);

    FIELDS_AND(UBaseEffect, effectColor_, effectDistance_, useGraphicAlpha_)

protected:
    /// Adds a copy of the mesh for each offset in `ways`, in the colour of the effect. The vertices of the copies are appended, so that later
    /// effects find the original vertices at the same indices. The triangles of the copies come first, so that they are drawn behind the original.
    void AddCopies(VertexHelper& mesh, std::span<const Vector2> ways) const;

private:
    engine::Color effectColor_{0, 0, 0, 0.5f};
    Vector2 effectDistance_{1, -1};
    bool useGraphicAlpha_ = true;
};

class UShadow final : public UBaseShadow {
public:
    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseShadow)
};

class UOutline final : public UBaseShadow {
public:
    /// Draws eight copies, moved diagonally and along the axes; otherwise only the four that are moved diagonally.
    bool UseOutline8() const { return useOutline8_; }
    void SetUseOutline8(bool isOn);
    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseShadow, useOutline8_)

private:
    bool useOutline8_ = false;
};

}  // namespace Lumora
