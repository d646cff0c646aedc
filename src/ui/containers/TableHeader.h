// The columns of a table, and the line of buttons above its rows. Depending on the column's type, a press on its button sorts the rows by the column,
// or opens a list of values to filter the rows by. The first press sorts in reverse, the second forwards, and the third ends sorting.
//
// The template of such a button can have two `FController`s: "sort" with the states "default", "forward" and "reverse", and "expand" with the states
// "closed" and "opened" for the list of values.
#pragma once

#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

#include "ui/containers/UPopupTool.h"
#include "ui/core/FTableCol.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

class ListContainer;
class UTable;
class UTemplateTool;

class TableHeader {
public:
    using Columns = std::vector<FTableCol>;

    TableHeader(UTable& table, const UTemplateTool& templates) : table_(table), templates_(templates) {}

    const Columns& GetColumns() const { return columns_; }
    FTableCol* GetColumn(int index);  ///< null if there is no such column
    FTableCol* GetColumn(std::string_view id);

    bool hideOnClick = true;  ///< true: choosing a value in a column's filter list closes that list
    bool cancelSupport = true;  ///< true: a press on the chosen value of a filter removes the filter

    int Height() const { return headerHeight_; }
    void SetHeight(int height);
    void SetLook(const engine::AssetRef<engine::Sprite>& sprite, const engine::Color& color);

    /// True if the row passes the filters of all columns, so that the table shows it.
    bool Accepts(const ITableItem& row) const;
    const FTableCol* SortColumn() const;  ///< the column by which the rows are sorted; null if they aren't

    // --- Called by the table ---
    void Init();
    void End();
    void ClosePopup();
    /// What the header has to do at the next refresh of the table. `MakeButtons` includes `ShowColumns`.
    enum class Work { None, ShowColumns, MakeButtons };
    void AskFor(Work work) { work_ = std::max(work_, work); }
    /// Replaces all columns. If there are as many as before, the new columns keep the buttons of the old ones.
    void SetColumns(Columns columns);
    /// Does the work that was requested with `AskFor`. True if the columns' buttons were made anew. Called before the rows are refreshed.
    [[nodiscard]] bool Update();
    /// Returns the table's button template with this index; null if there is none. Logs an error that names `column`, unless the index is -1.
    const UButton* TemplateAt(int index, const FTableCol& column) const;
    /// Divides `width` among the columns and places their buttons. `begin`: distance from the header's left edge to the columns. `alignment`: where
    /// the columns stand if they don't fill the width, from 0 for the left to 1 for the right.
    void Place(float begin, float width, float alignment);
    /// Places one widget for each column, as wide as the column: the buttons of the header, or the cells of a row. `widgetAt(i)` returns the widget
    /// for column `i`, or null.
    template <class F>
    void PlaceInColumns(float begin, float height, F&& widgetAt) const;

    FIELDS(headerHeight_, headerSprite_, headerColor_, popupTool_, hideOnClick, cancelSupport)

private:
    void MakeButtons();
    void SetUp(FTableCol& column);
    void ShowLook();
    void OnClick(int index);
    void TurnSortMode(FTableCol& column);
    void SetSortMode(FTableCol& column, FTableCol::ESortMode mode);
    void OpenFilter(int index);
    void OnPopup(bool isOpen);
    void FillPopup(UComponent& popup);
    void OnValueChosen(const ListContainer& values);

    UTable& table_;
    const UTemplateTool& templates_;
    Columns columns_;
    float columnsBegin_ = 0;  ///< distance from the left edge of a row to its first column
    Work work_ = Work::MakeButtons;

    Ref<UImage> image_;
    int headerHeight_ = 50;
    engine::AssetRef<engine::Sprite> headerSprite_;
    engine::Color headerColor_;

    FPopupSetting popupTool_;
    std::unique_ptr<UPopupTool> popup_;
    int openColumn_ = -1;  ///< index of the column whose filter list is open; -1: none
};

template <class F>
void TableHeader::PlaceInColumns(float begin, float height, F&& widgetAt) const {
    float x = begin + columnsBegin_;
    for (size_t i = 0; i < columns_.size(); ++i) {
        if (UWidget* widget = widgetAt(i)) {
            engine::RectTransform& rect = *widget->GetRectTransform();
            rect.SetPivot({0, 1});
            rect.SetAnchors({0, 1}, {0, 1});
            rect.SetAnchoredPosition({x, 0, 0});
            rect.SetSizeDelta({columns_[i].pixelWidth, height});
            widget->InvokePosAndSizeChanged();
        }
        x += columns_[i].pixelWidth;
    }
}

}  // namespace Lumora
