// The snapshot of a running battle, written at every turn from the second round on.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/data/BrickInfo.h"
#include "core/data/BuffData.h"

namespace Vantorel {

struct GameData {
    LevelType levelType = LevelType::MainLine;
    int levelIndex = 0, round = 0, layer = 0, health = 0, ballCount = 0;
    float energy = 0;
    ElementType characterElement = ElementType::None;
    int evolutionLastRound = 0;
    std::vector<BrickInfo> brickInfos;
    std::vector<float> brickHp;            ///< in the same order
    std::vector<std::vector<uint8_t>> canBrickGenerate;
    std::vector<BuffData> buffs;           ///< picked in the run

    static GameData OfRunningBattle();
    static std::string MakeText();
    /// What was saved last; nothing when no battle was left open, or when its file is damaged.
    static std::optional<GameData> Load();

    /// The snapshot that the next battle start continues; null for a fresh battle.
    static const GameData* Resumed();
    static void Resume(GameData data);
    static void ForgetResumed();

    FIELDS(levelType, levelIndex, round, layer, health, ballCount, energy, characterElement, evolutionLastRound, brickInfos, brickHp,
           canBrickGenerate, buffs)
};

}  // namespace Vantorel
