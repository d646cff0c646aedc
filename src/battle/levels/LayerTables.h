// The tables for the modes whose bricks are generated, row by row: which bricks may come at which point of a level, and their hit points.
#pragma once

#include <string>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

/// The rules for one row of new bricks.
struct LayerRow {
    std::vector<int> templates;  ///< patterns that the row can have (keys of `RowTemplates::rows`); one is picked at random
    int brickHP = 0;             ///< base value of the bricks' hit points
    struct Tokens {
        BrickType brickId = BrickType::None;
        int tokenNum = 0;  ///< maximum number of bricks of this kind in the row
    };
    std::vector<Tokens> tokens;

    const Tokens* Find(BrickType kind) const;
};

/// A table as designers write it, with values for each row of new bricks in the order in which the rows come. The last values also hold for all
/// further rows.
struct LayerTable {
    std::string name;
    int layers = 0;
    /// Lists of patterns that a row can have (keys of `RowTemplates::rows`). A list with the key 5 is used from the fifth row of new bricks on, until
    /// the next list begins.
    engine::OrderedMap<int, std::vector<int>> templates;
    std::vector<int> brickHP;
    /// By kind of brick: the maximum number of such bricks in each row of new bricks. The text has one digit for each row, and a blank after every
    /// ten digits.
    engine::OrderedMap<BrickType, std::string> tokenNum;

    /// Returns the values for a row of new bricks. `layer`: number of the row in the level, from 1. After the end of the table, the last values are
    /// returned.
    LayerRow At(int layer) const;
    FIELDS(name, layers, templates, brickHP, tokenNum)
};

struct LayerTables final : engine::DataAsset {
    std::vector<LayerTable> mainLine, endless;  ///< one table for each chapter
    FIELDS(mainLine, endless)
};

/// One option for a cell of a generated row: a kind of brick, or nothing.
struct BrickSlot {
    BrickType brickid = BrickType::None;  ///< `None`: the cell stays empty
    int probability = 0;  ///< weight of this option when one is picked at random
    float hpOffset = 1, coinOffset = 1, coinDrop = 0;
    FIELDS(brickid, probability, hpOffset, coinOffset, coinDrop)
};

struct RowTemplates final : engine::DataAsset {
    /// Patterns for a row of new bricks, by their numbers. For each column a pattern has a key of `bricks`: the list from which the brick is picked.
    engine::OrderedMap<int, std::vector<int>> rows;
    engine::OrderedMap<int, std::vector<BrickSlot>> bricks;  ///< the options for a cell, by the keys that `rows` contains; one is picked at random
    FIELDS(rows, bricks)
};

/// Hit points for each of the three chapters. An endless run goes through the chapters again and again: `first` holds in the first pass, `second` in
/// the second one, and each further pass adds `step`.
struct LoopCurve {
    std::vector<float> first, second, step;
    float At(int loop, int chapter) const;
    FIELDS(first, second, step)
};

struct HitPointCurves final : engine::DataAsset {
    LoopCurve EndlessHp;  ///< hit points that `GameMode::EndlessMode` adds to the base value of generated bricks
    LoopCurve EndlessBOSSHp;  ///< hit points of the chapter's boss in `GameMode::EndlessMode`
    FIELDS(EndlessHp, EndlessBOSSHp)
};

}  // namespace Vantorel
