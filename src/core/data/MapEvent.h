// A placement event: designers' data that becomes bricks for one layer. It places some bricks at the cells of a range, or those of a layout;
// a layout's cells may belong to groups, which place a few bricks of one kind among them. A layout is written by hand or generated.
#pragma once

#include "core/data/BrickSetting.h"
#include "core/data/MapGenerator.h"
#include "core/data/RandomList.h"
#include "engine/base/Collections.h"

namespace Vantorel::SubLevel {

struct SubLevelMapRange {
    std::vector<engine::Vector2Int> selectPos;  ///< rows and columns

    /// They repeat when there are more bricks than cells.
    engine::Vector2Int SelectPos(int i) const { return selectPos.at(static_cast<size_t>(i) % selectPos.size()); }
    FIELDS(selectPos)
};

struct BrickGroupData {
    int cnt = 0;  ///< most bricks in one layer
    RandomList<SubLevelBrickRTSetting> brickList;
    bool eachRandom = false;   ///< a new kind for each brick
    bool useOverride = false;  ///< the cell's own values hold over the kind's
    FIELDS(cnt, brickList, eachRandom, useOverride)
};

struct SubLevelMapEvent {
    /// One cell of the layout.
    struct BrickScript {
        engine::Vector2Int pos;         ///< row and column, from 1
        SubLevelBrickRTSetting script;  ///< without a kind the cell stays empty, unless it was generated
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
    std::vector<SubLevelBrickRTSetting> bricks;  ///< of the range; one is drawn for each brick
    int cnt = 1;                                 ///< in the range, when the caller does not say it
    bool useDynamic = false;  ///< the layout is generated from `genArgs`
    GenArgs genArgs;
    bool useGroup = false;
    engine::OrderedMap<int, BrickGroupData> group;
    std::vector<BrickScript> mapLayout;

    /// `count` matters to a range alone.
    std::vector<BrickInfo> GetInfoList(float roundHp, int count);
    /// A new layout, where it is generated. Seeds other than 0 make the same one each time.
    void DynamicGenerateGroup(float difficulty, int seed);
    /// Every group deals these kinds: generated ones one kind in each layer, others a new one for each brick.
    void ResetGroup(const std::vector<SubLevelBrickRTSetting>& kinds, int most);
    FIELDS(useRandomRange, range, bricks, cnt, useDynamic, genArgs, useGroup, group, mapLayout)

private:
    std::vector<BrickInfo> GetRandomList(float roundHp, int count) const;
    std::vector<BrickInfo> GetLayoutList(float roundHp);
    std::vector<BrickInfo> PlaceGroups(std::vector<const BrickScript*> cells, float roundHp);
};

}  // namespace Vantorel::SubLevel
