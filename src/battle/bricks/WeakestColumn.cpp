#include "battle/bricks/WeakestColumn.h"

#include <algorithm>
#include <array>
#include <deque>

#include "battle/bricks/BrickManager.h"
#include "core/Utils.h"
#include "core/data/DataManager.h"

namespace Vantorel {

using engine::Vector2Int;

namespace {

/// Returns how many bricks a ball must at least get past on its way from below the field to this cell.
int BarriersBelow(int endRow, int endCol, const std::function<bool(int row, int col)>& isSolid) {
    constexpr int ROWS = BrickManager::ROWS, COLUMNS = BrickManager::COLUMNS, FAR = 100, WIDTH = COLUMNS + 2;
    std::vector<int> distance((ROWS + 2) * WIDTH, FAR);
    std::deque<Vector2Int> queue;
    auto at = [](int row, int col) { return static_cast<size_t>(row * WIDTH + col); };
    for (int col = 1; col <= COLUMNS; ++col) {
        distance[at(ROWS + 1, col)] = 0;
        queue.push_back({ROWS + 1, col});
    }
    while (!queue.empty()) {
        Vector2Int cell = queue.front();
        queue.pop_front();
        for (Vector2Int step : {Vector2Int{0, 1}, {0, -1}, {1, 0}, {-1, 0}}) {
            int row = cell.x + step.x, col = cell.y + step.y;
            if (!BrickManager::IsInBoard(row, col)) continue;
            int candidate = distance[at(cell.x, cell.y)] + isSolid(row, col);
            if (candidate >= distance[at(row, col)]) continue;
            distance[at(row, col)] = candidate;
            if (row != endRow) queue.push_back({row, col});
        }
    }
    return distance[at(endRow, endCol)];
}

}  // namespace

void ProtectWeakestColumn(std::vector<BrickInfo>& layer, int barriers, const std::function<bool(int row, int col)>& isSolid) {
    if (barriers < 0) return;
    constexpr int COLUMNS = BrickManager::COLUMNS;
    std::array<int, COLUMNS + 1> counts{};
    std::array<int, COLUMNS + 1> entries{};  // index in `layer` of each column's brick; -1: none
    entries.fill(-1);
    int weakest = 100;
    for (int col = 1; col <= COLUMNS; ++col)
        weakest = std::min(weakest, counts[static_cast<size_t>(col)] = BarriersBelow(BrickInfo::ENTRY_ROW, col, isSolid));

    auto isProp = [](const BrickInfo& info) {
        const BrickConfig* config = DataManager::brickTable().GetConfig(info.brickType);
        return config && config->isProp;
    };
    std::vector<int> candidates;
    for (int i = 0; i < static_cast<int>(layer.size()); ++i) {
        const BrickInfo& info = layer[static_cast<size_t>(i)];
        if (info.row != BrickInfo::ENTRY_ROW || !BrickManager::IsInBoard(info.row, info.col)) continue;
        entries[static_cast<size_t>(info.col)] = i;
        if (!isProp(info)) candidates.push_back(i);
    }
    if (candidates.empty() || weakest > barriers) return;
    auto isOpen = [&](int col) {
        int entry = entries[static_cast<size_t>(col)];
        return entry < 0 || isProp(layer[static_cast<size_t>(entry)]);
    };
    auto countOf = [&](int record) { return counts[static_cast<size_t>(layer[static_cast<size_t>(record)].col)]; };

    if (weakest < barriers) {
        std::ranges::sort(candidates, std::greater(), countOf);
        std::erase_if(candidates, [&](int record) { return countOf(record) < barriers; });
        std::vector<int> targets;
        for (int col = 1; col <= COLUMNS; ++col)
            if (counts[static_cast<size_t>(col)] < barriers && isOpen(col)) targets.push_back(col);
        Utils::RandomList(targets);
        for (size_t i = 0; i < std::min(targets.size(), candidates.size()); ++i) {
            BrickInfo& donor = layer[static_cast<size_t>(candidates[i])];
            if (int prop = entries[static_cast<size_t>(targets[i])]; prop >= 0) layer[static_cast<size_t>(prop)].col = donor.col;
            donor.col = targets[i];
        }
        return;
    }
    // The weakest columns have exactly as many bricks as wanted: one of them stays open.
    std::vector<int> closed;
    for (int col = 1; col <= COLUMNS; ++col) {
        if (counts[static_cast<size_t>(col)] != barriers) continue;
        if (isOpen(col)) return;
        BrickType type = layer[static_cast<size_t>(entries[static_cast<size_t>(col)])].brickType;
        if (type != BrickType::VictoryBrick && type != BrickType::EliteBrick) closed.push_back(entries[static_cast<size_t>(col)]);
    }
    if (!closed.empty()) layer.erase(layer.begin() + Utils::RandomSelect(closed));
}

}  // namespace Vantorel
