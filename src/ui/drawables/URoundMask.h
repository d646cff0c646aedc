// Clips its descendants to the largest circle in its rectangle, with a soft edge. Draws nothing itself. Of nested round masks, only the innermost one
// clips.
#pragma once

#include "ui/core/Masks.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class URoundMask final : public UWidget, public IRoundMask, public IClipper, public IRaycastFilter {
public:
    bool ignoreRaycastValid = false;  ///< true: touches outside the mask's rectangle reach its descendants, too
    engine::Rect ScreenBounds() const override { return screenBounds_; }
    float Softness() const override { return softness_; }  ///< width of the soft edge, in pixels of the screen
    void SetSoftness(float softness);

    /// Updates the materials of the mask's descendants if the mask has moved or changed. Called in each frame.
    void PerformClipping() override;
    bool IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const override;
    void OnAnimationWrote() override;

    FIELDS_AND(UWidget, softness_, ignoreRaycastValid)

protected:
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnDefaultShow() override;
    void OnDefaultHide() override;

private:
    float softness_ = 1;
    bool mustTell_ = true;
    engine::Rect screenBounds_;
};

}  // namespace Lumora
