// The base of all bricks: kind, cell, hit points, debuff and shield, and the virtual functions in which kinds of bricks differ.
//
// Brick objects are pooled and have several lives. Each life begins with `Init` and `Enter`, and ends with `Release`. Code that runs later compares
// `LifeNumber` to notice that the object has become another brick.
#pragma once

#include "archive/EventRecord.h"
#include "bricks/HealthBar.h"
#include "combat/DamageCalculator.h"
#include "combat/EffectManager.h"
#include "core/GameTypes.h"
#include "core/HitContext.h"
#include "core/RemainEvent.h"
#include "core/data/BrickConfig.h"
#include "core/data/BrickInfo.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/text/FloatingNumber.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

struct BrickProgress;

/// A brick's debuff. If the brick splits, its copies get the same.
struct DebuffState {
    DebuffType type = DebuffType::None;
    int remainRounds = 0, fireLayer = 0;
};

class BaseBrick : public engine::Component {
public:
    /// Seconds that a move or an entry takes.
    static constexpr float MOVE_TIME = 0.3f;
    static constexpr int FOREVER = 9999;  ///< number of rounds for a shield that never ends by itself

    // Child objects of the brick, set in its template or found by their names: "Root", "Root/Sprite", "Root/Text", "Root/Health". Each may be
    // missing.
    engine::Ref<engine::Object> root;  ///< the brick's visible part, which sways and scales
    engine::Ref<engine::SpriteRenderer> mainSprite;
    engine::Ref<engine::TextRenderer> HpTMP;
    engine::Ref<HealthBar> health;

    // --- State ---
    BrickType brickType() const { return info_.brickType; }
    const BrickInfo& Info() const { return info_; }
    /// Marks this boss as the one whose death wins the level, provided that no other boss is alive.
    void MakeFinalBoss() { info_.isFinalBoss = true; }
    const BrickConfig& Config() const { return *config_; }
    bool isProp() const { return config_ && config_->isProp; }
    bool isBoss() const { return isBoss_; }
    CountedBrick Counted() const { return {brickType(), isBoss(), isProp()}; }
    float Hp() const { return hp_; }
    float InitialHp() const { return initialHp_; }
    void SetHp(float hp);
    int currRow() const { return row_; }
    int currCol() const { return col_; }
    engine::Vector2 Center() const;
    engine::Object& Root() const { return root ? *root : GetObject(); }
    bool IsEndLine() const { return row_ > 9; }
    bool IsLoopMove() const { return isSwaying_; }
    int LifeNumber() const { return life_; }
    /// Calls `callback` after `seconds` of game time, unless the brick has left the field by then.
    void AfterInThisLife(float seconds, std::function<void()> callback);

    bool isDestroyed = false;    ///< the brick no longer counts, though its death animation may still run
    bool uninjurable = false;    ///< the brick takes neither damage nor debuffs
    bool immuneElement = false;
    bool canMove = true, canHeal = true;
    bool hasMove = false;        ///< the brick has already moved in the running move of the field
    int thunderCnt = 1, thunderConductTime = 0;  ///< in this round: factor of thunder damage to the brick, and how often lightning has jumped to it
    float coinDrop = 0, coinOffset = 0, energyDrop = 0;

    // --- Life cycle ---
    virtual void Init(const BrickInfo& info);
    virtual void Enter(bool isAnimated);
    virtual void OnEntered() {}  ///< called when the brick has arrived in its cell
    virtual void Release();
    /// `Save` writes what the brick has counted so far, and `Restore` reads it when the battle is continued.
    virtual void Save(BrickProgress& progress) const;
    virtual void Restore(const BrickProgress& progress);

    // --- In each round ---
    /// Called in each round before the bricks act: puts the brick into the queue of those whose `DoAction` is called.
    virtual void OnBossActionEnter();
    virtual void DoAction();  ///< what this kind of brick does in each round, such as healing; called when its turn in the queue has come
    /// Called before the field moves. `endByClock`: it is an extra move, caused by a clock brick.
    virtual void DoBeforeMove(bool endByClock);
    virtual void AfterMove(bool /*endByClock*/) {}
    /// Called when a mechanism of the chapter has closed cells. Big bricks move off them; small ones do nothing, as the mechanism breaks them.
    virtual void GiveWay() {}
    /// Returns whether the cell is free for this brick to enter.
    virtual bool IsEmpty(int row, int col) const;
    virtual engine::Vector2Int GetMovePosition() const;
    virtual void Move();
    virtual void MoveTo(int row, int col);

    // --- Hits and damage ---
    virtual void OnHit(HitContext& hit, float damage);
    /// Returns whether the brick is hard at `position` (in the world), so that the hit does no damage.
    virtual bool IsHard(const HitContext& /*hit*/, engine::Vector2 /*position*/) const { return false; }
    virtual void SetDamage(float value, HitContext& hit, int count);
    virtual void OnFinalDamage(FinalDamageInfo& damage, HitContext& hit);
    virtual void OnFinalRealDamage(HitContext& hit, float damage);
    virtual void OnHpZeroByDamage(HitContext& hit);
    virtual void OnDie();
    void PlayHitFlash(const HitContext& hit);
    /// Lets the brick flash, and show its hurt face for a moment.
    void Wince();
    /// Shows the brick falling asleep, which is its death animation. No-op for bosses, and for pictures without a hurt or a sleeping face.
    void FallAsleep() const;
    /// Heals `num` hit points plus the fraction `rate` of the initial hit points.
    void Heal(float num, float rate);

