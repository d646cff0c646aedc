// The hand of the second chapter's clock. It ticks with the pendulum, and stops the time when a ball presses a switch of the field.
//
// During a time stop the hand turns fast, and ends up pointing up to the right or up to the left. When time goes on, all balls fly in this direction.
#pragma once

#include "battle/levels/SwitchBlocks.h"
#include "engine/base/Curve.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

class ButtonClock final : public BaseButtonBlock {
public:
    /// Durations of a time stop, in real seconds. Time slows down for `inTime`, stands still for `waitTime` + 2 * `waitOutTime`, and gets back to
    /// normal for `outTime1`.
    float inTime = 0.5f, waitTime = 0.6f, waitOutTime = 0.5f, outTime1 = 0.4f;
    float shakeStrength = 0.08f;
    engine::Ref<engine::Object> outPos;  ///< the clock's hand, which points along its own x axis
    engine::Curve rotateCurve;  ///< easing of the fast turn that the clock's hand makes during a time stop
    /// Whether the boss has taken the clock's hand from the wall. If so, a time stop also pulls the boss's pieces apart.
    bool beenTaken = false;

    void OnButtonDown(int type) override;
    void OnCreated() override;

    FIELDS_AND(BaseButtonBlock, inTime, waitTime, waitOutTime, outTime1, shakeStrength, outPos, rotateCurve)

private:
    void OnPendulum();
    void Race();
    void LeanIn(float viewSize);
    void Shake(float seconds, float strength) const;
    engine::Routine StopTime();
    engine::Routine CircleOpens();

    bool isPlaying_ = false;
    engine::Tween tick_;
};

}  // namespace Vantorel
