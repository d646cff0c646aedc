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

/// How the pieces look that fly from a splitting brick to the cells of its copies.
struct SplitPiece {
    const engine::Template* looks = nullptr;
    SpriteRef picture;  ///< replaces the sprite of the template; null keeps it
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
    /// Returns the middle of the cell at the brick's centre, in the world. If the centre lies between two cells, it is the one on the side of
    /// the hit.
    static engine::Vector2 GetGridByPosition(engine::Vector2 center, engine::Vector2 hitPoint);

    // --- Cells ---
    BaseBrick* GetBrickByCoordinate(int row, int col) const { return IsInBoard(row, col) ? At(row, col).brick : nullptr; }
    bool HasBrick(int row, int col) const { return GetBrickByCoordinate(row, col) != nullptr; }
    bool HasSolidBrick(int row, int col) const;  ///< one that is no prop
    /// Returns the cell's own brick, or else the big one that covers it; null if there is none. The cell must be within the field.
    BaseBrick* WhoStandsOn(int row, int col) const;
    bool IsEmpty(int row, int col) const { return IsEmptyExceptSelf(row, col, nullptr); }
    bool IsEmptyExceptSelf(int row, int col, const BaseBrick* self) const;
    /// Whether no big brick covers the cell and no mechanism has closed it. A small brick may stand there.
    bool CanEnter(int row, int col) const;
    std::vector<engine::Vector2Int> GetEmptyCoordinates(int maxRow) const;
    /// Returns a random free cell of rows 2 to 7, for a brick that a boss calls; nothing if there is none.
    std::optional<engine::Vector2Int> GetSummonCoordinate() const;
    /// Returns the first free cell from there downwards; row 11 if the column is full. With `destroyOtherBrick`, cells with a small brick count
    /// as free.
    engine::Vector2Int FindProperGenerateCoordinate(int row, int col, bool destroyOtherBrick) const;
    /// Returns the nearest column that no mechanism has closed in this row. For bricks that must come, though the pipe may have closed their
    /// column.
    int NearestOpenColumn(int row, int col) const;
    /// Whether a mechanism of the chapter has closed the cell, or it is reserved for something that is about to arrive.
    bool IsClosed(int row, int col) const { return IsInBoard(row, col) && (At(row, col).isKept || At(row, col).isForbidden); }
    /// Marks cells as covered by `brick`, beside its own one. Null: reserves them for a mechanism, or for something that is about to arrive.
    void AddObstacle(int row, int col, BaseBrick* brick, const Offsets& offsets = {{0, 0}});
    /// Removes the marks that `AddObstacle` has made for the same `brick`, or for null.
    void RemoveObstacle(int row, int col, const BaseBrick* brick, const Offsets& offsets = {{0, 0}});
    void ForbidBrickGenerate(int row, int col, const Offsets& offsets = {{0, 0}}) { SetForbidden(row, col, offsets, true); }
    void PermitBrickGenerate(int row, int col, const Offsets& offsets = {{0, 0}}) { SetForbidden(row, col, offsets, false); }
    /// Called when a mechanism has closed cells: big bricks, which it can't break, move aside.
    void MoveBigBricksAside();

    /// Puts a brick into a cell, but not into `Bricks()`: for `LevelBrick`. Destroys the brick that stood there, and keeps others from entering.
    void AddBrick(BaseBrick& brick, int row, int col);
    /// Undoes `AddBrick`. No-op if the cell belongs to another brick.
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
    void CountElementBricks() const;  ///< adds burning and frozen ones to the player's records
    int GetNearestDistance() const;  ///< rows between the lowest brick and the last row
    int GetNearestMonsterRow() const;  ///< the lowest row with a movable brick, without bosses and props; 0: none
    bool HasEndLineBrick(int lines = 1) const;  ///< a movable brick in the last rows
    int CurrentDangerLevel() const;  ///< how full the field is and how near its bricks are, from 0 to 4

