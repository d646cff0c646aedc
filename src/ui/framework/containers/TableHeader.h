// The columns of a table, and the line of buttons above its rows. A press on a button sorts the rows by its column: backwards, forwards, not
// at all. Or it opens a list of values to filter them by.
//
// Pages of a button: "default", "forward" and "reverse" of its controller "sort"; "closed" and "opened" of "expand".
#pragma once

#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

#include "ui/framework/containers/UPopupTool.h"
#include "ui/framework/core/FTableCol.h"
#include "ui/framework/drawables/UImage.h"

namespace Lumora {

class ListContainer;
class UTable;
class UTemplateTool;

class TableHeader {
public:
    using Columns = std::vector<FTableCol>;

    TableHeader(UTable& table, const UTemplateTool& templates) : table_(table), templates_(templates) {}

    const Columns& GetColumns() const { return columns_; }
    FTableCol* GetColumn(int index);  ///< null when there is none
    FTableCol* GetColumn(std::string_view id);

    bool hideOnClick = true;    ///< a choice closes the list of a filter
    bool cancelSupport = true;  ///< a press on the chosen value takes it back

    int Height() const { return headerHeight_; }
    void SetHeight(int height);
    void SetLook(const engine::AssetRef<engine::Sprite>& sprite, const engine::Color& color);

    /// What the rows ask: whether one passes all filters, and by which column they are sorted; null: by none.
    bool Accepts(const ITableItem& row) const;
    const FTableCol* SortColumn() const;

    // --- By the table ---
    void Init();
    void End();
    void ClosePopup();
    /// What there is to do with the next refresh.
    enum class Work { None, ShowColumns, MakeButtons };
    void AskFor(Work work) { work_ = std::max(work_, work); }
    /// As many columns as before take over the buttons.
    void SetColumns(Columns columns);
    /// Does what was asked for, before a refresh of the rows. True: the buttons are new.
    [[nodiscard]] bool Update();
    /// Null when the column has none.
    const UButton* TemplateAt(int index, const FTableCol& column) const;
    /// Shares `width` among the columns. `alignment`: of narrower ones, from 0 for the left to 1 for the right.
    void Place(float begin, float width, float alignment);
    /// Puts one widget into each column; `widgetAt` may answer null.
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
    float columnsBegin_ = 0;  ///< in a row
    Work work_ = Work::MakeButtons;

    Ref<UImage> image_;
    int headerHeight_ = 50;
    engine::AssetRef<engine::Sprite> headerSprite_;
    engine::Color headerColor_;

    FPopupSetting popupTool_;
    std::unique_ptr<UPopupTool> popup_;
    int openColumn_ = -1;  ///< whose filter is open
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
