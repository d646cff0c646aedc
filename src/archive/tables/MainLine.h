// Levels with tuning or rewards of their own, found by chapter, level and type.
#pragma once

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Level {

struct MainLine {
    int Chapter = 0, Level = 0;
    LevelType Type = LevelType::MainLine;
    float HpMul = 0, HpDynamic = 0;
    float EnemyDamage = 0;  ///< to the character, for each brick in the last row
    float EnemyDamageDynamic = 0;
    // Main line: the first win adds `FirstVictory`. Challenge: `FirstVictory` to `..Three` for the first to third star.
    // Endless: all four, by stage.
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
