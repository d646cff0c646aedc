// The driver of a battle: it starts every service in its order, counts rounds and combo, and decides victory and defeat.
//
// All managers of a battle exist as long as it runs: nobody asks whether they do. Only an `OnDestroyed` has to, for the others may have gone
// before, and what works outside of battles, too: effects, figures, conditions.
//
// The gate, `allSettlementComplete`, is what the turn waits for: all balls home, and no work pending in any of the four counters.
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

    /// Starts the current level, from nothing or over a running one. `left`: it goes on where that snapshot was taken.
    void InitAllInstance(const GameData* left = nullptr);
    void ClearScene();
    bool allSettlementComplete() const;
    /// Animations, blows, coins and questions that are on their way.
    int PendingWork() const;
    /// What covers the field by itself waits for this: the view is open, no banner is up, and nothing is on its way but `own` holds of its own.
    bool IsFieldQuiet(int own = 0) const;
    /// In game time; a battle start drops what has not been called.
    void DoAfterTime(std::function<void()> fun, float time);

    // --- The round ---
    int CurrentRounds() const { return currentRounds_; }
    void SetCurrentRounds(int round);
    std::string GetLevelShowTemp() const;  ///< "3/20"
    std::string GetLevelLimit() const;
    /// At the end of a shot, after the nice-shot check and before the next round's number.
    engine::Signal<> OnRoundEnd;
    void OnShootingEnd();
    /// The running shot wins a coin night, whatever still stands.
    bool IsLastRound() const;
    bool CurBossEnter() const { return curBossEnter_; }
    void SetCurBossEnter(bool isThere);
    bool HideGameUI() const { return hideGameUI_; }
    void SetHideGameUI(bool isHidden);

    // --- Combo ---
    int CurrentCombo() const { return currentCombo_; }
    void SetCurrentCombo(int combo);
    /// Place in `comboNumberConfigs` that the running shot has reached.
    int CurrentComboLevel() const { return comboLevel_; }
    void AddCombo(HitContext& hit);
    void TryPlayComboEffect(engine::Vector2 position);

    // --- Picks owed to the player ---
    int ChooseSkillCount() const { return chooseSkillCount_; }
    void SetChooseSkillCount(int count) { chooseSkillCount_ = std::max(count, 0); }
    /// One more. Its cards come when they hide nothing: once the shot is over, or when the player's turn begins (`TurnStates.cpp`).
    void OfferBuff() { ++chooseSkillCount_; }
    /// Introductions come after them.
    bool IsFreeForGuide() const { return IsFieldQuiet() && chooseSkillCount_ == 0; }

    // --- Pause ---
    bool isPaused() const { return isPaused_; }
    void SetPaused(bool paused);
    /// Of the battle itself: slow motion changes it, a pause does not.
    float TimeScale() const { return isPaused_ ? scaleBeforePause_ : engine::Time::Scale(); }
    void OnPauseButtonClick();

    // --- The end ---
    void GameVictory();
    void AfterVictory();
    void DoNextLevel();
    TemplateRef victoryObj;  ///< the character on its way to the next chapter
    bool HasVictorySettlement() const { return victorySettlement_; }
    /// The first time it offers to revive. A panel that was declined sets `hasRevive` and calls again.
    void GameOver();
    void Revive();
    void Leave();  ///< the scene goes; see `GameUtil` for the ways out
    int stars = 0;
    ItemBuffGroup rewards;
    ItemGroup adReward;  ///< for watching an advert

    bool isVictory = false, isDead = false, hasRevive = false;
    bool ballAllDestoryed = true;  ///< nothing flies, and the character has arrived
    int brickCntOnShoot = 0;       ///< without props
    bool accelerateMode = false;   ///< a speed-up step is in force
    int accelerateLevel = 0;       ///< how many came in this shot
    AccelerateConfig accelerateConfig;
    GameMode gameMode = GameMode::NormalMode;
    float PlayedTime() const { return engine::Time::Now() - startTime_; }  ///< of this battle, in game time
    float fpsAverage() const { return fpsCount_ > 0 ? fpsSum_ / static_cast<float>(fpsCount_) : 0; }

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnAppPaused(bool paused) override;
    void OnAppFocus(bool focus) override;

    FIELDS(victoryObj)

private:
    void Init(const GameData* left);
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
    double resumedAt_ = 0;  ///< real time
    bool victorySettlement_ = false;   ///< closes the gate for good
    RemainEvent::Hold reviveOffer_;    ///< the turn waits for the answer
    float startTime_ = 0;
    engine::RoutineHandle watchdog_;

    float sampleLeft_ = 0, sampleTime_ = 0, fpsSum_ = 0, fpsMin_ = 240;
    int sampleFrames_ = 0, fpsCount_ = 0;
};

/// Real time in which the battle was not paused.
engine::Routine WaitForSecondsRealtimeWithPaused(float seconds);

}  // namespace Vantorel
