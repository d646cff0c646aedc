// The states of a turn. Each says what it starts, when it is over, and which state comes next.

#include <optional>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/SceneController.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/MessageControl.h"
#include "battle/PropsManager.h"
#include "battle/SkillManager.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/EffectManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

namespace {

void GoTo(StateName state) { StateMachine::Instance()->ChangeState(state); }
GameManager& Game() { return *GameManager::Instance(); }
bool IsSettled() { return Game().allSettlementComplete(); }

/// Whether nothing moves. The player may still be choosing a buff: then the menu's hold is the only pending work.
bool IsAtRest() { return IsSettled() || (Game().PendingWork() == 1 && PanelPort::Get().IsActive(PanelIds::CHOOSE_SKILL_PANEL)); }

/// Whether the field has settled and no banner is shown.
bool IsAllSeen() { return IsSettled() && Game().IsFieldQuiet(); }

/// Opens the menu of buffs as soon as it hides nothing. Returns false if the player has no pick to make, or if the menu can't be opened.
bool OffersPicks() {
    if (Game().ChooseSkillCount() == 0) return false;
    return !IsAllSeen() || MessageControl::Instance()->ShowChooseSkillMenu();
}

bool IsJustRevived() { return StateMachine::Instance()->isJustRevived; }

void TellLevelRoundEnd() {
    if (BaseLevel* level = LevelManager::Instance()->CurBaseLevel()) level->OnRoundEnd();
}

/// Most states: they end when everything has settled.
template <StateName NAME, StateName NEXT>
class Settling : public State {
public:
    StateName name() const final { return NAME; }
    void LogicUpdate() override {
        if (IsSettled()) GoTo(NEXT);
    }
};

class EnterState final : public Settling<StateName::EnterState, StateName::BossAction> {
    void Enter() override { PropsManager::Instance()->CheckAllButtonShow(); }
    void Exit() override { TellLevelRoundEnd(); }
};

class IdleState final : public State {
    StateName name() const override { return StateName::Idle; }

    void Enter() override {
        int round = Game().CurrentRounds();
        bool isNew = std::exchange(StateMachine::Instance()->begunRound, round) != round;
        if (isNew && LevelManager::Instance()->IsInSubLevel())
            if (const auto* event = LevelManager::Instance()->SubLevelConfig().GetSpecialEvent(round)) Apply(*event);
        Save();  // after the event, so that its gifts are saved, too
        PropsManager::Instance()->CheckAllButtonShow();
        PropsManager::Instance()->CheckPropsHighlight();
    }

    /// Saves the battle, so that the player can leave and continue it. In the first round only if he has used a power-up, and never if a power-up
    /// has won the battle.
    void Save() {
        saved_ = Purchases();
        isMoving_ = !IsAtRest();
        const bool isBegun = Game().CurrentRounds() > 1 || PropsManager::Instance()->UsesInBattle() > 0;
        if (isBegun && !Game().isVictory()) ArchiveUtil::SaveGameData();
    }

    static void Apply(const SubLevel::SpecialEventInfo& event) {
        if (event.propsTeach != PropsType::None) {
            ArchiveUtil::UnlockProp(event.propsTeach);
            if (event.propsTeach == PropsType::Evolution) Character::Instance()->QuickFull();
            PropsManager::Instance()->CheckAllButtonShow();
            PropsManager::Instance()->TryShowGuide(event.propsTeach);
        }
        if (event.fakeDamage != 0) BrickManager::Instance()->fakeDamage = event.fakeDamage;
    }

    void LogicUpdate() override {
        const InputManager& input = *InputManager::Instance();
        if (!saved_ && !IsAtRest()) return;  // the chapter of a continued battle isn't restored yet: a new snapshot would lack its boss
        // What the player has paid for must not get lost: it is saved at once, and again when its effects have ended.
        if (saved_ != Purchases() || (isMoving_ && IsAtRest())) Save();
        if (OffersPicks()) return;  // for example the pick that a new wave brings, after its bricks have landed
        if (PlaysByItself() && IsSettled()) {
            AutoPlayGame::IsAuto() ? AutoPlayGame::FindBestPos() : AutoTestGame::SimulateAim();
            return GoTo(StateName::Aiming);  // no finger is down, so the next frame shoots
        }
        if (input.isAiming && IsSettled()) GoTo(input.isCancelTouched ? StateName::Cancel : StateName::Aiming);
    }

