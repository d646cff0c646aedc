#include "ui/containers/UTable.h"

#include <algorithm>
#include <utility>

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Template.h"
#include "ui/core/FListItem.h"
#include "ui/core/Mark.h"
#include "ui/core/Utils.h"

namespace Lumora {

REGISTER_COMPONENT(UTable)

namespace {

/// A stable merge sort. Even if the answers of the comparison contradict each other, it stays inside its range and keeps every row.
void Sort(UTable::Rows& rows, const FTableCol& column) {
    UTable::Rows merged(rows.size());
    for (size_t length = 1; length < rows.size(); length *= 2) {
        for (size_t begin = 0; begin < rows.size(); begin += 2 * length) {
            const size_t middle = std::min(begin + length, rows.size()), end = std::min(middle + length, rows.size());
            for (size_t left = begin, right = middle, to = begin; to < end; ++to) {
                const bool takesRight = left == middle || (right < end && column.onSortRow(*rows[right], *rows[left], column) < 0);
                merged[to] = std::move(rows[takesRight ? right++ : left++]);
            }
        }
        rows.swap(merged);
    }
}

}  // namespace

void UTable::ListFields(engine::FieldList& list) {
    ItemContainer::ListFields(list);
    header_.ListFields(list);
    zebra_.ListFields(list);
    list.Add("layoutTool_, scrollTool_, rowHeight, rowTemplate_, itemSnapping_, previewCount_, enabledLocalization", layoutTool_, scrollTool_,
             layoutTool_.rowHeight, rowTemplate_, itemSnapping_, previewCount_, enabledLocalization);
}

void UTable::FindMistakes(const Report& report) const {
    ItemContainer::FindMistakes(report);
    if (rowTemplate_ && !dynamic_cast<const UButton*>(rowTemplate_.Source())) report("rowTemplate", "expected a template with a UButton at its root");
}

// --- Lifetime ---

void UTable::OnContainerInit() {
    header_.Init();
    MakeRoomForHeader();
    if (itemSnapping_) scrollTool_.onScrollEnd.AddListener({this, &UTable::SnapToEdge});
}

void UTable::MakeRoomForHeader() {
    View().SetPivot({0.5f, 0});
    View().SetAnchoredPosition({});
    View().SetSizeDelta({View().SizeDelta().x, -static_cast<float>(header_.Height())});
}

void UTable::OnDisableInRuntime() {
    ItemContainer::OnDisableInRuntime();
    header_.ClosePopup();
}

void UTable::OnWidgetDestroy() {
    header_.End();
    itemData.clear();
    shown_.clear();
    ItemContainer::OnWidgetDestroy();
}

void UTable::ClearEvent() {
    ItemContainer::ClearEvent();
    onRenderCol.ClearListener();
    onRenderRow.ClearListener();
    onPreProcessData.ClearListener();
}

void UTable::PreviewInRuntime() {
    if (!rowTemplate_) return;
    Rows rows;
    for (int i = 0; i < previewCount_; ++i) rows.push_back(std::make_shared<FTableItem>());
    itemData = std::move(rows);
    ResetColData();
}

// --- Rows ---

void UTable::SetTable(Rows rows) {
    itemData = std::move(rows);
    RefreshTable();
}

ITableItem* UTable::GetData(int index) const {
    return index >= 0 && index < static_cast<int>(itemData.size()) ? itemData[static_cast<size_t>(index)].get() : nullptr;
}

UTableRow* UTable::GetChildAt(int index) const {
    const ITableItem* record = GetData(index);
    return record ? record->_item.Get() : nullptr;
}

int UTable::GetChildIndex(const UTableRow& row) const { return PositionOf(row) != -1 && row.Record() ? row.Record()->_index : -1; }

int UTable::GetChildSortIndex(const UTableRow& row) const {
    const int position = PositionOf(row);
    return position == -1 ? -1 : FirstIndex() + position;
}

std::optional<int> UTable::LayoutIndexOf(int index) const {
    const ITableItem* record = GetData(index < 0 ? static_cast<int>(itemData.size()) - 1 : index);
    return record && record->_sortIndex >= 0 ? std::optional(record->_sortIndex) : std::nullopt;
}

void UTable::BeforeRefresh() {
    if (header_.Update()) DropRowSource();
    if (!rowSource_) MakeRowSource();
    if (CanShow()) ArrangeRows();
}

void UTable::ArrangeRows() {
    shown_.clear();
    for (size_t i = 0; i < itemData.size(); ++i) {
        itemData[i]->_index = static_cast<int>(i);
        itemData[i]->_sortIndex = -1;
        if (header_.Accepts(*itemData[i])) shown_.push_back(itemData[i]);
    }
    if (const FTableCol* column = header_.SortColumn()) Sort(shown_, *column);
    onPreProcessData.Invoke(shown_, isHeaderClick_);
    for (size_t i = 0; i < shown_.size(); ++i) shown_[i]->_sortIndex = static_cast<int>(i);
}

void UTable::RefreshAfterPress() {
    Mark pressed(isHeaderClick_);
    RefreshTable();
}

/// Destroys all rows, also the unused ones: they were made for other columns, or from another template.
void UTable::DropRowSource() {
    DropItems();
    if (rowSource_) rowSource_->DestroySafely();
    rowSource_ = nullptr;
}

void UTable::MakeRowSource() {
    engine::Object& object = Utils::CreateUIObject("TableRow", &GetObject());
    object.SetActive(false);
    const auto copy = [&](const UWidget* source) {
        if (!source) return static_cast<UButton*>(nullptr);
        engine::Object& made = engine::Copy(source->GetObject(), &object);
        made.SetActive(true);  // a template in the same tree is inactive, and so are its copies
        return made.Get<UButton>();
    };
    rowSource_ = &object.Add<UTableRow>();
    rowSource_->rowButton = copy(rowTemplate_.Source());
    for (const FTableCol& column : header_.GetColumns())
        rowSource_->rowElements.emplace_back(copy(header_.TemplateAt(column.elementTemplateIndex, column)));
}

void UTable::RenderItem(UWidget& item, int index) {
    auto& row = static_cast<UTableRow&>(item);
    const std::shared_ptr<ITableItem> record = shown_[static_cast<size_t>(index)];
    row.Show(record);
    row.SetLayout(*this);
    ShowZebra(row, index);
    onRenderRow.Invoke(record.get());
}

void UTable::ShowZebra(const UTableRow& row, int index) const {
    auto* background = row.rowButton ? dynamic_cast<UImage*>(row.rowButton->Background()) : nullptr;
    if (!background) return;
    const bool isCrossing = index % 2 != 0;
    if (zebra_.enabledZebraCrossing) background->SetSprite((isCrossing ? zebra_.zebraCrossingSprite : zebra_.zebraSprite).Get());
    if (zebra_.enabledZebraColor) background->SetColor(isCrossing ? zebra_.zebraCrossingColor : zebra_.zebraColor);
}

// --- Columns ---

void UTable::SetColData(TableHeader::Columns columns, bool forceReset) {
    if (forceReset) header_.AskFor(TableHeader::Work::MakeButtons);
    header_.SetColumns(std::move(columns));
    RefreshList();
}

void UTable::ResetColData() {
    header_.AskFor(TableHeader::Work::MakeButtons);
    RefreshList();
}

void UTable::RefreshColData() {
    header_.AskFor(TableHeader::Work::ShowColumns);
    RefreshList();
}

/// Places the columns so that they begin where the rows do, also beside a scrollbar on the left.
void UTable::OnContentSized() {
    const engine::Rect &own = GetRectTransform()->GetRect(), &view = View().GetRect();
    const FMargin& padding = layoutTool_.Padding();
    const float begin = View().LocalPosition().x + view.x - own.x + (layoutTool_.FlipHorizontal() ? padding.right : padding.left);
    header_.Place(begin, layoutTool_.RowWidth(), layoutTool_.GetAlignmentOffset(0));
}

void UTable::SetLayout() {
    ItemContainer::SetLayout();
    for (const Ref<UWidget>& item : Items())
        if (item) static_cast<UTableRow&>(*item).SetLayout(*this);
}

// --- Settings ---

void UTable::SetHeaderHeight(int height) {
    header_.SetHeight(height);
    if (IsInit()) MakeRoomForHeader();
    SetLayoutDirty();
}

void UTable::SetRowHeight(int height) {
    if (std::exchange(layoutTool_.rowHeight, height) != height) SetLayoutDirty();
}

void UTable::SetRowTemplate(const FWidgetTemplate& rowTemplate) {
    if (rowTemplate_ == rowTemplate) return;
    rowTemplate_ = rowTemplate;
    DropRowSource();
    RefreshTable();
}

void UTable::SetZebra(const FZebra& zebra) {
    zebra_ = zebra;
    RefreshTable();
}

void UTable::SetItemSnapping(bool isOn) {
    itemSnapping_ = isOn;
    const engine::Callback<> snap(this, &UTable::SnapToEdge);
    isOn ? scrollTool_.onScrollEnd.AddListener(snap) : scrollTool_.onScrollEnd.RemoveListener(snap);
}

}  // namespace Lumora
