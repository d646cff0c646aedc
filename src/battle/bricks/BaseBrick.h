// The base of all bricks: kind, cell, hit points, debuff and shield, and the virtual functions in which the kinds of bricks differ.
//
// Brick objects are pooled, except for `LevelBrick`: one object serves as several bricks, one after the other. Each life begins with `Init` and
// `Enter`, and ends with `Release`. Callbacks and routines that may run later compare `LifeNumber`, to notice that the object has become another
// brick.
#pragma once

#include "archive/EventRecord.h"
#include "battle/bricks/HealthBar.h"
#include "battle/combat/DamageCalculator.h"
#include "battle/combat/EffectManager.h"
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

/// The debuff of a brick: it burns or is frozen. If the brick splits, its copies get the same debuff.
struct DebuffState {
    DebuffType type = DebuffType::None;
    int remainRounds = 0, fireLayer = 0;
};

class BaseBrick : public engine::Component {
public:
    /// Seconds that most bricks take to move to another cell, or to drop into the field.
    static constexpr float MOVE_TIME = 0.3f;
    static constexpr int FOREVER = 9999;  ///< number of rounds for a shield that never ends by itself

    // --- Parts. Those that the template doesn't set are found by their names: "Root", "Root/Sprite", "Root/Text", "Root/Health" ---
    engine::Ref<engine::Object> root;  ///< the child object that animations move and scale
    engine::Ref<engine::SpriteRenderer> mainSprite;
    engine::Ref<engine::TextRenderer> HpTMP;
    engine::Ref<HealthBar> health;

    // --- State ---
    BrickType brickType() const { return info_.brickType; }
    const BrickInfo& Info() const { return info_; }
    /// Makes the death of this boss win the level. If other bosses are still alive then, the death of the last one wins it.
    void MakeFinalBoss() { info_.isFinalBoss = true; }
    const BrickConfig& Config() const { return *config_; }
    bool isProp() const { return config_ && config_->isProp; }
    virtual bool isBoss() const { return false; }
    /// Returns whether the brick hurts the player if he lets it reach the last row. Props, stars and fixed bricks don't.
    bool IsHarmful() const { return canMove && !isProp() && brickType() != BrickType::StarBrick; }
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

    bool isDestroyed = false;    ///< the brick is dead, though its death animation may still run
    bool uninjurable = false;    ///< the brick takes neither damage nor debuffs
    bool immuneElement = false;
    bool canMove = true, canHeal = true;
    bool hasMove = false;        ///< the field is moving down, and this brick has already made its move
    int thunderCnt = 1, thunderConductTime = 0;  ///< in this round: factor of thunder damage to the brick, and how often lightning has jumped to it
    float coinDrop = 0, coinOffset = 0, energyDrop = 0;

    // --- Life cycle ---
    virtual void Init(const BrickInfo& info);
    virtual void Enter(bool isAnimated);
    virtual void OnEntered() {}  ///< called once, when a new brick has arrived in its cell
    virtual void Release();
    /// Writes what a saved battle needs beyond `BrickInfo`, such as the rounds that the brick has counted. `Restore` reads it when the battle is
    /// continued.
    virtual void Save(BrickProgress& progress) const;
    virtual void Restore(const BrickProgress& progress);

    // --- In each round ---
    /// Called in each round after the shot: adds the brick to the queue of bricks that act (`BrickManager::actionQueue`).
    virtual void OnBossActionEnter();
    virtual void DoAction();  ///< performs the brick's action of the round, such as healing; bricks act after the shot, one after the other
    /// Called before the bricks move one row down. `endByClock`: whether this is the extra move that a clock brick causes.
    virtual void DoBeforeMove(bool endByClock);
    virtual void AfterMove(bool /*endByClock*/) {}
    /// Moves a big brick away if one of its cells has been closed, for example by a portal. No-op for small bricks.
    virtual void GiveWay() {}
    /// Returns whether the brick can enter this cell. Bosses check all cells that they would cover.
    virtual bool IsEmpty(int row, int col) const;
    virtual engine::Vector2Int GetMovePosition() const;
    virtual void Move();
    virtual void MoveTo(int row, int col);

