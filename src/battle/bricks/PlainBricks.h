// Bricks that lose hit points with each hit until they die: the simple brick, and those that split, hide, jump or dash. Also the wall, which balls
// can't destroy.
#pragma once

#include "battle/bricks/BaseBrick.h"

namespace Vantorel {

/// The usual brick. It may carry a skill, such as a bomb, which every hit of a ball triggers. With a shield it looks armoured.
class SimpleBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Release() override;
    void Restore(const BrickProgress& progress) override;
    void OnHit(HitContext& hit, float damage) override;
    /// Gives the brick a shield for `rounds` rounds, after a short animation.
    void Strong(const BrickShieldConfig& shield, int rounds);

protected:
    const engine::Sprite* Picture() const override;
    void OnShieldChange(int old, int now) override;

private:
    SkillType skill_ = SkillType::NoneSkill;
    EffectBinder effect_;
};

/// A slime. When it dies, it splits into two slimes with half its initial hit points, which don't split again.
class SlimeBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void OnHpZeroByDamage(HitContext& hit) override;
    void OnDie() override;
    void GoOnDying() override { Split(); }  // without its coins, which were saved with the battle
    bool IsSplit() const { return isSplit_; }
    void SetSplit(bool isSplit);

protected:
    const engine::Sprite* Picture() const override;

private:
    void Split();
    bool isSplit_ = false;
};

/// A virus. When it dies, it splits into two weaker viruses, which can split again a limited number of times. Every few rounds it also summons
/// another virus.
class VirusBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void OnHpZeroByDamage(HitContext& hit) override;
    void OnDie() override;
    int SplitCount() const { return generation_; }
    void SetSplitCount(int generation);
    bool NowCanSplit() const;

    void OnRoundEnd();
    /// Returns whether the virus summons another one in this round. If it has waited long enough, this also restarts its count of rounds.
    bool NowCanSummon();
    void Summon(engine::Vector2Int cell);

protected:
    const engine::Sprite* Picture() const override;

private:
    void Split();
    int generation_ = 0, rounds_ = 0, summoned_ = 0;
};

/// A mole ("dishu"). Each time it moves to another cell, it goes into the ground or comes out again. While it is in the ground, balls pass over it.
class DishuBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void Enter(bool isAnimated) override;
    void MoveTo(int row, int col) override;
    bool Hiding() const { return isHiding_; }
    void SetHiding(bool isHiding);

protected:
    const engine::Sprite* Picture() const override;

private:
    bool isHiding_ = true;
};

/// A brick that can jump over the brick below it when the field moves.
class JumpBrick final : public BaseBrick {
public:
    engine::Vector2Int GetMovePosition() const override;
};

/// A ninja. With one move it goes down one row and begins to tremble, with the next it dashes down two rows.
class NinjaBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    engine::Vector2Int GetMovePosition() const override;
    void MoveTo(int row, int col) override;

private:
    void Crouch();
    bool isCharging_ = false;
    engine::Tween trembling_;
};

/// A wall: balls rebound from it and never destroy it. If it carries a skill, every hit of a ball triggers the skill.
class WallBrick final : public BaseBrick {
public:
    std::vector<engine::Ref<engine::Object>> shapeObj;  ///< one child object for each shape of wall, by `BrickShape`; the first entry is unused

    void Init(const BrickInfo& info) override;
    void Release() override;
    void OnHit(HitContext& hit, float damage) override;

    FIELDS_AND(BaseBrick, shapeObj)

private:
    EffectBinder effect_;
};

}  // namespace Vantorel
