// What every brick is: a kind, a place on the grid, hit points, a debuff, a shield, and the moments in which kinds differ.
//
// Bricks are pooled. A life begins with `Init` and `Enter` and ends with `Release`; `LifeNumber` tells one from the next, for calls that
// come later.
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

/// The debuff that a dying brick hands to what it leaves behind.
struct DebuffState {
    DebuffType type = DebuffType::None;
    int remainRounds = 0, fireLayer = 0;
};

class BaseBrick : public engine::Component {
public:
    /// Time of a move or an entry.
    static constexpr float MOVE_TIME = 0.3f;
    static constexpr int FOREVER = 9999;

    // Set in the template, or found by their names: "Root", "Root/Sprite", "Root/Text", "Root/Health". All may be missing.
    engine::Ref<engine::Object> root;  ///< the visible part, which sways and scales
    engine::Ref<engine::SpriteRenderer> mainSprite;
    engine::Ref<engine::TextRenderer> HpTMP;
    engine::Ref<HealthBar> health;

    // --- What it is ---
    BrickType brickType() const { return info_.brickType; }
    const BrickInfo& Info() const { return info_; }
    /// Its end wins the level, once no other boss stands.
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
    /// Calls back only while this life lasts.
    void AfterInThisLife(float seconds, std::function<void()> callback);

    bool isDestroyed = false;    ///< by the field; it may still be seen dying
    bool uninjurable = false;    ///< takes neither damage nor debuffs
    bool immuneElement = false;
    bool canMove = true, canHeal = true;
    bool hasMove = false;        ///< in the running move of the field
    int thunderCnt = 1, thunderConductTime = 0;  ///< marks and conductions of this round
    float coinDrop = 0, coinOffset = 0, energyDrop = 0;

    // --- A life ---
    virtual void Init(const BrickInfo& info);
    virtual void Enter(bool isAnimated);
    virtual void OnEntered() {}
    virtual void Release();
    /// For a battle that is left: what it has counted, and how it goes on with that.
    virtual void Save(BrickProgress& progress) const;
    virtual void GoOn(const BrickProgress& progress);

    // --- A round ---
    virtual void OnBossActionEnter();
    virtual void DoAction();  ///< its turn in the boss phase
    virtual void DoBeforeMove(bool endByClock);
    virtual void AfterMove(bool /*endByClock*/) {}
    /// A mechanism of the chapter may have taken its ground. It breaks small bricks.
    virtual void GiveWay() {}
    virtual bool IsEmpty(int row, int col) const;
    virtual engine::Vector2Int GetMovePosition() const;
    virtual void Move();
    virtual void MoveTo(int row, int col);

    // --- A hit ---
    virtual void OnHit(HitContext& hit, float damage);
    /// Turns this hit away there.
    virtual bool IsHard(const HitContext& /*hit*/, engine::Vector2 /*position*/) const { return false; }
    virtual void SetDamage(float value, HitContext& hit, int count);
    virtual void OnFinalDamage(FinalDamageInfo& damage, HitContext& hit);
    virtual void OnFinalRealDamage(HitContext& hit, float damage);
    virtual void OnHpZeroByDamage(HitContext& hit);
    virtual void OnDie();
    void PlayHitFlash(const HitContext& hit);
    /// Flashes, and shuts its eyes for a moment.
    void Wince();
    /// Closes its eyes and is gone. What has no eyes just goes.
    void FallAsleep() const;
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
    /// The flames or the ice around it; null without a debuff.
    const engine::Template* DebuffLooks() const { return debuffEffect_.Source(); }
    bool HasShield() const { return shieldRemain_ > 0 && shield_; }
    void SetShield(const BrickShieldConfig* shield, int rounds);
    void BreakShield(HitContext& hit);

    /// Whether one of its colliders lies there; one that sways may have left its cell.
    bool Covers(engine::Vector2 place) const;
    void SetAllColliderEnabled(bool enabled);
    /// In shares of what the template says; also where it is no box.
    void SetBoxColliderSize(engine::Vector2 share);
    void SetAllRendererEnabled(bool enabled);
    void SetHpTextActive(bool active);

    void OnCreated() override;
    void OnFrame() override;
    void OnStep() override;

    FIELDS(root, mainSprite, HpTMP, health)

protected:
    virtual void OnShieldChange(int old, int now);
    /// The kind's picture for this level and background.
    virtual const engine::Sprite* Picture() const { return config_->picture.Value().Value().Get(); }
    void RefreshPicture();
    template <class T>
    const T& ConfigAs() const {
        return static_cast<const T&>(*config_);
    }
    void StartFlash(const HitFlashConfig& look);
    /// Without one, bricks are drawn together again.
    void EndFlash();
    void FadeFlash(float seconds);
    /// What is left of the last hit's flash, from 1 down to 0.
    float HitFlash() const { return flashLook_ == &config_->hitFlash.Value() ? flash_ : 0; }
    void SetCell(int row, int col) { row_ = row, col_ = col; }
    /// Where the cell is in the world.
    engine::Vector3 PlaceOf(int row, int col) const;
    /// Moves the brick there, untouchable on the way; the turn waits.
    void FlyTo(engine::Vector3 place, float seconds, std::function<void()> then);

    /// Flames and ice; not over who has crept into its hole.
    void ShowDebuff(bool isSeen);

    bool isBoss_ = false;

private:
    bool BreaksIce(const HitContext& hit) const;
    void SetIceHitDamage();
    void SetExtremelyCold(bool cold);
    void SetShieldRemain(int rounds);
    void BindDebuffEffect(const EffectPair& pair);
    /// Puts ice or a shield on the brick's own layer: on that of the effects it would glow inside the third chapter's console.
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

    // What is shown: hit points in the next step, damage one step later, so that hits gather.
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
    } rest_;  ///< of the main sprite
};

}  // namespace Vantorel