    // --- Hits and damage ---
    virtual void OnHit(HitContext& hit, float damage);
    /// Returns whether the brick is hard for this hit at `position`, in world space. If so, the hit's element has no effect, and the hit often does
    /// no damage.
    virtual bool IsHard(const HitContext& /*hit*/, engine::Vector2 /*position*/) const { return false; }
    virtual void SetDamage(float value, HitContext& hit, int count);
    virtual void OnFinalDamage(FinalDamageInfo& damage, HitContext& hit);
    virtual void OnFinalRealDamage(HitContext& hit, float damage);
    virtual void OnHpZeroByDamage(HitContext& hit);
    virtual void OnDie();  ///< called once in a life, after `isDestroyed` was set; to kill a brick, call `BrickManager::DestroyBrick`
    virtual void GoOnDying() { OnDie(); }  ///< goes on with a death that had begun before the battle was left
    void PlayHitFlash(const HitContext& hit);
    /// Lets the brick flash, and show its hurt face for a moment.
    void Wince();
    /// Shows the brick falling asleep, which is its death animation. No-op for bosses, and for bricks that have neither a sleeping nor a hurt face.
    void FallAsleep() const;
    /// Heals `num` hit points plus the fraction `rate` of the initial hit points. Buffs may reduce the amount. No-op if the brick can't be healed.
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

    /// Returns whether `place`, in world space, lies in one of the brick's colliders. The brick's cell doesn't tell that, because a swaying brick
    /// leaves its cell.
    bool Covers(engine::Vector2 place) const;
    void SetAllColliderEnabled(bool enabled);
    /// Scales all colliders of the brick, not only boxes. `share` {1, 1} stands for their size in the template.
    void SetBoxColliderSize(engine::Vector2 share);
    void SetAllRendererEnabled(bool enabled);
    void SetHpTextActive(bool active);
    /// Draws an effect on the brick, such as ice or the sign of a skill, on the same render layer as the brick. On the usual layer of effects it
    /// would glow in some scenes of chapter 3.
    void DrawWithIt(engine::Object* effect) const;

    void OnCreated() override;
    void OnFrame() override;
    void OnStep() override;

    FIELDS(root, mainSprite, HpTMP, health)

protected:
    virtual void OnShieldChange(int old, int now);
    /// Returns the sprite that the brick should show now; null if it keeps its current sprite.
    virtual const engine::Sprite* Picture() const { return config_->picture.Value().Value().Get(); }
    void RefreshPicture();
    template <class T>
    const T& ConfigAs() const {
        return static_cast<const T&>(*config_);
    }
    void StartFlash(const HitFlashConfig& look);
    /// Shows that a hit has done no damage: the brick flashes and, if `isHeard`, plays a sound of its own. No-op while the flash of the last hit that
    /// did damage is still visible.
    void ShowInvalidHit(const HitContext& hit, const DialBrickConfig& looks, bool isHeard = true);
    /// Ends the flash, and gives the sprite its shared material back, so that bricks are drawn in one batch again.
    void EndFlash();
    /// Shows the hurt face until the next hit, without a flash.
    void StayHurt();
    void FadeFlash(float seconds);
    /// Returns how much is left of the flash of the last hit that did damage: from 1 at the hit down to 0.
    float HitFlash() const { return flashLook_ == &config_->hitFlash.Value() ? flash_ : 0; }
    virtual void SetCell(int row, int col) { row_ = row, col_ = col; }
    /// Returns the world position at which the brick stands in this cell.
    engine::Vector3 PlaceOf(int row, int col) const;
    /// Moves the brick to `place` within `seconds`, with its colliders switched off, and calls `then` on arrival. The turn waits for the arrival.
    void FlyTo(engine::Vector3 place, float seconds, std::function<void()> then);

    /// Shows or hides the flames or the ice of the brick's debuff. A mole hides them while it is in its hole.
    void ShowDebuff(bool isSeen);

private:
    bool BreaksIce(const HitContext& hit) const;
    void SetIceHitDamage();
    void SetExtremelyCold(bool cold);
    void SetShieldRemain(int rounds);
    void BindDebuffEffect(const EffectPair& pair);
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

    bool hpIsStale_ = false;  ///< the hit points have changed since they were last displayed
    int stepsSinceShown_ = 0;
    DamageNumberInfo waitingDamage_;  ///< damage that is not displayed yet: simultaneous hits add up to one number
    engine::Ref<engine::FloatingNumber> number_;
    float flash_ = 0;
    const HitFlashConfig* flashLook_ = nullptr;
    struct Rest {
        engine::Vector3 position, scale{1, 1, 1};
        engine::Quaternion rotation;
        engine::Color color;
        engine::AssetRef<engine::Material> material;
    } rest_;  ///< the main sprite's transform, colour and material in the template, without flashes and animations
};

}  // namespace Vantorel
