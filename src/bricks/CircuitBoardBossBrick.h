// The boss of the third chapter: a games console over ten cells. Balls hurt it at its two controllers only. While the battle is inside,
// its bare board is hurt by whatever is no plain ball.
#pragma once

#include "bricks/LevelBrick.h"

namespace Vantorel {

class CircuitBoardBossBrick final : public LevelBrick {
public:
    engine::Ref<engine::Object> leftPad, rightPad;
    engine::Ref<engine::SpriteRenderer> mengban;       ///< the cover on the wall, until the boss comes
    engine::Ref<engine::SpriteRenderer> neibu;         ///< its closed shell
    engine::Ref<engine::SpriteRenderer> circuitBoard;  ///< what is seen of it inside

    /// The cover fades and the controllers slide out; then the turn goes on.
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
    const engine::Sprite* Picture() const override;  ///< the bare board keeps its own
    void ShowInside(bool isInside);
    void ShowHitsOn(engine::SpriteRenderer& picture);
};

/// A controller of the boss. It shows hits of its own; the boss takes the damage. Its picture is a child, which changes its layer inside.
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
