// Levels: from short sources to the layouts, the catalogue and the tables that the game reads.
//
//     { "template": 0, "length": 30, "initBall": 12,
//       "hp": { "start": 2, "step": 0.35, "from": { "20": 0.6 } },        // hit points of a round, and a new step from round 20 on
//       "legend": { "s": { "brick": "SimpleBrick" }, "m": { "brick": "SlimeBrick", "hpMul": 1.5 } },
//       "barriers": { "10": 1 },        // from round 10 on new rows shift so that one brick protects the weakest column
//       "rounds": ["s.s.s.s", "*3 ss.m.ss"], "repeatFrom": 1,             // *3: three times; after the last one go on from this entry
//       "at": { "5": { "bricks": "...m...", "portals": "pair", "hint": "Lot", "teach": "Star" } },
//       "wanted": { "SlimeBrick": 45 } }                                  // a goal: so many of those that come have to go before the thief does
//
// "?" stands for a kind of the legend, drawn by the level's own seed. content/levels/order.json names the plan and its levels in the
// order of play.
#pragma once

#include <filesystem>
#include <vector>

#include "archive/LevelNumber.h"

namespace scribe {

/// What the table of pay asks of a level.
struct WrittenLevel {
    Vantorel::LevelNumber number;
    engine::OrderedMap<Vantorel::ItemType, int> firstWin;  ///< beside what every level's first win pays
    bool isWon = true;  ///< not the closing: it only ends
};

std::vector<WrittenLevel> WriteLevels(const std::filesystem::path& content, const std::filesystem::path& out);

}  // namespace scribe
