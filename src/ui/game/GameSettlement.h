// The pause menu of a battle: go on, begin anew, or leave. It is an object of the scene, hidden until `GameManager::OnPauseButtonClick` opens
// it. The battle stands still exactly as long as it shows, or anything that the player opens over the battle: stamina, then its rewards.
//
// The player is asked before the battle begins anew or ends. Meanwhile it runs on.
#pragma once

#include <functional>

#include "engine/scene/Object.h"
#include "ui/game/PortWidget.h"

namespace Vantorel {

class GameSettlement final : public PortWidget {
public:
    GameSettlement() : PortWidget(PanelIds::GAME_SETTLEMENT) {}

    engine::Ref<engine::Object> menu;
    engine::Ref<engine::Object> ContinueButtonObject, RetryButtonObject, BackButtonObject;

    [[nodiscard]] bool Open(std::shared_ptr<BaseInfo>) override;
    void Close() override { menu->SetActive(false); }
    bool IsShown() const override { return menu->IsActive(); }

    void OnContinueButtonClick();
    void OnRetryButtonClick();
    void OnBackButtonClick();

    void OnCreated() override;
    void OnFrame() override;
    FIELDS(menu, ContinueButtonObject, RetryButtonObject, BackButtonObject)

private:
    void GoOn();
    void Ask(std::function<void()> onConfirm);

    bool isHolding_ = false;  ///< the battle stands still below a panel
};

}  // namespace Vantorel
