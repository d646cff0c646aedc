// The driver of a battle: it starts all managers, counts rounds and combo, and decides victory and defeat.
//
// During a battle all managers exist, so their `Instance()` needs no check for null. Check it in `OnDestroyed`, where other managers may be gone
// already, and in code that also runs outside of battles, such as effects.
//
// After a shot the game waits until `allSettlementComplete` returns true: all balls are back, and no work is pending, such as animations. Pending
// work is counted by `BrickManager`, `CoinManager`, `ElementManager` and `LevelManager`, each in its `remainEvent`.
#pragma once

#include <functional>
#include <string>

#include "archive/ItemGroup.h"
#include "archive/tables/ItemBuffGroup.h"
#include "core/HitContext.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Signal.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"

namespace Vantorel {

struct GameData;

class GameManager : public Singleton<GameManager> {
public:
    static constexpr int FIRST_FRAME_ORDER = -30;

    /// Starts the current level. A battle that is running ends. `saved`: the snapshot of a battle to continue; null: a new battle.
    void InitAllInstance(const GameData* saved = nullptr);
    void ClearScene();
    bool allSettlementComplete() const;
    /// Returns the number of things that the turn still has to wait for: animations, attacks, flying coins, questions to the player. Balls in flight
    /// don't count.
    int PendingWork() const;
    /// Returns whether the player sees the field at rest: no banner and no opening animation covers it, and no work is pending. Panels that open by
    /// themselves wait for that. `own`: number of `RemainEvent::Hold`s that the caller itself keeps; they don't count as pending work.
    bool IsFieldQuiet(int own = 0) const;
    /// Calls `fun` after `time` seconds of game time, unless the battle is left or restarted before.
    void DoAfterTime(std::function<void()> fun, float time);

    // --- The round ---
    int CurrentRounds() const { return currentRounds_; }
    void SetCurrentRounds(int round);
    std::string GetLevelShowTemp() const;  ///< text for the number of the round, such as "3/20"
    std::string GetLevelLimit() const;
    /// Raised at the end of a shot, before the round's number grows.
    engine::Signal<> OnRoundEnd;
    void OnShootingEnd();
    /// Returns whether the running shot is the last one of a bonus level. After it the level is won, even if bricks are left.
    bool IsLastRound() const;
    /// Returns whether a boss or a thief (`VictoryBrick`) is on the field. The chapters' own bosses (`LevelBrick`) don't count: for them ask
    /// `BaseLevel::HasStageSwitched`.
    bool CurBossEnter() const { return curBossEnter_; }
    void SetCurBossEnter(bool isThere);
    bool HideGameUI() const { return hideGameUI_; }
    void SetHideGameUI(bool isHidden);

    // --- Combo ---
    int CurrentCombo() const { return currentCombo_; }
    void SetCurrentCombo(int combo);
    /// Returns the combo level that the running shot has reached, as an index of `GlobalConfig::comboNumberConfigs`.
    int CurrentComboLevel() const { return comboLevel_; }
    void AddCombo(HitContext& hit);
    void TryPlayComboEffect(engine::Vector2 position);

    // --- Buffs that the player may pick ---
    int ChooseSkillCount() const { return chooseSkillCount_; }
    void SetChooseSkillCount(int count) { chooseSkillCount_ = std::max(count, 0); }
    /// Lets the player pick one more buff. The menu opens only when it hides nothing important: after the shot, or when the game waits for the next
    /// shot.
    void OfferBuff() { ++chooseSkillCount_; }
    /// Returns whether a tutorial may start: the field is quiet (`IsFieldQuiet`), and the player has no buff left to pick.
    bool IsFreeForGuide() const { return IsFieldQuiet() && chooseSkillCount_ == 0; }

    // --- Pause ---
    bool isPaused() const { return isPaused_; }
    void SetPaused(bool paused);
    /// Returns the time scale of the battle: slow motion changes it, a pause doesn't.
    float TimeScale() const { return isPaused_ ? scaleBeforePause_ : engine::Time::Scale(); }
    void OnPauseButtonClick();

