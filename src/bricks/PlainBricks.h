// Bricks that are hit until they are gone: the simple one, those that split, hide, jump or dash, and the wall that is never gone.
#pragma once

#include "bricks/BaseBrick.h"

namespace Vantorel {

/// The usual brick. It may carry a skill, such as a bomb, which every direct hit triggers. With a shield it looks armoured.
class SimpleBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Release() override;
    void Restore(const BrickProgress& progress) override;
    void OnHit(HitContext& hit, float damage) override;
    /// Gives the brick a shield for so many rounds, after a short animation.
    void Strong(const BrickShieldConfig& shield, int rounds);

protected:
    const engine::Sprite* Picture() const override;
    void OnShieldChange(int old, int now) override;

private:
    SkillType skill_ = SkillType::NoneSkill;
    EffectBinder effect_;
};

/// A slime: when it dies, it splits into two smaller slimes, which don't split again.
class SlimeBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void OnHpZeroByDamage(HitContext& hit) override;
    void OnDie() override;
    bool IsSplit() const { return isSplit_; }
    void SetSplit(bool isSplit);

protected:
    const engine::Sprite* Picture() const override;

private:
    void Split();
    bool isSplit_ = false;
};

/// A virus: when it dies, it splits into two weaker ones, for some generations. Every few rounds it also makes another virus.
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
    /// Whether the virus makes another one now. If its time has come, this also restarts its count of rounds.
    bool NowCanSummon();
    void Summon(engine::Vector2Int cell);

protected:
    const engine::Sprite* Picture() const override;

private:
    void Split();
    int generation_ = 0, rounds_ = 0, summoned_ = 0;
};

/// A mole: with each move it goes into the ground or comes out again. In the ground nothing hits it.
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

/// A brick that jumps over other bricks in its way when the field moves.
class JumpBrick final : public BaseBrick {
public:
    engine::Vector2Int GetMovePosition() const override;
};

/// A ninja: with one move it steps forward and begins to tremble, with the next it dashes two rows.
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

/// A wall: balls rebound from it and never destroy it. If it carries a skill, every hit triggers the skill.
class WallBrick final : public BaseBrick {
public:
    std::vector<engine::Ref<engine::Object>> shapeObj;  ///< one child object for each shape of wall, by the shape's number; the first entry is unused

    void Init(const BrickInfo& info) override;
    void Release() override;
    void OnHit(HitContext& hit, float damage) override;

    FIELDS_AND(BaseBrick, shapeObj)

private:
    EffectBinder effect_;
};

}  // namespace Vantorel
