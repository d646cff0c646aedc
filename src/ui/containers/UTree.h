// A tree view: a list of nodes that show or hide their children.
//
// The records of the nodes are a flat vector: the descendants of a node follow it with a greater depth, up to the next record that is no deeper than
// the node. A press on a node opens or closes it. The tree indents nothing: do that in the templates, or in a listener of `onRenderItem`.
//
// An index is a record's position in `itemData`. Layout indices count only the records that are shown: see `VisibleIndexOf`.
//
// The template of an item can show whether the node is open: with an `FController` "expand", which has the states "opened" and "closed".
#pragma once

#include <vector>

#include "ui/containers/ButtonContainer.h"
#include "ui/containers/ULayoutTool.h"
#include "ui/containers/UScrollTool.h"

namespace Lumora {

/// Which other nodes a tree closes when a node is opened.
enum class ETreeMode {
    Default,
    Accordion,  ///< opening a node closes all others, except its ancestors
    SuperAccordion,  ///< opening a node, or pressing one without children, closes all others, except its ancestors
};
ENUM_NAMES(ETreeMode, Default, Accordion, SuperAccordion)

class UTree final : public ButtonContainer<ITreeItem, FTreeItem> {
public:
    UTree() : ButtonContainer(layoutTool_, scrollTool_) {}

    ETreeMode treeMode = ETreeMode::Default;
    bool foldSupport = true;  ///< true: a press on an open node closes it
    bool autoExpandOptimization = true;  ///< true: after a node was opened, scrolls to the node so that its children come into view

    /// Updates the item of a record after the record was changed, and shows or hides the record's children.
    void RefreshElement(int index) override;

    static bool IsExpanded(const ITreeItem& record) { return !record.disabled && (record.unfoldable || record.expanded); }
    bool CanExpanded(int index) const;  ///< true if the record has children that can be shown and hidden
    bool HasExpanded(int index) const;  ///< true if the record's children are shown
    int VisibleIndexOf(int index) const;  ///< the record's position among those that are shown; -1 if it is hidden in a closed node

    void RegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.AddListener(listener); }
    void UnRegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.RemoveListener(listener); }

    void ListFields(engine::FieldList& list);

protected:
    int ItemCount() const override { return static_cast<int>(visible_.size()); }
    int DataIndexOf(int visibleIndex) const override { return HasItem(visibleIndex) ? visible_[static_cast<size_t>(visibleIndex)] : -1; }
    std::optional<int> LayoutIndexOf(int index) const override;
    void SetUpButton(UButton& button, int index, ITreeItem& record) override;
    void OnItemClicked(UButton& button) override;
    void BeforeRefresh() override { visible_ = FindVisible(); }
    void OnContainerInit() override;

private:
    std::vector<int> FindVisible() const;
    int EndOf(int index) const;  ///< the index after the last descendant of the record at `index`
    void SelectOnly(const ITreeItem& record);
    void CloseAllBut(int index);
    void ShowInside(int index);

    ULayoutTool layoutTool_;
    UScrollTool scrollTool_;
    bool itemSnapping_ = false;  ///< true: after a scroll, the tree glides on until an item begins exactly at the edge of the view
    std::vector<int> visible_;  ///< positions in `itemData` of the records that aren't hidden in a closed node
};

}  // namespace Lumora
