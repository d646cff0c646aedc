// The base of widgets that show one other widget, a copy of a template, and let the player move it with a tool.
#pragma once

#include "ui/framework/containers/IDragTool.h"
#include "ui/framework/core/FWidgetTemplate.h"
#include "ui/framework/widgets/LayoutHost.h"

namespace Lumora {

class UContentHost : public UWidget, public SingleCellLayout {
public:
    UWidget* Content() const { return content_.Get(); }
    FAction<FPointerEventData&> onInitDrag, onBeginDrag, onDrag, onEndDrag;  ///< after the content has followed

    void OnRectChanged() override;

    template <class List>
    void ListFields(List& fieldList) {
        UWidget::ListFields(fieldList);
        fieldList.Add("rawContent_, content_", rawContent_, content_);
        fieldList.Key("content", "copiedContent");  // only copies take it over: who writes "content" means `rawContent`
    }

protected:
    void ClearEvent() override;

    /// Its template, when it lies inside this widget, is never shown itself.
    void MakeContent(engine::Object& parent);
    virtual IDragTool& DragTool() = 0;
    /// Has a listener for drags tell this widget.
    template <class Listener>
    void TakeDrags(Listener& listener) {
        listener.onInitDrag = {this, &UContentHost::InitDrag};
        listener.onBeginDrag = {this, &UContentHost::BeginDrag};
        listener.onDrag = {this, &UContentHost::FollowDrag};
        listener.onEndDrag = {this, &UContentHost::EndDrag};
    }
    void InitDrag(FPointerEventData& eventData);
    void BeginDrag(FPointerEventData& eventData);
    void FollowDrag(FPointerEventData& eventData);
    void EndDrag(FPointerEventData& eventData);

    Ref<UWidget> content_;

private:
    FWidgetTemplate rawContent_;
};

}  // namespace Lumora
