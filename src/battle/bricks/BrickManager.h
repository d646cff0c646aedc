// The field: 10 rows of 7 cells, the bricks in them, and what happens to the bricks between two shots.
//
// Row 1 is the top, row 10 lies next to the character; new bricks usually enter in row 2. A vector that stands for a cell is (row, column).
#pragma once

#include <array>
#include <deque>
#include <functional>
#include <optional>
#include <vector>

#include "battle/bricks/BaseBrick.h"
#include "battle/bricks/LastRow.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "core/Utils.h"

namespace Vantorel {

/// The look of the pieces that fly from a splitting brick to the cells of its copies.
struct SplitPiece {
    const engine::Template* looks = nullptr;
    SpriteRef picture;  ///< sprite to show instead of the template's own; null: keeps the template's
};

struct GameData;

class BrickManager : public Singleton<BrickManager> {
public:
    static constexpr int ROWS = 10, COLUMNS = 7;
    /// Steps (row, column) from a cell to its eight neighbours.
    static constexpr int Surround[8][2] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
    using Offsets = std::vector<engine::Vector2Int>;

    /// Templates of the pieces that fly from a splitting slime or virus to the cells of its copies: `virusPrefab1` for the first split of a virus,
    /// `virusPrefab2` for later ones.
    TemplateRef slimePrefab, virusPrefab1, virusPrefab2;

    // --- Geometry ---
    static bool IsInBoard(int row, int col) { return row >= 1 && row <= ROWS && col >= 1 && col <= COLUMNS; }
    static engine::Vector2 GetPositionByCoordinates(int col, int row) { return {static_cast<float>(col - 4), static_cast<float>(7 - row)}; }
    static engine::Vector2Int GetCoordinateByPosition(engine::Vector2 position);
    /// Returns the middle of the cell that contains `center`, the centre of a brick. All positions are in world space. If `center` lies on the border
    /// of two cells, the cell on the side of `hitPoint` counts.
    static engine::Vector2 GetGridByPosition(engine::Vector2 center, engine::Vector2 hitPoint);

    // --- Cells ---
    BaseBrick* GetBrickByCoordinate(int row, int col) const { return IsInBoard(row, col) ? At(row, col).brick : nullptr; }
    bool HasBrick(int row, int col) const { return GetBrickByCoordinate(row, col) != nullptr; }
    /// Returns whether the cell has a brick that isn't a prop. A big brick counts only in its middle cell; `WhoStandsOn` finds it in all its cells.
    bool HasSolidBrick(int row, int col) const;
    /// Returns the brick in this cell, or else the big brick that covers the cell; null if there is neither. The cell must be within the field.
    BaseBrick* WhoStandsOn(int row, int col) const;
    bool IsEmpty(int row, int col) const { return IsEmptyExceptSelf(row, col, nullptr); }
    bool IsEmptyExceptSelf(int row, int col, const BaseBrick* self) const;
    /// Returns whether a new brick may enter the cell, even if it has to replace a small brick. False if a big brick covers the cell, or if the cell
    /// is closed (`IsClosed`).
    bool CanEnter(int row, int col) const;
    std::vector<engine::Vector2Int> GetEmptyCoordinates(int maxRow) const;
    /// Returns a random free cell of rows 2 to 7, for a brick that a boss summons; `nullopt` if all are taken.
    std::optional<engine::Vector2Int> GetSummonCoordinate() const;
    /// Returns the first free cell from (`row`, `col`) downwards; row 11 if the column is full. With `destroyOtherBrick`, cells with a small brick
    /// count as free.
    engine::Vector2Int FindProperGenerateCoordinate(int row, int col, bool destroyOtherBrick) const;
    /// Returns the column nearest to `col` whose cell in this row isn't closed (`IsClosed`). A brick may stand in that cell.
    int NearestOpenColumn(int row, int col) const;
    /// Returns whether the cell is closed to all bricks: a portal, a switch or the like is there, or a new brick is about to land.
    bool IsClosed(int row, int col) const { return IsInBoard(row, col) && (At(row, col).isKept || At(row, col).isForbidden); }
    /// Marks the cells at `offsets` from (`row`, `col`) as covered by `brick`. If `brick` is null, closes them to all bricks, for example because a
    /// portal is there.
    void AddObstacle(int row, int col, BaseBrick* brick, const Offsets& offsets = {{0, 0}});
    /// Undoes a call of `AddObstacle` with the same arguments.
    void RemoveObstacle(int row, int col, const BaseBrick* brick, const Offsets& offsets = {{0, 0}});
    void ForbidBrickGenerate(int row, int col, const Offsets& offsets = {{0, 0}}) { SetForbidden(row, col, offsets, true); }
    void PermitBrickGenerate(int row, int col, const Offsets& offsets = {{0, 0}}) { SetForbidden(row, col, offsets, false); }
    /// Moves big bricks off closed cells. Called when a portal or the pipe of chapter 1 has closed cells.
    void MoveBigBricksAside();

