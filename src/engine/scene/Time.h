// The game's time in seconds. `Now`, `UnscaledNow` and `Real` change only between frames, so that all code of a frame sees the same time; `DeviceUtc`
// runs on. Tests advance the time by hand, so game code must read it here and never ask the machine's clock itself.
#pragma once

#include <cstdint>
#include <optional>

namespace engine {

class Time {
public:
    static constexpr float FIXED_STEP = 0.02f;  ///< seconds of game time that a physics step lasts
    /// The maximum length of a frame in seconds. A frame that took longer counts as this long, so that the game doesn't jump after a delay.
    static constexpr float LONGEST_FRAME = 0.1f;

    /// Seconds of game time since the engine started. `Scale` sets how fast game time passes.
    static float Now() { return static_cast<float>(ExactNow()); }
    static double ExactNow();
    /// The length of this frame in seconds of game time (see `Scale`); inside a physics step `FIXED_STEP`.
    static float Delta();
    static float UnscaledDelta();
    static double UnscaledNow();
    /// Real seconds from the start of the engine to the beginning of this frame. They also pass while the game is paused, in the background or
    /// loading, and while the machine sleeps.
    static double Real();
    /// The length of this frame in real seconds, not limited to `LONGEST_FRAME`.
    static float RealDelta();
    static int64_t Frame();
    /// True if `now` has reached `moment`. Tolerates rounding errors, so that after five frames of 0.02 s a wait of 0.1 s is over.
    static bool HasCome(double moment, double now) { return now >= moment - 1e-5; }

    /// The speed of game time: 1 is normal, and 0 stops it. It changes how many physics steps a frame has, never their length.
    static float Scale();
    static void SetScale(float scale);

    /// The device's date and time, in seconds since 1970 (UTC). The player can change them.
    static double DeviceUtc();
    /// Seconds by which local time is ahead of UTC at `utc`, in seconds since 1970: summer time changes it. The time zone is the one in which the
    /// device is now.
    static int ZoneOffset(int64_t utc);
};

/// Advances `Time`. Only for the engine's frame loop and for tests.
class Clock {
public:
    static void Reset();
    static void BeginFrame(float unscaledDelta, float realDelta);
    /// Begins the next physics step of this frame. Returns false if no more steps are due. `Time::Delta` is `FIXED_STEP` until `EndSteps`.
    static bool BeginStep();
    static void EndSteps();
    /// How much of the next physics step's time has already passed, from 0 to 1. Drawing uses it to place bodies between two steps.
    static float ShareOfNextStep();

    /// For tests: sets the device's date and time zone. From this call on, the date and real time advance only with the frames, by their length.
    static void DriveByHand(double deviceUtc, int zoneOffset);
    static void SetDeviceUtc(double seconds);
    static void SetZoneOffset(int seconds);
    /// Makes summer time, which is an hour ahead, begin at `utc`.
    static void SetSummerTime(int64_t utc);
    /// Seconds of a clock that the player can't change, and that also runs while the machine sleeps.
    static double MachineSeconds();
    static void SleepUntil(double machineSeconds);
};

}  // namespace engine
