// What special bricks do between the move of the field and the next aim.

#include <algorithm>

#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/bricks/PlainBricks.h"
#include "battle/bricks/RewardBricks.h"
#include "battle/bricks/TrickBricks.h"
#include "battle/levels/LevelManager.h"

namespace Vantorel {

using engine::Vector2Int;

namespace {
template <class T>
std::vector<T*> OfKind(const std::vector<BaseBrick*>& bricks) {
    std::vector<T*> found;
    for (BaseBrick* brick : bricks)
        if (auto* match = dynamic_cast<T*>(brick); match && !brick->isDestroyed) found.push_back(match);
    return found;
}
}  // namespace

bool BrickManager::ClockSettlement() {
    for (ClockBrick* clock : OfKind<ClockBrick>(bricks_))
        if (clock->IsReady()) {
            clock->TriggerEffect();
            return true;
        }
    return false;
}

void BrickManager::VirusSummon() {
    std::vector<Vector2Int> cells = GetEmptyCoordinates(7);
    Utils::RandomList(cells);
    auto viruses = OfKind<VirusBrick>(bricks_);
    for (VirusBrick* virus : viruses) virus->OnRoundEnd();
    for (VirusBrick* virus : viruses) {
        if (!virus->NowCanSummon() || cells.empty()) continue;
        virus->Summon(cells.back());
        cells.pop_back();
    }
}

void BrickManager::CreateSurpriseBrick() {
    const auto* levels = LevelManager::Instance();
    for (; !surpriseBricks.empty(); surpriseBricks.pop_back()) {
        BrickInfo info = surpriseBricks.back();
        info.CaltFinalHp(levels->BrickHp(), levels->currentLevelCount);  // `BrickHp` is 1 in authored levels: the gift opens easily
        info.row = FindProperGenerateCoordinate(info.row, info.col, info.destroyOtherBrick).x;
        GenerateBrick(info, true);
    }
}

void BrickManager::StarSettlementAndCreate() {
    auto stars = OfKind<StarBrick>(bricks_);
    for (StarBrick* star : stars) star->OnRoundEnd();
    for (StarBrick* star : stars)
        if (star->IsOver()) star->TriggerEffect();
    if (GameManager::Instance()->gameMode == GameMode::EndlessMode && starRandom_.PRDRoll()) GenerateStarCoordinates(1);
    CreateStarBrick();
}

void BrickManager::CreateStarBrick() {
    while (!starBricks.empty()) {
        BrickInfo info = starBricks.back();
        starBricks.pop_back();  // before the star lands: another one that it crushes joins the list
        info.row = FindProperGenerateCoordinate(info.row, info.col, info.destroyOtherBrick).x;
        if (info.row > ROWS)  // its column is full
            if (auto free = GetSummonCoordinate()) info.row = free->x, info.col = free->y;
        GenerateBrick(info, true);
    }
}

void BrickManager::GenerateStarCoordinates(int count) {
    // First the rows 5 to 7, then 3 and 4, then those below; within them first the cells with the fewest neighbours.
    for (auto [top, bottom] : {std::pair(5, 7), {3, 4}, {8, ROWS}})
        for (int neighbours = 0; neighbours <= 8; ++neighbours) {
            std::vector<Vector2Int> cells;
            for (int row = top; row <= bottom; ++row)
                for (int col = 1; col <= COLUMNS; ++col)
                    if (IsEmpty(row, col) && CalcAroundBricks(row, col) == neighbours) cells.push_back({row, col});
            for (Vector2Int cell : Utils::RandomList(cells)) {
                if (count-- <= 0) return;
                starBricks.emplace_back(BrickType::StarBrick, cell.x, cell.y, 0.0f, 0.0f, 0.0f);
            }
        }
}

}  // namespace Vantorel
