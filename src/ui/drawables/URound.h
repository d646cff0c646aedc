// Rounds the corners of the picture on the same object, or draws only a frame with round corners. The edge is soft.
#pragma once

#include "ui/drawables/UMaterialEffect.h"

namespace Lumora {

class URound final : public UMaterialEffect {
public:
    URound();

    bool AutoRound() const { return autoRound_; }  ///< ignores `Round` and uses the largest radius that fits, which gives a circle or a pill
    void SetAutoRound(bool isOn);
    /// The radii of the corners: upper left, upper right, lower right, lower left. If there is no room for them, all shrink in proportion.
    const engine::Vector4& Round() const { return round_; }
    void SetRound(const engine::Vector4& radii);
    float BorderWidth() const { return borderWidth_; }  ///< width of the frame, measured inwards; 0: draws the whole picture instead of a frame
    void SetBorderWidth(float width);
    float FallOffDistance() const { return fallOffDistance_; }  ///< how much the soft edge adds to the picture's width and height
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
