// A thick edge around the picture or text beside it, drawn by its material: no corner more than without, and no letter's edge lies over
// another letter.
#pragma once

#include "ui/framework/drawables/UMaterialEffect.h"

namespace Lumora {

enum class EOutlineType {
    Image,  ///< of sliced pictures only the outer border grows
    Text,
    Other,  ///< any triangles
};
ENUM_NAMES(EOutlineType, Image, Text, Other)

class UMatOutline final : public UMaterialEffect {
public:
    UMatOutline();

    EOutlineType OutlineType() const { return outlineType_; }
    void SetOutlineType(EOutlineType type);
    const engine::Color& EffectColor() const { return effectColor_; }
    void SetEffectColor(const engine::Color& color);
    float EffectWidth() const { return effectWidth_; }  ///< in units of the canvas
    void SetEffectWidth(float width);
    /// How much larger the shape gets on each side, so that there is room for the edge: at least as much as its width.
    float EffectExpand() const { return effectExpand_; }
    void SetEffectExpand(float expand);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UMaterialEffect, outlineType_, effectColor_, effectWidth_, effectExpand_)

private:
    /// Which sides of a quad grow.
    struct Sides {
        bool left = true, right = true, bottom = true, top = true;
    };
    void ModifyQuad(VertexHelper& mesh, int first, const Sides& sides) const;
    void ModifyOtherMesh(VertexHelper& mesh) const;
    void Describe(std::span<UIVertex> corners, Vector2 stepX, Vector2 stepY) const;
    void Push(UIVertex& corner, Vector2 way, Vector2 stepX, Vector2 stepY) const;

    EOutlineType outlineType_ = EOutlineType::Image;
    engine::Color effectColor_{0, 0, 0, 1};
    float effectWidth_ = 2, effectExpand_ = 0;
};

}  // namespace Lumora
