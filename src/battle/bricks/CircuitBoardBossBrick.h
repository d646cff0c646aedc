// The boss of chapter 3: a big game console with two controllers. Balls hurt it only at the controllers. For some seconds at a time the battle takes
// place inside the console (see `Level3`): then skills and elements, but not balls, hurt the boss everywhere.
#pragma once

#include "battle/bricks/LevelBrick.h"

namespace Vantorel {

class CircuitBoardBossBrick final : public LevelBrick {
public:
    engine::Ref<engine::Object> leftPad, rightPad;
    engine::Ref<engine::SpriteRenderer> mengban;       ///< the cover that hides the boss in the wall until it comes
    /// The boss, a big game console, seen from outside, although `neibu` means "inside". Hidden while the battle takes place inside the console.
    engine::Ref<engine::SpriteRenderer> neibu;
    engine::Ref<engine::SpriteRenderer> circuitBoard;  ///< the inside of the boss, a big game console; shown while the battle takes place in there
    engine::Ref<engine::Object> beam;  ///< the bright line to which the console shrinks when it dies; inactive until then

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

    FIELDS_AND(LevelBrick, leftPad, rightPad, mengban, neibu, circuitBoard, beam)

private:
    /// Returns the sprite that the boss should show now. Null while the battle takes place inside the boss: then its sprite stays as it is.
    const engine::Sprite* Picture() const override;
    void ShowInside(bool isInside);
    void ShowFrightened();
    void ShowHitsOn(engine::SpriteRenderer& picture);
};

/// One of the two controllers of the game console. It only flashes where a ball hits it: the boss takes the damage. Its sprite must be on a child
/// object, because the boss changes the layer of its sprites.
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
