// Time as the game sees it: constant within a frame, driven by the machine's clock or by a test's hand.
// Nothing else reads the wall clock.
#pragma once

#include <cstdint>

namespace engine {

class Time {
public:
    static constexpr float FIXED_STEP = 0.02f;

    /// Scaled seconds since the start, and the length of this frame; inside a physics step the length is FIXED_STEP.
    static float Now();
    static float Delta();
    static float UnscaledDelta();
    static double UnscaledNow();
    /// Real seconds since the app started; runs on while paused, in the background, during loading and while the machine sleeps.
    static double Real();
    /// The real length of the last frame, not cut.
    static float RealDelta();
    static int64_t Frame();

    /// Any value >= 0, at any moment. It changes the number of steps, never their length.
    static float Scale();
    static void SetScale(float scale);

    /// The device's date: UTC seconds since 1970, and the local offset in seconds.
    static double DeviceUtc();
    static int ZoneOffset();
};

}  // namespace engine
