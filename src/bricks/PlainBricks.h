// Bricks that are hit until they are gone: the simple one, those that split, hide, jump or dash, and the wall that is never gone.
#pragma once

#include "bricks/BaseBrick.h"

namespace Vantorel {

/// May carry a skill, which every direct hit fires; under a shield it looks armoured.
class SimpleBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Release() override;
    void GoOn(const BrickProgress& progress) override;
    void OnHit(HitContext& hit, float damage) override;
    /// A moment later the shield is there.
    void Strong(const BrickShieldConfig& shield, int rounds);

protected:
    const engine::Sprite* Picture() const override;
    void OnShieldChange(int old, int now) override;

private:
    SkillType skill_ = SkillType::NoneSkill;
    EffectBinder effect_;
};

/// Leaves two smaller ones, which do not split again.
class SlimeBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void GoOn(const BrickProgress& progress) override;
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

/// Splits into weaker ones, for some generations, and every few rounds another one appears.
class VirusBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void GoOn(const BrickProgress& progress) override;
    void OnHpZeroByDamage(HitContext& hit) override;
    void OnDie() override;
    int SplitCount() const { return generation_; }
    void SetSplitCount(int generation);
    bool NowCanSplit() const;

    void OnRoundEnd();
    /// Asking a ready one starts its rounds anew.
    bool NowCanSummon();
    void Summon(engine::Vector2Int cell);

protected:
    const engine::Sprite* Picture() const override;

private:
    void Split();
    int generation_ = 0, rounds_ = 0, summoned_ = 0;
};

/// Comes out of the ground and goes back with every other move; in there nothing hits it.
class DishuBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void GoOn(const BrickProgress& progress) override;
    void Enter(bool isAnimated) override;
    void MoveTo(int row, int col) override;
    bool Hiding() const { return isHiding_; }
    void SetHiding(bool isHiding);

protected:
    const engine::Sprite* Picture() const override;

private:
    bool isHiding_ = true;
};

/// Jumps over what blocks it.
class JumpBrick final : public BaseBrick {
public:
    engine::Vector2Int GetMovePosition() const override;
};

/// Steps, trembles, dashes.
class NinjaBrick final : public BaseBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void GoOn(const BrickProgress& progress) override;
    engine::Vector2Int GetMovePosition() const override;
    void MoveTo(int row, int col) override;

private:
    void Crouch();
    bool isCharging_ = false;
    engine::Tween trembling_;
};

/// Balls rebound and nothing happens to it; with a skill it fires at every hit.
class WallBrick final : public BaseBrick {
public:
    std::vector<engine::Ref<engine::Object>> shapeObj;  ///< by shape, the first one unused

    void Init(const BrickInfo& info) override;
    void Release() override;
    void OnHit(HitContext& hit, float damage) override;

    FIELDS_AND(BaseBrick, shapeObj)

private:
    EffectBinder effect_;
};

}  // namespace Vantorel
