// The layout of one level, as the game plays it: lists of bricks, events and hints for every round; and the functions that run the level.
//
// The tool `scribe` writes the layouts from short sources; see content/levels.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/StatisticsManager.h"
#include "battle/levels/SubLevelRun.h"
#include "core/data/BrickInfo.h"
#include "core/data/BuffData.h"
#include "core/data/SpecialEvent.h"

namespace Vantorel::Buff {
struct RogueRandomConfig;
}

namespace Vantorel::SubLevel {

class LevelRuleGenerater;

struct SubLevelLayoutConfig {
    std::string levelName;
    LevelState levelState = LevelState::normal;  ///< if it is `bonus`, the player wins the level by surviving its rounds
    LevelType levelType = LevelType::MainLine;
    int templateIndex = 0, backgroundIndex = 0;
    int length = 30;  ///< `LotsOfBrickRounds` ignores this round and all later ones; the real length of the level is `levelLength`
    /// The round in which the victory bricks come, whose death wins the level. If `levelState` is `bonus`, the player wins by surviving this round
    /// instead. Levels with goals end in another way, and so do the types `LevelType::Endless` and `LevelType::Bonus`.
    int levelLength = 15;
    int startLevel = 1;  ///< the first round for which `adjustCntRT` has an entry
    bool hasBoss = false;
    int initSkillCnt = 0;  ///< number of buffs that the player picks when the level starts
    int stageSwitchRound = 15;
    int bossHp = 50;
    int initBall = 1;
    float dynamicHp = 0, dynamicHurt = 0;
    engine::OrderedMap<int, std::string> backgroundHintEvents;
    std::vector<BuffData> levelEntry;

    /// Bricks that come in each round: those of events, and the regular ones. The index is the number of the round, from 1; the rounds of a tutorial
    /// don't count. `allSpecialRT` and `allHintTextRT` have the same index.
    std::vector<std::vector<BrickInfo>> allEventsRT, allBricksRT;
    std::vector<SpecialEventInfo> allSpecialRT;
    std::vector<TishiType> allHintTextRT;
    std::vector<std::string> victoryBuffRT;
    /// The level's goals. When the player has reached all of them, the victory bricks come, whose death wins the level. Without goals the victory
    /// bricks come in round `levelLength`.
    std::vector<StatisticQuery> victoryQueryListRT;
    std::vector<BrickInfo> victoryBricksRT;
    std::vector<std::string> canUseRogueBuffsRT;
    /// Rules by which buffs are offered for the first pick, the second, and so on: paths of `Buff::RogueRandomConfig` assets. The last entry repeats.
    std::vector<std::string> buffGroupsRT;
    /// For each round from `startLevel` on: how many bricks a ball should meet on its easiest way up to the top of the field. New bricks are moved or
    /// left out for this (`ProtectWeakestColumn`). Below 0: any number.
    std::vector<int> adjustCntRT;
    /// Rows of bricks for the tutorial, which is part of the player's first level. Each row comes when the field is empty.
    std::vector<std::vector<BrickInfo>> bricksOnEmptyRT;
    std::vector<std::string> hintOnEmptyRT;

    SubLevelRun run;

    // --- The running level; see SubLevelFlow.cpp ---
    /// Chooses the map of an endless or bonus level, new or continued, and prepares its groups of bricks. No-op for other levels.
    void InitEndless();
    void OnEnterLevel();
    /// Gives the player the buffs that are the level's reward. Called when he goes on to the next level.
    void OnLevelVictory() const;
    /// Lets the level go on, and returns its next new bricks, if any. Also shows hints, and runs the tutorial. `round`: how many times this function
    /// has been called in this level, including this call.
    std::vector<BrickInfo> GetBrickInfo(int round);
    const SpecialEventInfo* GetSpecialEvent(int round);
    /// Returns the current goal: how many bricks of each kind the player must destroy, including those that he has already destroyed. Once the
    /// victory brick has come, the goal is to destroy it.
    engine::OrderedMap<BrickType, int> GetVictoryBrickCondition() const;
    std::vector<int> LotsOfBrickRounds() const;  ///< returns the rounds in which many bricks come; the progress bar marks them
    int GetAdjustCnt(int round) const;
    /// Returns the text key of the hint that comes with this round's new bricks; empty if there is none. A hint of the tutorial is returned only
    /// once.
    std::string GetBackGroundHintKey(int round);
    /// Returns whether the level has any buff left that the player can pick.
    bool HasRogueBuff() const;
    /// Returns the buffs from which the player picks next. Each pick can have other rules: see `buffGroupsRT`.
    std::vector<BuffData> SelectRogueBuff();

    FIELDS(levelName, levelState, levelType, templateIndex, backgroundIndex, length, levelLength, startLevel, hasBoss, initSkillCnt, stageSwitchRound,
           bossHp, initBall, dynamicHp, dynamicHurt, backgroundHintEvents, levelEntry, allEventsRT, allBricksRT, allSpecialRT, allHintTextRT,
           victoryBuffRT, victoryQueryListRT, victoryBricksRT, canUseRogueBuffsRT, buffGroupsRT, adjustCntRT, bricksOnEmptyRT, hintOnEmptyRT)

private:
    bool TeachingLayer(int round, std::vector<BrickInfo>& layer);
    void EndTeaching();
    void DropStars();
    void AddRegularOrVictoryBricks(int round, std::vector<BrickInfo>& layer);
    void ShowHint(int round, const std::vector<BrickInfo>& layer) const;
    const Buff::RogueRandomConfig* NextOffer() const;
    std::vector<BrickInfo> GetEndlessBrickInfo();
    void BeginGroup();
    void ChooseMap();

    std::shared_ptr<LevelRuleGenerater> groups_;  ///< makes the bricks of endless and bonus runs; null in levels with authored rounds
};

}  // namespace Vantorel::SubLevel
