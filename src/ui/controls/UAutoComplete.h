// A text field that proposes how the text may go on, in a list that pops up beside it.
//
//     field.onAutoComplete = [](const std::string& text) { return Cities::StartingWith(text); };   // "Bern", or "Bern|Bern (BE)"
//
// The list is the `UList` named "List" in the popup's template. It shows the labels of the proposals; a tap on one writes its text into the field.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/containers/UPopupTool.h"
#include "ui/controls/UInputField.h"

namespace Lumora {

class UButton;
struct IListItem;

class UAutoComplete final : public UInputField {
public:
    using Candidates = std::vector<std::string>;
    /// Called with the field's text at each change of it. Returns the proposals to list, each as "text" or "text|label". The list shows the label; a
    /// tap writes the text into the field.
    std::function<Candidates(const std::string&)> onAutoComplete;

    UPopupTool& PopupTool() { return popupTool_; }
    FPopupSetting popupSetting;

    // Called for an arrow key while the field is selected but not being edited. If the key doesn't move the focus into the list of proposals, the
    // list closes.
    UContent* FindSelectableOnLeft() override { return Leave(UInputField::FindSelectableOnLeft()); }
    UContent* FindSelectableOnRight() override { return Leave(UInputField::FindSelectableOnRight()); }
    UContent* FindSelectableOnUp() override { return Leave(UInputField::FindSelectableOnUp()); }
    UContent* FindSelectableOnDown() override { return Leave(UInputField::FindSelectableOnDown()); }

    void PreviewInRuntime() override;
    void ListFields(engine::FieldList& list);

protected:
    void OnInit() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;
    void SendOnValueChanged() override;
    void SendOnSubmit(bool isEnter) override;

private:
    /// Closes the list of proposals, unless `neighbour` is inside the list. `neighbour`: the control to which an arrow key moves the focus, or null.
    /// Returns `neighbour`.
    UContent* Leave(UContent* neighbour);
    void FillPopup(UComponent* popup);
    void OnRenderItem(UButton* button, int index, IListItem* item);
    void OnItemCancel(FBaseEventData& eventData);
    void OnItemClick(UButton* button, FPointerEventData& eventData, IListItem* item);

    UPopupTool popupTool_{*this, popupSetting};
    Candidates candidates_;  ///< the proposals that `onAutoComplete` has returned last
};

}  // namespace Lumora
