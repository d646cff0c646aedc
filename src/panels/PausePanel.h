// A pause menu as a panel: continue, restart or leave. The game doesn't open it, because its battle scene has another pause menu: `GameSettlement`.
#pragma once

#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class PausePanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> continueButton, retryButton, backButton;

    void OnCreated() override;
    void OnFirstFrame() override;

    void OnContinueButtonClick();
    void OnRetryButtonClick();
    /// Leaves the battle and returns to the home scene.
    void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) override;
};

}  // namespace Vantorel
