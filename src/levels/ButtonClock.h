// The hand of the second chapter's clock: it ticks with the pendulum, and a switch of the field stops the time.
//
// The hand then races and comes to rest on one of two sides. When time goes on, all balls fly where it points.
#pragma once

#include "engine/base/Curve.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "levels/SwitchBlocks.h"

namespace Vantorel {

class ButtonClock final : public BaseButtonBlock {
public:
    float inTime = 0.5f, waitTime = 0.6f, waitOutTime = 0.5f, outTime1 = 0.4f;  ///< slower, still, trembling, back to normal: real seconds
    float shakeStrength = 0.08f;
    engine::Ref<engine::Object> outPos;  ///< the hand; it points along its own x axis
    engine::Curve rotateCurve;           ///< the ease of its race
    bool beenTaken = false;              ///< by the boss, whose pieces a stop pulls apart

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
