#include "battle/levels/LevelManager.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "battle/GameData.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/RogueManager.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/EndlessEntries.h"
#include "battle/levels/Level4.h"
#include "core/LogAf.h"
#include "core/PanelPort.h"
#include "core/ProjectSetting.h"
#include "core/data/Override.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace Vantorel {

REGISTER_COMPONENT(LevelManager)

void LevelManager::OnCreated() {
    Singleton::OnCreated();
    subLevelMode &= !ProjectSetting::Get().generatedLevels;
}

void LevelManager::OnDestroyed() {
    music_.Stop();
    CurrentLook::TemplateIndex() = CurrentLook::BackgroundIndex() = 0;
    Singleton::OnDestroyed();
}

bool LevelManager::IsInSubLevel() const { return subLevelMode && GameManager::Instance()->gameMode == GameMode::NormalMode; }

// --- The layout ---

SubLevel::SubLevelLayoutConfig& LevelManager::SubLevelConfig() {
    if (const std::string& name = SceneController::CurrentLevel().name; layout_.levelName != name) {
        LoadLayout();
        layout_.levelName = name;  // so that a broken file, or one with another name inside, isn't read again at every call
    }
    return layout_;
}

void LevelManager::LoadLayout() {
    auto file = engine::JoinUntrusted(SceneController::LoadPath(), SceneController::CurrentLevel().name);
    SubLevel::SubLevelLayoutConfig fresh;  // fields that the file doesn't contain keep their defaults
    if (!file || !SerializeUtil::TryLoadZipObject(*file, fresh)) return;
    // A layout from the server may name any file: names that lead out of the content folder are dropped.
    for (auto* names : {&fresh.victoryBuffRT, &fresh.canUseRogueBuffsRT, &fresh.buffGroupsRT})
        std::erase_if(*names, [](const std::string& name) { return !engine::JoinUntrusted("", name, engine::NameKind::RelativePath); });
    layout_ = std::move(fresh);
}

std::vector<BuffData> LevelManager::CurBuffEntrys(const GameData* saved) {
    switch (SceneController::CurrentLevelType()) {
        case LevelType::MainLine:
        case LevelType::Challenge: return SubLevelConfig().levelEntry;
        case LevelType::Endless: return EndlessEntries(saved ? saved->run.endlessSeedRT : GameUtil::DailySeed());
        case LevelType::Bonus: break;
    }
    return {};
}

std::vector<BrickInfo> LevelManager::GetNextLayer() {
    ++curLayerCount;
    if (IsInSubLevel()) return SubLevelConfig().GetBrickInfo(curLayerCount);
    return generator_.Generate(curLayerCount, currentLevelCount, GameManager::Instance()->gameMode == GameMode::EndlessMode);
}

bool LevelManager::BonusNextLayer() {
    ++curLayerCount;
    if (auto* level = GetLevel<Level4>()) level->nextLayer(curLayerCount);
    return curLayerCount < Level4::LAYERS;
}

float LevelManager::BossHp(float plain) {
    if (IsInSubLevel()) return static_cast<float>(SubLevelConfig().bossHp);
    return GameManager::Instance()->gameMode == GameMode::EndlessMode ? LayerGenerator::GetBossHp(currentLevelCount, CurrentLevel()) : plain;
}

int LevelManager::CurrentLevel() const {
    bool isEndless = GameManager::Instance()->gameMode == GameMode::EndlessMode;
    return isEndless ? templateIndex_ % MAX_ENDLESS_LEVEL + 1 : std::min(templateIndex_ + 1, MAX_LEVEL);
}

// --- The chapter ---

void LevelManager::SwitchLevel(const GameData* saved) {
    StopRoutines();
    remainEvent.Clear();
    if (IsInSubLevel()) {
        StatisticsManager::Instance()->LevelEnd();
        Rogue::RogueManager::Instance()->LoadRogueAsset(layout_.canUseRogueBuffsRT);
        AutoPlayGame::OnLevelStart();
    }
    if (saved) {
        layout_.run = saved->run;
        for (size_t i = 0; i < std::min(saved->goneForGoals.size(), layout_.victoryQueryListRT.size()); ++i)
            StatisticsManager::Instance()->Restore(layout_.victoryQueryListRT[i].quest, saved->goneForGoals[i]);
    }
    layout_.InitEndless();
    SwitchTemplate(layout_.templateIndex, layout_.backgroundIndex);
    if (saved && curBaseLevel_) {
        curBaseLevel_->saved = saved->chapter;
        Start(RestoreChapter());
    }
    generator_ = {};
    curLayerCount = saved ? saved->layer : 0;
    if (saved) return;  // the start of the level was reported before the battle was left
    EventRecord::OnLevelEnter(SceneController::CurrentLevel());
    LogAfLevel("enter");
}

