// Turns the levels in content/levels/ into the layouts and the catalogue that the game reads. A level is written like this:
//
//     { "template": 0, "length": 30, "initBall": 12,
//       "hp": { "start": 2, "step": 0.35, "from": { "20": 0.6 } },        // hit points of the bricks of each round; form: Rising.h
//       "legend": { "s": { "brick": "SimpleBrick" }, "m": { "brick": "SlimeBrick", "hpMul": 1.5 } },
//       "barriers": { "10": 1 },                                          // argument of `ProtectWeakestColumn` from round 10 on
//       "rounds": ["s.s.s.s", "*3 ss.m.ss"], "repeatFrom": 1,             // "*3": three such rows; after the last row comes row 1 again
//       "at": { "5": { "bricks": "...m...", "portals": "pair", "banner": "Lot", "hint": "behind", "teach": "Star" } },
//       "wanted": { "SlimeBrick": 45 },                                   // the victory brick comes when 45 slimes are destroyed
//       "victoryBuffs": ["Data/Rogue/Frost"] }                            // kept until the player returns to the menu; format: RogueBuffs.h
//
// In "at", "hint" names a hint that stands on the field: a key of `bgHintSettings` in content/Data/GuideConfig.json.
//
// "rounds" has a row of bricks for each round, with a letter for each of the seven columns, and "." for none. "?" is a random letter of the legend:
// the same one in every build, because the seed depends only on the level. content/levels/order.json lists all levels, in the order of play.
#pragma once

#include <filesystem>
#include <vector>

#include "archive/LevelNumber.h"

namespace scribe {

/// A level that `WriteLevels` has written, with what the other tables need to know of it.
struct WrittenLevel {
    Vantorel::LevelNumber number;
    engine::OrderedMap<Vantorel::ItemType, int> firstWin;  ///< items for the first win, beside those of tables/pay.json
    bool isWon = true;  ///< false for the game's last level, which pays nothing
};

std::vector<WrittenLevel> WriteLevels(const std::filesystem::path& content, const std::filesystem::path& out);

}  // namespace scribe
