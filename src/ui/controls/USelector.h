// A drop-down: shows the selected option, and opens a list of all options to choose from.
//
// The list is the `UList` named "List" in the popup's template. It shows the selector's own records. While the list is open, the selector's
// `FController` "expand" is in the state "opened", otherwise in "closed".
#pragma once

#include <string>

#include "ui/containers/UPopupTool.h"
#include "ui/controls/RedDotBinding.h"
#include "ui/controls/UOptionContent.h"
#include "ui/widgets/IRedDot.h"

namespace Lumora {

class ListContainer;
class UButton;
class UList;

class USelector final : public UOptionContent, public IRedDot {
public:
    UWidget* PlaceHolder() const { return placeHolder_.Get(); }  ///< a widget that shows only while no option is selected

    bool IsPopup() const { return popupTool_.IsOpen(); }
    UPopupTool& PopupTool() { return popupTool_; }
    FPopupSetting popupSetting;  ///< where and how the drop-down list opens
    bool hideOnClick = false;  ///< true: choosing an option closes the drop-down list
    bool cancelSupport = false;  ///< true: a click on the selected option in the list deselects it

    FAction<UButton*, FPointerEventData&, IListItem*> onOptionClick;
    FAction<USelector*> onSelectedChanged;
    FAction<UComponent*, UList*> onRenderPopup;  ///< raised when the drop-down popup was made, before its list shows the options
    FAction<USelector*, int, IListItem*> onRenderSelector;

    // --- Badges of the selector and of its options, whose badge keys are "redKey:id" ---
    const std::string& RedKey() const override { return redDot_.RedKey(); }
    void SetRedKey(const std::string& key) { redDot_.SetRedKey(*this, key); }
    const std::string& TemplateKey() const override { return redDot_.TemplateKey(); }
    void SetTemplateKey(const std::string& key) { redDot_.SetTemplateKey(*this, key); }
    void SetRedDot(bool isShown) override { redDot_.Show(*this, isShown); }
    UComponent* RedDot() const override { return redDot_.RedDot(); }

    void RefreshOptions() override;

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;
    void OnNonInteractable() override;
    void InstantClearState() override;
    void OnClick(FPointerEventData& eventData) override;
    void OnSelectedChanged() override { onSelectedChanged.Invoke(this); }
    void OnRenderOption(int index, IListItem& item) override { onRenderSelector.Invoke(this, index, &item); }
    void UpdateVisuals() override;

private:
    void Expand(FText page, bool isInstant);
    void OnSubmit(FBaseEventData& eventData);
    void OnCancel(FBaseEventData& eventData);

    // --- Events of the popup and its list ---
    void OnPopup(bool isOpen);
    void FillPopup(UComponent* popup);
    void OnRenderItem(UButton* button, int index, IListItem* item);
    void OnItemCancel(FBaseEventData& eventData);
    void OnListSelected(ListContainer* list);
    void OnItemClick(UButton* button, FPointerEventData& eventData, IListItem* item);

    std::string placeHolderPath_ = Defines::NAME_PLACEHOLDER;
    Ref<UWidget> placeHolder_;
    UPopupTool popupTool_{*this, popupSetting};
    RedDotBinding redDot_;
};

}  // namespace Lumora
