#include "ui/containers/TableHeader.h"

#include <utility>

#include "engine/base/Log.h"
#include "ui/containers/UList.h"
#include "ui/containers/UTable.h"
#include "ui/containers/UTemplateTool.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UBaseText.h"

namespace Lumora {

using EColType = FTableCol::EColType;
using ESortMode = FTableCol::ESortMode;

namespace {

/// Turns a controller of the button to a page. While the button is being set up, that happens without animation and events.
void ShowPage(UButton& button, const char* controller, FText page) {
    button.TryChangePage(controller, page, button.disableAllTweenEffect, !button.disableAllTweenEffect);
}

FText PageOf(ESortMode mode) {
    if (mode == ESortMode::None) return Defines::C_SORT_DEFAULT;
    return mode == ESortMode::Forward ? Defines::C_SORT_FORWARD : Defines::C_SORT_REVERSE;
}

}  // namespace

// --- Life ---

void TableHeader::Init() {
    image_ = &Utils::CreateUIObject("Header", &table_.GetObject()).Add<UImage>();
    image_->GetObject().SetSiblingIndex(table_.View().GetObject().SiblingIndex());  // drawn over what the template places before the view
    image_->TryInit();
    image_->SetVisibility(EVisibility::SelfHitTestInvisible);
    image_->SetDrawType(EDrawType::Sliced);
    ShowLook();
}

void TableHeader::End() {
    popup_ = nullptr;
    for (FTableCol& column : columns_) column.Dispose();
    columns_.clear();
}

void TableHeader::ShowLook() {
    if (!image_) return;
    engine::RectTransform& rect = *image_->GetRectTransform();
    rect.SetPivot({0.5f, 1});
    rect.SetAnchors({0, 1}, {1, 1});
    rect.SetAnchoredPosition({});
    rect.SetSizeDelta({0, static_cast<float>(headerHeight_)});
    image_->SetSprite(headerSprite_.Get());
    image_->SetColor(headerColor_);
}

void TableHeader::SetHeight(int height) {
    headerHeight_ = height;
    ShowLook();
}

void TableHeader::SetLook(const engine::AssetRef<engine::Sprite>& sprite, const engine::Color& color) {
    headerSprite_ = sprite;
    headerColor_ = color;
    ShowLook();
}

// --- Columns ---

FTableCol* TableHeader::GetColumn(int index) {
    return index >= 0 && index < static_cast<int>(columns_.size()) ? &columns_[static_cast<size_t>(index)] : nullptr;
}

FTableCol* TableHeader::GetColumn(std::string_view id) {
    const auto found = std::find_if(columns_.begin(), columns_.end(), [&](const FTableCol& column) { return column.id == id; });
    return found == columns_.end() ? nullptr : &*found;
}

void TableHeader::SetColumns(Columns columns) {
    AskFor(columns.size() == columns_.size() ? Work::ShowColumns : Work::MakeButtons);
    if (work_ == Work::MakeButtons) ClosePopup();
    else
        for (size_t i = 0; i < columns.size(); ++i) columns[i].colButton = columns_[i].colButton;
    columns_ = std::move(columns);
    for (size_t i = 0; i < columns_.size(); ++i) columns_[i].index = static_cast<int>(i);
}

const UButton* TableHeader::TemplateAt(int index, const FTableCol& column) const {
    if (index >= 0 && index < templates_.Count()) return templates_.GetItem(index);
    if (index >= 0)
        engine::LogErrorAt(&table_, "column {} (id \"{}\"): there is no template {}; the header has {}", column.index, column.id, index,
                           templates_.Count());
    return nullptr;
}

void TableHeader::Place(float begin, float width, float alignment) {
    float shares = 0, left = width;
    for (const FTableCol& column : columns_) column.width > 1 ? left -= column.width : shares += column.width;
    for (FTableCol& column : columns_)
        column.pixelWidth = column.width > 1 ? column.width : shares > 0 ? std::max(left, 0.0f) * column.width / shares : 0;
    columnsBegin_ = shares > 0 ? 0 : std::max(left, 0.0f) * alignment;
    PlaceInColumns(begin, static_cast<float>(headerHeight_), [this](size_t i) { return columns_[i].colButton.Get(); });
}

// --- Buttons ---

bool TableHeader::Update() {
    const Work work = std::exchange(work_, Work::None);
    if (work == Work::MakeButtons) MakeButtons();
    for (size_t i = 0; i < columns_.size() && work != Work::None; ++i) SetUp(columns_[i]);
    return work == Work::MakeButtons;
}

void TableHeader::MakeButtons() {
    ClosePopup();
    Utils::DestroyAllChildren(image_->GetObject());
    for (FTableCol& column : columns_)
        column.colButton = dynamic_cast<UButton*>(Utils::InstantiateWidget(TemplateAt(column.colTemplateIndex, column), &image_->GetObject()));
}

void TableHeader::SetUp(FTableCol& column) {
    UButton* button = column.colButton.Get();
    if (!button) return;
    button->buttonType = EButtonType::Default;
    button->disableAllTweenEffect = true;
    if (column.colType == EColType::Sort) ShowPage(*button, Defines::C_SORT, PageOf(column.sortMode));
    if (column.colType == EColType::Filter)
        ShowPage(*button, Defines::C_EXPAND, column.index == openColumn_ ? Defines::C_EXPAND_OPENED : Defines::C_EXPAND_CLOSED);
    button->SetSelected((column.colType == EColType::Sort && column.sortMode != ESortMode::None) ||
                        (column.colType == EColType::Filter && column.IsValidFilter()));
    button->disableAllTweenEffect = false;
    button->onClick.SetListener(&table_, [this](UContent*, FPointerEventData&, int index) { OnClick(index); }, column.index);
    if (UBaseText* title = Utils::IsEmpty(column.title) ? nullptr : button->Title())
        table_.enabledLocalization ? title->SetTextId(column.title) : title->SetText(column.title);
    table_.onRenderCol.Invoke(&column);
}

void TableHeader::OnClick(int index) {
    FTableCol* column = GetColumn(index);
    if (!column) return;
    if (column->colType == EColType::Sort) TurnSortMode(*column);
    else if (column->colType == EColType::Filter && column->onRenderFilterPopup) OpenFilter(index);
}

// --- Sorting ---

const FTableCol* TableHeader::SortColumn() const {
    const auto sorts = [](const FTableCol& column) {
        return column.colType == EColType::Sort && column.onSortRow && column.sortMode != ESortMode::None;
    };
    const auto found = std::find_if(columns_.begin(), columns_.end(), sorts);
    return found == columns_.end() ? nullptr : &*found;
}

/// Switches the column to its next sort mode, and ends sorting by any other column.
void TableHeader::TurnSortMode(FTableCol& column) {
    const ESortMode mode = column.sortMode == ESortMode::None      ? ESortMode::Reverse
                           : column.sortMode == ESortMode::Reverse ? ESortMode::Forward
                                                                   : ESortMode::None;
    SetSortMode(column, mode);
    for (FTableCol& other : columns_)
        if (other.colType == EColType::Sort && other.sortMode != ESortMode::None && &other != &column) SetSortMode(other, ESortMode::None);
    table_.RefreshAfterPress();
}

void TableHeader::SetSortMode(FTableCol& column, ESortMode mode) {
    column.sortMode = mode;
    if (!column.colButton) return;
    column.colButton->SetIsSelected(mode != ESortMode::None);
    ShowPage(*column.colButton, Defines::C_SORT, PageOf(mode));
}

// --- Filters ---

bool TableHeader::Accepts(const ITableItem& row) const {
    return std::all_of(columns_.begin(), columns_.end(), [&](const FTableCol& column) {
        return column.colType != EColType::Filter || !column.onValidateRow || !column.IsValidFilter() || column.onValidateRow(column, row);
    });
}

void TableHeader::OpenFilter(int index) {
    if (popup_ && popup_->IsOpen()) return popup_->ClosePopup(false);
    popup_ = std::make_unique<UPopupTool>(*columns_[static_cast<size_t>(index)].colButton, popupTool_);
    popup_->defaultTemplate = UIConfig::Instance().selectorPopup;
    popup_->onPopup.SetListener({&table_, [this](bool isOpen) { OnPopup(isOpen); }});
    popup_->onRenderPopup.SetListener({&table_, [this](UComponent* popup) { FillPopup(*popup); }});
    openColumn_ = index;
    popup_->OpenPopup();
}

void TableHeader::ClosePopup() {
    if (popup_) popup_->ClosePopup(true);
}

void TableHeader::OnPopup(bool isOpen) {
    const FTableCol* column = GetColumn(openColumn_);
    if (!isOpen) openColumn_ = -1;
    if (column && column->colButton) ShowPage(*column->colButton, Defines::C_EXPAND, isOpen ? Defines::C_EXPAND_OPENED : Defines::C_EXPAND_CLOSED);
}

void TableHeader::FillPopup(UComponent& popup) {
    UList* values = UPopupTool::ListOf(popup, EGroupType::Radio, cancelSupport);
    FTableCol* column = GetColumn(openColumn_);
    if (!values || !column || !column->onRenderFilterPopup) return;
    values->onSelectedChanged.SetListener({&table_, [this](ListContainer* list) { OnValueChosen(*list); }});
    values->onClick.SetListener({&table_, [this](UButton*, FPointerEventData&, IListItem*) {
                                     if (hideOnClick) popup_->ClosePopup(false);
                                 }});
    column->onRenderFilterPopup(*column, popup, *values);
}

void TableHeader::OnValueChosen(const ListContainer& values) {
    FTableCol* column = GetColumn(openColumn_);
    if (!column) return;
    const IListItem* value = values.SelectedItem();
    column->filterKey = value ? value->id : "";
    if (column->colButton) column->colButton->SetIsSelected(column->IsValidFilter());
    table_.RefreshAfterPress();
}

}  // namespace Lumora
