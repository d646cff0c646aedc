// A button. All items of lists and trees are buttons, too.
//
// A button can be selected: a click selects a radio button, and changes the selection of a check button. Buttons form a group if their
// `buttonControllerName` names the same `FController` of the component around them. The group's selected button is the radio or check button whose
// `buttonPageIndex` is the controller's current page; a click on a button turns the controller to that button's page.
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
    void SetIsSelected(bool isSelected);  ///< selects or deselects the button, and raises `onSelectChanged` if that is a change
    /// Selects or deselects the button without raising `onSelectChanged`. Lists use it when they have caused the change themselves.
    void SetSelected(bool isSelected);
    FAction<UButton*, bool> onSelectChanged;
    bool enabledSelectedSound = false;
    std::string selectedSoundUrl;

    /// `ListenTo` replaces the button in `place` by `button`, which may be null. From then on, clicks on the new button call the method `onClick` of
    /// `owner`, and clicks on the old one no longer do.
    template <class T>
    static void ListenTo(Ref<UButton>& place, UButton* button, T* owner, void (T::*onClick)(UContent*, FPointerEventData&)) {
        if (place) place->onClick.RemoveListener(owner, onClick);
        place = button;
        if (button) button->onClick.SetListener(owner, onClick);
    }

    // --- The group of buttons of which only one can be selected ---
    const std::string& ButtonControllerName() const { return buttonControllerName_; }
    void SetButtonControllerName(const std::string& name);
    int ButtonPageIndex() const { return buttonPageIndex_; }
    void SetButtonPageIndex(int index);
    /// Returns the `FController` whose current page tells which button of this button's group is selected. Null if the component around the button
    /// has none with the name `ButtonControllerName`.
    FController* ButtonController() const;

    // --- Unusual clicks, double clicks and long presses ---
    bool EnabledDoubleClick() const { return enabledDoubleClick_; }
    void SetEnabledDoubleClick(bool isOn);  ///< true: double clicks raise `onDoubleClick`, and `onClick` is delayed until no second click can follow
    bool enabledDraggingClick = true;  ///< true: if the player drags the button itself, letting go of it still counts as a click
    /// False: the second click of a double click is ignored. Meant for buttons whose clicks cost something, or skip what the player hasn't seen yet.
    bool enabledQuickClick = true;
    /// False: a click that has closed an open popup or list doesn't also click this button. Meant for large buttons that lie behind other buttons.
    bool enabledClosingClick = true;
    bool EnabledLongPress() const { return enabledLongPress_; }
    void SetEnabledLongPress(bool isOn);
    /// True: a press becomes a long press after `LongPressThreshold` seconds; false: after `UIConfig::longPressThreshold` seconds.
    bool CustomLongPressSetting() const { return customLongPressSetting_; }
    void SetCustomLongPressSetting(bool isOn);
    float LongPressThreshold() const { return longPressThreshold_; }
    void SetLongPressThreshold(float seconds);
    bool IsLongPress() const { return isLongPress_; }
    bool enabledLongPressSound = false;
    std::string longPressSoundUrl;
    FAction<UButton*, FPointerEventData&> onDoubleClick;
    FAction<UButton*> onBeginLongPress, onEndLongPress;
    FAction<UButton*, float> onLongPress;  ///< raised repeatedly during a long press, with the seconds since it was first raised

    // --- Badge ---
    const std::string& RedKey() const override { return redDot_.RedKey(); }
    void SetRedKey(const std::string& key) { redDot_.SetRedKey(*this, key); }
    const std::string& TemplateKey() const override { return redDot_.TemplateKey(); }
    void SetTemplateKey(const std::string& key) { redDot_.SetTemplateKey(*this, key); }
    void SetRedDot(bool isShown) override { redDot_.Show(*this, isShown); }
    UComponent* RedDot() const override { return redDot_.RedDot(); }
    RedDotBinding& RedDotSettings() { return redDot_; }

    ButtonTooltip& Tooltip() { return tooltip_; }

    // --- Dragging the button out of a list ---
    ButtonDrag& DragSettings() { return drag_; }

    int itemId = 0;  ///< if the button is an item of a list: index of the template from which it was copied
    std::weak_ptr<const void> itemRecord;  ///< if the button is an item of a list: the record that it shows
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

    // --- ButtonDrag.cpp ---
    void BeginOwnDrag(FPointerEventData& eventData);
    void BeginSharedDrag(FPointerEventData& eventData);  ///< begins a drag that scrolls the list around the button, if there is one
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
