// Buffs: from a line each to the table that the game reads, with one record for each level.
//
//     "104 Bank shot": { "icon": "buff_bank", "tag": { "self": "Normal" }, "hits": { "mul": "30/50/80 %" },
//                        "addition": { "type": "HitWallRecent", "mulFix": 1, "max": 2 } }
//
// What it does stands under "run" (modifiers while it is held), "balls" (more of them), "hits" (damage) or "action" (at a trigger); the
// records are those of combat/BuffKinds.h. A text of numbers, one for each level, also fills the next gap of the buff's description:
//
//     "2/3/4"   "30/50/80 %"   "1/2 x 70 %": level 2 is told as 140 %   "0/1/2 + 1": level 1 is told as 1
//
// Chips have their abilities in a table of their own; here they only get what screens show of them.
#pragma once

#include <filesystem>

namespace scribe {

void WriteBuffs(const std::filesystem::path& content, const std::filesystem::path& out);

}  // namespace scribe