    /// Counts the power-ups used and the picks still to be made. If the sum changes, the battle is saved again.
    static int Purchases() { return PropsManager::Instance()->UsesInBattle() + Game().ChooseSkillCount(); }
    std::optional<int> saved_;  ///< `Purchases` at the last save; nothing if the battle was just continued, as it then begins here without `Enter`
    bool isMoving_ = false;  ///< the last save was made while something still moved
};

class AimingState final : public State {
    StateName name() const override { return StateName::Aiming; }
    void Enter() override { EventCenter::EventTrigger(START_AIM); }
    void Exit() override { EventCenter::EventTrigger(END_AIM); }
    void LogicUpdate() override {
        const InputManager& input = *InputManager::Instance();
        if (input.isCancelTouched) GoTo(StateName::Cancel);
        else if (input.isAiming) EventCenter::EventTrigger(UPDATE_SHOOT_RAY);
        else GoTo(StateName::Shooting);
    }
};

class CancelState final : public State {
    StateName name() const override { return StateName::Cancel; }
    void LogicUpdate() override {
        const InputManager& input = *InputManager::Instance();
        if (input.isCancelTouched) return;
        if (input.isAiming) return GoTo(StateName::Aiming);
        SkillManager::SetUseSkill(false);
        GoTo(StateName::Idle);
    }
};

class ShootingState final : public State {
    StateName name() const override { return StateName::Shooting; }

    void Enter() override {
        enterTime_ = engine::Time::Now();
        Game().accelerateLevel = 0;
        Game().accelerateMode = false;
        EventCenter::EventTrigger(START_SHOOT);
        PropsManager::Instance()->ClosePropsHighlight();
    }

    void LogicUpdate() override {
        SpeedUp();
        // Flying coins are pending work: hence the second check.
        if (IsSettled()) CoinManager::Instance()->CollectCoins();
        if (!IsSettled()) return;
        EventRecord::UpdateShootTime(SceneController::CurrentLevel(), engine::Time::Now() - enterTime_);
        // The player picks the buffs of these questions before the field moves. After the last round they would be of no use.
        if (!Game().IsLastRound()) EffectManager::Instance()->CollectAllQuestions();
        GoTo(StateName::BossAction);
    }

    /// Takes at most one speed-up step in a frame: steps that buffs grant come immediately, the others after their time.
    void SpeedUp() {
        const auto& steps = DataManager::global().accelerateConfigs;
        int next = Game().accelerateLevel;
        if (next >= static_cast<int>(steps.size())) return;
        const AccelerateConfig& step = steps[static_cast<size_t>(next)];
        if (step.accelerateTime >= engine::Time::Now() - enterTime_ && next >= DataManager::buffRT->accLevel) return;
        Game().accelerateMode = true;
        Game().accelerateConfig = step;
        Game().accelerateLevel = next + 1;
        BallManager::Instance()->DoCheckAllBalls();
        EventRecord::OnBallAccelerat(next + 1);
        StatisticsManager::Instance()->TriggerAccelerat();
    }

    void Exit() override {
        Game().accelerateMode = false;
        AutoTestGame::OnRoundEnd();
        Game().OnShootingEnd();
        StatisticsManager::Instance()->RoundEnd();
        Character::Instance()->ExitShooting();
        BrickManager::Instance()->OnShootingEnd();
        StateMachine::Instance()->firstSettlement = true;
        EventRecord::OnLevelRoundEnd(SceneController::CurrentLevel());
        TellLevelRoundEnd();
    }

    float enterTime_ = 0;
};

/// Bricks act one after the other, each when the action before is over.
class BossActionState final : public State {
    StateName name() const override { return StateName::BossAction; }

    void Enter() override {
        StateMachine::Instance()->isFirstAfterRevive = std::exchange(StateMachine::Instance()->isJustRevived, false);
        hasBegun_ = false;
        TryBegin();
    }

