// The hand of the second chapter's clock: it ticks with the pendulum, and stops the time when a switch of the field is pressed.
//
// The hand then turns fast, and stops up to the right or up to the left. When time goes on, all balls fly where it points.
#pragma once

#include "engine/base/Curve.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "levels/SwitchBlocks.h"

namespace Vantorel {

class ButtonClock final : public BaseButtonBlock {
public:
    /// Duration of each phase of a time stop, in real seconds: time slows down, stands still, the view trembles, and time gets back to normal.
    float inTime = 0.5f, waitTime = 0.6f, waitOutTime = 0.5f, outTime1 = 0.4f;
    float shakeStrength = 0.08f;
    engine::Ref<engine::Object> outPos;  ///< the clock's hand, which points along its own x axis
    engine::Curve rotateCurve;           ///< easing of the hand's fast turn
    bool beenTaken = false;              ///< the boss has taken the hand: a time stop then also pulls its pieces apart

    void OnButtonDown(int type) override;
    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS_AND(BaseButtonBlock, inTime, waitTime, waitOutTime, outTime1, shakeStrength, outPos, rotateCurve)

private:
    void OnPendulum();
    void Race();
    void LeanIn(float viewSize);
    void Shake(float seconds, float strength) const;
    engine::Routine StopTime();
    engine::Routine CircleOpens();
    engine::Routine CircleCloses();

    bool isPlaying_ = false;
    engine::Tween tick_;
};

}  // namespace Vantorel
