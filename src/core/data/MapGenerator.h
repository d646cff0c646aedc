// Generates the layout of a wave: which cells get a brick, how strong each brick is, and which group it belongs to.
//
// The kinds of bricks are not chosen here: `SubLevelMapEvent` gives each group its kind.
#pragma once

#include <array>

#include "engine/base/Fields.h"
#include "engine/base/Math.h"

namespace Vantorel::SubLevel {

struct GenArgs {
    bool useRandomSeed = false;  ///< uses `seed`, so that the same seed gives the same map; otherwise each map is random
    int seed = 0;
    /// Area, number of bricks, groups and hit points come from the fields below; otherwise from `difficultyMultiplier`.
    bool enableDetailedArgs = false;
    float difficultyMultiplier = 1;    ///< about 1 to 5
    engine::Vector2Int yRange{1, 10};  ///< first and last row. Hit points fall towards the last one, even without `enableDetailedArgs`
    engine::Vector2Int xRange{1, 7};   ///< first and last column
    bool horizontalSymmetry = false, verticalSymmetry = false;
    float brickPercentage = 0;  ///< share of the cells that get a brick, 0 to 1
    int brickGroupNumber = 1;
    float brickHp = 1;
    FIELDS(useRandomSeed, seed, enableDetailedArgs, difficultyMultiplier, yRange, xRange, horizontalSymmetry, verticalSymmetry, brickPercentage,
           brickGroupNumber, brickHp)
};

struct TargetBrick {
    float hp = 0;  ///< factor by which the round's hit points are multiplied for this brick
    int group = 0;  ///< number of the brick's group, from 1; 0: the cell has no brick
};

class MapGenerator {
public:
    static constexpr int ROWS = 10, COLUMNS = 7;
    using Map = std::array<std::array<TargetBrick, COLUMNS>, ROWS>;

    static Map Generate(const GenArgs& args);
};

}  // namespace Vantorel::SubLevel