/// Restores the chapter of a battle that is continued: a frame later, when the chapter is complete.
engine::Routine LevelManager::RestoreChapter() {
    {
        auto hold = remainEvent.Take();
        co_await engine::NextFrame();
        if (curBaseLevel_ && curBaseLevel_->saved) curBaseLevel_->Restore(*curBaseLevel_->saved);
    }
    while (remainEvent.n() > 0) co_await engine::NextFrame();  // its boss enters again, with the hit points that it had left
    PanelPort::Get().Tell(PanelIds::PROGRESS_SLIDER, PanelRequest::Refresh);
}

void LevelManager::LogAfLevel(std::string_view step) const {
    if (IsInSubLevel() && SceneController::CurrentLevelType() == LevelType::MainLine)
        LogAfCommon(std::string(step) + SceneController::CurrentLevel().displayName);
}

void LevelManager::SwitchTemplate(int index, int background) {
    if (curBaseLevel_) engine::DestroyNow(&curBaseLevel_->GetObject());
    templateIndex_ = index;
    CurrentLook::TemplateIndex() = index;
    CurrentLook::BackgroundIndex() = background;
    if (index < 0 || index >= static_cast<int>(levelTemplates.size()) || !levelTemplates[static_cast<size_t>(index)])
        return engine::LogErrorAt(this, "there is no template for chapter {}", index);
    curBaseLevel_ = engine::Copy(*levelTemplates[static_cast<size_t>(index)], &GetObject()).Get<BaseLevel>();
    if (IsInSubLevel()) curBaseLevel_->stageSwitchRound = layout_.stageSwitchRound;
    curBaseLevel_->SwitchBackground(background);
    if (CurrentLevel() == 2 || CurrentLevel() == 3) Start(OpeningShow());
    PlayMusic();
}

void LevelManager::ChangeMap() {
    BrickManager::Instance()->EmptyField();
    SwitchTemplate(layout_.templateIndex, layout_.backgroundIndex);
    if (curBaseLevel_) curBaseLevel_->OnRoundEnd();  // as at the start of a battle: its portals open for the first round, too
    if (CurrentLevel() == 1) Start(OpeningShow());  // `SwitchTemplate` has started it for the other chapters
}

/// Opens the view in a growing hole, as the chapter before has ended with a shrinking one.
engine::Routine LevelManager::OpeningShow() {
    using enum PostProcessEnum;
    engine::Ref<MainCameraRender> passes = &CameraManager::Instance()->Passes();
    bool isThird = CurrentLevel() == 3;
    passes->oneLevelEndParameters = {.oleRadius = 0, .speed = -1.5f};
    passes->twoLevelEndParameters = {.tleRadius = 0, .speed = -1.5f};
    passes->Add(isThird ? TwoLevelEnd : OneLevelEnd);
    co_await engine::Seconds(isThird ? 2.5f : 2);
    if (passes) passes->Remove(isThird ? TwoLevelEnd : OneLevelEnd);
}

void LevelManager::PlayMusic() {
    size_t index = static_cast<size_t>(templateIndex_);
    std::string path = index < levelsBGM.size() ? levelsBGM[index].path : "";
    if (path != musicPath_) {
        StopMusic();
        musicPath_ = path;
        if (!path.empty()) music_ = engine::Sounds::Play(path);
    }
    SetBossMusic(false);
}

void LevelManager::StopMusic(float fadeSeconds) {
    music_.Stop(fadeSeconds);
    musicPath_.clear();
}

void LevelManager::SetBossMusic(bool isBoss) { music_.SetParameter("Switch", isBoss ? 1.0f : 0.0f); }

// --- After a victory ---

void LevelManager::UpdateMaxLevel() {
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    const LevelNumber& won = SceneController::CurrentLevel();
    // The list may lack the level that the player record names: an update has removed it, or the player had won all levels of that time.
    const size_t furthest = static_cast<size_t>(ArchiveUtil::GetReachedMainlineIndex()), next = furthest + 1;
    if (won.type() != LevelType::MainLine || furthest >= levels.size() || won != levels[furthest]) return;
    if (next < levels.size()) ArchiveUtil::SetMaxLevel(levels[next].majorLevel, levels[next].subLevel);
    else if (ArchiveUtil::GetMaxMainlineIndex() >= 0) ArchiveUtil::SetMaxLevel(won.majorLevel, won.subLevel + 1);
}

void LevelManager::NextLevel() {
    if (!IsInSubLevel()) {
        ++currentLevelCount;
        return;
    }
    SubLevelConfig().OnLevelVictory();
    SceneController::NextLevel();
}

}  // namespace Vantorel
