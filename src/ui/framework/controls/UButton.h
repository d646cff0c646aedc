// A button. All items of lists and trees are buttons, too.
//
// A button can be selected: a press selects a radio button, and changes the selection of a check button. Buttons form a group if their
// `buttonControllerName` names the same controller of the component around them. The controller's page then tells which of them is selected, by their
// `buttonPageIndex`, and a press on a button turns to its page.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Routine.h"
#include "ui/framework/controls/ButtonDrag.h"
#include "ui/framework/controls/ButtonTooltip.h"
#include "ui/framework/controls/RedDotBinding.h"
#include "ui/framework/controls/UContent.h"
#include "ui/framework/widgets/IRedDot.h"

namespace Lumora {

class UGuide;

enum class EButtonType { Default, Radio, Check };
ENUM_NAMES(EButtonType, Default, Radio, Check)

class UButton final : public UContent, public IRedDot {
public:
    // --- Selection ---
    EButtonType buttonType = EButtonType::Default;
    bool IsSelected() const { return isSelected_; }
    void SetIsSelected(bool isSelected);  ///< raises `onSelectChanged`
    void SetSelected(bool isSelected);  ///< without `onSelectChanged`: for lists, which already know
    FAction<UButton*, bool> onSelectChanged;
    bool enabledSelectedSound = false;
    std::string selectedSoundUrl;

    /// Puts another button into `place`, and moves `owner`'s listener from the old one to it.
    template <class T>
    static void ListenTo(Ref<UButton>& place, UButton* button, T* owner, void (T::*onClick)(UContent*, FPointerEventData&)) {
        if (place) place->onClick.RemoveListener(owner, onClick);
        place = button;
        if (button) button->onClick.SetListener(owner, onClick);
    }

    // --- Its group ---
    const std::string& ButtonControllerName() const { return buttonControllerName_; }
    void SetButtonControllerName(const std::string& name);
    int ButtonPageIndex() const { return buttonPageIndex_; }
    void SetButtonPageIndex(int index);
    /// Null when the component around it has none of this name.
    FController* ButtonController() const;

    // --- Unusual clicks, double clicks and long presses ---
    bool EnabledDoubleClick() const { return enabledDoubleClick_; }
    void SetEnabledDoubleClick(bool isOn);  ///< `onClick` then comes a little later
    bool enabledDraggingClick = true;  ///< a press that has become a drag can still end with a click
    /// Off: a double click counts as one click. For buttons whose clicks cost something, or would skip what the player hasn't seen yet.
    bool enabledQuickClick = true;
    /// Off: a click that closes a popup or a list elsewhere does nothing else. For areas that lie behind other buttons.
    bool enabledClosingClick = true;
    bool EnabledLongPress() const { return enabledLongPress_; }
    void SetEnabledLongPress(bool isOn);
    bool CustomLongPressSetting() const { return customLongPressSetting_; }  ///< `LongPressThreshold` counts, not the general setting
    void SetCustomLongPressSetting(bool isOn);
    float LongPressThreshold() const { return longPressThreshold_; }
    void SetLongPressThreshold(float seconds);
    bool IsLongPress() const { return isLongPress_; }
    bool enabledLongPressSound = false;
    std::string longPressSoundUrl;
    FAction<UButton*, FPointerEventData&> onDoubleClick;
    FAction<UButton*> onBeginLongPress, onEndLongPress;
    FAction<UButton*, float> onLongPress;  ///< repeated while the button is held, with the seconds since the first time

    // --- Badge ---
    const std::string& RedKey() const override { return redDot_.RedKey(); }
    void SetRedKey(const std::string& key) { redDot_.SetRedKey(*this, key); }
    const std::string& TemplateKey() const override { return redDot_.TemplateKey(); }
    void SetTemplateKey(const std::string& key) { redDot_.SetTemplateKey(*this, key); }
    void SetRedDot(bool isShown) override { redDot_.Show(*this, isShown); }
    UComponent* RedDot() const override { return redDot_.RedDot(); }
    RedDotBinding& RedDotSettings() { return redDot_; }

    ButtonTooltip& Tooltip() { return tooltip_; }

    // --- Dragging it out of a list ---
    ButtonDrag& DragSettings() { return drag_; }

    // Set by lists: the index of the template from which this item was made, and the record that it shows.
    int itemId = 0;
    std::weak_ptr<const void> itemRecord;
    UGuide* Guide() const { return guide_.Get(); }

    void InvokeCallback(EInvokeTime time, bool isInstant) override;

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void StartInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;
    void OnWidgetInitDrag(FPointerEventData& eventData) override;
    void OnWidgetBeginDrag(FPointerEventData& eventData) override;
    void OnWidgetDrag(FPointerEventData& eventData) override;
    void OnWidgetEndDrag(FPointerEventData& eventData) override;
    void OnNonInteractable() override;
    FText OnUpdateState() override;
    void InstantClearState() override;
    void OnHover(FPointerEventData& eventData) override;
    void OnUnhover(FPointerEventData& eventData) override;
    void OnPress(FPointerEventData& eventData) override;
    void OnClick(FPointerEventData& eventData) override;

private:
    void Press();
    void ChangeSelection(bool isSelected, bool isReported);
    void TurnGroupTo(int page);
    void RefreshFromGroup(bool isInstant);

    void BindListener();
    void OnSubmit(FBaseEventData& eventData);
    engine::Routine EndSubmit();
    void OnDoubleClicked(FPointerEventData& eventData);
    void OnBeginLongPressed();
    void OnLongPressed(float seconds);
    void OnEndLongPressed();

    // ButtonDrag.cpp
    void BeginOwnDrag(FPointerEventData& eventData);
    void BeginSharedDrag(FPointerEventData& eventData);  ///< scrolls the list around the button, if there is one
    void EndSharedDrag(FPointerEventData& eventData);
    void CancelSharedDrag();

    std::string guidePath_ = Defines::NAME_GUIDE;
    Ref<UGuide> guide_;
    bool isSelected_ = false;
    std::string buttonControllerName_ = Defines::EMPTY;
    int buttonPageIndex_ = 0;

    bool enabledDoubleClick_ = false, enabledLongPress_ = false, customLongPressSetting_ = false;
    float longPressThreshold_ = 0.2f;
    bool isLongPress_ = false;
    engine::RoutineHandle submit_;

    ButtonTooltip tooltip_{*this};
    RedDotBinding redDot_;
    ButtonDrag drag_;
};

}  // namespace Lumora
