// Rows of cells below a header with a button for each column, by which they are sorted and filtered.
//
//     FTableCol price{.id = "price", .title = "Price", .width = 160, .colType = FTableCol::EColType::Sort};
//     price.onSortRow = &ComparePrices;
//     table.SetColData({name, price});
//     table.onRenderRow.AddListener(this, &ShopPanel::ShowOffer);    // writes into the cells: record->_item->rowElements
//     table.SetTable(std::move(offers));
//
// Columns and the vector of rows are the table's own; the rows' records may be shared. A row has two indices: its place in `itemData`, and
// `_sortIndex`, its place among the rows that passed all filters. Its layout counts by the latter.
#pragma once

#include <memory>
#include <vector>

#include "ui/framework/containers/ItemContainer.h"
#include "ui/framework/containers/TableHeader.h"
#include "ui/framework/containers/UTLayoutTool.h"
#include "ui/framework/containers/UTScrollTool.h"
#include "ui/framework/containers/UTableRow.h"

namespace Lumora {

/// Rows that look different by turns: the first, the third ... and the second, the fourth ...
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
    void RefreshElement(int) override { RefreshList(); }  ///< it may stand elsewhere now
    ITableItem* GetData(int index) const;                 ///< null when there is none
    UTableRow* GetChildAt(int index) const;               ///< null when it doesn't show
    int GetChildIndex(const UTableRow& row) const;        ///< -1 when it shows none
    int GetChildSortIndex(const UTableRow& row) const;

    // --- Columns ---
    TableHeader& Header() { return header_; }
    const TableHeader& Header() const { return header_; }
    /// The header keeps its buttons when there are as many columns as before, unless it is forced to make them anew.
    void SetColData(TableHeader::Columns columns, bool forceReset = false);
    void ResetColData();                     ///< makes header and rows anew
    void RefreshColData();                   ///< after a change of a column
    void SetHeaderHeight(int height);

    FAction<FTableCol*> onRenderCol;        ///< a button in the header was set up
    FAction<ITableItem*> onRenderRow;       ///< a row has begun to show a record
    FAction<Rows&, bool> onPreProcessData;  ///< the rows that will show, still to be changed; true after a press on the header

    // --- Looks ---
    bool enabledLocalization = false;  ///< titles of columns are ids of texts
    int RowHeight() const { return layoutTool_.rowHeight; }
    void SetRowHeight(int height);
    void SetRowTemplate(const FWidgetTemplate& rowTemplate);
    const FZebra& Zebra() const { return zebra_; }
    void SetZebra(const FZebra& zebra);
    void SetItemSnapping(bool isOn);  ///< comes to rest with a row at the edge of the view

    int RowCount() const override { return 1; }
    void SetRowCount(int) override {}
    int ColCount() const override { return 1; }
    void SetColCount(int) override {}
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
    void RefreshAfterPress();  ///< on the header

    void MakeRoomForHeader();
    void DropRowSource();
    void MakeRowSource();
    void ArrangeRows();
    void ShowZebra(const UTableRow& row, int index) const;

    TableHeader header_{*this, templateTool_};
    UTLayoutTool layoutTool_;
    UTScrollTool scrollTool_;
    Rows shown_;  ///< filtered and sorted
    FWidgetTemplate rowTemplate_;
    Ref<UTableRow> rowSource_;  ///< what rows are copied from, never shown itself
    FZebra zebra_;
    bool itemSnapping_ = false;
    int previewCount_ = 0;
    bool isHeaderClick_ = false;
};

}  // namespace Lumora
