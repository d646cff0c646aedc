// The table of levels: their rewards, and the damage that bricks deal. Rows are found by chapter, level and type.
#pragma once

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Level {

struct MainLine {
    int Chapter = 0, Level = 0;
    LevelType Type = LevelType::MainLine;
    float HpMul = 0, HpDynamic = 0;
    float EnemyDamage = 0;  ///< damage to the character for each brick that reaches the last row
    float EnemyDamageDynamic = 0;
    // Rewards. Main line: `Victory` for each win, and `FirstVictory` in addition for the first one. Challenge: `FirstVictory`,
    // `FirstVictoryTwo` and `FirstVictoryThree` for the first, second and third star. Endless: one for each of the four stages, beginning
    // with `Victory`.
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
