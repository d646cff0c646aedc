// Copies of a drawable behind itself, in one colour: one as its shadow, or several around it as a thin outline.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class UBaseShadow : public UBaseEffect {
public:
    static constexpr float MAX_EFFECT_DISTANCE = 600;

    const engine::Color& EffectColor() const { return effectColor_; }
    void SetEffectColor(const engine::Color& color);
    Vector2 EffectDistance() const { return effectDistance_; }
    void SetEffectDistance(Vector2 distance);
    bool UseGraphicAlpha() const { return useGraphicAlpha_; }  ///< as transparent as what it copies
    void SetUseGraphicAlpha(bool isOn);

    FIELDS_AND(UBaseEffect, effectColor_, effectDistance_, useGraphicAlpha_)

protected:
    /// A copy for each way, in the colour of the effect. Their corners follow behind all others, so that further effects find the shape where
    /// it was; their triangles come first, so that they lie behind it.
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
    bool UseOutline8() const { return useOutline8_; }  ///< also a copy to each side, not to the corners alone
    void SetUseOutline8(bool isOn);
    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseShadow, useOutline8_)

private:
    bool useOutline8_ = false;
};

}  // namespace Lumora
