// A list or a grid of buttons that scrolls, in pages if wanted. Panels use it for long lists, and all drop-downs have one.
//
// See ButtonContainer.h for its records, ULayoutTool.h for its grid and UScrollTool.h for its scrollbars and pages.
#pragma once

#include <optional>

#include "ui/containers/ListContainer.h"
#include "ui/containers/ULayoutTool.h"
#include "ui/containers/UScrollTool.h"

namespace Lumora {

class UList final : public ListContainer {
public:
    UList() : ListContainer(layoutTool_, scrollTool_) {}

    // --- Adding and removing one record. The list doesn't scroll: the items behind the record move ---
    void AddElement(std::shared_ptr<IListItem> record) { InsertElement(ItemCount(), std::move(record)); }
    void InsertElement(int index, std::shared_ptr<IListItem> record);
    void RemoveElement(int index);
    void RefreshVirtualList();  ///< like `RefreshList`, but a virtual list only fills its items anew, at the next layout

    // --- Grid ---
    int RowCount() const override { return layoutTool_.RowCount(); }
    void SetRowCount(int count) override { layoutTool_.SetRowCount(count); }
    int ColCount() const override { return layoutTool_.ColCount(); }
    void SetColCount(int count) override { layoutTool_.SetColCount(count); }
    int topOrderIndex = 0;  ///< with `EItemSortingOrder::Arched`: which of the items in view is drawn on top, counted from 0

    // --- Pages ---
    void GoToPage(int page, bool isInstant);  ///< scrolls to the page with this index; -1 stands for the last one
    int PageMax() const { return scrollTool_.PageMax(); }
    void RegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.AddListener(listener); }
    void UnRegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.RemoveListener(listener); }
    /// The name of an `FController` of the component around the list. Scrolling to page 2 switches the controller to its state 2, and the other way
    /// round.
    const std::string& PageControllerName() const { return pageControllerName_; }
    void SetPageControllerName(const std::string& name);
    /// Returns the `FController` that is coupled with the pages: turning to another page changes its state, and the other way round. Null if there is
    /// none, if the list has no pages, or if the list hasn't started yet.
    FController* PageController() const;
    /// Gives the first and the last item in view. If the layout groups the items into pages: all items of the current page and of the next one.
    bool TryGetVisualRange(int& first, int& last) const override;

    /// Returns the widget that lies behind the items and scrolls with them; null if there is none.
    UWidget* BackgroundInstance() const { return backgroundInstance_.Get(); }

    void ListFields(engine::FieldList& list);

protected:
    bool IsPaginated() const override { return scrollTool_.EnabledPagination(); }
    bool TryGetWindow(int& first, int& last) const override;
    Vector2 TargetOf(int index) const override;
    int TopPosition() const override { return topOrderIndex; }
    void OnItemMoved(UButton& button, FAxisEventData& eventData, bool isAlong) override;
    void ShowReached(int layoutIndex, bool isInstant) override;
    void OnContainerInit() override;
    void StartInRuntime() override;
    void AfterRefresh() override;
    void OnContentSized() override;
    void OnScrolled() override;
    void GoWhereAsked() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;

private:
    void FollowPageController();
    void OnPageChanged(int page);
    void PlaceBackground();

    ULayoutTool layoutTool_;
    UScrollTool scrollTool_;
    bool itemSnapping_ = false;  ///< true: after a scroll, the list glides on until an item begins at the edge of the view
    std::string pageControllerName_ = Defines::EMPTY;
    std::optional<int> askedPage_;
    FWidgetTemplate rawBackground_;
    Ref<UWidget> backgroundInstance_;
};

}  // namespace Lumora
