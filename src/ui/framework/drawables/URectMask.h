// Clips the drawables below it to its rectangle, optionally with a soft edge. Nested masks show only the area that all of them have in common. The
// mask itself draws nothing.
//
//     { "URectMask": { "softness": [0, 40], "padding": [0, 10, 0, 10] } }
#pragma once

#include <unordered_set>

#include "ui/framework/core/Masks.h"
#include "ui/framework/widgets/URaycastableWidget.h"

namespace Lumora {

class UMaskableGraphic;

class URectMask final : public URaycastableWidget, public IRectMask, public IRaycastFilter {
public:
    bool maskable = true;  ///< touches outside the masks above this one don't hit it
    bool ignoreRaycastValid = false;  ///< touches also hit widgets where the mask has cut them off

    /// By how much the visible area is smaller than the rectangle on each side: left, bottom, right, top.
    const engine::Vector4& Padding() const { return padding_; }
    void SetPadding(const engine::Vector4& padding);
    engine::Vector2Int Softness() const { return softness_; }  ///< width of the soft edge on each axis
    void SetSoftness(engine::Vector2Int softness);

    // --- Called by the drawables below ---
    void AddClippable(UMaskableGraphic& clippable);
    void RemoveClippable(UMaskableGraphic& clippable);

    /// Clips the drawables below the mask. Called in each frame, before they are rebuilt.
    void PerformClipping() override;
    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;
    bool IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    void OnParentChanged() override;
    void OnCanvasChanged() override;

    FIELDS_AND(URaycastableWidget, maskable, ignoreRaycastValid, padding_, softness_)

protected:
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnDefaultShow() override;
    void OnDefaultHide() override;

private:
    /// The mask's whole rectangle in the space of the root canvas.
    engine::Rect CanvasRect() const;
    engine::Rect ClipRect(bool& isValid) const;

    engine::Vector4 padding_;
    engine::Vector2Int softness_;
    std::unordered_set<Ref<UMaskableGraphic>> targets_;
    std::vector<Ref<URectMask>> clippers_;  ///< the rectangle masks that clip together: this one and those above it
    bool areClippersStale_ = true, mustClip_ = false;
    engine::Rect lastClip_;
    bool wasValid_ = false;
};

}  // namespace Lumora
