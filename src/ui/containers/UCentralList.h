// A one-line list whose selected item can stand in the middle of the view, such as a picker of numbers. The content has room at both ends, so that
// even the first and the last item reach the middle.
//
// See MiddleList.h for how scrolling and selection are connected.
#pragma once

#include "ui/containers/MiddleList.h"
#include "ui/containers/UScrollTool.h"

namespace Lumora {

class UCentralList final : public MiddleList {
public:
    UCentralList() : MiddleList(scrollTool_) {}

    void RegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.AddListener(listener); }
    void UnRegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.RemoveListener(listener); }

    void ListFields(engine::FieldList& list);

protected:
    bool IsPaginated() const override { return scrollTool_.EnabledPagination(); }
    bool TryGetMiddle(int& index) const override { return layoutTool_.TryGetMidIndexFromViewRange(GetViewRange(), index); }
    int NextTo(int index, int step) const override { return HasItem(index + step) ? index + step : -1; }
    void OnContainerInit() override;

private:
    UScrollTool scrollTool_;
};

}  // namespace Lumora
