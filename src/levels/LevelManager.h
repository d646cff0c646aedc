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
    std::vector<engine::Ref<engine::Object>> hideUI;  ///< of the battle; the closing chapter goes without
    int currentLevelCount = 1;                 ///< chapters of the run so far, where layers are generated

    /// Puts the current level's chapter on the field and starts its counters anew.
    void SwitchLevel(const GameData* left = nullptr);
    void SwitchTemplate(int index, int background);
    /// Shows the layout's new map in the middle of a battle: the field is emptied, all that goes on goes on.
    void ChangeMap();
    /// After a victory.
    void UpdateMaxLevel();
    void NextLevel();
    void SetBossMusic(bool isBoss);
    /// The chapter's, from its beginning if it was stopped.
    void PlayMusic();
    void StopMusic(float fadeSeconds = 0.15f);

    int CurrentLevel() const;  ///< the chapter, from 1
    bool IsInSubLevel() const;
    /// An attribution event for levels of the main line: "enter" or "section", and the level's name.
    void LogAfLevel(std::string_view step) const;
    /// Of the current level; read anew at each level start.
    SubLevel::SubLevelLayoutConfig& SubLevelConfig();
    BaseLevel* CurBaseLevel() const { return curBaseLevel_.Get(); }
    template <class T>
    T* GetLevel() const {
        return dynamic_cast<T*>(curBaseLevel_.Get());
    }
    /// Buffs that the level itself brings. An endless run that was left keeps those of its day.
    std::vector<BuffData> CurBuffEntrys(const GameData* left);

    std::vector<BrickInfo> GetNextLayer();
    /// The same for the closing chapter; false when its field stays empty.
    bool BonusNextLayer();
    /// Of the chapter's boss. `plain`: where neither a layout nor the endless curve says it.
    float BossHp(float plain);
    /// The hit-point level of the last generated layer; 1 in authored levels.
    int BrickHp() const { return generator_.BrickHp(); }
    int GetAdjustCnt(int round) { return SubLevelConfig().GetAdjustCnt(round); }

    int curLayerCount = 0;  ///< the last layer's number
    RemainEvent remainEvent;

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(levelTemplates, levelsBGM, subLevelMode, hideUI, currentLevelCount)

private:
    void LoadLayout();
    engine::Routine OpeningShow();
    engine::Routine GoOn();

    engine::Ref<BaseLevel> curBaseLevel_;
    SubLevel::SubLevelLayoutConfig layout_;
    LayerGenerator generator_;
    int templateIndex_ = 0;
    engine::SoundInstance music_;
    std::string musicPath_;
};

}  // namespace Vantorel
