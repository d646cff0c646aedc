// The popups of a button: its tooltip, and a prompt that tells why the button can't be used when it is clicked all the same.
#pragma once

#include <memory>
#include <string>

#include "ui/framework/containers/UPopupTool.h"

namespace Lumora {

class UButton;

enum class ETooltipMode {
    None,                ///< only code opens and closes it
    Click,               ///< opens with a click; that of a check button is open while the button is selected
    LongPress,           ///< open while the button is held
    LongPressWithClick,  ///< stays open after a long press, until a touch elsewhere
    Hover,               ///< open while the pointer rests on the button
};
ENUM_NAMES(ETooltipMode, None, Click, LongPress, LongPressWithClick, Hover)

class ButtonTooltip {
public:
    explicit ButtonTooltip(UButton& button) : button_(button) {}

    // --- Tooltip ---
    bool IsEnabled() const { return enabledTooltip_; }
    void SetEnabled(bool isEnabled);  ///< off: only code can open the tooltip
    ETooltipMode Mode() const { return tooltipMode_; }
    void SetMode(ETooltipMode mode);
    std::string tooltipId;         ///< the text id of its title
    bool forceOneTooltip = false;  ///< opening it closes all others

    void Open();
    /// Opens the tooltip with another template, as soon as that is loaded.
    void OpenWithUrl(const std::string& url);
    void Close(bool isForced = true);
    bool IsOpen() const { return tool_ && tool_->IsOpen(); }
    /// Closes the tooltip whose popup is the object with this instance id.
    static void Close(int instanceId, bool isForced = true);
    static void CloseAll(bool isForced = true);
    static UComponent* Find(int instanceId);

    // --- Prompt: why the button can't be used ---
    bool enabledPromptPopup = false;  ///< opens at each click while the button isn't interactable
    std::string promptPopupId;   ///< the text id of its title
    std::string promptPopupUrl;  ///< its template; empty: that of `UIConfig`
    void OpenPrompt();
    bool IsPromptOpen() const { return tool_ && tool_->IsDisposableOpen(); }

    FPopupSetting popupTool;  ///< where tooltip and prompt stand
    /// For items of a container, which can place their popups.
    void SetParentPopupTool(const UParentPopupTool* parent);
    void SetValidateTouch(std::function<bool(engine::Vector2)> validate) { Tool().validateTouch = std::move(validate); }

    FAction<UButton*, UComponent*> onRenderTooltip;  ///< a new popup, to be filled
    FAction<UButton*, bool> onTooltipPopup;          ///< true: opened; false: closed

    // --- Called by the button ---
    void OnPressed() { wasOpenAtPress_ = IsOpen(); }
    void OnClicked();
    void OnLongPress(bool isBegin);
    void OnHover(bool isInside);
    void Release();

    FIELDS(enabledTooltip_, tooltipMode_, tooltipId, popupTool, forceOneTooltip, enabledPromptPopup, promptPopupId, promptPopupUrl)

private:
    bool Is(ETooltipMode mode) const { return enabledTooltip_ && tooltipMode_ == mode; }
    UPopupTool& Tool();
    void ApplyMode();
    void OnPopup(bool isOpen);
    void OnRenderPopup(UComponent* popup);

    UButton& button_;
    bool enabledTooltip_ = false;
    ETooltipMode tooltipMode_ = ETooltipMode::None;
    bool wasOpenAtPress_ = false;  ///< the press has closed the tooltip, so its click must not open it again
    const UParentPopupTool* parent_ = nullptr;
    std::unique_ptr<UPopupTool> tool_;  ///< null until it is first needed
};

}  // namespace Lumora
