// The popups of a button: its tooltip, and a prompt that tells why the button can't be used when it is clicked all the same.
#pragma once

#include <memory>
#include <string>

#include "ui/framework/containers/UPopupTool.h"

namespace Lumora {

class UButton;

enum class ETooltipMode {
    None,  ///< only code opens and closes the tooltip
    Click,  ///< a click opens the tooltip; a check button has it open for as long as it is selected
    LongPress,  ///< the tooltip is open from the beginning of a long press until the button is released
    LongPressWithClick,  ///< a long press opens the tooltip, which stays open until a touch elsewhere
    Hover,  ///< the tooltip is open while the pointer rests on the button
};
ENUM_NAMES(ETooltipMode, None, Click, LongPress, LongPressWithClick, Hover)

class ButtonTooltip {
public:
    explicit ButtonTooltip(UButton& button) : button_(button) {}

    // --- Tooltip ---
    bool IsEnabled() const { return enabledTooltip_; }
    void SetEnabled(bool isEnabled);  ///< false: only code can open the tooltip, not the player
    ETooltipMode Mode() const { return tooltipMode_; }
    void SetMode(ETooltipMode mode);
    std::string tooltipId;  ///< the text id of the tooltip's title
    bool forceOneTooltip = false;  ///< true: opening this tooltip closes all others

    void Open();
    /// Opens the tooltip as a copy of the template at this url, as soon as the template is loaded.
    void OpenWithUrl(const std::string& url);
    void Close(bool isForced = true);
    bool IsOpen() const { return tool_ && tool_->IsOpen(); }
    /// Closes the tooltip whose popup object has this instance id.
    static void Close(int instanceId, bool isForced = true);
    static void CloseAll(bool isForced = true);
    static UComponent* Find(int instanceId);

    // --- Prompt: why the button can't be used ---
    bool enabledPromptPopup = false;  ///< true: a click on the button while it isn't interactable opens the prompt that tells why
    std::string promptPopupId;  ///< the text id of the prompt's title
    std::string promptPopupUrl;  ///< the url of the prompt's template; empty: the one that `UIConfig` names
    void OpenPrompt();
    bool IsPromptOpen() const { return tool_ && tool_->IsDisposableOpen(); }

    FPopupSetting popupTool;  ///< where and how tooltip and prompt open
    /// For a button that is an item of a container: lets the container's setting `parent` decide where the popups stand.
    void SetParentPopupTool(const UParentPopupTool* parent);
    void SetValidateTouch(std::function<bool(engine::Vector2)> validate) { Tool().validateTouch = std::move(validate); }

    FAction<UButton*, UComponent*> onRenderTooltip;  ///< raised with each newly made popup, for the listener to fill it
    FAction<UButton*, bool> onTooltipPopup;  ///< raised with true when the popup has opened, with false when it closes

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
    /// True if the tooltip was open when the button was pressed. The press has closed it, so the click must not open it again.
    bool wasOpenAtPress_ = false;
    const UParentPopupTool* parent_ = nullptr;
    std::unique_ptr<UPopupTool> tool_;  ///< opens the popups; null until it is first needed
};

}  // namespace Lumora
