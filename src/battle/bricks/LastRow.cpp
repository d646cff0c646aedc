#include "battle/bricks/LastRow.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "archive/tables/Tables.h"
#include "battle/Character.h"
#include "battle/CharacterSkins.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/bricks/TrickBricks.h"
#include "battle/combat/EffectManager.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/Level4.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

using engine::Vector2;

BaseBrick* LastRow::Striker(int col) const {
    if (LevelManager::Instance()->GetLevel<Level4>()) return nullptr;  // in chapter 4, the end of the game, nothing hurts the player
    BaseBrick* brick = field_.WhoStandsOn(BrickManager::ROWS, col);
    bool strikes = brick && brick->IsHarmful() && !brick->isDestroyed && brick->AttachedDebuff() != DebuffType::Freezing;
    return strikes ? brick : nullptr;
}

/// Defeats the player after a moment, in which he sees the thief in the last row: the offer to revive, which follows, covers the field.
engine::Routine LastRow::GetAway(engine::Ref<BaseBrick> thief, RemainEvent::Hold) {
    constexpr float SEEN = 0.5f;
    co_await engine::Seconds(BaseBrick::MOVE_TIME + SEEN);
    if (!thief || Striker(thief->currCol()) != thief.Get()) co_return;  // the player has killed the thief in time
    SoundManager::Play(DataManager::global().hurtSound);
    StatisticsManager::Instance()->TriggerStatisticsEvent({.type = StatisticsType::Die}, 0);
    EventCenter::EventTrigger(GAME_OVER);
}

void LastRow::StartEscape() {
    for (int col = 1; col <= BrickManager::COLUMNS; ++col) {
        BaseBrick* brick = Striker(col);
        if (!brick || brick->brickType() != BrickType::VictoryBrick) continue;
        if (AutoPlayGame::IsAuto()) {
            ++AutoPlayGame::CurrentLog().dieTime;
            continue;
        }
        if (!escape_.IsRunning()) escape_ = field_.Start(GetAway(brick, field_.remainEvent.Take()));
    }
}

bool LastRow::IsDangerous() const {
    for (int col = 1; col <= BrickManager::COLUMNS; ++col)
        if (Striker(col)) return true;
    return false;
}

bool LastRow::IsThiefClose() const {
    if (StateMachine::Instance()->isJustRevived) return false;  // the next shot is free: clocks and close thieves wait
    auto rings = [](const BaseBrick* brick) {
        const auto* clock = dynamic_cast<const ClockBrick*>(brick);
        return clock && !clock->isDestroyed && clock->IsAboutToRing();
    };
    const int moves = 1 + static_cast<int>(std::ranges::count_if(field_.Bricks(), rings));  // each clock that rings moves the field once more
    return std::ranges::any_of(field_.Bricks(), [moves](const BaseBrick* brick) {
        if (brick->isDestroyed || brick->brickType() != BrickType::VictoryBrick) return false;
        const int missed = brick->AttachedDebuff() == DebuffType::Freezing ? brick->ElementRemainRound() : 0;
        return missed < moves && brick->currRow() + moves - missed >= BrickManager::ROWS;
    });
}

void LastRow::Warn() {
    BaseLevel* level = LevelManager::Instance()->CurBaseLevel();
    if (!level) return;
    StartEscape();
    level->SetShowWarning(IsDangerous() || IsThiefClose());
}

bool LastRow::LeavesAfterwards(const BaseBrick& brick) { return brick.Config().canEliminate && !brick.isBoss(); }

static void FreezeForARound(BaseBrick& brick) {
    if (brick.AttachedDebuff() == DebuffType::Freezing) return;  // the player's own ice may last longer
    brick.AttachDebuff(DebuffType::None, 1);  // the brick may burn, and the rounds of the fire would count for the ice
    brick.AttachDebuff(DebuffType::Freezing, 1);
}

void LastRow::Freeze() {
    for (int col = 1; col <= BrickManager::COLUMNS; ++col) {
        BaseBrick* brick = Striker(col);
        if (!brick) continue;
        FreezeForARound(*brick);
        if (Striker(col) && LeavesAfterwards(*brick)) field_.TakeBrickInPool(*brick, true);
    }
    FreezeThieves();
    Warn();
}

