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
    int levelLength = 15;  ///< the round in which the victory bricks come
    int startLevel = 1;    ///< first round of `adjustCntRT`
    bool hasBoss = false;
    int initSkillCnt = 0;  ///< buffs to pick at the start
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
    /// The level's goals: when all are reached, the victory bricks come. Without goals they come in round `levelLength`.
    std::vector<StatisticQuery> victoryQueryListRT;
    std::vector<BrickInfo> victoryBricksRT;
    std::vector<std::string> canUseRogueBuffsRT;
    std::vector<std::string> buffGroupsRT;  ///< offer configuration of the first pick, the second, ...; the last one repeats
    std::vector<int> adjustCntRT;  ///< for `ProtectWeakestColumn`, from round `startLevel` on
    std::vector<std::vector<BrickInfo>> bricksOnEmptyRT;  ///< teaching layers
    std::vector<std::string> hintOnEmptyRT;

    SubLevelRun run;

    // --- The running level; see SubLevelFlow.cpp ---
    /// Starts or continues the run of an endless or bonus level, and sets the level's map. No-op for other levels.
    void InitEndless();
    void OnEnterLevel();
    /// Grants the buffs that are the level's reward.
    void OnLevelVictory() const;
    /// Returns the bricks of the next layer, and shows its hints. `round`: the level manager's count, which includes the layers of the teaching.
    std::vector<BrickInfo> GetBrickInfo(int round);
    const SpecialEventInfo* GetSpecialEvent(int round);
    /// Returns how many bricks of which kinds must be destroyed to win.
    engine::OrderedMap<BrickType, int> GetVictoryBrickCondition() const;
    std::vector<int> LotsOfBrickRounds() const;  ///< for marks on the progress bar
    int GetAdjustCnt(int round) const;
    /// Returns the key of the hint that comes with this round's layer; empty if there is none. The hint of a teaching layer is returned only
    /// once.
    std::string GetBackGroundHintKey(int round);
    /// Whether there is any buff left that the player can pick.
    bool HasRogueBuff() const;
    /// Returns the buffs of the next offer. Each pick has its own configuration: see `buffGroupsRT`.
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
