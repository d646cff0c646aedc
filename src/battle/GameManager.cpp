#include "battle/GameManager.h"

#include <algorithm>
#include <optional>

#include "archive/ArchiveUtil.h"
#include "archive/BattleSpeed.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "battle/BallManager.h"
#include "battle/BattleRecords.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameData.h"
#include "battle/InputManager.h"
#include "battle/MessageControl.h"
#include "battle/PoolManager.h"
#include "battle/PropsManager.h"
#include "battle/SkillManager.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/EffectManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/combat/RogueManager.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/Level4.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/PlatformPort.h"
#include "core/ProjectSetting.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"
#include "engine/scene/Tween.h"
#include "engine/system/Preferences.h"
#include "engine/system/Probe.h"

namespace Vantorel {

REGISTER_COMPONENT(GameManager)

AT_START =
    engine::RegisterProbe("round", [] { return GameManager::Instance() ? std::to_string(GameManager::Instance()->CurrentRounds()) : std::string(); });

void GameManager::OnCreated() {
    Singleton::OnCreated();
    gameMode = ProjectSetting::Get().gameMode;
    ArchiveUtil::makeGameData = &GameData::MakeText;
    InstallBattleRecords();
    EventCenter::AddEventListener(GAME_OVER, this, &GameManager::GameOver);
    EventCenter::AddEventListener(GAME_VICTORY, this, &GameManager::GameVictory);
    EventCenter::AddEventListener(LEAVE_BATTLE, this, &GameManager::Leave);
    EventCenter::AddEventListener(RESTART_BATTLE, this, &GameManager::BeginAnew);
    EventCenter::AddEventListener(REVIVE_CHARACTER, this, &GameManager::Revive);
    EventCenter::AddEventListener(STATE_CHANGE, this, &GameManager::OnStateChange);
}

void GameManager::OnFirstFrame() {
    std::optional<GameData> saved;
    if (GameUtil::TakeResume()) saved = GameData::Load();
    InitAllInstance(saved ? &*saved : nullptr);
}

// --- Battle start ---

void GameManager::InitAllInstance(const GameData* saved) {
    PanelPort::Get().ClearBattleUI();
    SoundManager::Play(DataManager::global().levelStart);
    engine::Tweens::KillAll();
    engine::Tweens::SetScale(battleSpeed);
    PlatformPort::Get().StartBattle();
    StatisticsManager::Instance()->Init();
    CameraManager::Instance()->Init();
    Init(saved);
    EventCenter::EventTrigger(ON_GAME_INIT);
    LevelManager::Instance()->LoadLayout();  // it names the buffs that the level brings
    BuffManager::Instance()->Init(saved);  // everything below reads the modifiers of the buffs
    Character::Instance()->Init(saved);
    BrickManager::Instance()->Init();
    SkillManager::Init();
    ElementManager::Instance()->Init();
    Rogue::RogueManager::Instance()->Init();
    EffectManager::Instance()->Init();
    CoinManager::Instance()->Init(saved);
    MessageControl::Instance()->Init();
    LevelManager::Instance()->SwitchLevel(saved);
    startTime_ = engine::Time::Now();
    PanelPort::Get().Tell(PanelIds::PROGRESS_SLIDER, PanelRequest::Refresh);
    PropsManager::Instance()->Init(saved);
    StateMachine::Instance()->Init(saved);
    BallManager::Instance()->Init(saved);
    PoolManager::Instance()->Init();

    PanelPort::Get().CloseUI(PanelIds::GAME_PANEL);
    static_cast<void>(PanelPort::Get().OpenUI(PanelIds::GAME_PANEL));  // if it doesn't open, the battle is still playable
    auto& layout = LevelManager::Instance()->SubLevelConfig();
    if (saved) {
        BrickManager::Instance()->Restore(*saved);
        Character::Instance()->RestoreEvolution();
        SetHideGameUI(layout.run.inTeachRT);  // the battle's panel looks for tutorials that are due, which depends on the bricks on the field
        for (int pick = 0; pick < saved->picks; ++pick) OfferBuff();
    } else {
        layout.OnEnterLevel();
    }
    if (!ArchiveUtil::PlayerData().FingerGuide) {
        MessageControl::Instance()->ShowGuideFinger();
        ArchiveUtil::SetFingerGuide(true);
    }
}

void GameManager::Init(const GameData* saved) {
    StopRoutines();
    isVictory_ = isDead_ = accelerateMode = false;
    hasRevive = saved && saved->hasRevive;
    reviveOffer_ = nullptr;
    ballAllDestoryed = true;
    curBossEnter_ = hideGameUI_ = false;
    SetCurrentRounds(saved ? saved->round : 1);
    SetCurBossEnter(false);
    chooseSkillCount_ = 0;
    currentCombo_ = comboLevel_ = 0;
    isPaused_ = false;  // the time scale of the last battle's pause must not come back
    SetPaused(false);
    ElementRandomPool::InitPool();  // the stars of the last battle are gone
    sampleLeft_ = sampleTime_ = fpsSum_ = 0;
    fpsMin_ = 240;
    sampleFrames_ = fpsCount_ = 0;
}

void GameManager::ClearScene() {
    engine::Tweens::KillAll();
    BallManager::Instance()->ClearScene();
    BrickManager::Instance()->Init();
    PoolManager::Instance()->Init();
}

bool GameManager::allSettlementComplete() const { return !isVictory_ && ballAllDestoryed && PendingWork() == 0; }

int GameManager::PendingWork() const {
    return CoinManager::Instance()->remainEvent.n() + ElementManager::Instance()->remainEvent.n() + BrickManager::Instance()->remainEvent.n() +
           LevelManager::Instance()->remainEvent.n();
}

bool GameManager::IsFieldQuiet(int own) const {
    return PendingWork() <= own && CameraManager::Instance()->IsViewOpen() && !PanelPort::Get().IsActive(PanelIds::GAME_TISHI_PANEL);
}

void GameManager::DoAfterTime(std::function<void()> fun, float time) { After(time, std::move(fun)); }

// --- The round ---

void GameManager::SetCurrentRounds(int round) {
    currentRounds_ = round;
    if (!curBossEnter_) PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Refresh);
}

