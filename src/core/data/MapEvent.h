// A placement event: a designer's description of bricks that are placed on the field together.
//
// It works in one of two ways. With a range (`useRandomRange`), bricks of random types are placed in a list of cells. With a layout (`mapLayout`),
// each cell has its own brick; or the cells belong to groups (`useGroup`), and each group places a limited number of bricks in random cells of the
// group. A layout is written by hand or generated (`useDynamic`).
#pragma once

#include "core/data/BrickSetting.h"
#include "core/data/MapGenerator.h"
#include "core/data/RandomList.h"
#include "engine/base/Collections.h"

namespace Vantorel::SubLevel {

struct SubLevelMapRange {
    std::vector<engine::Vector2Int> selectPos;  ///< the cells in which bricks are placed: x is the row, y the column

    /// Returns the cell for the brick with the index `i`. If there are more bricks than cells, starts again with the first cell.
    engine::Vector2Int SelectPos(int i) const { return selectPos.at(static_cast<size_t>(i) % selectPos.size()); }
    FIELDS(selectPos)
};

struct BrickGroupData {
    int cnt = 0;  ///< maximum number of bricks that the group places
    RandomList<SubLevelBrickRTSetting> brickList;
    bool eachRandom = false;  ///< true: each brick takes the next type from `brickList`; false: all bricks take the same type
    /// Whether the settings of a cell (hit points, `canMove`, `destroyOtherBrick`, `offset`) replace those in `brickList`.
    bool useOverride = false;
    FIELDS(cnt, brickList, eachRandom, useOverride)
};

struct SubLevelMapEvent {
    /// One cell of a layout, with the brick that is placed there. If the event uses groups (`useGroup`), the cell's group chooses the type of brick.
    struct BrickScript {
        engine::Vector2Int pos;  ///< x is the row, y the column, both counted from 1
        /// Settings of the brick; type `None` for an empty cell. If the event uses groups, the cell's group chooses the brick: then only the hit
        /// points count here, and only if the group has `useOverride`. Not used in generated layouts.
        SubLevelBrickRTSetting script;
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
    std::vector<SubLevelBrickRTSetting> bricks;  ///< for `useRandomRange`: settings of bricks; each new brick gets one of them, picked at random
    int cnt = 1;  ///< for `useRandomRange`: number of bricks
    bool useDynamic = false;  ///< whether `DynamicGenerateGroup` generates the layout, from `genArgs`
    GenArgs genArgs;
    bool useGroup = false;
    engine::OrderedMap<int, BrickGroupData> group;
    std::vector<BrickScript> mapLayout;

    /// Chooses the bricks and their cells by these settings, and returns them. The caller places them on the field. `roundHp`: usual hit points of
    /// bricks in this round. `count`: number of bricks, or 0 for the number in the settings; ignored if the event has a layout.
    std::vector<BrickInfo> GetInfoList(float roundHp, int count);
    /// Generates a new layout; a no-op unless `useDynamic` is set. The same seed always gives the same layout, and 0 gives a random one.
    void DynamicGenerateGroup(float difficulty, int seed);
    /// Replaces all groups. The new groups pick their bricks from `kinds` at random; with `useDynamic`, all bricks that a group places together are
    /// of the same kind. `most`: maximum number of bricks in each group.
    void ResetGroup(const std::vector<SubLevelBrickRTSetting>& kinds, int most);
    void Decode() const;  ///< throws `std::invalid_argument` if `useRandomRange` has no bricks or no cells to choose from
    FIELDS(useRandomRange, range, bricks, cnt, useDynamic, genArgs, useGroup, group, mapLayout)

private:
    std::vector<BrickInfo> GetRandomList(float roundHp, int count) const;
    std::vector<BrickInfo> GetLayoutList(float roundHp);
    std::vector<BrickInfo> PlaceGroups(std::vector<const BrickScript*> cells, float roundHp);
};

}  // namespace Vantorel::SubLevel
