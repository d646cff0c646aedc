// A text field that proposes how the text may go on, in a list that pops up beside it.
//
//     field.onAutoComplete = [](const std::string& text) { return Cities::StartingWith(text); };   // "Bern", or "id|what is shown"
//
// The list is the `UList` named "List" in the popup's template. A tap on a proposal writes its id into the field.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/framework/containers/UPopupTool.h"
#include "ui/framework/controls/UInputField.h"

namespace Lumora {

class UButton;
struct IListItem;

class UAutoComplete final : public UInputField {
public:
    using Candidates = std::vector<std::string>;
    /// Called with the field's text at each change of it. Returns the proposals to list, each as "id" or "id|what is shown".
    std::function<Candidates(const std::string&)> onAutoComplete;

    UPopupTool& PopupTool() { return popupTool_; }
    FPopupSetting popupSetting;

    // Called when the player presses an arrow key. If the key doesn't move the focus into the list of proposals, the list closes.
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
    /// Called when an arrow key moves the focus to `neighbour`. Closes the list of proposals, unless `neighbour` is inside the list. Returns
    /// `neighbour`, which the `FindSelectable...` functions return in turn.
    UContent* Leave(UContent* neighbour);
    void FillPopup(UComponent* popup);
    void OnRenderItem(UButton* button, int index, IListItem* item);
    void OnItemCancel(FBaseEventData& eventData);
    void OnItemClick(UButton* button, FPointerEventData& eventData, IListItem* item);

    UPopupTool popupTool_{*this, popupSetting};
    Candidates candidates_;  ///< the proposals that `onAutoComplete` has returned last
};

}  // namespace Lumora
