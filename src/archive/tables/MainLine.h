// The table of levels: their rewards, and the damage that bricks deal in them. Rows are found by chapter, level and type.
#pragma once

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Level {

struct MainLine {
    int Chapter = 0, Level = 0;
    LevelType Type = LevelType::MainLine;
    float HpMul = 0, HpDynamic = 0;
    /// Damage to the character for each column in which a brick has reached the last row of the field. Only rows of the type `MainLine` count:
    /// battles of other types use the main-line row with the same chapter and level.
    float EnemyDamage = 0;
    float EnemyDamageDynamic = 0;
    // Rewards. Their meaning depends on the type of the level:
    // - main line: `Victory` for each victory (after a defeat a part of it), and also `FirstVictory` for the first victory;
    // - challenge: `FirstVictory`, `FirstVictoryTwo` and `FirstVictoryThree` for the first, second and third star;
    // - endless: `Victory`, `FirstVictory`, `FirstVictoryTwo` and `FirstVictoryThree` for the first to fourth stage.
    Item::ItemBuffGroup FirstVictory, FirstVictoryTwo, FirstVictoryThree, Victory;
    int Dynamic = 0;

    void Resolve(const Tables& tables) {
        for (Item::ItemBuffGroup* group : {&FirstVictory, &FirstVictoryTwo, &FirstVictoryThree, &Victory}) group->Resolve(tables);
    }
    FIELDS(Chapter, Level, Type, HpMul, HpDynamic, EnemyDamage, EnemyDamageDynamic, FirstVictory, FirstVictoryTwo, FirstVictoryThree, Victory,
           Dynamic)
};

using MainLineTb = KeyedTable<MainLine, &MainLine::Chapter, &MainLine::Level, &MainLine::Type>;

}  // namespace cfg::Level
