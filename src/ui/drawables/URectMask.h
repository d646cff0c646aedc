// Clips its descendants to its rectangle, optionally with a soft edge. Inside nested masks, only the area that all of them have in common is visible.
// The mask itself draws nothing.
//
//     { "URectMask": { "softness": [0, 40], "padding": [0, 10, 0, 10] } }
#pragma once

#include <unordered_set>

#include "ui/core/Masks.h"
#include "ui/widgets/URaycastableWidget.h"

namespace Lumora {

class UMaskableGraphic;

class URectMask final : public URaycastableWidget, public IRectMask, public IRaycastFilter {
public:
    bool maskable = true;  ///< touches hit this widget only inside the masks among its ancestors
    bool ignoreRaycastValid = false;  ///< true: touches outside the mask's rectangle reach its descendants, too

    /// How much smaller the visible area is than the widget's rectangle, on each side: left, bottom, right, top.
    const engine::Vector4& Padding() const { return padding_; }
    void SetPadding(const engine::Vector4& padding);
    engine::Vector2Int Softness() const { return softness_; }  ///< width of the soft edge on each axis, in units of the canvas
    void SetSoftness(engine::Vector2Int softness);

    // --- Called by the drawables inside the mask ---
    void AddClippable(UMaskableGraphic& clippable);
    void RemoveClippable(UMaskableGraphic& clippable);

    /// Clips the mask's descendants. Called in each frame, before their meshes are rebuilt.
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
    /// Returns the widget's rectangle in the space of the root canvas, not reduced by `Padding`.
    engine::Rect CanvasRect() const;
    engine::Rect ClipRect(bool& isValid) const;

    engine::Vector4 padding_;
    engine::Vector2Int softness_;
    std::unordered_set<Ref<UMaskableGraphic>> targets_;
    std::vector<Ref<URectMask>> clippers_;  ///< this mask and the rectangle masks around it, up to the nearest canvas with `overridesSorting`
    bool areClippersStale_ = true, mustClip_ = false;
    engine::Rect lastClip_;
    bool wasValid_ = false;
};

}  // namespace Lumora
