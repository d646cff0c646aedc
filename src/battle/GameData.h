// The snapshot of a running battle, from which the player can continue it later. From the second round on it is saved whenever the game begins to
// wait for a shot. In every round it is also saved after a power-up was used, and after a revive.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "battle/PropsManager.h"
#include "battle/bricks/BrickProgress.h"
#include "battle/levels/LevelRecord.h"
#include "battle/levels/SubLevelRun.h"
#include "core/data/BrickInfo.h"
#include "core/data/BuffData.h"

namespace Vantorel {

struct GameData {
    std::string levelName;  ///< name by which the level is found again, because `levelIndex` may change with an update
    int64_t levelVersion = 1;  ///< version of the level's layout; if it has changed since, the battle can't be continued
    LevelType levelType = LevelType::MainLine;
    int levelIndex = 0, round = 0, layer = 0, health = 0, ballCount = 0;
    int fullHealth = 0;  ///< the character's full health when the battle was left; 0 in snapshots of older versions
    float place = 0;  ///< the character's distance from the middle of the field in world units; positive: to the right
    float energy = 0;
    ElementType characterElement = ElementType::None;
    int evolutionLastRound = 0;
    std::vector<BrickInfo> brickInfos;
    std::vector<float> brickHp;                ///< hit points of the bricks in `brickInfos`, in the same order
    std::vector<BrickProgress> brickProgress;  ///< further state of the bricks in `brickInfos`, such as how strongly they burn, in the same order
    std::vector<std::vector<uint8_t>> canBrickGenerate;
    std::vector<BuffData> buffs;           ///< active buffs of the kinds that the player can pick in a battle
    /// Number of balls with each skill that the player has won, indexed by `SkillType`.
    std::array<int, static_cast<size_t>(SkillType::End)> collectSkillCnt{};
    PropsRecord props;
    int picks = 0;  ///< number of buffs that the player may still pick
    int coins = 0;  ///< coins paid to the player in this battle, without `coinsOnField`
    int coinsOnField = 0;  ///< coins earned in this battle but not paid yet
    int perCoinCount = 10;  ///< worth of each coin brick on the field, in coins
    bool hasRevive = false, hadRevive = false;  ///< `GameManager::hasRevive`, now and when the last shot ended
    int bossDeadCount = 0;
    float fakeDamage = 1;
    SubLevel::SubLevelRun run;  ///< progress of the level: its tutorial, offered buffs and groups of waves
    std::vector<int> goneForGoals;  ///< for each goal of the level, such as "destroy 5 slimes": how many are destroyed already
    LevelRecord chapter;

    static GameData OfRunningBattle();
    static std::string MakeText();
    /// Returns the saved battle; nothing if there is none. If the snapshot is damaged, or its level has changed or is gone, deletes it and returns
    /// nothing.
    static std::optional<GameData> Load();

    FIELDS(levelName, levelVersion, levelType, levelIndex, round, layer, health, ballCount, fullHealth, place, energy, characterElement,
           evolutionLastRound, brickInfos, brickHp, brickProgress, canBrickGenerate, buffs, collectSkillCnt, props, picks, coins, coinsOnField,
           perCoinCount, hasRevive, hadRevive, bossDeadCount, fakeDamage, run, goneForGoals, chapter)
};

}  // namespace Vantorel
