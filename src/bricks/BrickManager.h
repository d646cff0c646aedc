// The field: 10 rows of 7 cells, the bricks in them, and everything that happens between two shots.
//
// Row 1 is the top, row 10 lies next to the character; new layers enter in row 2. A cell vector is (row, column).
#pragma once

#include <array>
#include <deque>
#include <functional>
#include <optional>
#include <vector>

#include "bricks/BaseBrick.h"
#include "bricks/LastRow.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "core/Utils.h"

namespace Vantorel {

/// What flies out of a brick that splits.
struct SplitPiece {
    const engine::Template* looks = nullptr;
    SpriteRef picture;  ///< in place of the template's own
};

struct GameData;

class BrickManager : public Singleton<BrickManager> {
public:
    static constexpr int ROWS = 10, COLUMNS = 7;
    /// Row and column steps around a cell.
    static constexpr int Surround[8][2] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
    using Offsets = std::vector<engine::Vector2Int>;

    TemplateRef slimePrefab, virusPrefab1, virusPrefab2;  ///< flying pieces of splits

    // --- Geometry ---
    static bool IsInBoard(int row, int col) { return row >= 1 && row <= ROWS && col >= 1 && col <= COLUMNS; }
    static engine::Vector2 GetPositionByCoordinates(int col, int row) { return {static_cast<float>(col - 4), static_cast<float>(7 - row)}; }
    static engine::Vector2Int GetCoordinateByPosition(engine::Vector2 position);
    /// The cell of a big brick that a hit met, in the world.
    static engine::Vector2 GetGridByPosition(engine::Vector2 center, engine::Vector2 hitPoint);

    // --- Cells ---
    BaseBrick* GetBrickByCoordinate(int row, int col) const { return IsInBoard(row, col) ? At(row, col).brick : nullptr; }
    bool HasBrick(int row, int col) const { return GetBrickByCoordinate(row, col) != nullptr; }
    bool HasSolidBrick(int row, int col) const;
    /// The cell's own brick, or a big one that covers it. Within the field.
    BaseBrick* WhoStandsOn(int row, int col) const;
    bool IsEmpty(int row, int col) const { return IsEmptyExceptSelf(row, col, nullptr); }
    bool IsEmptyExceptSelf(int row, int col, const BaseBrick* self) const;
    /// Free of marks; a brick may stand there.
    bool CanEnter(int row, int col) const;
    std::vector<engine::Vector2Int> GetEmptyCoordinates(int maxRow) const;
    /// Where a boss may call a new brick; nothing when the field is full.
    std::optional<engine::Vector2Int> GetSummonCoordinate() const;
    /// The first free cell from there downwards; row 11 when the column is full.
    engine::Vector2Int FindProperGenerateCoordinate(int row, int col, bool destroyOtherBrick) const;
    /// For what has to come: the pipe may have closed its column.
    int NearestOpenColumn(int row, int col) const;
    /// A mechanism of the chapter stands there, or something is about to arrive.
    bool IsClosed(int row, int col) const { return IsInBoard(row, col) && (At(row, col).isKept || At(row, col).isForbidden); }
    /// Cells that something covers beside its own; `brick` null: kept for a mechanism, or for what is about to arrive.
    void AddObstacle(int row, int col, BaseBrick* brick, const Offsets& offsets = {{0, 0}});
    /// Takes back the marks of this `brick` alone; null: those without one.
    void RemoveObstacle(int row, int col, const BaseBrick* brick, const Offsets& offsets = {{0, 0}});
    void ForbidBrickGenerate(int row, int col, const Offsets& offsets = {{0, 0}}) { SetForbidden(row, col, offsets, true); }
    void PermitBrickGenerate(int row, int col, const Offsets& offsets = {{0, 0}}) { SetForbidden(row, col, offsets, false); }
    /// A mechanism has closed cells: whoever it cannot break moves aside.
    void MakeWay();

    /// For bricks that stand in cells but not in the list. What stood there is destroyed, and nothing enters.
    void AddBrick(BaseBrick& brick, int row, int col);
    /// Gives the cell back, if it is this brick's.
    void RemoveBrick(const BaseBrick& brick, int row, int col);

    // --- Bricks ---
    const std::vector<BaseBrick*>& Bricks() const { return bricks_; }
    int NotPropsBrickCount() const;
    BaseBrick* RandomBrick() const;
    std::vector<BaseBrick*> SelectFiringBrick() const;  ///< row by row from the top
    std::vector<BaseBrick*> SelectSurroundBrick(const BaseBrick& brick) const;
    int CalcAroundBricks(int row, int col) const;
    int DebuffBrickCnt(DebuffType type) const;
    bool HasUnhealthyBrick() const;
    void HealingAllBricks(float num, float rate);
    void CountElementBricks() const;
    int GetNearestDistance() const;
    int GetNearestMonsterRow() const;
    bool HasEndLineBrick(int lines = 1) const;  ///< a movable brick in the last rows
    int CurrentDangerLevel() const;  ///< 0 to 4

