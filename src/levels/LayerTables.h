// The tables for the modes whose layers of bricks are generated: which bricks may come in which layer, and their hit points.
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
        int tokenNum = 0;  ///< maximum number of bricks of this kind in the layer
    };
    std::vector<Tokens> tokens;

    const Tokens* Find(BrickType kind) const;
};

/// A table as designers write it, with values for each layer. Those of the last layer also hold for all further layers.
struct LayerTable {
    std::string name;
    int layers = 0;
    engine::OrderedMap<int, std::vector<int>> templates;  ///< keys of `RowTemplates::rows` to draw from, by the first layer for which they hold
    std::vector<int> brickHP;
    /// By kind of brick: the maximum number of such bricks in each layer. Each layer has one digit, and after every ten digits there is a blank.
    engine::OrderedMap<BrickType, std::string> tokenNum;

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
    engine::OrderedMap<int, std::vector<int>> rows;          ///< row templates, by their numbers: each has a key of `bricks` for each column
    engine::OrderedMap<int, std::vector<BrickSlot>> bricks;  ///< lists of what may be drawn for a cell
    FIELDS(rows, bricks)
};

/// Hit points by chapter, which grow each time the three chapters come again. `first` and `second` hold for the first and the second time; each
/// further time adds `step`.
struct LoopCurve {
    std::vector<float> first, second, step;
    float At(int loop, int chapter) const;
    FIELDS(first, second, step)
};

struct HitPointCurves final : engine::DataAsset {
    LoopCurve EndlessHp;      ///< hit points that `GameMode::EndlessMode` adds to the base value of a layer's bricks
    LoopCurve EndlessBOSSHp;  ///< hit points of the chapter's boss in `GameMode::EndlessMode`
    FIELDS(EndlessHp, EndlessBOSSHp)
};

}  // namespace Vantorel
