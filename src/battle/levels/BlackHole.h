// The black hole of chapter 3. When a ball presses a switch, the hole draws all balls in, collapses, and throws the swallowed balls out in the upper
// part of the field. Then the battle takes place inside the big game console for some seconds (see `Level3`). The turn waits until the hole has gone.
#pragma once

#include <vector>

#include "battle/levels/SwitchBlocks.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

class BaseBall;

/// The balls that a black hole has swallowed. Balls that were called back to the character since are left out.
class SwallowedBalls {
public:
    void Add(BaseBall& ball);
    void Clear() { flights_.clear(); }
    std::vector<BaseBall*> StillInFlight() const;  ///< returns the swallowed balls that have not been called back to the character
    /// Throws the balls out at `place`, up and to the right, each at most with its launch speed.
    void ThrowOut(engine::Vector2 place) const;

private:
    struct Flight {
        engine::Ref<BaseBall> ball;
        int number;
    };
    std::vector<Flight> flights_;
};

class BlackHole final : public BaseButtonBlock {
public:
    /// Durations of the phases in real seconds, one for each field: the view shakes; the hole grows; it swallows balls (this takes 1.2 * `waitTime`);
    /// it collapses; it is gone; the exit appears; the balls fly out.
    float preShakeTime = 0.3f, inTime = 0.6f, waitTime = 1, smallTime = 0.4f, waitOutTime = 0.5f, outTime0 = 0.4f, outTime1 = 0.4f;
    float maxSize = 1.5f;
    float shakeStrength = 0.05f;
    engine::Ref<engine::Collider> collider;  ///< swallows the balls that touch it
    engine::Ref<engine::Object> outPos;  ///< place where the hole throws the swallowed balls out

    /// Maximum speed of a ball while the hole draws it in.
    static constexpr float FASTEST = 18;

    void OnButtonDown(int type) override;
    void OnCreated() override;
    void OnStep() override;
    void OnTriggerContact(const engine::Contact& contact) override;

    FIELDS_AND(BaseButtonBlock, preShakeTime, inTime, waitTime, smallTime, waitOutTime, outTime0, outTime1, maxSize, shakeStrength, collider, outPos)

private:
    engine::Routine Play();
    void GoInside();
    engine::Tween Grow(float size, float seconds);
    static engine::Tween ShakeTo(float strength, float seconds);

    bool isPlaying_ = false, isGetting_ = false;
    float gravityFactor_ = 0;
    SwallowedBalls balls_;
};

}  // namespace Vantorel
