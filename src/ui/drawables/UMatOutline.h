// Draws a thick outline around the picture or text on the same object. The outline of one letter never covers another letter.
#pragma once

#include "ui/drawables/UMaterialEffect.h"

namespace Lumora {

/// The kind of drawable that gets the outline. It isn't detected, so it has to be set.
enum class EOutlineType {
    Image,
    Text,
    Other,  ///< for drawables whose mesh isn't made of quads, such as a picture that is cut to a circle
};
ENUM_NAMES(EOutlineType, Image, Text, Other)

class UMatOutline final : public UMaterialEffect {
public:
    UMatOutline();

    EOutlineType OutlineType() const { return outlineType_; }
    void SetOutlineType(EOutlineType type);
    const engine::Color& EffectColor() const { return effectColor_; }
    void SetEffectColor(const engine::Color& color);
    float EffectWidth() const { return effectWidth_; }  ///< thickness of the outline, in units of the canvas
    void SetEffectWidth(float width);
    /// How far the mesh is enlarged on each side to make room for the outline. Should be at least as much as `EffectWidth`.
    float EffectExpand() const { return effectExpand_; }
    void SetEffectExpand(float expand);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UMaterialEffect, outlineType_, effectColor_, effectWidth_, effectExpand_)

private:
    /// The sides of a quad that are moved outwards, to make room for the outline.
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