    // --- Debuff and shield ---
    DebuffType AttachedDebuff() const { return debuff_; }
    ElementType DebuffElement() const;
    DebuffState GetDebuffState() const { return {debuff_, debuffRounds_, fireLayer}; }
    void AttachDebuff(DebuffType value, int level);
    int ElementRemainRound() const { return debuffRounds_; }
    void SetElementRemainRound(int rounds);
    bool ExtremelyCold() const { return extremelyCold_; }
    int fireLayer = 0;
    /// Returns the template of the flames or the ice around the brick; null without a debuff.
    const engine::Template* DebuffLooks() const { return debuffEffect_.Source(); }
    bool HasShield() const { return shieldRemain_ > 0 && shield_; }
    void SetShield(const BrickShieldConfig* shield, int rounds);
    void BreakShield(HitContext& hit);

    /// Returns whether one of the brick's colliders contains this point of the world. A swaying brick may have left its cell, so the cell doesn't
    /// tell.
    bool Covers(engine::Vector2 place) const;
    void SetAllColliderEnabled(bool enabled);
    /// Scales all colliders, not only boxes; {1, 1} is the template's size.
    void SetBoxColliderSize(engine::Vector2 share);
    void SetAllRendererEnabled(bool enabled);
    void SetHpTextActive(bool active);

    void OnCreated() override;
    void OnFrame() override;
    void OnStep() override;

    FIELDS(root, mainSprite, HpTMP, health)

protected:
    virtual void OnShieldChange(int old, int now);
    /// Returns the sprite to show in this chapter; null: the brick keeps the one that it has.
    virtual const engine::Sprite* Picture() const { return config_->picture.Value().Value().Get(); }
    void RefreshPicture();
    template <class T>
    const T& ConfigAs() const {
        return static_cast<const T&>(*config_);
    }
    void StartFlash(const HitFlashConfig& look);
    /// Ends the flash, and gives the sprite its shared material back, so that bricks are drawn in one batch again.
    void EndFlash();
    void FadeFlash(float seconds);
    /// Returns how strong the flash of the last hit still is, from 1 down to 0.
    float HitFlash() const { return flashLook_ == &config_->hitFlash.Value() ? flash_ : 0; }
    void SetCell(int row, int col) { row_ = row, col_ = col; }
    /// Returns the world position at which the brick stands in this cell.
    engine::Vector3 PlaceOf(int row, int col) const;
    /// Moves the brick to `place` with its colliders off, then calls `then`. The turn waits until then.
    void FlyTo(engine::Vector3 place, float seconds, std::function<void()> then);

    /// Shows or hides the flames or the ice of the brick's debuff. A mole hides them while it is in its hole.
    void ShowDebuff(bool isSeen);

    bool isBoss_ = false;

private:
    bool BreaksIce(const HitContext& hit) const;
    void SetIceHitDamage();
    void SetExtremelyCold(bool cold);
    void SetShieldRemain(int rounds);
    void BindDebuffEffect(const EffectPair& pair);
    /// Draws the effect (ice or a shield) on the brick's own layer. On the layer of effects it would glow inside the third chapter's console.
    void DrawWithIt(engine::Object* effect) const;
    void ShowHitPoints();
    void ShowDamageNumber();
    engine::Routine Sway(engine::Vector2 offset, float seconds);
    float RoomToSway(engine::Vector2 offset) const;

    BrickInfo info_;
    const BrickConfig* config_ = nullptr;
    int life_ = 0;
    float initialHp_ = 0, hp_ = 0;
    int row_ = 0, col_ = 0;
    bool isSwaying_ = false;
    engine::RoutineHandle sway_;

    DebuffType debuff_ = DebuffType::None;
    int debuffRounds_ = 0;
    bool extremelyCold_ = false, isDebuffSeen_ = true;
    EffectBinder debuffEffect_;
    int shieldRemain_ = 0;
    const BrickShieldConfig* shield_ = nullptr;
    EffectBinder shieldEffect_;

    // Hit points are shown in the next physics step, and the damage one step later, so that hits at the same time add up to one number.
    bool hpIsStale_ = false;
    int stepsSinceShown_ = 0;
    DamageNumberInfo waitingDamage_;
    engine::Ref<engine::FloatingNumber> number_;
    float flash_ = 0;
    const HitFlashConfig* flashLook_ = nullptr;
    struct Rest {
        engine::Vector3 position, scale{1, 1, 1};
        engine::Quaternion rotation;
        engine::Color color;
        engine::AssetRef<engine::Material> material;
    } rest_;  ///< how the main sprite looks without a flash
};

}  // namespace Vantorel
