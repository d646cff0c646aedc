// Lets the game's rules, which don't know the panel classes, open and close the scene's panels by their ids. Passes the calls on to `UIManager`, or
// to the `PortWidget` with this id. Refuses to open a question to the player (`CHECK_BOX`, `CHOOSE_RECORD_PANEL`) during a battle, or over a reward,
// a new feature or a tutorial.
#pragma once

#include "core/PanelPort.h"

namespace Vantorel {

class UIManager;

class ScenePanelPort : public PanelPort {
public:
    /// Makes `PanelPort::Get` return this object until it is destroyed.
    explicit ScenePanelPort(UIManager& panels);
    ~ScenePanelPort() override;

    bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) override;
    void CloseUI(std::string_view id) override;
    void ClearBattleUI() override;
    bool HasPanel(std::string_view id) override;
    bool HasUIIns(std::string_view id) override;
    bool IsActive(std::string_view id) override;
    bool HasReviveOffer() override;
    void OpenFlyHint(std::string_view content, bool translate, float time) override;
    void GoToPanel(std::string_view link) override;
    void AddBackgroundHint(std::string_view key) override;
    void Tell(std::string_view id, PanelRequest request) override;
    engine::Vector3 CoinTarget() override;

private:
    UIManager& panels_;
};

}  // namespace Vantorel
