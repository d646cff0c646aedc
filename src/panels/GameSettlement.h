// The pause menu of a battle: continue, restart, or leave. It is an object of the battle's scene, hidden until `GameManager::OnPauseButtonClick`
// opens it. The battle is paused while the menu is open. Some panels also pause the battle while they cover it, such as the offer of stamina
// (`GUIConst::PAUSE_MENU`).
//
// Restarting and leaving ask the player to confirm. The battle goes on while that dialog is open. If the battle is already won, the menu only closes.
#pragma once

#include <functional>

#include "engine/scene/Object.h"
#include "panels/PortWidget.h"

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

    bool isHolding_ = false;  ///< true while the battle is paused by another panel, not by this menu
};

}  // namespace Vantorel
