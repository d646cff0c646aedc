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

    std::vector<TemplateRef> levelTemplates;   ///< by template index: one for each chapter
    std::vector<engine::SoundPath> levelsBGM;  ///< the chapters' music; it has a calm and a boss version
    bool subLevelMode = true;                  ///< levels have layouts; else their layers are generated, as always in the endless mode
    std::vector<engine::Ref<engine::Object>> hideUI;  ///< parts of the battle's display that the closing chapter hides
    int currentLevelCount = 1;                 ///< number of the chapter in the run, from 1; only where layers are generated

    /// Puts the current level's chapter on the field and starts its counters anew.
    void SwitchLevel(const GameData* saved = nullptr);
    void SwitchTemplate(int index, int background);
    /// Puts the layout's new map on the field in the middle of a battle: its bricks vanish, but the turn goes on.
    void ChangeMap();
    /// Unlocks the next level of the main line, if the one that was just won was the highest unlocked one.
    void UpdateMaxLevel();
    void NextLevel();
    void SetBossMusic(bool isBoss);
    /// Plays the chapter's music; from its beginning if it was stopped.
    void PlayMusic();
    void StopMusic(float fadeSeconds = 0.15f);

    int CurrentLevel() const;  ///< the chapter, from 1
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
    /// Returns the buffs that the level itself brings. An endless run that is continued keeps those of the day on which it began.
    std::vector<BuffData> CurBuffEntrys(const GameData* saved);

    std::vector<BrickInfo> GetNextLayer();
    /// Counts the closing chapter's next layer and shows its board. Returns false if no bricks follow.
    bool BonusNextLayer();
    /// Returns the hit points of the chapter's boss. `plain`: the value for modes in which neither a layout nor the endless mode sets them.
    float BossHp(float plain);
    /// The base value of the hit points in the last generated layer; 1 in authored levels.
    int BrickHp() const { return generator_.BrickHp(); }
    int GetAdjustCnt(int round) { return SubLevelConfig().GetAdjustCnt(round); }  ///< for `ProtectWeakestColumn`

    int curLayerCount = 0;  ///< the last layer's number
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