    /// Begins the bricks' actions when the shot is over for the player: its praise and its effects have been shown, and the picks that it won
    /// are made.
    void TryBegin() {
        const bool followsShot = StateMachine::Instance()->firstSettlement;
        if (hasBegun_ || (followsShot && (!IsAllSeen() || OffersPicks()))) return;
        hasBegun_ = true;
        for (BaseBrick* brick : std::vector(BrickManager::Instance()->Bricks())) brick->OnBossActionEnter();
        BaseLevel* level = LevelManager::Instance()->CurBaseLevel();
        if (level) level->DoBossAction();
        int round = Game().CurrentRounds();
        EventCenter::EventTrigger(CHECK_LEVEL_EVENT, round);
        if (level) level->CheckBossGenerate(round);
    }

    void LogicUpdate() override {
        TryBegin();
        if (!hasBegun_ || !IsSettled()) return;
        auto& queue = BrickManager::Instance()->actionQueue;
        if (queue.empty()) return GoTo(StateName::DebuffSettlement);
        engine::Ref<BaseBrick> brick = queue.front();
        queue.pop_front();
        if (brick && !brick->isDestroyed) brick->DoAction();
    }

    bool hasBegun_ = false;
};

class DebuffSettlementState final : public Settling<StateName::DebuffSettlement, StateName::MoveSettlement> {
    void Enter() override {
        ElementManager::Instance()->DebuffSettlement();
        BrickManager::Instance()->CountElementBricks();
    }
    void LogicUpdate() override {
        if (IsSettled()) CoinManager::Instance()->CollectCoins();  // from bricks that have burnt: before the move, which may end the battle
        Settling::LogicUpdate();
    }
};

class MoveSettlementState final : public State {
    StateName name() const override { return StateName::MoveSettlement; }
    void Enter() override {
        // After a revive the field stays: a boss has moved it already. A defeat ends the turn here.
        if (!IsJustRevived() && !Game().isDead()) BrickManager::Instance()->MoveSettlement();
    }
    void LogicUpdate() override {
        if (!Game().isDead() && IsSettled()) GoTo(IsJustRevived() ? StateName::VirusSummonState : StateName::ClockSettlement);
    }
};

/// If a clock brick rings, the field settles and moves once more.
class ClockSettlementState final : public Settling<StateName::ClockSettlement, StateName::DebuffSettlement> {
    void Enter() override {
        // After a revive nothing hurts the player until his second shot, so the clocks ring later: a second move of the field would hurt him.
        if (StateMachine::Instance()->isFirstAfterRevive || !BrickManager::Instance()->ClockSettlement()) GoTo(StateName::VirusSummonState);
    }
    void Exit() override { StateMachine::Instance()->firstSettlement = false; }
};

class VirusSummonState final : public Settling<StateName::VirusSummonState, StateName::SurpriseBrickCreateState> {
    void Enter() override { BrickManager::Instance()->VirusSummon(); }
};

class SurpriseBrickCreateState final : public Settling<StateName::SurpriseBrickCreateState, StateName::StarSettlement> {
    void Enter() override { BrickManager::Instance()->CreateSurpriseBrick(); }
};

class StarSettlementState final : public Settling<StateName::StarSettlement, StateName::Idle> {
    void Enter() override {
        // After a revive the new stars are there already (`GameManager::Revive`), and must not lose a round.
        if (!IsJustRevived()) BrickManager::Instance()->StarSettlementAndCreate();
    }
    void Exit() override { PanelPort::Get().Tell(PanelIds::PROGRESS_SLIDER, PanelRequest::Refresh); }
};

}  // namespace

std::shared_ptr<State> MakeState(StateName name) {
    switch (name) {
        case StateName::Idle: return std::make_shared<IdleState>();
        case StateName::Aiming: return std::make_shared<AimingState>();
        case StateName::Cancel: return std::make_shared<CancelState>();
        case StateName::Shooting: return std::make_shared<ShootingState>();
        case StateName::DebuffSettlement: return std::make_shared<DebuffSettlementState>();
        case StateName::MoveSettlement: return std::make_shared<MoveSettlementState>();
        case StateName::ClockSettlement: return std::make_shared<ClockSettlementState>();
        case StateName::StarSettlement: return std::make_shared<StarSettlementState>();
        case StateName::BossAction: return std::make_shared<BossActionState>();
        case StateName::VirusSummonState: return std::make_shared<VirusSummonState>();
        case StateName::SurpriseBrickCreateState: return std::make_shared<SurpriseBrickCreateState>();
        case StateName::EnterState: return std::make_shared<EnterState>();
        case StateName::End: return nullptr;
    }
    return nullptr;
}

}  // namespace Vantorel
