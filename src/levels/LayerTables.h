// The tables of the modes whose layers are generated: what may come in which layer, and how hard it is.
#pragma once

#include <string>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

/// The rules for one generated layer of bricks.
struct LayerRow {
    std::vector<int> templates;  ///< keys of `RowTemplates::rows`; one of them is drawn
    int brickHP = 0;             ///< base value of the bricks' hit points
    struct Tokens {
        BrickType brickId = BrickType::None;
        int tokenNum = 0;  ///< how many bricks of this kind the layer adds to the level's budget, and the most that it may place itself
    };
    std::vector<Tokens> tokens;

    const Tokens* Find(BrickType kind) const;
};

/// A table as designers write it: lists with one entry for each layer, of which the last one holds for all further layers.
struct LayerTable {
    std::string name;
    int layers = 0;
    engine::OrderedMap<int, std::vector<int>> templates;  ///< templates to draw from; the key is the first layer for which they hold
    std::vector<int> brickHP;
    engine::OrderedMap<BrickType, std::string>
        tokenNum;      ///< by kind of brick: a digit for each layer, with a blank after every ten digits; 0: the layer adds none

    /// Returns the values of a layer; after the end of the table, those of the last one.
    LayerRow At(int layer) const;
    FIELDS(name, layers, templates, brickHP, tokenNum)
};

struct LayerTables final : engine::DataAsset {
    std::vector<LayerTable> mainLine, endless;  ///< one table for each chapter
    FIELDS(mainLine, endless)
};

/// One of the things that may be drawn for a cell of a generated layer: a kind of brick, or nothing.
struct BrickSlot {
    BrickType brickid = BrickType::None;  ///< `None`: the cell stays empty
    int probability = 0;                  ///< weight of this entry in the random draw
    float hpOffset = 1, coinOffset = 1, coinDrop = 0;
    FIELDS(brickid, probability, hpOffset, coinOffset, coinDrop)
};

struct RowTemplates final : engine::DataAsset {
    engine::OrderedMap<int, std::vector<int>> rows;          ///< for each row template: a key of `bricks` for each column
    engine::OrderedMap<int, std::vector<BrickSlot>> bricks;  ///< lists of what may be drawn for a cell
    FIELDS(rows, bricks)
};

/// Hit points by chapter, growing with each loop through the chapters: the first loop's, the second's, and what each further one adds.
struct LoopCurve {
    std::vector<float> first, second, step;
    float At(int loop, int chapter) const;
    FIELDS(first, second, step)
};

struct HitPointCurves final : engine::DataAsset {
    LoopCurve EndlessHp;      ///< hit points that the endless mode adds to the base value of a layer's bricks
    LoopCurve EndlessBOSSHp;  ///< hit points of the chapter's boss in the endless mode
    FIELDS(EndlessHp, EndlessBOSSHp)
};

}  // namespace Vantorel
