// The base class of widgets that show a copy of one template, the content, and let the player drag it: `UScrollRect` and `URotationRect`.
#pragma once

#include "ui/containers/IDragTool.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/FWidgetTemplate.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UContentHost : public UWidget, public ILayoutWidget {
public:
    UWidget* Content() const { return content_.Get(); }
    /// Raised when the player drags, after the content has followed. `onInitDrag` is raised at each press, before it is known whether a drag follows.
    FAction<FPointerEventData&> onInitDrag, onBeginDrag, onDrag, onEndDrag;

    void OnRectChanged() override;

    template <class List>
    void ListFields(List& fieldList) {
        UWidget::ListFields(fieldList);
        fieldList.Add("rawContent_, content_", rawContent_, content_);
        fieldList.Key("content", "copiedContent");  // only copies need this field; in templates the name "content" would be mistaken for `rawContent`
    }

protected:
    void ClearEvent() override;

    /// Replaces the content by a new copy of `rawContent_`.
    void MakeContent(engine::Object& parent);
    virtual IDragTool& DragTool() = 0;
    /// `TakeDrags` lets the player drag the content: from now on, `listener` passes all drag events to this widget.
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
