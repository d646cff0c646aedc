// Generates the layout of a wave of bricks: which cells get a brick, which group each brick belongs to, and a factor for its hit points.
//
// The types of the bricks are not chosen here: `SubLevelMapEvent` chooses one for each group.
#pragma once

#include <array>

#include "engine/base/Fields.h"
#include "engine/base/Math.h"

namespace Vantorel::SubLevel {

struct GenArgs {
    bool useRandomSeed = false;  ///< if true, the same `seed` always gives the same layout; if false, each layout is random
    int seed = 0;
    /// Whether `yRange`, `xRange`, `brickPercentage`, `brickGroupNumber` and `brickHp` describe the layout. Otherwise `difficultyMultiplier` does,
    /// and `yRange` only influences the hit points.
    bool enableDetailedArgs = false;
    float difficultyMultiplier = 1;  ///< difficulty of the layout, about 1 to 5; ignored if `enableDetailedArgs` is set
    /// With `enableDetailedArgs`: first and last row that can get bricks. Even without that flag the last row matters: bricks near it get the fewest
    /// hit points.
    engine::Vector2Int yRange{1, 10};
    engine::Vector2Int xRange{1, 7};  ///< with `enableDetailedArgs`: first and last column that can get bricks
    bool horizontalSymmetry = false, verticalSymmetry = false;
    float brickPercentage = 0;  ///< with `enableDetailedArgs`: fraction of the cells in `yRange` and `xRange`, 0 to 1, that get a brick
    int brickGroupNumber = 1;
    float brickHp = 1;
    FIELDS(useRandomSeed, seed, enableDetailedArgs, difficultyMultiplier, yRange, xRange, horizontalSymmetry, verticalSymmetry, brickPercentage,
           brickGroupNumber, brickHp)
};

struct TargetBrick {
    float hp = 0;  ///< hit points of the brick, as a factor of the usual ones in its round
    int group = 0;  ///< number of the brick's group, from 1: the bricks of a group normally get the same type; 0: the cell has no brick
};

class MapGenerator {
public:
    static constexpr int ROWS = 10, COLUMNS = 7;
    using Map = std::array<std::array<TargetBrick, COLUMNS>, ROWS>;

    static Map Generate(const GenArgs& args);
};

}  // namespace Vantorel::SubLevel
