// The tables of the modes whose layers are generated: what may come in which layer, and how hard it is.
#pragma once

#include <string>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

/// One layer of a table.
struct LayerRow {
    std::vector<int> templates;  ///< keys of `RowTemplates::rows`; one of them is drawn
    int brickHP = 0;             ///< base value of the hit points
    struct Tokens {
        BrickType brickId = BrickType::None;
        int tokenNum = 0;  ///< how many the layer adds to the level's budget, and also how many it may place
    };
    std::vector<Tokens> tokens;

    const Tokens* Find(BrickType kind) const;
};

/// A table as designers write it: lists with one entry for each layer, of which the last one holds for all further layers.
struct LayerTable {
    std::string name;
    int layers = 0;
    engine::OrderedMap<int, std::vector<int>> templates;  ///< key: the first layer for which they hold
    std::vector<int> brickHP;
    engine::OrderedMap<BrickType, std::string> tokenNum;      ///< a digit for each layer, with a blank after every ten; 0 where there is none

    /// Returns the values of a layer; after the end of the table, those of the last one.
    LayerRow At(int layer) const;
    FIELDS(name, layers, templates, brickHP, tokenNum)
};

struct LayerTables final : engine::DataAsset {
    std::vector<LayerTable> mainLine, endless;  ///< by chapter
    FIELDS(mainLine, endless)
};

/// What may stand in one cell.
struct BrickSlot {
    BrickType brickid = BrickType::None;  ///< none: the cell stays empty
    int probability = 0;                  ///< weight
    float hpOffset = 1, coinOffset = 1, coinDrop = 0;
    FIELDS(brickid, probability, hpOffset, coinOffset, coinDrop)
};

struct RowTemplates final : engine::DataAsset {
    engine::OrderedMap<int, std::vector<int>> rows;          ///< for each column a key of `bricks`
    engine::OrderedMap<int, std::vector<BrickSlot>> bricks;  ///< what may stand in a cell
    FIELDS(rows, bricks)
};

/// Hit points by chapter, growing with each loop through the chapters: the first loop's, the second's, and what each further one adds.
struct LoopCurve {
    std::vector<float> first, second, step;
    float At(int loop, int chapter) const;
    FIELDS(first, second, step)
};

struct HitPointCurves final : engine::DataAsset {
    LoopCurve EndlessHp;      ///< added to the base value of a generated layer
    LoopCurve EndlessBOSSHp;  ///< of the chapter's boss
    FIELDS(EndlessHp, EndlessBOSSHp)
};

}  // namespace Vantorel
