// Turns the short lines in content/tables/ into the table rows that the game reads outside of battles: tasks, shop, chips, rewards and others.
//
// The lines name things as the code does, and leave out what is usual. Each file explains its form at the top:
//
//     "200003 Demolition": { "do": "KillBrick_All 100", "pay": { "Coin": 150 }, "link": "ChoosePanel" }
//
// Common to all of them are
//
//     goods       { "Coin": 150, "Star heart": 1 }        items (`ItemType`) and chips, by their names
//     conditions  "KillBrick_All 100"                     a counter of archive/EventKeys.cpp and its goal; "... 3 Max" is about its highest value
//     abilities   { "Hp": 3, "power": "203 Melt" }        `BaseAbility`, and a power of buffs.json; chips have a number for each level:
//                 { "Hp": "6/12/18", "Crit": "2/4/6 %" }
#pragma once

#include <filesystem>
#include <vector>

#include "Levels.h"

namespace scribe {

void WriteTables(const std::filesystem::path& content, const std::filesystem::path& out, const std::vector<WrittenLevel>& levels);

}  // namespace scribe