void LastRow::FreezeThieves() {
    for (BaseBrick* brick : field_.Bricks())
        if (brick->brickType() == BrickType::VictoryBrick && brick->currRow() >= BrickManager::ROWS - 1) FreezeForARound(*brick);
}

/// Lets a brick that stays on the field, such as a boss, jump at the character and back: the player sees who hurts him.
static void JumpAtCharacter(const BaseBrick& brick, float seconds) {
    constexpr float REACH = 1.5f;
    engine::Transform& root = brick.Root().GetTransform();
    Vector2 way = (Character::Instance()->GetTransform().Position().XY() - brick.Center()).Normalized() * REACH;
    engine::LocalMoveTo(root, root.LocalPosition() + way, seconds).SetEase(engine::Ease::InQuad).SetLoops(2, engine::TweenLoop::BackAndForth);
}

void LastRow::Strike() {
    StartEscape();
    if (!IsDangerous()) return;
    constexpr float FLIGHT = 0.1f;
    std::vector<BaseBrick*> leaving, staying;
    int count = 0;
    for (int col = 1; col <= BrickManager::COLUMNS; ++col)
        if (BaseBrick* brick = Striker(col)) {
            ++count;
            auto& group = LeavesAfterwards(*brick) ? leaving : staying;
            if (std::ranges::find(group, brick) == group.end()) group.push_back(brick);  // a wide brick is met more than once
        }
    for (const BaseBrick* brick : staying) JumpAtCharacter(*brick, FLIGHT);
    if (leaving.empty()) field_.After(FLIGHT, [this, count, hold = field_.remainEvent.Take()] { Hurt(count); });
    auto arrived = std::make_shared<size_t>(0);
    for (BaseBrick* brick : leaving)
        field_.FlyIntoCharacter(*brick, FLIGHT, [this, brick, count, arrived, all = leaving.size()] {
            EffectPair effect = brick->Config().dieEffect.Value();
            Vector2 place = brick->Center();
            field_.PushBrickInPool(*brick);
            if (++*arrived < all) return;
            effect.Play(place);  // one effect for all of them
            Hurt(count);
        });
}

void LastRow::Hurt(int count) {
    if (AutoPlayGame::IsAuto()) {
        AutoPlayGame::CurrentLog().dieTime += count;
        return;
    }
    constexpr float PLAIN_DAMAGE = 20;
    auto* levels = LevelManager::Instance();
    const LevelNumber& level = SceneController::CurrentLevel();
    const auto* row = levels->IsInSubLevel() ? Tb::Inst().MainLineTb.GetOrDefault(level.majorLevel, level.subLevel, LevelType::MainLine) : nullptr;
    float base = static_cast<float>(count) * (row ? row->EnemyDamage : PLAIN_DAMAGE);
    SoundManager::Play(DataManager::global().hurtSound);
    int damage =
        engine::ToInt((base + CharacterManager::GetDynamicHurt() * levels->SubLevelConfig().dynamicHurt) * DataManager::buffRT->hurtPlayerMul);
    Character::Instance()->SetPlayerHealth(Character::Instance()->PlayerHealth() - damage);
    if (auto* skin = Character::Instance()->CurSkin()) skin->OnHurt();
    EventRecord::OnHurt(static_cast<float>(damage));
    field_.Start(Flash(field_.remainEvent.Take()));
}

engine::Routine LastRow::Flash(RemainEvent::Hold hold) {
    auto* effects = EffectManager::Instance();
    effects->ShakeCamera(0.3f, 0.8f, 20, true, false);
    constexpr engine::Color red{1, 0.25f, 0.2f, 0.35f};
    effects->ScreenMaskEffect({.finalColor = red, .time = 0.2f}, red.WithAlpha(0), 2, engine::SortingLayer::TextEffect);
    co_await engine::Seconds(0.2f);
    effects->ScreenMaskEffect({.finalColor = red.WithAlpha(0), .time = 0.2f}, red, 2, engine::SortingLayer::TextEffect);
    co_await engine::Seconds(0.2f);
    hold.reset();
    if (Character::Instance()->PlayerHealth() > 0) co_return;
    StatisticsManager::Instance()->TriggerStatisticsEvent({.type = StatisticsType::Die}, 0);
    EventCenter::EventTrigger(GAME_OVER);
}

}  // namespace Vantorel
