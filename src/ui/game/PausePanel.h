// The pause menu as a panel: continue, restart or leave. For battle scenes without a `GameSettlement`; the game's own battle scene has one.
#pragma once

#include "ui/framework/controls/UButton.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class PausePanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> continueButton, retryButton, backButton;

    void OnCreated() override;
    void OnFirstFrame() override;

    void OnContinueButtonClick();
    void OnRetryButtonClick();
    /// Leaves the battle.
    void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) override;
};

}  // namespace Vantorel
