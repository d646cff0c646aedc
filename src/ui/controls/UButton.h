// A button. All items of lists and trees are buttons, too.
//
// A click selects a radio button; it selects or deselects a check button. Such buttons can form a group in which only one is selected, for example
// tabs. The buttons of a group share an `FController` of the component around them (`ButtonControllerName`). Each button belongs to one state of this
// controller (`ButtonPageIndex`), in which the button is selected. A click that selects the button changes the controller to this state; a click that
// deselects it, to another one. A click on an ordinary button (`Default`) also changes the controller to the button's state, but doesn't select the
// button.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/scene/Routine.h"
#include "ui/controls/ButtonDrag.h"
#include "ui/controls/ButtonTooltip.h"
#include "ui/controls/RedDotBinding.h"
#include "ui/controls/UContent.h"
#include "ui/widgets/IRedDot.h"

namespace Lumora {

class UGuide;

enum class EButtonType { Default, Radio, Check };
ENUM_NAMES(EButtonType, Default, Radio, Check)

class UButton final : public UContent, public IRedDot {
public:
    // --- Selection ---
    EButtonType buttonType = EButtonType::Default;
    bool IsSelected() const { return isSelected_; }
    /// Selects or deselects the button, and raises `onSelectChanged` if that is a change. The other buttons of the group stay as they are.
    void SetIsSelected(bool isSelected);
    /// Like `SetIsSelected`, but doesn't raise `onSelectChanged`. Lists use it when they have caused the change themselves.
    void SetSelected(bool isSelected);
    FAction<UButton*, bool> onSelectChanged;
    bool enabledSelectedSound = false;
    std::string selectedSoundUrl;

    /// `ListenTo` stores `button`, which may be null, in the variable `place`. The method `onClick` of `owner` becomes the new button's only click
    /// listener, and stops listening to the old button.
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
    /// Returns the `FController` that the buttons of a group share: its state tells which of them is selected. Null if this button is in no group.
    FController* ButtonController() const;

    // --- Unusual clicks, double clicks and long presses ---
    bool EnabledDoubleClick() const { return enabledDoubleClick_; }
    void SetEnabledDoubleClick(bool isOn);  ///< true: double clicks raise `onDoubleClick`, and `onClick` is delayed until no second click can follow
    bool enabledDraggingClick = true;  ///< true: if the player drags the button itself, letting go of it still counts as a click
    /// Whether the second click of a double click counts, too. False is meant for buttons whose clicks cost something, or skip what the player hasn't
    /// seen yet.
    bool enabledQuickClick = true;
    /// Whether a tap on the button still clicks it if the same tap has closed an open popup. False is meant for large buttons, which such a tap
    /// easily hits by accident.
    bool enabledClosingClick = true;
    /// Whether the button takes clicks right after it has appeared, before the player can have seen it. False is meant for buttons that cost
    /// something and appear where he may be tapping.
    bool enabledEarlyClick = true;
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
    /// If the button is an item of a list: text id and text that the title had before a record's label replaced them. Empty if none has.
    std::optional<std::pair<std::string, std::string>> itemTitle;
    UGuide* Guide() const { return guide_.Get(); }

    void InvokeCallback(EInvokeTime time, bool isInstant) override;

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void OnEnableInRuntime() override;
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
    void ExplainInvalidClick() override {
        if (tooltip_.enabledPromptPopup) tooltip_.OpenPrompt();
    }

private:
    void Press();
    void ChangeSelection(bool isSelected, bool isReported);
    /// Changes the group's `FController` to this page (state). Returns false if there is no group, or if it refuses the page.
    bool TurnGroupTo(int page);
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
    void BeginSharedDrag(FPointerEventData& eventData);  ///< passes the drag on to the list around the button, which then scrolls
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
    double shownAt_ = 0;  ///< in unscaled seconds
    engine::RoutineHandle submit_;

    ButtonTooltip tooltip_{*this};
    RedDotBinding redDot_;
    ButtonDrag drag_;
};

}  // namespace Lumora
