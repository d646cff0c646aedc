// Everything that is needed to create a brick: its type, cell and hit points, what it drops, and how it behaves. Level layouts create such records,
// and so do bricks that split or summon others. The saved state of a battle contains one for each brick.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace Vantorel {

class BaseBrick;

struct BrickInfo {
    /// The row of the field in which the new bricks of a round usually appear.
    static constexpr int ENTRY_ROW = 2;

    BrickType brickType = BrickType::None;
    int row = 0, col = 0;  ///< cell of the field, counted from 1: row 1 is at the top, column 1 at the left
    float hpOffset = 0;    ///< only for generated rows: `CaltFinalHp` multiplies the usual hit points of the brick by this; 1: no change
    float coinOffset = 0;  ///< only for show: how many coins fall out of the brick if it drops coins; the player gets 1 coin in any case
    float coinDrop = 0;    ///< probability, 0 to 1, that the brick drops coins when it dies
    bool canHeal = true;
    float finalHp = 0;
    float energyDrop = 0;
    bool canMove = true;  ///< whether the brick moves down after each shot; if not, it is harmless and needn't be destroyed to clear the field
    bool inGrid = true;  ///< whether the brick occupies its cell; if not, another one can be there, too
    bool destroyOtherBrick = false;  ///< whether the new brick destroys a brick that is already in its cell
    bool skillAddToBall = false;
    bool isFinalBoss = false;  ///< whether the level is won when this boss and all other bosses are dead
    bool clearOnNoBoss = false;
    DebuffType debuffType = DebuffType::None;
    int debuffRound = 0;
    ElementType element = ElementType::None;
    SkillType skill = SkillType::NoneSkill;
    BrickShape shape = BrickShape::None;
    BallChangeType ballChange = BallChangeType::None;
    int ballChangeNum = 0;
    float moveTime = 0;  ///< seconds for each way, if the brick swings between its cell and `offset`; 0: it stays at `offset`
    engine::Vector3 offset, scale{1, 1, 1};

    /// Whether the brick gets exactly `finalHp` hit points, for example because they come from another brick. Otherwise `BaseBrick::Init` adapts them
    /// to the character's strength and to buffs. The flag is not saved: code that loads a saved battle must set it.
    bool isFinalHpExact = false;

    BrickInfo() = default;
    BrickInfo(BrickType type, int column, float hpFactor, float dropChance, float coins)
        : BrickInfo(type, ENTRY_ROW, column, hpFactor, dropChance, coins) {}
    BrickInfo(BrickType type, int atRow, int column, float hpFactor, float dropChance, float coins)
        : brickType(type), row(atRow), col(column), hpOffset(hpFactor), coinOffset(coins), coinDrop(dropChance) {}
    BrickInfo(BrickType type, int atRow, int column, float hitPoints) : brickType(type), row(atRow), col(column), finalHp(hitPoints) {}
    /// Describes a brick on the field as it is now, except that `finalHp` contains its initial hit points.
    explicit BrickInfo(const BaseBrick& brick);

    /// Computes `finalHp` for a brick in a generated row. `layerHp`: base value of the hit points in this row (`LayerGenerator::BrickHp`).
    /// `levelCount`: number of the chapter in the run, from 1. The type of the brick and `hpOffset` count, too.
    void CaltFinalHp(int layerHp, int levelCount);

    FIELDS(brickType, row, col, hpOffset, coinOffset, coinDrop, canHeal, finalHp, energyDrop, canMove, inGrid, destroyOtherBrick, skillAddToBall,
           isFinalBoss, clearOnNoBoss, debuffType, debuffRound, element, skill, shape, ballChange, ballChangeNum, moveTime, offset, scale)
};

}  // namespace Vantorel
