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
    /// Appends the source, moved, in the colour of the effect.
    void AddCopy(std::vector<UIVertex>& copies, const std::vector<UIVertex>& source, Vector2 way) const;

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