std::string GameManager::GetLevelShowTemp() const {
    const SubLevel::SubLevelLayoutConfig& layout = LevelManager::Instance()->SubLevelConfig();
    int round = currentRounds_ - layout.run.roundOffsetRT;
    if (layout.levelState == LevelState::bonus) round = std::min(round, layout.levelLength);  // above that number the level is won
    // The number of rounds is unknown if a boss or a goal decides the level, and after round `levelLength`, while the thief (`VictoryBrick`) is still
    // on the field.
    bool endsByRounds = layout.victoryQueryListRT.empty() && !layout.victoryBricksRT.empty() && round <= layout.levelLength;
    bool isRun = layout.levelState == LevelState::bonus || SceneController::CurrentLevelType() == LevelType::Endless;
    return std::to_string(round) + (endsByRounds || isRun ? "/" + GetLevelLimit() : "");
}

std::string GameManager::GetLevelLimit() const {
    switch (SceneController::CurrentLevelType()) {
        case LevelType::Bonus: return std::to_string(DataManager::global().bonusRoundLimit);
        case LevelType::Endless: return "∞";
        case LevelType::Challenge:
        case LevelType::MainLine: break;
    }
    return std::to_string(LevelManager::Instance()->SubLevelConfig().levelLength);
}

void GameManager::SetCurBossEnter(bool isThere) {
    curBossEnter_ = isThere;
    const BaseLevel* chapter = LevelManager::Instance()->CurBaseLevel();
    LevelManager::Instance()->SetBossMusic(isThere || (chapter && chapter->HasStageSwitched()));  // the chapter's own boss may still stand
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Refresh);
}

void GameManager::SetHideGameUI(bool isHidden) {
    hideGameUI_ = isHidden;
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Idle);
}

bool GameManager::IsLastRound() const {
    if (SceneController::CurrentLevelType() == LevelType::Bonus) return currentRounds_ == DataManager::global().bonusRoundLimit;
    auto* levels = LevelManager::Instance();
    const SubLevel::SubLevelLayoutConfig& layout = levels->SubLevelConfig();
    return levels->IsInSubLevel() && layout.levelState == LevelState::bonus && currentRounds_ == layout.levelLength;
}