    /// Gives a cell to the boss of a chapter (`LevelBrick`), and destroys the brick that stood there. Doesn't add the boss to `Bricks()`.
    void AddBrick(BaseBrick& brick, int row, int col);
    /// Frees a cell that `AddBrick` gave to `brick`. No-op if the cell belongs to another brick.
    void RemoveBrick(const BaseBrick& brick, int row, int col);

    // --- Bricks ---
    const std::vector<BaseBrick*>& Bricks() const { return bricks_; }
    int NotPropsBrickCount() const;
    BaseBrick* RandomBrick() const;
    std::vector<BaseBrick*> SelectFiringBrick() const;  ///< returns all burning bricks, row by row from the top
    std::vector<BaseBrick*> SelectSurroundBrick(const BaseBrick& brick) const;
    int CalcAroundBricks(int row, int col) const;
    int DebuffBrickCnt(DebuffType type) const;
    bool HasUnhealthyBrick() const;
    void HealingAllBricks(float num, float rate);
    void CountElementBricks() const;  ///< adds the numbers of burning and of frozen bricks to the player's statistics
    int GetNearestDistance() const;  ///< returns how many rows the lowest brick is above the last row; 0: it is in the last row
    /// Returns the number of the row nearest to the character that has a harmful brick. Bosses don't count. 0 if there is no such brick.
    int GetNearestMonsterRow() const;
    bool HasEndLineBrick(int lines = 1) const;  ///< returns whether a harmful brick stands in the last `lines` rows
    int CurrentDangerLevel() const;  ///< returns how full the field is and how near its bricks are, from 0 (safe) to 4

    // --- Making and taking away ---
    BaseBrick* GenerateBrick(const BrickInfo& info, bool isAnimated);
    /// Gives another cell of the field to the brick; `BaseBrick::MoveTo` must then move the brick itself. Returns false if the cell is taken, or is
    /// the brick's own already.
    bool MoveBrick(BaseBrick& brick, int row, int col);
    void DestroyBrick(BaseBrick* brick);
    /// Takes the brick off the field and puts it back into its pool. `hasEffect`: also shows its death. If this clears the field, the balls return to
    /// the character.
    void TakeBrickInPool(BaseBrick& brick, bool hasEffect);
    /// Puts a brick that has already left the field back into its pool.
    void PushBrickInPool(BaseBrick& brick);
    /// Takes the brick off the field and lets it fly to the character; the turn waits. On arrival `onArrival` is called, which must put the brick
    /// back into its pool.
    void FlyIntoCharacter(BaseBrick& brick, float seconds, std::function<void()> onArrival);
    /// Lets a copy of the template `looks` (null: an invisible object) fly from `from` to `to`, then destroys it and calls `onArrival`. Until the
    /// arrival the turn waits, and the field doesn't count as cleared.
    engine::Object& FlyPiece(const engine::Template* looks, engine::Vector2 from, engine::Vector2 to, float seconds, std::function<void()> onArrival);
    /// Called after a revive: if a thief (`VictoryBrick`) is in the last row, moves it up to a free cell. Else it would escape from the field, and
    /// defeat the player again.
    void LiftVictoryBricks();
    /// Called after a revive, see `LastRow::Freeze`.
    void FreezeLastRow() { lastRow_.Freeze(); }
    void ClearBricksAni();
    void ClearLastLineBricks(int lines);
    /// Called for each hit in chapter 4, the end of the game: the hit spreads from brick to brick over the whole field.
    void BonusLevelHit(const HitContext& hit) { Start(ClearScreen(hit)); }
    /// Makes the colliders of the brick in this cell smaller for a second, to free a ball that got stuck.
    void ShrinkBrick(int row, int col);
    void Init();
    /// Restores the saved bricks when a battle is continued. Called when all managers are initialised.
    void Restore(const GameData& saved);
    /// Removes all bricks and frees all cells, for a new map in the same battle. Objects in flight go on, and counters such as `bossDeadCount` keep
    /// their values.
    void EmptyField();

