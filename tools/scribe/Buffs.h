// Turns buffs.json, with a line for each buff, into the table that the game reads, with a record for each level of a buff.
//
//     "104 Bank shot": { "icon": "buff_bank", "tag": { "self": "Normal" }, "hits": { "mul": "30/50/80 %" },
//                        "addition": { "type": "HitWallRecent", "mulFix": 1, "max": 2 } }
//
// One key says what the buff does: "run" (modifiers while the player has it), "balls" (more balls), "hits" (damage) or "action" (at a trigger).
// combat/BuffKinds.h has the fields of each. A text of numbers has one number for each level. These numbers also fill the next gap of the
// buff's description:
//
//     "2/3/4"          three levels
//     "30/50/80 %"     the values are 0.3, 0.5 and 0.8
//     "1/2 x 70 %"     the values are 1 and 2; the description says 70 % and 140 %
//     "0/1/2 + 1"      the values are 0, 1 and 2; the description says 1, 2 and 3
//
// The abilities of chips are in a table of their own (Tables.h). Here chips only get what screens show of them.
#pragma once

#include <filesystem>

namespace scribe {

void WriteBuffs(const std::filesystem::path& content, const std::filesystem::path& out);

}  // namespace scribe
