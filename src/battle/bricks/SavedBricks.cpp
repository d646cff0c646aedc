// How each kind of brick writes its state for a saved battle, and restores it when the player continues the battle.

#include "battle/bricks/BossBricks.h"
#include "battle/bricks/BrickProgress.h"
#include "battle/bricks/ClockBossBrick.h"
#include "battle/bricks/PlainBricks.h"
#include "battle/bricks/RewardBricks.h"
#include "battle/bricks/TrickBricks.h"
#include "core/data/DataManager.h"

namespace Vantorel {

void BaseBrick::Save(BrickProgress& progress) const {
    progress.isDying = isDestroyed;
    progress.fireLayer = fireLayer;
    progress.shieldRounds = shieldRemain_;
}
void BaseBrick::Restore(const BrickProgress& progress) {
    fireLayer = progress.fireLayer;
    SetShieldRemain(progress.shieldRounds);
}

/// If simple bricks have no shield from the start, this one got its shield from a tree boss.
void SimpleBrick::Restore(const BrickProgress& progress) {
    if (!Config().hasInitShield && progress.shieldRounds > 0) SetShield(&DataManager::brickTable().treeBoss.shieldOther, progress.shieldRounds);
    BaseBrick::Restore(progress);
}

void SlimeBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.generation = isSplit_;
}
void SlimeBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    SetSplit(progress.generation > 0);
}

void VirusBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.generation = generation_;
    progress.rounds = rounds_;
    progress.summoned = summoned_;
}
void VirusBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    SetSplitCount(progress.generation);
    rounds_ = progress.rounds;
    summoned_ = progress.summoned;
}

void DishuBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.isDown = isHiding_;
}
void DishuBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    if (progress.isDown != isHiding_) SetHiding(progress.isDown);
}

void NinjaBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.isDown = isCharging_;
}
void NinjaBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    if (progress.isDown) Crouch();
}

void AroundBreakBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.sides = isWhole_;
    progress.element = element_;
}
void AroundBreakBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    isWhole_ = progress.sides;
    for (size_t i = 0; i < bars.size(); ++i) bars[i]->SetActive(isWhole_.at(i));
}

void DialBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.sides = isHard_;
}
void DialBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    isHard_ = progress.sides;
    ShowSteel();
}

void ClockBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.rounds = rounds_;
}
void ClockBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    rounds_ = progress.rounds;
    TurnHand(rounds_, 0);
}

void AddAbilityBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.ballChange = change_;
    progress.ballChangeNum = number_;
}
void AddAbilityBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    change_ = progress.ballChange;
    number_ = progress.ballChangeNum;
    ShowOperation();
}

void StarBrick::Save(BrickProgress& progress) const {
    BaseBrick::Save(progress);
    progress.rounds = rounds_;
    progress.element = element_;
}
void StarBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    rounds_ = progress.rounds;
}

void BigBrick::Restore(const BrickProgress& progress) {
    BaseBrick::Restore(progress);
    OnLanded();  // the panel that shows which bricks must be destroyed needs a refresh
}

void BaseBossBrick::Save(BrickProgress& progress) const {
    BigBrick::Save(progress);
    progress.rounds = spawnRound_;
}
void BaseBossBrick::Restore(const BrickProgress& progress) {
    BigBrick::Restore(progress);
    spawnRound_ = progress.rounds;
}

void DishuBossBrick::Save(BrickProgress& progress) const {
    BaseBossBrick::Save(progress);
    progress.isDown = isHiding_;
}
void DishuBossBrick::Restore(const BrickProgress& progress) {
    BaseBossBrick::Restore(progress);
    SetHiding(progress.isDown);
}

void PumpkinBossBrick::Save(BrickProgress& progress) const {
    BaseBossBrick::Save(progress);
    progress.isDown = isClosed_;
}
void PumpkinBossBrick::Restore(const BrickProgress& progress) {
    SetShutter(progress.isDown);
    BaseBossBrick::Restore(progress);
}

void ClockBossBrick::Save(BrickProgress& progress) const {
    LevelBrick::Save(progress);
    progress.isDown = isSplit_;
}
void ClockBossBrick::Restore(const BrickProgress& progress) {
    LevelBrick::Restore(progress);
    isSplit_ = progress.isDown;
}

}  // namespace Vantorel
