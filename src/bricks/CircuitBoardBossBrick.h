// The boss of the third chapter: a games console that covers ten cells. Balls hurt it only at its two controllers. While the battle is played inside
// the console, skills and elements also hurt its bare circuit board.
#pragma once

#include "bricks/LevelBrick.h"

namespace Vantorel {

class CircuitBoardBossBrick final : public LevelBrick {
public:
    engine::Ref<engine::Object> leftPad, rightPad;
    engine::Ref<engine::SpriteRenderer> mengban;       ///< the cover that hides the boss in the wall until it comes
    engine::Ref<engine::SpriteRenderer> neibu;         ///< the boss's closed shell, shown while the battle is outside the console
    engine::Ref<engine::SpriteRenderer> circuitBoard;  ///< the boss's bare circuit board, shown while the battle is inside the console

    /// Starts the boss's entrance: the cover fades and the controllers slide out. `hold` keeps the turn waiting until the entrance is over.
    void SetBossActive(RemainEvent::Hold hold);
    void EnterInside();
    void ExitInside();

    bool IsHard(const HitContext& hit, engine::Vector2 position) const override;
    void OnHit(HitContext& hit, float damage) override;
    void SetDamage(float value, HitContext& hit, int count) override;
    void OnHpZeroByDamage(HitContext& hit) override;
    void OnDie() override;
    void OnFirstFrame() override;

    FIELDS_AND(LevelBrick, leftPad, rightPad, mengban, neibu, circuitBoard)

private:
    const engine::Sprite* Picture() const override;  ///< null for the bare circuit board, which keeps its own sprite
    void ShowInside(bool isInside);
    void ShowHitsOn(engine::SpriteRenderer& picture);
};

/// A controller of the console that is the boss of chapter 3. It only flashes where a ball hits it; the boss takes the damage. Its sprite is on a
/// child object, because sprites change their layer while the battle is inside the console, but the collider must not.
class Gamepad final : public engine::Component {
public:
    void OnSolidContact(const engine::Contact& contact) override;
    void OnTriggerContact(const engine::Contact& contact) override;
    void OnFrame() override;

private:
    void Flash(const engine::Contact& contact, engine::Vector2 place);
    float flash_ = 0;
};

}  // namespace Vantorel
