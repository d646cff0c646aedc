// A placement event: a designer's description of bricks that are placed on the field together.
//
// It works in one of two ways. With a range (`useRandomRange`), random kinds of bricks are placed in a list of cells. With a layout, each
// cell has its own brick; or cells belong to groups (`useGroup`), and each group places a limited number of bricks in random cells of its
// own. A layout is written by hand or generated (`useDynamic`).
#pragma once

#include "core/data/BrickSetting.h"
#include "core/data/MapGenerator.h"
#include "core/data/RandomList.h"
#include "engine/base/Collections.h"

namespace Vantorel::SubLevel {

struct SubLevelMapRange {
    std::vector<engine::Vector2Int> selectPos;  ///< the cells, as row and column

    /// Returns the cell of the brick number `i`. The cells repeat if there are more bricks than cells.
    engine::Vector2Int SelectPos(int i) const { return selectPos.at(static_cast<size_t>(i) % selectPos.size()); }
    FIELDS(selectPos)
};

struct BrickGroupData {
    int cnt = 0;  ///< most bricks that the group places at once
    RandomList<SubLevelBrickRTSetting> brickList;
    bool eachRandom = false;  ///< each brick of the group gets a new type from `brickList`; otherwise all get the same
    bool useOverride = false;  ///< the settings of a cell replace those of the brick type that is drawn for it
    FIELDS(cnt, brickList, eachRandom, useOverride)
};

struct SubLevelMapEvent {
    /// One cell of a layout, with the brick that is placed there.
    struct BrickScript {
        engine::Vector2Int pos;         ///< row and column, from 1
        SubLevelBrickRTSetting script;  ///< settings of the brick; if its type is `None`, the cell stays empty, except in a generated layout
        bool canMove = false, destroyOtherBrick = false;
        float mulHp = 1;
        engine::Vector3 offset;
        int groupId = 0;

        BrickInfo GetBrickInfo(float roundHp) const;
        void OverrideBrickInfo(BrickInfo& brick, float roundHp) const;
        FIELDS(pos, script, canMove, destroyOtherBrick, mulHp, offset, groupId)
    };

    bool useRandomRange = false;
    SubLevelMapRange range;
    std::vector<SubLevelBrickRTSetting> bricks;  ///< for `useRandomRange`: types of bricks, of which one is drawn for each brick
    int cnt = 1;  ///< for `useRandomRange`: number of bricks, unless the caller passes another one
    bool useDynamic = false;  ///< the layout is generated from `genArgs`
    GenArgs genArgs;
    bool useGroup = false;
    engine::OrderedMap<int, BrickGroupData> group;
    std::vector<BrickScript> mapLayout;

    /// Returns the bricks to place. `count`: number of bricks if `useRandomRange` is set; 0 stands for `cnt`.
    std::vector<BrickInfo> GetInfoList(float roundHp, int count);
    /// Generates a new layout if `useDynamic` is set. The same seed gives the same layout; 0 gives a random one.
    void DynamicGenerateGroup(float difficulty, int seed);
    /// Makes all groups place bricks of the types `kinds`, each group at most `most` bricks. In a generated layout all bricks of a group get the same
    /// type, otherwise each gets a new one.
    void ResetGroup(const std::vector<SubLevelBrickRTSetting>& kinds, int most);
    FIELDS(useRandomRange, range, bricks, cnt, useDynamic, genArgs, useGroup, group, mapLayout)

private:
    std::vector<BrickInfo> GetRandomList(float roundHp, int count) const;
    std::vector<BrickInfo> GetLayoutList(float roundHp);
    std::vector<BrickInfo> PlaceGroups(std::vector<const BrickScript*> cells, float roundHp);
};

}  // namespace Vantorel::SubLevel
