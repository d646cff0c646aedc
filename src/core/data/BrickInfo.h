// All that is needed to create a brick: its kind, cell and hit points, what it drops, and how it behaves. Layouts create such records, and
// so do bricks that split or summon others. The saved state of a battle contains one for each brick.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace Vantorel {

class BaseBrick;

struct BrickInfo {
    /// The row in which new bricks enter the field.
    static constexpr int ENTRY_ROW = 2;

    BrickType brickType = BrickType::None;
    int row = 0, col = 0;  ///< from 1; row 1 is at the top, column 1 at the left
    float hpOffset = 0;    ///< factor by which `CaltFinalHp` multiplies the hit points
    float coinOffset = 0;  ///< number of coins that the brick may drop
    float coinDrop = 0;    ///< chance, 0 to 1, that the brick drops its coins
    bool canHeal = true;
    float finalHp = 0;
    float energyDrop = 0;
    bool canMove = true;  ///< the brick moves down with the others after each turn
    bool inGrid = true;  ///< the brick occupies its cell
    bool destroyOtherBrick = false;  ///< may replace another brick in its cell
    bool skillAddToBall = false;
    bool isFinalBoss = false;  ///< the death of the last such brick wins the level
    bool clearOnNoBoss = false;
    DebuffType debuffType = DebuffType::None;
    int debuffRound = 0;
    ElementType element = ElementType::None;
    SkillType skill = SkillType::NoneSkill;
    BrickShape shape = BrickShape::None;
    BallChangeType ballChange = BallChangeType::None;
    int ballChangeNum = 0;
    float moveTime = 0;  ///< seconds in which the brick swings from its cell to `offset`, then as long back; 0: it stays at `offset`
    engine::Vector3 offset, scale{1, 1, 1};

    /// Whether `finalHp` is exact, because it comes from a brick on the field. Otherwise a bonus for the character's strength is added to it. This
    /// flag is not saved: code that loads a saved battle must set it.
    bool isFinalHpExact = false;

    BrickInfo() = default;
    BrickInfo(BrickType type, int column, float hpFactor, float dropChance, float coins)
        : BrickInfo(type, ENTRY_ROW, column, hpFactor, dropChance, coins) {}
    BrickInfo(BrickType type, int atRow, int column, float hpFactor, float dropChance, float coins)
        : brickType(type), row(atRow), col(column), hpOffset(hpFactor), coinOffset(coins), coinDrop(dropChance) {}
    BrickInfo(BrickType type, int atRow, int column, float hitPoints) : brickType(type), row(atRow), col(column), finalHp(hitPoints) {}
    /// Describes the current state of a brick on the field.
    explicit BrickInfo(const BaseBrick& brick);

    /// Sets `finalHp` for a brick in a generated row, from the numbers in `BrickData`.
    void CaltFinalHp(int layerHp, int levelCount);

    FIELDS(brickType, row, col, hpOffset, coinOffset, coinDrop, canHeal, finalHp, energyDrop, canMove, inGrid, destroyOtherBrick, skillAddToBall,
           isFinalBoss, clearOnNoBoss, debuffType, debuffRound, element, skill, shape, ballChange, ballChangeNum, moveTime, offset, scale)
};

}  // namespace Vantorel
