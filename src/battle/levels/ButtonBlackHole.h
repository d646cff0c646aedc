// A black hole that any chapter can have. It opens for a moment when a ball presses a switch. Then it slows and hides the balls that touch it, and
// throws them out at a fixed place. Chapter 3 has another one, which also slows down the game time (`BlackHole`).
#pragma once

#include "battle/levels/BlackHole.h"

namespace Vantorel {

class ButtonBlackHole final : public BaseButtonBlock {
public:
    /// Durations of the phases in seconds, one for each field: the hole grows; it stays open; it swallows the balls; it is closed; the exit opens;
    /// the balls fly out.
    float inTime = 0.6f, waitTime = 1, smallTime = 0.4f, waitOutTime = 0.5f, outTime0 = 0.4f, outTime1 = 0.4f;
    float maxSize = 1.5f, shakeStrength = 0.05f;
    engine::Ref<engine::Collider> collider;
    engine::Ref<engine::Object> outPos;

    void OnButtonDown(int type) override;
    void OnTriggerContact(const engine::Contact& contact) override;
    void OnStep() override;

    FIELDS_AND(BaseButtonBlock, inTime, waitTime, smallTime, waitOutTime, outTime0, outTime1, maxSize, shakeStrength, collider, outPos)

private:
    engine::Routine Play();

    bool isPlaying_ = false, isGetting_ = false, isOuting_ = false;
    SwallowedBalls balls_;
};

}  // namespace Vantorel