    // --- Between two shots ---
    void OnShootingEnd() { destroyCount = 0; }
    void MoveSettlement();
    /// First the bricks in the last row hurt the player, and most of them disappear. Then the other bricks move down, and new ones enter.
    void BrickNextLine();
    /// Lets one clock brick ring, if one has counted all its rounds. Returns whether one rang; then the bricks must move down once more.
    bool ClockSettlement();
    void VirusSummon();
    void CreateSurpriseBrick();
    void StarSettlementAndCreate();
    void GenerateStarCoordinates(int count);
    void CreateStarBrick();
    /// Shows or hides the chapter's warning, and starts the escape of a thief in the last row: see `LastRow::Warn`.
    void CheckShowWarning() { lastRow_.Warn(); }
    /// Refreshes the sprites of all batteries (`PowerBrick`). They look different inside the big game console of chapter 3.
    void ChangePowerBrickPic();
    /// Makes up to `copies` copies of a brick, with `hp` hit points each, which fly to free cells. `bands`: lists of cells; a list is used only if
    /// the lists before it have no free cell left. `setUp` is called for each copy when it has landed. The brick itself stays.
    void SplitBrick(BaseBrick& brick, int copies, float hp, const std::vector<std::vector<engine::Vector2Int>>& bands, const SplitPiece& piece,
                    std::function<void(BaseBrick&)> setUp);

    DamageGroup GetFinalDamage(HitContext& hit) const { return getFinalDamage ? getFinalDamage(hit) : DamageGroup(); }
    /// Callback that returns the damage modifiers of a hit: the player's attack, the values for critical hits, and what buffs add. `BuffManager`
    /// installs it.
    std::function<DamageGroup(HitContext&)> getFinalDamage;

    RemainEvent remainEvent;
    std::deque<engine::Ref<BaseBrick>> actionQueue;  ///< bricks that still have to act in this round (`BaseBrick::DoAction`)
    std::vector<BrickInfo> surpriseBricks, starBricks;
    int bossDeadCount = 0, destroyCount = 0;
    float fakeDamage = 1;  ///< factor of all damage to bricks; the damage numbers that the player sees don't contain it

    /// Returns for each cell whether bricks may appear there: 0 if `ForbidBrickGenerate` has closed the cell, else 1. The indices are the numbers of
    /// row and column, from 1. The result is saved with the battle.
    std::vector<std::vector<uint8_t>> GenerationGrid() const;

    void OnCreated() override;

    FIELDS(slimePrefab, virusPrefab1, virusPrefab2)

private:
    struct Cell {
        BaseBrick* brick = nullptr;
        BaseBrick* coveredBy = nullptr;  ///< the big brick that covers this cell; null if none does
        /// `isKept`: the cell is reserved by a call of `AddObstacle` without a brick. `isForbidden`: it is closed by `ForbidBrickGenerate`.
        bool isKept = false, isForbidden = false;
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
    /// Returns all bricks that stand in cells, row by row from the top, each only once. Includes the boss of the chapter, which is not in `bricks_`.
    std::vector<BaseBrick*> BricksInCells() const;

    std::array<Cell, ROWS * COLUMNS> cells_;  ///< all cells of the field, row by row
    LastRow lastRow_{*this};
    std::vector<BaseBrick*> bricks_;  ///< bricks on the field, in the order in which they were made; includes bricks that are dying (`isDestroyed`)
    std::vector<engine::Ref<BaseBrick>> flying_;  ///< bricks that have left the field and fly into the character
    std::vector<engine::Ref<engine::Object>> pieces_;  ///< flying pieces (`FlyPiece`) that have not reached their cell yet
    std::map<BaseBrick*, engine::RoutineHandle> shrinking_;
    PRDRandom starRandom_;
};

}  // namespace Vantorel
