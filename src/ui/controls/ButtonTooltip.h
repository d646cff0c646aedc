// The popups of a button: its tooltip, and a prompt. The prompt opens if the player clicks the button while it can't be used, and tells why.
#pragma once

#include <memory>
#include <string>

#include "ui/containers/UPopupTool.h"

namespace Lumora {

class UButton;

enum class ETooltipMode {
    None,  ///< only code opens the tooltip
    Click,  ///< a click opens the tooltip, the next one closes it; on a check button, only a click that selects it opens the tooltip
    LongPress,  ///< the tooltip is open from the beginning of a long press until the button is released
    LongPressWithClick,  ///< a long press opens the tooltip, which stays open until a touch outside of it
    Hover,  ///< the tooltip is open while the pointer rests on the button
};
ENUM_NAMES(ETooltipMode, None, Click, LongPress, LongPressWithClick, Hover)

class ButtonTooltip {
public:
    explicit ButtonTooltip(UButton& button) : button_(button) {}

    // --- Tooltip ---
    bool IsEnabled() const { return enabledTooltip_; }
    void SetEnabled(bool isEnabled);  ///< false: closes the tooltip; from then on only code can open it, not the player
    ETooltipMode Mode() const { return tooltipMode_; }
    void SetMode(ETooltipMode mode);
    std::string tooltipId;  ///< the text id of the tooltip's title
    bool forceOneTooltip = false;  ///< true: opening this tooltip closes all others

    void Open();
    /// Loads the template at this URL, then opens a copy of it as the tooltip. The button's tooltip is made from this template from then on.
    void OpenWithUrl(const std::string& url);
    void Close(bool isForced = true);
    bool IsOpen() const { return tool_ && tool_->IsOpen(); }
    /// Closes the open tooltip or prompt of any button. `instanceId`: the id of the popup's own object, not of the button. `isForced`: without the
    /// closing animation.
    static void Close(int instanceId, bool isForced = true);
    static void CloseAll(bool isForced = true);
    static UComponent* Find(int instanceId);

    // --- Prompt: why the button can't be used ---
    bool enabledPromptPopup = false;  ///< true: a click on the button while it isn't interactable opens the prompt that tells why
    std::string promptPopupId;  ///< text id for the title of the prompt, a popup that tells why the button can't be used
    /// URL of the template for the prompt, a popup that tells why the button can't be used. Empty: `UIConfig::promptPopupUrl`.
    std::string promptPopupUrl;
    void OpenPrompt();
    bool IsPromptOpen() const { return tool_ && tool_->IsDisposableOpen(); }

    /// Where and how the button's popups open: the tooltip, and the prompt, which tells why the button can't be used. The button itself sets
    /// `includeSelf` to false, and `enabledAutoClose` according to `Mode`.
    FPopupSetting popupTool;
    /// Called by a container for the buttons that are its items. If `parent->active` is true, a popup that would stand beside the button stands
    /// beside the container instead.
    void SetParentPopupTool(const UParentPopupTool* parent);
    void SetValidateTouch(std::function<bool(engine::Vector2)> validate) { Tool().validateTouch = std::move(validate); }

    FAction<UButton*, UComponent*> onRenderTooltip;  ///< raised with each new tooltip or prompt, so that the listener can fill it
    FAction<UButton*, bool> onTooltipPopup;  ///< raised with true when the tooltip or prompt has opened, with false when it closes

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
    /// True if the tooltip was open when the button was pressed. The press closes the tooltip, so the click that follows must not open it again.
    bool wasOpenAtPress_ = false;
    const UParentPopupTool* parent_ = nullptr;
    std::unique_ptr<UPopupTool> tool_;  ///< opens the popups; null until it is first needed
};

}  // namespace Lumora
