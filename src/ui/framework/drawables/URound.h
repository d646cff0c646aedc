// Rounds the corners of the picture beside it, or draws them as a frame, with a soft edge.
#pragma once

#include "ui/framework/drawables/UMaterialEffect.h"

namespace Lumora {

class URound final : public UMaterialEffect {
public:
    URound();

    bool AutoRound() const { return autoRound_; }  ///< as round as it can be: a circle, or a pill
    void SetAutoRound(bool isOn);
    /// Upper left, upper right, lower right, lower left. They shrink together when there is no room for them.
    const engine::Vector4& Round() const { return round_; }
    void SetRound(const engine::Vector4& radii);
    float BorderWidth() const { return borderWidth_; }  ///< inwards; 0: all of it is drawn
    void SetBorderWidth(float width);
    float FallOffDistance() const { return fallOffDistance_; }  ///< by so much the shape is wider and higher, and fades there
    void SetFallOffDistance(float distance);

    void ModifyMesh(VertexHelper& mesh) override;
    void OnEnabled() override;

    FIELDS_AND(UMaterialEffect, autoRound_, round_, borderWidth_, fallOffDistance_)

private:
    engine::Vector4 FittedRadii(const engine::Rect& area) const;

    bool autoRound_ = false;
    engine::Vector4 round_;
    float borderWidth_ = 0, fallOffDistance_ = 1;
};

}  // namespace Lumora
