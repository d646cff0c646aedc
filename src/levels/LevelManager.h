// The level flow of a battle: the chapter on the field, the layout of the current level, its counters, and the next layer of bricks.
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
    std::vector<engine::SoundPath> levelsBGM;  ///< the chapters' music; it has a calm and a boss version
    bool subLevelMode = true;  ///< true: levels have authored layouts; false: their layers are generated, as always in the endless mode
    std::vector<engine::Ref<engine::Object>> hideUI;  ///< parts of the battle's display that chapter 4, the end of the game, hides
    int currentLevelCount = 1;  ///< number of the chapter in the run, from 1; only where layers are generated

    /// Puts the current level's chapter on the field, and resets the level's counters.
    void SwitchLevel(const GameData* saved = nullptr);
    void SwitchTemplate(int index, int background);
    /// Puts the map that the level has chosen on the field in the middle of a battle: all bricks vanish, but the turn goes on.
    void ChangeMap();
    /// Unlocks the next level of the main line, if the one that was just won was the highest unlocked one.
    void UpdateMaxLevel();
    void NextLevel();
    void SetBossMusic(bool isBoss);
    /// Plays the chapter's music; from its beginning if it was stopped.
    void PlayMusic();
    void StopMusic(float fadeSeconds = 0.15f);

    int CurrentLevel() const;  ///< returns the number of the current chapter, from 1
    bool IsInSubLevel() const;
    /// Sends an attribution event for levels of the main line: `step`, which is "enter" or "section", and the level's name.
    void LogAfLevel(std::string_view step) const;
    /// The layout of the current level; read again whenever a level starts.
    SubLevel::SubLevelLayoutConfig& SubLevelConfig();
    BaseLevel* CurBaseLevel() const { return curBaseLevel_.Get(); }
    template <class T>
    T* GetLevel() const {
        return dynamic_cast<T*>(curBaseLevel_.Get());
    }
    /// Returns the buffs that the level itself brings. An endless run gets new ones each day, but a continued run keeps its own.
    std::vector<BuffData> CurBuffEntrys(const GameData* saved);

    std::vector<BrickInfo> GetNextLayer();
    /// For chapter 4, the end of the game: counts its next layer and shows the layer's board. Returns false if no bricks follow.
    bool BonusNextLayer();
    /// Returns the hit points of the chapter's boss. `plain`: the value to use if neither the level's layout nor the endless mode sets them.
    float BossHp(float plain);
    /// Returns the base value of the bricks' hit points in the last generated layer; 1 in authored levels.
    int BrickHp() const { return generator_.BrickHp(); }
    int GetAdjustCnt(int round) {
        return SubLevelConfig().GetAdjustCnt(round);
    }  ///< returns the argument `barriers` of `ProtectWeakestColumn` for this round

    int curLayerCount = 0;  ///< number of the layer of bricks that entered the field last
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
