// What a button shows beside itself: its tooltip, and, when it is pressed while it doesn't react, a word on why not.
#pragma once

#include <memory>
#include <string>

#include "ui/framework/containers/UPopupTool.h"

namespace Lumora {

class UButton;

enum class ETooltipMode {
    None,                ///< only code opens and closes it
    Click,               ///< opens with a click; a check button's is open while it is selected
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
    void SetEnabled(bool isEnabled);  ///< for input; code may always open it
    ETooltipMode Mode() const { return tooltipMode_; }
    void SetMode(ETooltipMode mode);
    std::string tooltipId;         ///< the text in its title
    bool forceOneTooltip = false;  ///< opening it closes all others

    void Open();
    /// With another template, as soon as it has been loaded.
    void OpenWithUrl(const std::string& url);
    void Close(bool isForced = true);
    bool IsOpen() const { return tool_ && tool_->IsOpen(); }
    /// By the instance id of the popup's object.
    static void Close(int instanceId, bool isForced = true);
    static void CloseAll(bool isForced = true);
    static UComponent* Find(int instanceId);

    // --- Why it doesn't react: once for each click ---
    bool enabledPromptPopup = false;
    std::string promptPopupId;   ///< the text in its title
    std::string promptPopupUrl;  ///< its template; empty: the configured one
    void OpenPrompt();
    bool IsPromptOpen() const { return tool_ && tool_->IsDisposableOpen(); }

    FPopupSetting popupTool;  ///< where it stands
    /// The container's, which places the popups of its items.
    void SetParentPopupTool(const UParentPopupTool* parent);
    void SetValidateTouch(std::function<bool(engine::Vector2)> validate) { Tool().validateTouch = std::move(validate); }

    FAction<UButton*, UComponent*> onRenderTooltip;  ///< a new popup, to be filled
    FAction<UButton*, bool> onTooltipPopup;          ///< opened or closed

    // --- By the button ---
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
    bool wasOpenAtPress_ = false;  ///< the press has closed it: its click must not open it again
    const UParentPopupTool* parent_ = nullptr;
    std::unique_ptr<UPopupTool> tool_;  ///< once something was opened
};

}  // namespace Lumora
