// One level as the game plays it: baked lists of bricks, events and hints for every round.
//
// The scribe writes the file from a short source; see content/levels.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/StatisticsManager.h"
#include "core/data/BrickInfo.h"
#include "core/data/BuffData.h"
#include "core/data/SpecialEvent.h"
#include "levels/SubLevelRun.h"

namespace Vantorel::Buff {
struct RogueRandomConfig;
}

namespace Vantorel::SubLevel {

class LevelRuleGenerater;

struct SubLevelLayoutConfig {
    std::string levelName;
    LevelState levelState = LevelState::normal;  ///< `bonus`: won by surviving
    LevelType levelType = LevelType::MainLine;
    int templateIndex = 0, backgroundIndex = 0;
    int length = 30;       ///< rounds in the lists
    int levelLength = 15;  ///< the round of the victory bricks
    int startLevel = 1;    ///< first round of `adjustCntRT`
    bool hasBoss = false;
    int initSkillCnt = 0;  ///< picks at the start
    int stageSwitchRound = 15;
    int bossHp = 50;
    int initBall = 1;
    float dynamicHp = 0, dynamicHurt = 0;
    engine::OrderedMap<int, std::string> backgroundHintEvents;
    std::vector<BuffData> levelEntry;

    // By the level's own round: the battle's round without those of the teaching. Entry 0 is never used.
    std::vector<std::vector<BrickInfo>> allEventsRT, allBricksRT;
    std::vector<SpecialEventInfo> allSpecialRT;
    std::vector<TishiType> allHintTextRT;
    std::vector<std::string> victoryBuffRT;
    std::vector<StatisticQuery> victoryQueryListRT;  ///< all must hold; none: the victory bricks come at `levelLength`
    std::vector<BrickInfo> victoryBricksRT;
    std::vector<std::string> canUseRogueBuffsRT;
    std::vector<std::string> buffGroupsRT;  ///< offer configuration of the first pick, the second, ...; the last one repeats
    std::vector<int> adjustCntRT;
    std::vector<std::vector<BrickInfo>> bricksOnEmptyRT;  ///< teaching layers
    std::vector<std::string> hintOnEmptyRT;

    SubLevelRun run;

    // --- What the running level asks; see SubLevelFlow.cpp ---
    /// Endless and bonus levels have no rounds of their own: a run of groups begins, or goes on. Its map becomes the level's.
    void InitEndless();
    void OnEnterLevel();
    /// Grants the buffs that the level pays with.
    void OnLevelVictory() const;
    /// The layer of a round: the level manager's count, which includes those of the teaching.
    std::vector<BrickInfo> GetBrickInfo(int round);
    const SpecialEventInfo* GetSpecialEvent(int round);
    /// How many bricks of which kinds have to go.
    engine::OrderedMap<BrickType, int> GetVictoryBrickCondition() const;
    std::vector<int> LotsOfBrickRounds() const;  ///< for marks on the progress bar
    int GetAdjustCnt(int round) const;
    /// Of the hint that comes with this round's layer; empty when there is none. Teaching layers tell theirs once.
    std::string GetBackGroundHintKey(int round);
    /// False when the player has all that can be picked.
    bool HasRogueBuff() const;
    /// The next offer; each pick has a configuration of its own.
    std::vector<BuffData> SelectRogueBuff();

    FIELDS(levelName, levelState, levelType, templateIndex, backgroundIndex, length, levelLength, startLevel, hasBoss, initSkillCnt, stageSwitchRound,
           bossHp, initBall, dynamicHp, dynamicHurt, backgroundHintEvents, levelEntry, allEventsRT, allBricksRT, allSpecialRT, allHintTextRT,
           victoryBuffRT, victoryQueryListRT, victoryBricksRT, canUseRogueBuffsRT, buffGroupsRT, adjustCntRT, bricksOnEmptyRT, hintOnEmptyRT)

private:
    bool TeachingLayer(int round, std::vector<BrickInfo>& layer);
    void EndTeaching();
    void DropStars();
    void AddRegularOrVictoryBricks(int round, std::vector<BrickInfo>& layer);
    void ShowHint(int round, int toys) const;
    const Buff::RogueRandomConfig* NextOffer() const;
    std::vector<BrickInfo> GetEndlessBrickInfo();
    void BeginGroup();
    void ChooseMap();

    std::shared_ptr<LevelRuleGenerater> groups_;  ///< null in authored levels
};

}  // namespace Vantorel::SubLevel
