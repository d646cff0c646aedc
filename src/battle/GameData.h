// The snapshot of a running battle, written at every turn from the second round on.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "battle/PropsManager.h"
#include "bricks/BrickProgress.h"
#include "core/data/BrickInfo.h"
#include "core/data/BuffData.h"
#include "levels/LevelRecord.h"
#include "levels/SubLevelRun.h"

namespace Vantorel {

struct GameData {
    std::string levelName;  ///< the level is found by it: plans change
    int64_t levelVersion = 1;  ///< of its layout. A level that has changed since can't go on: its boss may have moved
    LevelType levelType = LevelType::MainLine;
    int levelIndex = 0, round = 0, layer = 0, health = 0, ballCount = 0;
    float place = 0;  ///< of the character, from the middle
    float energy = 0;
    ElementType characterElement = ElementType::None;
    int evolutionLastRound = 0;
    std::vector<BrickInfo> brickInfos;
    std::vector<float> brickHp;                ///< in the same order,
    std::vector<BrickProgress> brickProgress;  ///< and so are these
    std::vector<std::vector<uint8_t>> canBrickGenerate;
    std::vector<BuffData> buffs;           ///< picked in the run
    std::array<int, 6> collectSkillCnt{};  ///< balls with skills, by skill
    PropsRecord props;
    int picks = 0;  ///< that the player has yet to make
    int coins = 0;  ///< collected so far
    int coinsOnField = 0;  ///< that are still to be collected
    int perCoinCount = 10;  ///< of each chest on the field
    bool hasRevive = false;
    int bossDeadCount = 0;
    float fakeDamage = 1;
    SubLevel::SubLevelRun run;  ///< of the level
    std::vector<int> goneForGoals;  ///< how many toys have gone, for each of the level's goals
    LevelRecord chapter;

    static GameData OfRunningBattle();
    static std::string MakeText();
    /// What was saved last; nothing when no battle was left open. A damaged one, or one of a level that is gone, is reported and deleted; one of
    /// a level that has changed is deleted.
    static std::optional<GameData> Load();

    FIELDS(levelName, levelVersion, levelType, levelIndex, round, layer, health, ballCount, place, energy, characterElement, evolutionLastRound,
           brickInfos, brickHp, brickProgress, canBrickGenerate, buffs, collectSkillCnt, props, picks, coins, coinsOnField, perCoinCount, hasRevive,
           bossDeadCount, fakeDamage, run, goneForGoals, chapter)
};

}  // namespace Vantorel
