// The battle display, around the field: on the strip at the top the round, the coins and the pause button; at the sides the picked buffs; on the
// shelf at the bottom the power-ups and the character's energy. Its looks follow the state of the turn.
//
// Every battle opens the panel anew, also when the player restarts a level.
#pragma once

#include <vector>

#include "core/GameTypes.h"
#include "core/RemainEvent.h"
#include "engine/scene/Routine.h"
#include "panels/BasePanel.h"
#include "panels/battle/AimGrid.h"
#include "panels/battle/BuffIconGrid.h"
#include "panels/battle/CoinPropButton.h"
#include "panels/battle/PropButton.h"
#include "panels/battle/SkillButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class TopBar;

class GamePanel final : public BasePanel {
public:
    engine::Ref<BuffIconGrid> iconGrid;
    engine::Ref<SkillButton> skillButton;
    std::vector<engine::Ref<PropButton>> propButtons;
    std::vector<engine::Ref<CoinPropButton>> coinPropButtons;
    engine::Ref<Lumora::UButton> pauseButton, recycleButton, gmButton;  ///< recycleButton recalls the balls; gmButton is for developers, and hidden
    engine::Ref<Lumora::UText> levelTitle;
    engine::Ref<AimGrid> aimGrid;
    engine::Ref<TopBar> topbar;  ///< shows the coins in bonus levels
    engine::Ref<Lumora::UComponent> purse;  ///< shows the coins in all levels except bonus levels

    // --- Looks for the states of the turn. "Line" is the strip at the top ---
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

    /// Call this when the player presses the button of a power-up. Ends the tutorial that highlights the button. Returns false if the power-up can't
    /// be used now, because the turn isn't waiting for the player, or because the press still belongs to a recall of the balls.
    bool TakesPress(Lumora::UButton& aid);

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnRequest(PanelRequest request) override;

private:
    /// What the shelf at the bottom of the screen shows, depending on the state of the turn. TAUGHT is for shots in the tutorial, and shows only the
    /// button that recalls the balls. The `FController` "state" in the panel's template has the same states in the same order.
    enum StatePage { WAITS, AIMS, SHOOTS, NOTHING, TAUGHT };
    void Show(StatePage state);
    void SetAidsTouchable(bool areTouchable);
    void ShowRound();
    void ShowCoins();
    void Pause(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void Recall(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnGmClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    bool BelongsToRecall(const Lumora::UButton& aid) const;

    void CheckGuide();
    void StartGuide(Lumora::UButton& button, ExternalSystem feature);
    engine::Routine Guide(engine::Ref<Lumora::UButton> button, ExternalSystem feature);

    bool isStale_ = false;  ///< true: the next frame calls `Refresh`, once for any number of requests
    double recallEnds_ = 0;  ///< unscaled time until which presses on power-ups belong to the last recall of the balls
    engine::RoutineHandle guide_;
    engine::Ref<Lumora::UButton> guided_;
    ExternalSystem guidedFeature_ = ExternalSystem::None;
    RemainEvent::Hold guideHold_;  ///< keeps the turn waiting as long as a tutorial highlights the button `guided_`
};

}  // namespace Vantorel
