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
    std::vector<int> templates;  ///< of the row; one is drawn
    int brickHP = 0;             ///< hit-point level
    struct Tokens {
        BrickType brickId = BrickType::None;
        int tokenNum = 0;  ///< so many may come in this layer, and so many it adds to the level's budget
    };
    std::vector<Tokens> tokens;

    const Tokens* Find(BrickType kind) const;
};

/// A table as it is written: lists by layer whose last entry holds for all that follow.
struct LayerTable {
    std::string name;
    int layers = 0;
    engine::OrderedMap<int, std::vector<int>> templates;  ///< from which layer on
    std::vector<int> brickHP;
    engine::OrderedMap<BrickType, std::string> tokenNum;      ///< a digit for each layer, in groups of ten; empty: none

    /// Behind the end the last row repeats.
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
    engine::OrderedMap<int, std::vector<int>> rows;          ///< for each column a brick template
    engine::OrderedMap<int, std::vector<BrickSlot>> bricks;
    FIELDS(rows, bricks)
};

/// Hit points by loop of the chapters and by chapter: the first loop's, the second's, and what each further one adds.
struct LoopCurve {
    std::vector<float> first, second, step;
    float At(int loop, int chapter) const;
    FIELDS(first, second, step)
};

struct HitPointCurves final : engine::DataAsset {
    LoopCurve EndlessHp;      ///< added to a generated layer's level
    LoopCurve EndlessBOSSHp;  ///< of the chapter's boss
    FIELDS(EndlessHp, EndlessBOSSHp)
};

}  // namespace Vantorel
