// Arranges its child widgets in a row, a column or a grid. An offset tool (UOffsetTool.h) can also change the scale, position, rotation and opacity
// of each child, depending on its position in the box.
//
//     { "ULayoutBox": { "layoutTool": { "layoutType": "Vertical", "rowSpacing": 20 }, "selfAdaptive": true, "adaptiveHeight": true } }
#pragma once

#include "ui/containers/IOffsetable.h"
#include "ui/containers/ULayoutTool.h"
#include "ui/containers/UOffsetTool.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class ULayoutBox final : public UWidget, public ILayoutWidget, public IOffsetable {
public:
    ULayoutTool& LayoutTool() { return layoutTool_; }
    UOffsetTool& OffsetTool() { return offsetTool_; }
    /// True: in each layout, the box resizes itself to fit its children, on the axes for which `AdaptiveWidth` or `AdaptiveHeight` is true.
    bool SelfAdaptive() const { return selfAdaptive_; }
    void SetSelfAdaptive(bool isOn);
    void ForceRebuildLayoutImmediate() { CanvasUpdateMgr::ForceRebuildLayoutImmediate(this); }

    // --- Its grid ---
    int RowCount() const override { return layoutTool_.RowCount(); }
    void SetRowCount(int count) override { layoutTool_.SetRowCount(count); }
    int ColCount() const override { return layoutTool_.ColCount(); }
    void SetColCount(int count) override { layoutTool_.SetColCount(count); }
    int RowSpacing() const override { return layoutTool_.RowSpacing(); }
    void SetRowSpacing(int spacing) override { layoutTool_.SetRowSpacing(spacing); }
    int ColSpacing() const override { return layoutTool_.ColSpacing(); }
    void SetColSpacing(int spacing) override { layoutTool_.SetColSpacing(spacing); }
    EHorizontalAlignment HorizontalAlignment() const { return layoutTool_.HorizontalAlignment(); }
    void SetHorizontalAlignment(EHorizontalAlignment alignment) { layoutTool_.SetHorizontalAlignment(alignment); }
    bool FlipHorizontal() const override { return layoutTool_.FlipHorizontal(); }
    void SetFlipHorizontal(bool isFlipped) override { layoutTool_.SetFlipHorizontal(isFlipped); }
    bool FlipVertical() const override { return layoutTool_.FlipVertical(); }
    void SetFlipVertical(bool isFlipped) override { layoutTool_.SetFlipVertical(isFlipped); }

    // --- Animations of the children ---
    bool OffsetPlayAutomatically() const override { return offsetTool_.playAutomatically; }
    void SetOffsetPlayAutomatically(bool isOn) override { offsetTool_.playAutomatically = isOn; }
    void PlayStartOffsetAnim(float delay) override { offsetTool_.PlayStartAnim(delay); }
    void PlayEndOffsetAnim(float delay) override { offsetTool_.PlayEndAnim(delay); }
    void PlayBaseOffsetAnim(float target, float delay, bool isInstant) override { offsetTool_.PlayBaseAnim(target, delay, isInstant); }
    /// Applies `OffsetTool` to the children again: it sets the scale, position, rotation and opacity of each child by its place in the box.
    void RefreshOffset();

    float GetPreferredWidth(float) override { return layoutTool_.PreferredSize().x; }
    float GetPreferredHeight(float) override { return layoutTool_.PreferredSize().y; }
    void CalculateLayout() override;
    void SetLayout() override;
    void OnRectChanged() override;

    FIELDS_AND(UWidget, layoutTool_, offsetTool_, selfAdaptive_)

protected:
    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnWidgetDestroy() override;

private:
    ULayoutTool layoutTool_;
    UOffsetTool offsetTool_;
    bool selfAdaptive_ = false;
};

}  // namespace Lumora
