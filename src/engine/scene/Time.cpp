#include "engine/scene/Time.h"

#include <time.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <thread>

namespace engine {

namespace {

struct ClockState {
    double now = 0, unscaledNow = 0;
    float delta = 0, unscaledDelta = 0, realDelta = 0, scale = 1;
    bool isInStep = false;
    double stepDebt = 0;  // scaled time not yet covered by physics steps
    int64_t frame = 0;
    double start = 0, real = 0;

    bool isByHand = false;
    double deviceUtc = 0;
    int zoneOffset = 0;
    std::optional<int64_t> summerTime;  // beginning of summer time, in seconds since 1970
};
ClockState clockState;

}  // namespace

double Clock::MachineSeconds() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

void Clock::SleepUntil(double machineSeconds) {
    double left = machineSeconds - MachineSeconds();
    if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
}

double Time::ExactNow() { return clockState.now; }
float Time::Delta() { return clockState.isInStep ? FIXED_STEP : clockState.delta; }
float Time::UnscaledDelta() { return clockState.unscaledDelta; }
double Time::UnscaledNow() { return clockState.unscaledNow; }
double Time::Real() { return clockState.real; }
float Time::RealDelta() { return clockState.realDelta; }
int64_t Time::Frame() { return clockState.frame; }
float Time::Scale() { return clockState.scale; }
void Time::SetScale(float scale) { clockState.scale = scale > 0 ? scale : 0; }

double Time::DeviceUtc() {
    if (clockState.isByHand) return clockState.deviceUtc;
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

int Time::ZoneOffset(int64_t utc) {
    constexpr int HOUR = 3600;
    if (clockState.isByHand) return clockState.zoneOffset + (clockState.summerTime && utc >= *clockState.summerTime ? HOUR : 0);
    tzset();  // `localtime_r` alone would keep the time zone in which the game was started, although the player has travelled on
    time_t moment = utc;
    tm local{};
    localtime_r(&moment, &local);
    return static_cast<int>(local.tm_gmtoff);
}

void Clock::Reset() {
    clockState = ClockState();
    clockState.start = MachineSeconds();
}

void Clock::BeginFrame(float unscaledDelta, float realDelta) {
    ++clockState.frame;
    clockState.unscaledDelta = unscaledDelta;
    clockState.realDelta = realDelta;
    clockState.delta = unscaledDelta * clockState.scale;
    clockState.now += clockState.delta;
    clockState.unscaledNow += unscaledDelta;
    clockState.stepDebt += clockState.delta;
    clockState.real = clockState.isByHand ? clockState.real + unscaledDelta : MachineSeconds() - clockState.start;
    if (clockState.isByHand) clockState.deviceUtc += unscaledDelta;
}

bool Clock::BeginStep() {
    bool isStill = clockState.scale <= 0;  // if set to 0 during this frame, the steps that are still due wait until time runs again
    if (isStill || !Time::HasCome(Time::FIXED_STEP, clockState.stepDebt)) return false;
    clockState.stepDebt -= Time::FIXED_STEP;
    clockState.isInStep = true;
    return true;
}

void Clock::EndSteps() { clockState.isInStep = false; }
float Clock::ShareOfNextStep() { return std::clamp(static_cast<float>(clockState.stepDebt / Time::FIXED_STEP), 0.0f, 1.0f); }

void Clock::DriveByHand(double deviceUtc, int zoneOffset) {
    clockState.isByHand = true;
    clockState.deviceUtc = deviceUtc;
    clockState.zoneOffset = zoneOffset;
}
void Clock::SetDeviceUtc(double seconds) { clockState.deviceUtc = seconds; }
void Clock::SetZoneOffset(int seconds) { clockState.zoneOffset = seconds; }
void Clock::SetSummerTime(int64_t utc) { clockState.summerTime = utc; }

}  // namespace engine
