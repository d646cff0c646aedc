// A button, and every item of a list.
//
// It may be selected: a radio button stays so, a check button changes with each press. Buttons whose `buttonControllerName` names a
// controller of the component around them form a group: the controller's page tells which one is selected, and a press turns to it.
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
    void SetIsSelected(bool isSelected);  ///< tells `onSelectChanged`
    void SetSelected(bool isSelected);    ///< doesn't: for lists, which know
    FAction<UButton*, bool> onSelectChanged;
    bool enabledSelectedSound = false;
    std::string selectedSoundUrl;

    /// Another button takes the place of one that `owner` listens to.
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

    // --- Other ways to press it ---
    bool EnabledDoubleClick() const { return enabledDoubleClick_; }
    void SetEnabledDoubleClick(bool isOn);  ///< single clicks then come a little later
    bool enabledDraggingClick = true;       ///< the end of a drag may be a click
    bool enabledQuickClick = true;  ///< off: a double click is one click, as where each costs something, or leads on to what nobody has seen
    bool enabledClosingClick = true;  ///< off: one that closes a bubble or a list does nothing more, as on a ground with buttons on it
    bool EnabledLongPress() const { return enabledLongPress_; }
    void SetEnabledLongPress(bool isOn);
    bool CustomLongPressSetting() const { return customLongPressSetting_; }
    void SetCustomLongPressSetting(bool isOn);
    float LongPressThreshold() const { return longPressThreshold_; }
    void SetLongPressThreshold(float seconds);
    bool IsLongPress() const { return isLongPress_; }
    bool enabledLongPressSound = false;
    std::string longPressSoundUrl;
    FAction<UButton*, FPointerEventData&> onDoubleClick;
    FAction<UButton*> onBeginLongPress, onEndLongPress;
    FAction<UButton*, float> onLongPress;  ///< again and again, with the seconds since the first time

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

    // A list's own: from which template it was made, and what it shows.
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
    void BeginSharedDrag(FPointerEventData& eventData);  ///< the list's, if there is one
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
