// Turns content/buffs.json, which has one line for each buff, into the table that the game reads, which has one record for each level of a buff.
//
//     "104 Bank shot": { "icon": "buff_bank", "tag": { "self": "Normal" }, "hits": { "mul": "30/50/80 %" },
//                        "addition": { "type": "HitWallRecent", "mulFix": 1, "max": 1 } }
//
// One key says what the buff does: "run" (changes the rules while the player has the buff), "balls" (adds balls), "hits" (adds damage) or "action"
// (does something at a trigger). battle/combat/BuffKinds.h lists the fields of each. "run", "balls" and "hits" hold the field `group`, and further
// fields stand beside them, as "addition" does above. "action" holds all of its fields.
//
// A text with numbers gives a field its value at each level of the buff. Each such text also fills the next placeholder of the buff's description:
//
//     "2/3/4"          2 at the first level, 3 at the second, 4 at the third
//     "3/6..75"        3, 6, 9 and so on up to 75
//     "3/6..75/76..80" the same, and then 76, 77 and so on up to 80
//     "30/50/80 %"     the values are 0.3, 0.5 and 0.8
//     "1/2 x 70 %"     the values are 1 and 2; the description says 70 % and 140 %
//     "0/1/2 + 1"      the values are 0, 1 and 2; the description says 1, 2 and 3
//
// Each chip also gets a row in this table, but only with its name, text and icon. What chips do is in content/tables/chips.json.
#pragma once

#include <filesystem>

namespace scribe {

void WriteBuffs(const std::filesystem::path& content, const std::filesystem::path& out);

}  // namespace scribe
