// Scrolls the rows of a table vertically, with one scrollbar beside them. The table's header lies above the view, and doesn't scroll.
//
//     "scrollTool": { "vVisibility": "Float", "useLeftbar": true }
#pragma once

#include "ui/containers/ScrollbarTool.h"
#include "ui/containers/UBaseScrollTool.h"

namespace Lumora {

class UTScrollTool final : public UBaseScrollTool {
public:
    UScrollbar* Verticalbar() const { return bar_.Bar(); }
    bool VScrollingNeeded() const { return bar_.ScrollingNeeded(); }
    float VSpacing() const { return bar_.spacing; }
    void SetVSpacing(float spacing);
    bool UseLeftbar() const { return useLeftbar_; }
    void SetUseLeftbar(bool isOn);

    void PrepareLayout() override;
    void FinishLayout() override;
    void OnEndDrag(FPointerEventData& eventData) override;

    void ListFields(engine::FieldList& list);

protected:
    void OnSetScrollType(EScrollType type, bool isForced) override;
    void OnUpdateScroll() override;
    void OnScrollStart() override { bar_.UpdateVisibility(); }
    void OnScrolling(engine::Vector2 offset) override { bar_.UpdateHandle(offset); }
    void OnScrollEnd() override;

private:
    FWidgetTemplate rawVerticalbar_;
    ScrollbarTool bar_{*this, EAxis::Vertical};
    bool useLeftbar_ = false;
    /// True after a layout: the next update brings back content that has left the view, and shows or hides the scrollbar.
    bool isLayoutDirty_ = false;
};

}  // namespace Lumora