void GameManager::OnShootingEnd() {
    CheckNiceShoot();
    OnRoundEnd();
    const bool wasLast = IsLastRound(), isRush = SceneController::CurrentLevelType() == LevelType::Bonus;
    if (wasLast && isRush) GameVictory();  // before the number grows: records tell the round that won the level
    SetCurrentRounds(currentRounds_ + 1);
    comboLevel_ = 0;
    if (wasLast && !isRush) EventCenter::EventTrigger(GAME_VICTORY);
}

void GameManager::CheckNiceShoot() {
    constexpr int CLOSING = 4;  // in this chapter each shot uncovers a board, which no banner may cover
    if (LevelManager::Instance()->CurrentLevel() == CLOSING) return;
    const NiceShootCondition& condition = DataManager::global().niceCondition;
    int kill = brickCntOnShoot - BrickManager::Instance()->NotPropsBrickCount();
    float share = brickCntOnShoot > 0 ? static_cast<float>(kill) / static_cast<float>(brickCntOnShoot) : 0;
    engine::LogDebug("Check kill = {}({}) combo = {}", kill, share, currentCombo_);
    bool isEnough = currentCombo_ >= condition.minCombo && kill >= condition.minKill && !BrickManager::Instance()->HasEndLineBrick();
    if (!isEnough || (static_cast<float>(currentCombo_) < condition.triggerCombo && share < condition.triggerKill)) return;
    engine::LogDebug("Nice!");
    Start(NiceShow());
    EventRecord::OnNiceShoot();
}

engine::Routine GameManager::NiceShow() {
    auto hold = BrickManager::Instance()->remainEvent.Take();
    if (!PanelPort::Get().OpenUI(PanelIds::GAME_TISHI_PANEL, std::make_shared<GameTishiInfo>(TishiType::Nice, 2.0f))) co_return;
    co_await engine::Seconds(0.2f);
    EffectManager::Instance()->ShakeCamera(0.15f, 1, 20, true, false);
    co_await engine::Seconds(1.8f);
}

// --- Combo ---

void GameManager::SetCurrentCombo(int combo) {
    currentCombo_ = combo;
    showCombo_ |= combo > 0;
}

void GameManager::ShowCombo() {
    if (StateMachine::Instance()->CurrentState() != StateName::Shooting) return;
    const auto& levels = DataManager::global().comboNumberConfigs;
    int previous = comboLevel_;
    for (size_t level = 0; level < levels.size(); ++level)
        if (levels[level].comboNumber <= currentCombo_) comboLevel_ = static_cast<int>(level);
    if (comboLevel_ > previous) StatisticsManager::Instance()->TriggerNiceCombo(comboLevel_);
    PanelPort& panels = PanelPort::Get();
    if (!panels.HasUIIns(PanelIds::COMBO_COMPONENT)) static_cast<void>(panels.OpenUI(PanelIds::COMBO_COMPONENT));  // opened by the first hit
    panels.Tell(PanelIds::COMBO_COMPONENT, PanelRequest::Refresh);
}

void GameManager::AddCombo(HitContext& hit) {
    const GlobalGroup& run = *DataManager::buffRT;
    hit.comboAdd = 0;
    if (Any(hit.damageType & DamageType::Hit) && run.hitCombo != 0) {
        hit.comboAdd += run.hitCombo;
        hit.hitCount = currentCombo_;
    }
    if (Any(hit.damageType & DamageType::ElementReflact)) hit.comboAdd += run.elementCombo;
    if (Any(hit.damageType & DamageType::Skill)) hit.comboAdd += run.skillCombo;
    SetCurrentCombo(currentCombo_ + hit.comboAdd);
    if (hit.ball) hit.ball->Shooting.combo += hit.comboAdd;
    StatisticsManager::Instance()->TriggerComboAdd(hit);
}

void GameManager::TryPlayComboEffect(engine::Vector2 position) {
    const auto& levels = DataManager::global().comboNumberConfigs;
    if (comboLevel_ >= static_cast<int>(levels.size())) return;
    const ComboNumberConfig& level = levels[static_cast<size_t>(comboLevel_)];
    if (sinceComboEffect_ <= level.comboHitCD) return;
    sinceComboEffect_ = 0;
    level.comboHit.Play(position);
}

