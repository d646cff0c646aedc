// Time as the game sees it: constant within a frame, driven by the machine's clock or by a test's hand.
// Nothing else reads the wall clock.
#pragma once

#include <cstdint>
#include <optional>

namespace engine {

class Time {
public:
    static constexpr float FIXED_STEP = 0.02f;
    /// The longest frame that the game sees by the machine's clock.
    static constexpr float LONGEST_FRAME = 0.1f;

    /// Scaled seconds since the start, and the length of this frame; inside a physics step the length is FIXED_STEP.
    static float Now() { return static_cast<float>(ExactNow()); }
    static double ExactNow();
    static float Delta();
    static float UnscaledDelta();
    static double UnscaledNow();
    /// Real seconds since the app started; runs on while paused, in the background, during loading and while the machine sleeps.
    static double Real();
    /// The real length of the last frame, not cut.
    static float RealDelta();
    static int64_t Frame();
    /// Whether a moment has been reached. A hair of tolerance: five frames of 0.02 s make 0.1 s, whatever rounding says.
    static bool HasCome(double moment, double now) { return now >= moment - 1e-5; }

    /// Any value >= 0, at any moment. It changes the number of steps, never their length.
    static float Scale();
    static void SetScale(float scale);

    /// The device's date: UTC seconds since 1970, and the local offset in seconds.
    static double DeviceUtc();
    static int ZoneOffset();
};

/// What moves the time: the engine's frame, and tests.
class Clock {
public:
    static void Reset();
    static void BeginFrame(float unscaledDelta, float realDelta);
    /// True as long as a physics step is due; `Time::Delta` is its length until `EndSteps`.
    static bool BeginStep();
    static void EndSteps();
    /// How far time has gone into the next step, 0 to 1.
    static float ShareOfNextStep();

    /// By hand: real time and the device's date move only with the frames.
    static void DriveByHand(double deviceUtc, int zoneOffset);
    static void SetDeviceUtc(double seconds);
    static void SetZoneOffset(int seconds);
    /// The machine's clock, which runs on while the machine sleeps.
    static double MachineSeconds();
    static void SleepUntil(double machineSeconds);
};

}  // namespace engine
