#include "battle/bricks/LevelBrick.h"

#include <utility>

#include "battle/bricks/BrickManager.h"
#include "battle/levels/LevelManager.h"

namespace Vantorel {

void LevelBrick::Begin(BrickType type, float plainHp) {
    BrickInfo info(type, 0, 0, LevelManager::Instance()->BossHp(plainHp));
    info.isFinalHpExact = true;
    info.canMove = false;
    BaseLevel* level = LevelManager::Instance()->CurBaseLevel();
    auto saved = level ? level->SavedBrick(GetObject().Name()) : std::nullopt;
    if (saved) info.debuffType = saved->debuff, info.debuffRound = saved->debuffRounds;
    Init(info);
    if (level) level->bossFullHealth += Hp();
    if (!saved) return;

    Restore(saved->progress);
    SetHp(saved->hp);
    if (saved->hp > 0) return;
    isDestroyed = true;  // it had died before the battle was left
    GetObject().SetActive(false);
}

LevelBrickRecord LevelBrick::Record() const {
    LevelBrickRecord record{.hp = Hp(), .debuff = AttachedDebuff(), .debuffRounds = ElementRemainRound()};
    Save(record.progress);
    return record;
}

void LevelBrick::TakeCells(std::vector<engine::Vector2Int> cells) {
    auto* field = BrickManager::Instance();
    if (!field) return;  // the battle is being destroyed
    for (engine::Vector2Int cell : std::exchange(cells_, std::move(cells))) field->RemoveBrick(*this, cell.x, cell.y);
    for (engine::Vector2Int cell : cells_) field->AddBrick(*this, cell.x, cell.y);
    if (!cells_.empty()) SetCell(cells_.front().x, cells_.front().y);
}

}  // namespace Vantorel