    // --- Making and taking away ---
    BaseBrick* GenerateBrick(const BrickInfo& info, bool isAnimated);
    /// False when the cell is taken or the brick stands there already.
    bool MoveBrick(BaseBrick& brick, int row, int col);
    void DestroyBrick(BaseBrick* brick);
    void TakeBrickInPool(BaseBrick& brick, bool hasEffect);
    /// The same for one that is off the field already: nobody hears of it.
    void PushBrickInPool(BaseBrick& brick);
    /// Off the field at once, into the character, then `onArrival`; it must end the brick's life.
    void FlyIntoCharacter(BaseBrick& brick, float seconds, std::function<void()> onArrival);
    /// Something on its way to a cell: until it has arrived the turn waits, and the field is not clear.
    engine::Object& FlyPiece(const engine::Template* looks, engine::Vector2 from, engine::Vector2 to, float seconds, std::function<void()> onArrival);
    /// After a revive: a thief in the last row goes up to the lowest free cell.
    void LiftVictoryBricks();
    void ClearBricksAni();
    void ClearLastLineBricks(int lines);
    /// The closing chapter: a hit runs on from brick to brick.
    void BonusLevelHit(const HitContext& hit) { Start(ClearScreen(hit)); }
    /// A ball got stuck inside: smaller for a second.
    void ShrinkBrick(int row, int col);
    void Init();
    /// What stood there when the battle was left, once everybody else is ready.
    void GoOn(const GameData& left);
    /// For a new map: no brick, no mark, no closed cell is left. What flies goes on, and the battle's counts stay.
    void EmptyField();

    // --- Between two shots ---
    void OnShootingEnd() { destroyCount = 0; }
    void MoveSettlement();
    /// Hurts, moves all bricks one row down, and lets the next layer in.
    void BrickNextLine();
    bool ClockSettlement();
    void VirusSummon();
    void CreateSurpriseBrick();
    void StarSettlementAndCreate();
    void GenerateStarCoordinates(int count);
    void CreateStarBrick();
    /// Sets the level's warning: something stands next to the character.
    void CheckShowWarning() { lastRow_.Warn(); }
    /// Batteries look different inside the third chapter's console.
    void ChangePowerBrickPic();
    /// Copies fly to free cells: of the first band while it has any, then of the next. `setUp` sees each copy where it has landed.
    void SplitBrick(BaseBrick& brick, int copies, float hp, const std::vector<std::vector<engine::Vector2Int>>& bands, const SplitPiece& piece,
                    std::function<void(BaseBrick&)> setUp);

    DamageGroup GetFinalDamage(HitContext& hit) const { return getFinalDamage ? getFinalDamage(hit) : DamageGroup(); }
    std::function<DamageGroup(HitContext&)> getFinalDamage;  ///< installed by the buffs

    RemainEvent remainEvent;
    std::deque<engine::Ref<BaseBrick>> actionQueue;  ///< bricks that still have their turn in the boss phase
    std::vector<BrickInfo> surpriseBricks, starBricks;
    int bossDeadCount = 0, destroyCount = 0;
    float fakeDamage = 1;  ///< factor of all damage

    /// For the snapshot: where bricks may appear, by row and column, with a border around the field.
    std::vector<std::vector<uint8_t>> GenerationGrid() const;

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(slimePrefab, virusPrefab1, virusPrefab2)

private:
    struct Cell {
        BaseBrick* brick = nullptr;
        BaseBrick* coveredBy = nullptr;
        bool isKept = false, isForbidden = false;
    };
    static size_t PlaceInCells(int row, int col) { return static_cast<size_t>((row - 1) * COLUMNS + col - 1); }
    Cell& At(int row, int col) { return cells_[PlaceInCells(row, col)]; }
    const Cell& At(int row, int col) const { return cells_[PlaceInCells(row, col)]; }
    void SetForbidden(int row, int col, const Offsets& offsets, bool value);
    void Forget(BaseBrick& brick);
    bool HasAllClear() const;
    void ClearBottomProp();
    void GenerateBricks();
    engine::Routine DoGenerateBricks(std::vector<BrickInfo> layer);
    void FillField();
    engine::Routine ClearScreen(HitContext hit);
    engine::Routine Shrink(engine::Ref<BaseBrick> brick, int life);
    void FreezingSettlement();
    std::vector<BaseBrick*> Alive() const;
    /// Row by row from the top, each once, however many cells it holds.
    std::vector<BaseBrick*> Standing() const;

    std::array<Cell, ROWS * COLUMNS> cells_;  ///< row by row
    LastRow lastRow_{*this};
    std::vector<BaseBrick*> bricks_;  ///< in the order of their making
    std::vector<engine::Ref<BaseBrick>> flying_;       ///< off the field, on their way into the character
    std::vector<engine::Ref<engine::Object>> pieces_;  ///< on their way to a cell
    std::map<BaseBrick*, engine::RoutineHandle> shrinking_;
    PRDRandom starRandom_;
};

}  // namespace Vantorel