    // --- The end ---
    /// Wins the battle: pays and saves its rewards at once. The result panel opens after all `deathShows`, so start that of the last boss first.
    /// Bosses and levels raise `GAME_VICTORY`, which calls this. No-op if the battle is already won or lost.
    void GameVictory();
    /// Returns whether the battle is won. If so, `allSettlementComplete` stays false, so that the turn doesn't go on.
    bool isVictory() const { return isVictory_; }
    RemainEvent deathShows;  ///< the close-ups of dying bricks that are running (see `PlayDeathShow`)
    void AfterVictory();
    void DoNextLevel();
    TemplateRef victoryObj;  ///< template of the figure that replaces the character while the pipe sucks it in, at the end of chapter 1
    /// Called when the player is defeated (`GAME_OVER`). Offers a revive if this battle had no such offer yet, else loses the battle.
    void GameOver();
    void Revive();
    void DeclineRevive();
    /// Returns whether the battle is lost. While the player is offered a revive, it isn't.
    bool isDead() const { return isDead_; }
    bool hasRevive = false;  ///< the player has accepted or declined the only revive that a battle offers
    void Leave();  ///< stops the battle before its scene is unloaded; to leave a battle, call `GameUtil::BackToMenu`
    int stars = 0;
    ItemBuffGroup rewards;
    ItemGroup adReward;  ///< what the player gets in addition to `rewards` if he watches an advert

    bool ballAllDestoryed = true;  ///< no ball is in flight, and the character has finished its walk
    int brickCntOnShoot = 0;  ///< number of bricks on the field when the shot began, without props
    bool accelerateMode = false;  ///< whether balls fly faster and hits do more damage, as `accelerateConfig` says
    int accelerateLevel = 0;  ///< number of speed-up steps that the balls have got in this shot
    AccelerateConfig accelerateConfig;
    GameMode gameMode = GameMode::NormalMode;
    float PlayedTime() const { return engine::Time::Now() - startTime_; }  ///< seconds of game time since the battle was started or continued
    float fpsAverage() const { return fpsCount_ > 0 ? fpsSum_ / static_cast<float>(fpsCount_) : 0; }

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnAppPaused(bool paused) override;
    void OnAppFocus(bool focus) override;

    FIELDS(victoryObj)

private:
    void Init(const GameData* saved);
    void BeginAnew() { InitAllInstance(); }
    void OnStateChange(StateName state);
    engine::Routine WatchCounters();
    void CheckNiceShoot();
    engine::Routine NiceShow();
    void SampleFrameRate();
    void ShowCombo();

    void VictorySettlement();
    engine::Routine VictoryShow();
    engine::Routine OfferRevival();
    void NextLevelInherit();
    void FailSettlement();
    void SaveStars(int count);

    int currentRounds_ = 1, chooseSkillCount_ = 0;
    bool curBossEnter_ = false, hideGameUI_ = false;
    int currentCombo_ = 0, comboLevel_ = 0;
    bool showCombo_ = false;
    float sinceComboEffect_ = 0;
    bool isPaused_ = false;
    float scaleBeforePause_ = 1;
    double resumedAt_ = 0;  ///< real time at which the last pause ended, in seconds
    bool isVictory_ = false, isDead_ = false;
    RemainEvent::Hold reviveOffer_;  ///< keeps the turn waiting until the player has accepted or declined a revive
    float startTime_ = 0;
    float unsavedPlayTime_ = 0;  ///< seconds of play that aren't yet in the preference `keyPlayTime`
    engine::RoutineHandle watchdog_;

    float sampleLeft_ = 0, sampleTime_ = 0, fpsSum_ = 0, fpsMin_ = 240;
    int sampleFrames_ = 0, fpsCount_ = 0;
};

/// Waits for `seconds` of real time. Time in which the battle is paused does not count.
engine::Routine WaitForSecondsRealtimeWithPaused(float seconds);

}  // namespace Vantorel
