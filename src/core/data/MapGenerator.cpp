#include "core/data/MapGenerator.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/Random.h"

namespace Vantorel::SubLevel {

namespace {

struct Area {
    int top = 0, left = 0, height = 0, width = 0;
};

int Rounded(float number) { return static_cast<int>(std::nearbyint(number)); }

class Drawing {
public:
    Drawing(const GenArgs& args, engine::RandomGenerator& random) : args_(args), random_(random) {}

    /// Generates the map. With symmetry, only one half (or quarter) and the line in the middle are filled at random; the rest is mirrored.
    MapGenerator::Map Draw() {
        const Area all = WholeArea();
        const bool upsideDown = args_.verticalSymmetry, sideways = args_.horizontalSymmetry;
        const Area part{all.top, all.left, upsideDown ? all.height / 2 : all.height, sideways ? all.width / 2 : all.width};
        const int middleRow = all.top + all.height / 2, middleColumn = all.left + all.width / 2;
        const bool hasMiddleRow = upsideDown && all.height % 2 != 0, hasMiddleColumn = sideways && all.width % 2 != 0;
        Fill(part);
        if (hasMiddleRow) Fill({middleRow, all.left, 1, part.width});
        if (hasMiddleColumn) Fill({all.top, middleColumn, part.height, 1});
        if (hasMiddleRow && hasMiddleColumn) Fill({middleRow, middleColumn, 1, 1});

        if (sideways)
            for (int row = 0; row < all.height; ++row)
                for (int col = 0; col < part.width; ++col) Mirror(all.top + row, all.left + col, all.top + row, all.left + all.width - 1 - col);
        if (upsideDown)
            for (int row = 0; row < part.height; ++row)
                for (int col = 0; col < all.width; ++col) Mirror(all.top + row, all.left + col, all.top + all.height - 1 - row, all.left + col);
        return map_;
    }

private:
    TargetBrick& At(int row, int col) { return map_[static_cast<size_t>(row)][static_cast<size_t>(col)]; }

    Area WholeArea() {
        constexpr float EASY = 3;
        int top = 0, left = 0, bottom = 0, right = MapGenerator::COLUMNS;  // `bottom` and `right` are exclusive
        if (args_.enableDetailedArgs) {
            top = args_.yRange.x - 1, bottom = args_.yRange.y;
            left = args_.xRange.x - 1, right = args_.xRange.y;
        } else {
            bottom = Rounded(args_.difficultyMultiplier) + 3;
            if (args_.difficultyMultiplier <= EASY) {
                left = random_.Range(0, 2);
                right = random_.Range(MapGenerator::COLUMNS - 1, MapGenerator::COLUMNS + 1);
            }
        }
        top = std::clamp(top, 0, MapGenerator::ROWS), bottom = std::clamp(bottom, top, MapGenerator::ROWS);
        left = std::clamp(left, 0, MapGenerator::COLUMNS), right = std::clamp(right, left, MapGenerator::COLUMNS);
        return {top, left, bottom - top, right - left};
    }

    void Fill(const Area& area) {
        const int cells = area.height * area.width;
        std::vector<bool> isTaken(static_cast<size_t>(cells));
        for (int left = BrickCount(cells); left > 0; --left) {
            int cell = random_.Range(0, cells);
            while (isTaken[static_cast<size_t>(cell)]) cell = (cell + 1) % cells;
            isTaken[static_cast<size_t>(cell)] = true;
            int row = area.top + cell / area.width;
            At(row, area.left + cell % area.width) = {HitPoints(row), random_.Range(1, Groups() + 1)};
        }
    }

    /// Returns the number of bricks for an area with this number of cells. If it rounds to 0, the area still gets one brick with a chance of one
    /// half.
    int BrickCount(int cells) {
        float share = args_.brickPercentage;
        if (!args_.enableDetailedArgs) share = std::clamp(0.3f + 0.15f * (args_.difficultyMultiplier - 1) + (random_.Value() - 0.5f) / 5, 0.2f, 0.9f);
        int count = Rounded(share * static_cast<float>(cells));
        if (count == 0) count = random_.Value() > 0.5f;
        return std::clamp(count, 0, cells);
    }

    int Groups() const { return args_.enableDetailedArgs ? args_.brickGroupNumber : std::clamp(Rounded(args_.difficultyMultiplier), 2, 5); }

    /// Returns the factor for the hit points of bricks in a row. Bricks nearer to the top have more, because the player has more time to hit them.
    float HitPoints(int row) {
        float height = 1 - static_cast<float>(row + 1) / static_cast<float>(args_.yRange.y + 1);
        if (args_.enableDetailedArgs) return 2 * height * args_.brickHp;
        return (0.25f + 3.75f * engine::Clamp01(height)) * (0.5f + 0.25f * random_.Value() * (args_.difficultyMultiplier - 1));
    }

    void Mirror(int fromRow, int fromCol, int row, int col) {
        TargetBrick brick = At(fromRow, fromCol);
        if (brick.group != 0) brick.hp = HitPoints(row);
        At(row, col) = brick;
    }

    const GenArgs& args_;
    engine::RandomGenerator& random_;
    MapGenerator::Map map_{};
};

}  // namespace

MapGenerator::Map MapGenerator::Generate(const GenArgs& args) {
    engine::RandomGenerator seeded(args.seed);
    return Drawing(args, args.useRandomSeed ? seeded : engine::GameRandom()).Draw();
}

}  // namespace Vantorel::SubLevel
