// Turns the short sources in content/levels/ into the layouts and the catalogue that the game reads.
//
//     { "template": 0, "length": 30, "initBall": 12,
//       "hp": { "start": 2, "step": 0.35, "from": { "20": 0.6 } },        // hit points of a round, and a new step from round 20 on
//       "legend": { "s": { "brick": "SimpleBrick" }, "m": { "brick": "SlimeBrick", "hpMul": 1.5 } },
//       "barriers": { "10": 1 },        // from round 10 on new rows shift so that one brick protects the weakest column
//       "rounds": ["s.s.s.s", "*3 ss.m.ss"], "repeatFrom": 1,             // *3: three such rows; after the last row, go on with row 1
//       "at": { "5": { "bricks": "...m...", "portals": "pair", "hint": "Lot", "teach": "Star" } },
//       "wanted": { "SlimeBrick": 45 } }                                  // the victory brick comes when 45 of these are destroyed
//
// "?" stands for any kind of the legend. It is drawn with the level's own seed, so the layout is the same each time. content/levels/order.json
// names the plan, and its levels in the order of play.
#pragma once

#include <filesystem>
#include <vector>

#include "archive/LevelNumber.h"

namespace scribe {

/// What the table of rewards needs to know of a level.
struct WrittenLevel {
    Vantorel::LevelNumber number;
    engine::OrderedMap<Vantorel::ItemType, int> firstWin;  ///< in addition to what every level's first win pays
    bool isWon = true;  ///< false for the game's last level, which only ends
};

std::vector<WrittenLevel> WriteLevels(const std::filesystem::path& content, const std::filesystem::path& out);

}  // namespace scribe
