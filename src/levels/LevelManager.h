// Runs the levels of a battle. It puts their chapters on the field, keeps the layout and the counters of the current level, and returns the next
// layer of bricks.
#pragma once

#include <string>
#include <vector>

#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "core/data/BallTable.h"
#include "engine/media/Sound.h"
#include "engine/media/SoundPath.h"
#include "levels/BaseLevel.h"
#include "levels/LayerGenerator.h"
#include "levels/SubLevelLayout.h"

namespace Vantorel {

struct GameData;

class LevelManager : public Singleton<LevelManager> {
public:
    static constexpr int MAX_LEVEL = 4, MAX_ENDLESS_LEVEL = 3;

    std::vector<TemplateRef> levelTemplates;   ///< the chapters' templates, by template index
    std::vector<engine::SoundPath> levelsBGM;  ///< the chapters' music, by template index; each has a calm version and one for the boss
    /// If true, the layers of bricks come from the levels' layouts. If false, they are generated (`LayerGenerator`), as always in
    /// `GameMode::EndlessMode`.
    bool subLevelMode = true;
    std::vector<engine::Ref<engine::Object>> hideUI;  ///< parts of the battle's UI that chapter 4, the end of the game, hides
    int currentLevelCount = 1;  ///< number of the chapter in the run, from 1; grows only if the layers of bricks are generated

    /// Puts the current level's chapter on the field, and resets the level's counters. `saved`: the battle to continue; null: a new battle.
    void SwitchLevel(const GameData* saved = nullptr);
    void SwitchTemplate(int index, int background);
    /// Puts the map that the level has chosen on the field in the middle of a battle: all bricks vanish, but the turn goes on.
    void ChangeMap();
    /// Unlocks the next level of the main line, if the one that was just won was the highest unlocked one.
    void UpdateMaxLevel();
    void NextLevel();
    void SetBossMusic(bool isBoss);
    /// Plays the calm version of the chapter's music. If this music is already playing, it goes on.
    void PlayMusic();
    void StopMusic(float fadeSeconds = 0.15f);

    int CurrentLevel() const;  ///< returns the number of the current chapter, from 1
    bool IsInSubLevel() const;
    /// Reports for attribution that the player has entered (`step` "enter") or won (`step` "section") the current level. No-op outside of the main
    /// line.
    void LogAfLevel(std::string_view step) const;
    /// Returns the layout of the current level, with the progress of its run. It is read again whenever a level starts.
    SubLevel::SubLevelLayoutConfig& SubLevelConfig();
    BaseLevel* CurBaseLevel() const { return curBaseLevel_.Get(); }
    template <class T>
    T* GetLevel() const {
        return dynamic_cast<T*>(curBaseLevel_.Get());
    }
    /// Returns the buffs that the level itself brings. An endless run gets new ones each day, but a continued run keeps its own.
    std::vector<BuffData> CurBuffEntrys(const GameData* saved);

    std::vector<BrickInfo> GetNextLayer();
    /// For chapter 4, the end of the game: begins the next layer and shows its board. Returns false for the last layer, which has no bricks.
    bool BonusNextLayer();
    /// Returns the hit points of the chapter's boss. `plain`: the value to use if neither the level's layout nor `GameMode::EndlessMode` sets them.
    float BossHp(float plain);
    /// Returns the base value of the bricks' hit points in the last generated layer; 1 if the layers come from a layout.
    int BrickHp() const { return generator_.BrickHp(); }
    /// Returns the argument `barriers` of `ProtectWeakestColumn` for this round.
    int GetAdjustCnt(int round) { return SubLevelConfig().GetAdjustCnt(round); }

    int curLayerCount = 0;  ///< number of layers of bricks that have come in this level
    RemainEvent remainEvent;

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(levelTemplates, levelsBGM, subLevelMode, hideUI, currentLevelCount)

private:
    void LoadLayout();
    engine::Routine OpeningShow();
    engine::Routine RestoreChapter();

    engine::Ref<BaseLevel> curBaseLevel_;
    SubLevel::SubLevelLayoutConfig layout_;
    LayerGenerator generator_;
    int templateIndex_ = 0;
    engine::SoundInstance music_;
    std::string musicPath_;
};

}  // namespace Vantorel
