#include "core/data/MapEvent.h"

#include <map>
#include <stdexcept>

namespace Vantorel::SubLevel {

BrickInfo SubLevelMapEvent::BrickScript::GetBrickInfo(float roundHp) const {
    BrickInfo brick = script.GetBrickInfo(pos, roundHp);
    OverrideBrickInfo(brick, roundHp);
    return brick;
}

void SubLevelMapEvent::BrickScript::OverrideBrickInfo(BrickInfo& brick, float roundHp) const {
    brick.canMove = canMove;
    brick.destroyOtherBrick = destroyOtherBrick;
    brick.offset = offset;
    brick.finalHp = mulHp * (script.brick == BrickType::None ? roundHp : script.FinalHp(roundHp));
}

void SubLevelMapEvent::DynamicGenerateGroup(float difficulty, int seed) {
    if (!useDynamic) return;
    useGroup = true;
    genArgs.difficultyMultiplier = difficulty;
    genArgs.useRandomSeed = seed != 0;
    genArgs.seed = seed;
    MapGenerator::Map map = MapGenerator::Generate(genArgs);
    mapLayout.clear();
    for (int row = 1; row <= MapGenerator::ROWS; ++row)
        for (int col = 1; col <= MapGenerator::COLUMNS; ++col)
            if (const TargetBrick& brick = map[static_cast<size_t>(row) - 1][static_cast<size_t>(col) - 1]; brick.group > 0 && brick.hp > 0)
                mapLayout.push_back({.pos = {row, col}, .canMove = true, .mulHp = brick.hp, .groupId = brick.group});
}

void SubLevelMapEvent::ResetGroup(const std::vector<SubLevelBrickRTSetting>& kinds, int most) {
    group.Clear();
    if (kinds.empty()) return;  // a group must not have an empty list of kinds
    for (int id = 0; id <= static_cast<int>(kinds.size()); ++id)
        group.Set(id, {.cnt = most, .brickList = RandomList(kinds, true), .eachRandom = !useDynamic, .useOverride = true});
}

void SubLevelMapEvent::Decode() const {
    if (useRandomRange && (bricks.empty() || range.selectPos.empty()))
        throw std::invalid_argument("\"useRandomRange\" needs \"bricks\", and cells in \"selectPos\"");
}

std::vector<BrickInfo> SubLevelMapEvent::GetInfoList(float roundHp, int count) {
    return useRandomRange ? GetRandomList(roundHp, count) : GetLayoutList(roundHp);
}

std::vector<BrickInfo> SubLevelMapEvent::GetRandomList(float roundHp, int count) const {
    std::vector<BrickInfo> placed;
    for (int i = 0; i < (count > 0 ? count : cnt); ++i) placed.push_back(Utils::RandomSelect(bricks).GetBrickInfo(range.SelectPos(i), roundHp));
    return placed;
}

std::vector<BrickInfo> SubLevelMapEvent::GetLayoutList(float roundHp) {
    std::vector<const BrickScript*> cells;
    for (const BrickScript& cell : mapLayout)
        if (useDynamic || cell.script.brick != BrickType::None) cells.push_back(&cell);
    if (useGroup) return PlaceGroups(std::move(cells), roundHp);
    std::vector<BrickInfo> placed;
    for (const BrickScript* cell : cells) placed.push_back(cell->GetBrickInfo(roundHp));
    return placed;
}

std::vector<BrickInfo> SubLevelMapEvent::PlaceGroups(std::vector<const BrickScript*> cells, float roundHp) {
    struct Share {
        BrickGroupData& group;
        SubLevelBrickRTSetting kind;
        int left;
    };
    std::map<int, Share> shares;
    for (auto& [id, data] : group) shares.emplace(id, Share{data, data.brickList.GetNextValue(), data.cnt});
    std::vector<BrickInfo> placed;
    for (const BrickScript* cell : Utils::RandomList(cells)) {
        auto found = shares.find(cell->groupId);
        if (found == shares.end() || found->second.left-- <= 0) continue;
        auto& [data, kind, left] = found->second;
        BrickInfo brick = kind.GetBrickInfo(cell->pos, roundHp);
        if (data.useOverride) cell->OverrideBrickInfo(brick, roundHp);
        placed.push_back(brick);
        if (data.eachRandom) kind = data.brickList.GetNextValue();
    }
    return placed;
}

}  // namespace Vantorel::SubLevel
