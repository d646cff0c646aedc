// Manages the levels of a battle. It creates the chapter of each level (the arena), keeps the level's layout and counters, and returns the new bricks
// of each round.
#pragma once

#include <string>
#include <vector>

#include "battle/levels/BaseLevel.h"
#include "battle/levels/LayerGenerator.h"
#include "battle/levels/SubLevelLayout.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "core/data/BallTable.h"
#include "engine/media/Sound.h"
#include "engine/media/SoundPath.h"

namespace Vantorel {

struct GameData;

class LevelManager : public Singleton<LevelManager> {
public:
    static constexpr int MAX_LEVEL = 4, MAX_ENDLESS_LEVEL = 3;

    std::vector<TemplateRef> levelTemplates;  ///< the arenas of the chapters; a level selects one by `SubLevelLayoutConfig::templateIndex`
    /// The music of the chapters, in the same order as `levelTemplates`. Each piece has a calm version, and a wilder one that plays when the boss has
    /// come.
    std::vector<engine::SoundPath> levelsBGM;
    /// If true, new bricks come from the level's layout. If false, they are generated (`LayerGenerator`), as always in `GameMode::EndlessMode`.
    bool subLevelMode = true;
    std::vector<engine::Ref<engine::Object>> hideUI;  ///< parts of the battle's UI that chapter 4, the end of the game, hides
    /// Number of the current chapter in the run, from 1. Only for generated levels (`LayerGenerator`); in levels with a layout file it stays 1.
    int currentLevelCount = 1;

    /// Reads the layout of the current level anew. Each battle needs that before `SwitchLevel`, because the last one has changed the layout's `run`.
    void LoadLayout();
    /// Creates the arena of the current level, and resets the level's counters. `saved`: the battle to continue; null: a new battle.
    void SwitchLevel(const GameData* saved = nullptr);
    void SwitchTemplate(int index, int background);
    /// Switches to the map that the level has chosen, in the middle of a battle: all bricks vanish, but the turn goes on.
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
    /// Reports to the advertising service that the player has entered (`step` "enter") or won (`step` "section") the current level. No-op outside of
    /// the main line.
    void LogAfLevel(std::string_view step) const;
    /// Returns the layout of the current level. Its field `run` contains how far the player has got in the level.
    SubLevel::SubLevelLayoutConfig& SubLevelConfig();
    BaseLevel* CurBaseLevel() const { return curBaseLevel_.Get(); }
    template <class T>
    T* GetLevel() const {
        return dynamic_cast<T*>(curBaseLevel_.Get());
    }
    /// Returns the buffs that the level itself brings. An endless run gets new ones each day, but a continued run keeps its own.
    std::vector<BuffData> CurBuffEntrys(const GameData* saved);

    std::vector<BrickInfo> GetNextLayer();
    /// Only for chapter 4, in which each shot shows another text, such as "Good night, slimes!": selects the text for the next shot. Returns false
    /// for the last text, which appears without a shot and ends the game.
    bool BonusNextLayer();
    /// Returns the hit points of the chapter's boss. `plain`: the value to use if neither the level's layout nor `GameMode::EndlessMode` sets them.
    float BossHp(float plain);
    /// Returns the base value of the hit points in the last generated row of bricks; 1 if the bricks come from a layout.
    int BrickHp() const { return generator_.BrickHp(); }
    /// Returns how many bricks a ball should meet in this round on its easiest way up to the top of the field. New bricks are moved or left out for
    /// this (`ProtectWeakestColumn`). Below 0: any number.
    int GetAdjustCnt(int round) { return SubLevelConfig().GetAdjustCnt(round); }

    int curLayerCount = 0;  ///< how many rows of new bricks this level has had; rows that were empty count, too
    RemainEvent remainEvent;

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(levelTemplates, levelsBGM, subLevelMode, hideUI, currentLevelCount)

private:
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
