// Turns the lines of content/tables/ into the tables that the game reads: tasks, shop, chips, rewards and others.
//
// A line calls items, panels and counters by their names in the code, and can leave out fields with the usual value. Each file explains its form at
// the top:
//
//     "200003 Demolition": { "do": "KillBrick_All 100", "pay": { "Coin": 150 }, "link": "ChoosePanel" }
//
// Several files contain
//
//     goods       { "Coin": 150, "Star heart": 1 }        items (`ItemType`) and chips, and how many of each
//     conditions  "KillBrick_All 100"                     a counter of archive/EventKeys.cpp and the sum that it has to reach; with
//                                                         "KillBrick_All 9 Max" not the sum, but the counter's maximum has to reach it
//     abilities   { "Hp": "3", "power": "203 Melt" }      a `BaseAbility` and its value, or as "power" a buff of buffs.json. Chips have values for
//                 { "Hp": "6/12/18", "Crit": "2/4/6 %" }  each level, and their level is also that of the buff
#pragma once

#include <filesystem>
#include <vector>

#include "Levels.h"

namespace scribe {

void WriteTables(const std::filesystem::path& content, const std::filesystem::path& out, const std::vector<WrittenLevel>& levels);

}  // namespace scribe