    // --- Making and taking away ---
    BaseBrick* GenerateBrick(const BrickInfo& info, bool isAnimated);
    /// Gives the brick another cell; its object stays where it is. Returns false if the cell is taken, or the brick's own already.
    bool MoveBrick(BaseBrick& brick, int row, int col);
    void DestroyBrick(BaseBrick* brick);
    /// Takes the brick off the field and back to its pool. `hasEffect`: shows its death.
    void TakeBrickInPool(BaseBrick& brick, bool hasEffect);
    /// Only puts the brick back into its pool: for one that has left the field already.
    void PushBrickInPool(BaseBrick& brick);
    /// Takes the brick off the field at once and lets it fly into the character. Then calls `onArrival`, which must put it back into its pool.
    void FlyIntoCharacter(BaseBrick& brick, float seconds, std::function<void()> onArrival);
    /// Lets a copy of `looks` fly to a cell, then calls `onArrival`. Until then the turn waits, and the field doesn't count as cleared. Null: an
    /// invisible piece.
    engine::Object& FlyPiece(const engine::Template* looks, engine::Vector2 from, engine::Vector2 to, float seconds, std::function<void()> onArrival);
    /// Called after a revive: moves a thief from the last row up to the lowest free cell.
    void LiftVictoryBricks();
    void ClearBricksAni();
    void ClearLastLineBricks(int lines);
    /// For a hit in the closing chapter: its damage spreads from brick to brick.
    void BonusLevelHit(const HitContext& hit) { Start(ClearScreen(hit)); }
    /// Makes the brick's colliders smaller for a second, to free a ball that got stuck.
    void ShrinkBrick(int row, int col);
    void Init();
    /// Restores the bricks of a battle that is continued. Called when all managers are initialised.
    void Restore(const GameData& saved);
    /// Removes all bricks and all marks of cells, for a new map in the same battle. Whatever is in flight goes on, and counters stay.
    void EmptyField();

    // --- Between two shots ---
    void OnShootingEnd() { destroyCount = 0; }
    void MoveSettlement();
    /// Lets the last row hurt the player, moves all bricks one row down, and brings the next layer.
    void BrickNextLine();
    /// Lets one of the clock bricks ring whose time has come. Returns false if there is none.
    bool ClockSettlement();
    void VirusSummon();
    void CreateSurpriseBrick();
    void StarSettlementAndCreate();
    void GenerateStarCoordinates(int count);
    void CreateStarBrick();
    /// Shows the chapter's warning if a brick in the last row is about to hurt the player; else hides it.
    void CheckShowWarning() { lastRow_.Warn(); }
    /// Refreshes the pictures of the batteries: they look different inside the third chapter's console.
    void ChangePowerBrickPic();
    /// Makes copies of a brick, with `hp` hit points each, which fly to free cells: of the first band as long as it has any, then of the next.
    /// `setUp` is called for each copy when it has landed. The brick itself stays.
    void SplitBrick(BaseBrick& brick, int copies, float hp, const std::vector<std::vector<engine::Vector2Int>>& bands, const SplitPiece& piece,
                    std::function<void(BaseBrick&)> setUp);

    DamageGroup GetFinalDamage(HitContext& hit) const { return getFinalDamage ? getFinalDamage(hit) : DamageGroup(); }
    std::function<DamageGroup(HitContext&)> getFinalDamage;  ///< callback of `BuffManager`

    RemainEvent remainEvent;
    std::deque<engine::Ref<BaseBrick>> actionQueue;  ///< bricks that still have to act before the field moves
    std::vector<BrickInfo> surpriseBricks, starBricks;
    int bossDeadCount = 0, destroyCount = 0;
    float fakeDamage = 1;  ///< factor of all damage to bricks

    /// For the snapshot: where bricks may appear, by row and column, with a border around the field.
    std::vector<std::vector<uint8_t>> GenerationGrid() const;

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(slimePrefab, virusPrefab1, virusPrefab2)

private:
    struct Cell {
        BaseBrick* brick = nullptr;
        BaseBrick* coveredBy = nullptr;  ///< a big brick, whose own cell may be another one
        bool isKept = false, isForbidden = false;  ///< reserved by `AddObstacle` without a brick; closed by `ForbidBrickGenerate`
    };
    static size_t CellIndex(int row, int col) { return static_cast<size_t>((row - 1) * COLUMNS + col - 1); }
    Cell& At(int row, int col) { return cells_[CellIndex(row, col)]; }
    const Cell& At(int row, int col) const { return cells_[CellIndex(row, col)]; }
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
    /// Returns all bricks that stand in cells, row by row from the top, each only once. With the chapter's own bosses, which are not in
    /// `bricks_`.
    std::vector<BaseBrick*> BricksInCells() const;

    std::array<Cell, ROWS * COLUMNS> cells_;  ///< row by row
    LastRow lastRow_{*this};
    std::vector<BaseBrick*> bricks_;  ///< in the order in which they were made
    std::vector<engine::Ref<BaseBrick>> flying_;       ///< off the field, on their way into the character
    std::vector<engine::Ref<engine::Object>> pieces_;  ///< on their way to a cell
    std::map<BaseBrick*, engine::RoutineHandle> shrinking_;
    PRDRandom starRandom_;
};

}  // namespace Vantorel
