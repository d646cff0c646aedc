// What lies around the field: on the strip the round, the purse and the pause button, at the side the buffs of the run, on the shelf the
// aids and the energy. It follows the turn.
//
// The battle opens it anew at every start.
#pragma once

#include <vector>

#include "core/GameTypes.h"
#include "core/RemainEvent.h"
#include "engine/scene/Routine.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"
#include "ui/game/battle/AimGrid.h"
#include "ui/game/battle/BuffIconGrid.h"
#include "ui/game/battle/CoinPropButton.h"
#include "ui/game/battle/PropButton.h"
#include "ui/game/battle/SkillButton.h"

namespace Vantorel {

class TopBar;

class GamePanel final : public BasePanel {
public:
    engine::Ref<BuffIconGrid> iconGrid;
    engine::Ref<SkillButton> skillButton;
    std::vector<engine::Ref<PropButton>> propButtons;
    std::vector<engine::Ref<CoinPropButton>> coinPropButtons;
    engine::Ref<Lumora::UButton> pauseButton, recycleButton, gmButton;
    engine::Ref<Lumora::UText> levelTitle;
    engine::Ref<AimGrid> aimGrid;
    engine::Ref<TopBar> topbar;  ///< where coins are all that counts
    engine::Ref<Lumora::UComponent> purse;  ///< elsewhere

    // --- Looks. "line" is the strip, "head" what stands on it, "state" what lies on the shelf ---
    void Idle();
    void Aiming();
    void Cancel();
    void Shooting();
    void HideAll();
    void HideAllWithoutLine();

    void Refresh();
    void RefreshProps();
    void RefreshSkill();
    void AddBuff(const BuffData& buff) { iconGrid->AddIcon(buff); }
    void ClearAllBuff() { iconGrid->Clear(); }
    void PlayCoinAnim();

    /// An aid was pressed: a guide that points at it has done its work. False while the turn does not wait for the player.
    bool TakesPress(Lumora::UButton& aid);

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void OnRequest(PanelRequest request) override;

private:
    enum StatePage { WAITS, AIMS, SHOOTS, NOTHING, TAUGHT };  ///< who is taught can recall balls, for they may be stuck
    void Show(StatePage state);
    void SetAidsTouchable(bool areTouchable);
    void ShowRound();
    void ShowCoins();
    void Pause(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void Recall(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnGmClick(Lumora::UContent* content, Lumora::FPointerEventData& data);

    void CheckGuide();
    void StartGuide(Lumora::UButton& button, ExternalSystem feature);
    engine::Routine Guide(engine::Ref<Lumora::UButton> button, ExternalSystem feature);

    bool isStale_ = false;  ///< something has changed: once for each frame is enough
    engine::RoutineHandle guide_;
    engine::Ref<Lumora::UButton> guided_;
    ExternalSystem guidedFeature_ = ExternalSystem::None;
    RemainEvent::Hold guideHold_;  ///< the turn waits for the press
};

}  // namespace Vantorel