// --- Frames ---

void GameManager::OnFrame() {
    SampleFrameRate();
    if (isPaused_) return;
    unsavedPlayTime_ += engine::Time::Delta();
    if (unsavedPlayTime_ < 1) return;  // after days of play, a single frame is too short to change the sum
    using engine::Preferences;
    Preferences::Set(SaveConst::keyPlayTime, Preferences::GetFloat(SaveConst::keyPlayTime) + std::exchange(unsavedPlayTime_, 0.0f));
}

void GameManager::OnLateFrame() {
    if (std::exchange(showCombo_, false)) ShowCombo();
    sinceComboEffect_ += engine::Time::Delta();
}

void GameManager::SampleFrameRate() {
    constexpr float PERIOD = 1;
    sampleLeft_ -= engine::Time::UnscaledDelta();
    sampleTime_ += engine::Time::UnscaledDelta();
    ++sampleFrames_;
    if (sampleLeft_ > 0 || sampleTime_ <= 0) return;
    float sample = static_cast<float>(sampleFrames_) / sampleTime_;
    fpsSum_ += sample;
    ++fpsCount_;
    fpsMin_ = std::min(fpsMin_, sample);
    sampleFrames_ = 0;
    sampleTime_ = 0;
    sampleLeft_ = PERIOD;
}

// --- Pause ---

void GameManager::SetPaused(bool paused) {
    if (paused && !isPaused_) scaleBeforePause_ = engine::Time::Scale();
    if (!paused) resumedAt_ = engine::Time::Real();
    engine::Time::SetScale(paused ? 0 : isPaused_ ? scaleBeforePause_ : battleSpeed);
    engine::Tweens::SetScale(paused ? 0 : battleSpeed);
    isPaused_ = paused;
}

void GameManager::OnPauseButtonClick() {
    if (!PanelPort::Get().OpenUI(PanelIds::GAME_SETTLEMENT)) return;  // without the menu nobody could end the pause
    SoundManager::Play(DataManager::global().uiPauseGame);
    PlatformPort::Get().LogBattleFinish(GameState::Pause);
    InputManager::Instance()->DropAim();  // another finger may still be aiming
    SetPaused(true);
}

void GameManager::OnAppPaused(bool paused) {
    auto* closing = LevelManager::Instance()->GetLevel<Level4>();
    if (closing && closing->IsClosing()) return;  // the film at the end can't be continued after a pause
    bool canGoOn = !isVictory_ && !isDead_ && !PanelPort::Get().HasUIIns(PanelIds::ACCOUNT_PANEL);
    if (paused && !isPaused_ && canGoOn) OnPauseButtonClick();
}
void GameManager::OnAppFocus(bool focus) { OnAppPaused(!focus); }

engine::Routine WaitForSecondsRealtimeWithPaused(float seconds) {
    while (seconds > 0) {
        co_await engine::NextFrame();
        if (!GameManager::Instance() || !GameManager::Instance()->isPaused()) seconds -= engine::Time::UnscaledDelta();
    }
}

// --- Pending work that never ends ---

void GameManager::OnStateChange(StateName state) {
    if (state != StateName::Shooting && state != StateName::BossAction) return;
    watchdog_.Stop();
    watchdog_ = state == StateName::Shooting ? Start(WatchCounters()) : engine::RoutineHandle();
}

engine::Routine GameManager::WatchCounters() {
    constexpr float PATIENCE = 5;
    // In a pause all work stands still: its time starts anew when the pause ends.
    auto isStuck = [this](const RemainEvent& work) {
        return work.n() > 0 && engine::Time::Real() - std::max(work.changeTime(), resumedAt_) > PATIENCE;
    };
    for (;;) {
        co_await WaitForSecondsRealtimeWithPaused(PATIENCE);
        if (allSettlementComplete()) co_return;
        RemainEvent &elements = ElementManager::Instance()->remainEvent, &bricks = BrickManager::Instance()->remainEvent;
        if (!isStuck(elements) || !isStuck(bricks)) continue;
        elements.Clear();
        bricks.Clear();
    }
}

}  // namespace Vantorel
