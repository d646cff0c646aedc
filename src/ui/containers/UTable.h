// A table: rows of cells below a header, which has a button for each column to sort or filter the rows.
//
//     FTableCol price{.id = "price", .title = "Price", .width = 160, .colType = FTableCol::EColType::Sort};
//     price.onSortRow = &ComparePrices;
//     table.SetColData({name, price});
//     table.onRenderRow.AddListener(this, &ShopPanel::ShowOffer);    // writes into the cells: record->_item->rowElements
//     table.SetTable(std::move(offers));
//
// The table shares the records of its rows with the caller. A record has two indices: `_index` is its position in `itemData`, and `_sortIndex` its
// position among the rows that the table shows, after filtering and sorting.
#pragma once

#include <memory>
#include <vector>

#include "ui/containers/ItemContainer.h"
#include "ui/containers/TableHeader.h"
#include "ui/containers/UTLayoutTool.h"
#include "ui/containers/UTScrollTool.h"
#include "ui/containers/UTableRow.h"

namespace Lumora {

/// Background colours and sprites that alternate from row to row. The first, third and fifth row take `zebraColor` and `zebraSprite`, the rows
/// between them `zebraCrossingColor` and `zebraCrossingSprite`. `enabledZebraColor` switches the colours on, `enabledZebraCrossing` the sprites.
struct FZebra {
    bool enabledZebraColor = false, enabledZebraCrossing = false;
    engine::Color zebraColor, zebraCrossingColor{0.5f, 0.5f, 0.5f, 1};
    engine::AssetRef<engine::Sprite> zebraSprite, zebraCrossingSprite;

    FIELDS(enabledZebraColor, zebraColor, zebraCrossingColor, enabledZebraCrossing, zebraSprite, zebraCrossingSprite)
};

class UTable final : public ItemContainer {
public:
    UTable() : ItemContainer(layoutTool_, scrollTool_) {}

    // --- Rows ---
    using Rows = std::vector<std::shared_ptr<ITableItem>>;
    Rows itemData;
    void SetTable(Rows rows);
    void RefreshTable() { RefreshList(); }
    /// Refreshes all rows, since sorting may now put the changed record at another position, or a filter may hide it.
    void RefreshElement(int) override { RefreshList(); }
    ITableItem* GetData(int index) const;  ///< the record at this position of `itemData`; null if there is none
    UTableRow* GetChildAt(int index) const;  ///< the row that shows the record at this position of `itemData`; null if none does
    int GetChildIndex(const UTableRow& row) const;  ///< the position in `itemData` of the record that the row shows; -1 if it shows none
    int GetChildSortIndex(const UTableRow& row) const;

    // --- Columns ---
    TableHeader& Header() { return header_; }
    const TableHeader& Header() const { return header_; }
    /// Replaces the columns and refreshes the table. If there are as many columns as before, the header keeps its buttons, unless `forceReset`.
    void SetColData(TableHeader::Columns columns, bool forceReset = false);
    void ResetColData();  ///< destroys the header's buttons and all rows, and makes new ones
    void RefreshColData();  ///< call it after changing a column: shows the header and the rows anew
    void SetHeaderHeight(int height);

    FAction<FTableCol*> onRenderCol;  ///< raised with a column after its button in the header was set up
    FAction<ITableItem*> onRenderRow;  ///< raised when a row begins to show a record, or shows it anew; the listener fills the row's cells
    /// Raised with the filtered and sorted rows right before they are shown; a listener may change them. The flag is true if the player has just
    /// changed the sorting or a filter.
    FAction<Rows&, bool> onPreProcessData;

    // --- Looks ---
    bool enabledLocalization = false;  ///< true: the columns' titles are text ids, to be translated
    int RowHeight() const { return layoutTool_.rowHeight; }
    void SetRowHeight(int height);
    void SetRowTemplate(const FWidgetTemplate& rowTemplate);
    const FZebra& Zebra() const { return zebra_; }
    void SetZebra(const FZebra& zebra);
    void SetItemSnapping(bool isOn);  ///< true: after a scroll, the table glides on until a row begins exactly at the edge of the view

    void SetLayout() override;
    void PreviewInRuntime() override;

    void FindMistakes(const Report& report) const override;
    void ListFields(engine::FieldList& list);

protected:
    int ItemCount() const override { return static_cast<int>(shown_.size()); }
    IBaseItem* BaseItemAt(int) const override { return nullptr; }
    std::optional<int> LayoutIndexOf(int index) const override;
    void RenderItem(UWidget& item, int index) override;
    void OnItemPooled(UWidget& item) override { static_cast<UTableRow&>(item).Show(nullptr); }
    int SourceCount() const override { return 1; }
    const UWidget* SourceOf(int) const override { return rowSource_.Get(); }
    bool CanShow() const override { return rowTemplate_ || itemData.empty(); }
    void BeforeRefresh() override;
    void OnContentSized() override;
    void OnContainerInit() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

private:
    friend class TableHeader;
    void RefreshAfterPress();  ///< called by the header when the player has changed the sorting or a filter

    void MakeRoomForHeader();
    void DropRowSource();
    void MakeRowSource();
    void ArrangeRows();
    void ShowZebra(const UTableRow& row, int index) const;

    TableHeader header_{*this, templateTool_};
    UTLayoutTool layoutTool_;
    UTScrollTool scrollTool_;
    Rows shown_;  ///< the rows that passed all filters, in sorted order
    FWidgetTemplate rowTemplate_;
    Ref<UTableRow> rowSource_;  ///< the row from which all others are copied; it is never shown itself
    FZebra zebra_;
    bool itemSnapping_ = false;
    int previewCount_ = 0;
    bool isHeaderClick_ = false;
};

}  // namespace Lumora
