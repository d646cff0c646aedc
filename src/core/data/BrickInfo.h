// One brick as it is to be made: its kind, its cell, its hit points, what it drops, how it behaves. Layouts, splits and summons make such
// records, and the snapshot of a battle holds one for each brick.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace Vantorel {

class BaseBrick;

struct BrickInfo {
    /// The row in which new layers enter.
    static constexpr int ENTRY_ROW = 2;

    BrickType brickType = BrickType::None;
    int row = 0, col = 0;       ///< 1 is the top, and the left
    float hpOffset = 0;         ///< factor of `CaltFinalHp`
    float coinOffset = 0;       ///< coins that fly
    float coinDrop = 0;         ///< chance that they do
    bool canHeal = true;
    float finalHp = 0;
    float energyDrop = 0;
    bool canMove = true;        ///< comes down with the field
    bool inGrid = true;         ///< takes its cell
    bool destroyOtherBrick = false;  ///< takes the cell of another brick, too
    bool skillAddToBall = false;
    bool isFinalBoss = false;   ///< the last one's death wins the level
    bool clearOnNoBoss = false;
    DebuffType debuffType = DebuffType::None;
    int debuffRound = 0;
    ElementType element = ElementType::None;
    SkillType skill = SkillType::NoneSkill;
    BrickShape shape = BrickShape::None;
    BallChangeType ballChange = BallChangeType::None;
    int ballChangeNum = 0;
    float moveTime = 0;         ///< period of the body's swing from its cell to `offset`; 0: it sits there
    engine::Vector3 offset, scale{1, 1, 1};

    /// Made from a live brick: its hit points are as they shall be. Not saved; who loads a snapshot sets it.
    bool isFinalHpExact = false;

    BrickInfo() = default;
    BrickInfo(BrickType type, int column, float hpFactor, float dropChance, float coins)
        : BrickInfo(type, ENTRY_ROW, column, hpFactor, dropChance, coins) {}
    BrickInfo(BrickType type, int atRow, int column, float hpFactor, float dropChance, float coins)
        : brickType(type), row(atRow), col(column), hpOffset(hpFactor), coinOffset(coins), coinDrop(dropChance) {}
    BrickInfo(BrickType type, int atRow, int column, float hitPoints) : brickType(type), row(atRow), col(column), finalHp(hitPoints) {}
    /// The snapshot of a live brick.
    explicit BrickInfo(const BaseBrick& brick);

    /// Hit points of a brick in a generated layer, from the kind's growth.
    void CaltFinalHp(int layerHp, int levelCount);

    FIELDS(brickType, row, col, hpOffset, coinOffset, coinDrop, canHeal, finalHp, energyDrop, canMove, inGrid, destroyOtherBrick, skillAddToBall,
           isFinalBoss, clearOnNoBoss, debuffType, debuffRound, element, skill, shape, ballChange, ballChangeNum, moveTime, offset, scale)
};

}  // namespace Vantorel
