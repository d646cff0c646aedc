#include "ui/containers/UTree.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/scene/ClassRegistry.h"

namespace Lumora {

REGISTER_COMPONENT(UTree)

void UTree::ListFields(engine::FieldList& list) {
    ButtonContainer::ListFields(list);
    list.Add("layoutTool_, scrollTool_, treeMode, foldSupport, autoExpandOptimization, itemSnapping_", layoutTool_, scrollTool_, treeMode,
             foldSupport, autoExpandOptimization, itemSnapping_);
}

void UTree::OnContainerInit() {
    if (itemSnapping_ && !scrollTool_.EnabledPagination()) scrollTool_.onScrollEnd.AddListener({this, &UTree::SnapToEdge});
    ButtonContainer::OnContainerInit();
}

// --- What shows ---

int UTree::EndOf(int index) const {
    const ITreeItem* record = GetData(index);
    if (!record) return index;
    const auto inside = itemData.begin() + index + 1;
    return static_cast<int>(std::find_if(inside, itemData.end(), [&](const auto& other) { return other->depth <= record->depth; }) -
                            itemData.begin());
}

std::vector<int> UTree::FindVisible() const {
    std::vector<int> visible;
    for (int i = 0; const ITreeItem* record = GetData(i); i = IsExpanded(*record) ? i + 1 : EndOf(i)) visible.push_back(i);
    return visible;
}

int UTree::VisibleIndexOf(int index) const {
    const auto place = std::lower_bound(visible_.begin(), visible_.end(), index);
    return place != visible_.end() && *place == index ? static_cast<int>(place - visible_.begin()) : -1;
}

std::optional<int> UTree::LayoutIndexOf(int index) const {
    const int place = VisibleIndexOf(index);
    return place == -1 ? std::nullopt : std::optional(place);
}

bool UTree::CanExpanded(int index) const {
    const ITreeItem* record = GetData(index);
    return record && !record->disabled && !record->unfoldable && EndOf(index) > index + 1;
}

bool UTree::HasExpanded(int index) const {
    const int place = VisibleIndexOf(index);
    const ITreeItem* next = place == -1 ? nullptr : GetData(DataIndexOf(place + 1));
    return next && next->depth > GetData(index)->depth;
}

void UTree::RefreshElement(int index) {
    const std::vector<int> visible = FindVisible();
    if (!IsReady() || visible == visible_) return ButtonContainer::RefreshElement(index);
    if (IsVirtual()) return RefreshList();
    // The records that appear or disappear stand next to each other, so a comparison from both ends finds them.
    const std::vector<int> before = std::exchange(visible_, visible);
    const auto front = std::mismatch(before.begin(), before.end(), visible.begin(), visible.end());
    const auto back =
        std::mismatch(before.rbegin(), std::make_reverse_iterator(front.first), visible.rbegin(), std::make_reverse_iterator(front.second));
    const int from = static_cast<int>(front.first - before.begin());
    for (int i = static_cast<int>(back.first.base() - before.begin()) - 1; i >= from; --i) RemoveItem(i);
    for (int i = from; i < static_cast<int>(back.second.base() - visible.begin()); ++i) InsertItem(i);
    ButtonContainer::RefreshElement(index);
}

// --- Nodes ---

void UTree::SetUpButton(UButton& button, int, ITreeItem& record) {
    button.buttonType = EButtonType::Default;
    button.SetSelected(record.selected);
    button.TryChangePage(Defines::C_EXPAND, IsExpanded(record) ? Defines::C_EXPAND_OPENED : Defines::C_EXPAND_CLOSED, true, false);
    button.SetInteractable(!record.disabled && !record.unfoldable);
}

void UTree::OnItemClicked(UButton& button) {
    const int index = GetChildIndex(button);
    ITreeItem* record = GetData(index);
    if (!record) return;
    if (!CanExpanded(index)) {
        if (treeMode == ETreeMode::SuperAccordion) {
            CloseAllBut(index);
            RefreshList();
        } else if (!record->selected) {
            SelectOnly(*record);
            ForEachButton([this](UButton& shown, int shownIndex) { shown.SetSelected(GetData(shownIndex)->selected); });
        }
        return;
    }
    if (record->expanded && !foldSupport) return;

    const bool isOpened = !record->expanded;
    if (isOpened && treeMode != ETreeMode::Default) CloseAllBut(index);
    else SelectOnly(*record);
    record->expanded = isOpened;
    const int end = isOpened ? EndOf(index) : index;
    for (int i = index + 1; i < end; ++i) GetData(i)->animTrigger = true;
    RefreshList();
    if (isOpened) ShowInside(index);
}

void UTree::SelectOnly(const ITreeItem& record) {
    for (const auto& other : itemData) other->selected = other.get() == &record;
}

/// Selects a node, and closes all nodes, itself included, except its ancestors.
void UTree::CloseAllBut(int index) {
    SelectOnly(*GetData(index));
    for (const auto& record : itemData) record->expanded = false;
    int depth = GetData(index)->depth;
    for (int i = index - 1; i >= 0; --i) {
        ITreeItem* record = GetData(i);
        if (record->depth >= depth) continue;
        record->expanded = true;
        depth = record->depth;
    }
}

void UTree::ShowInside(int index) {
    int first, last;
    if (!autoExpandOptimization || !TryGetVisualRange(first, last)) return;
    const int place = VisibleIndexOf(index), end = VisibleIndexOf(EndOf(index) - 1);
    if (place == -1) return;
    if (end < first || end > last || place == first) GoToIndex(index, false);
}

}  // namespace Lumora
