#include "engine/scene/Time.h"

#include <time.h>

#include <algorithm>
#include <chrono>
#include <thread>

namespace engine {

namespace {

struct State {
    double now = 0, unscaledNow = 0;
    float delta = 0, unscaledDelta = 0, realDelta = 0, scale = 1;
    bool isInStep = false;
    double stepDebt = 0;  // scaled time not yet covered by physics steps
    int64_t frame = 0;
    double start = 0, real = 0;

    bool isByHand = false;
    double deviceUtc = 0;
    int zoneOffset = 0;
};
State state;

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

double Time::ExactNow() { return state.now; }
float Time::Delta() { return state.isInStep ? FIXED_STEP : state.delta; }
float Time::UnscaledDelta() { return state.unscaledDelta; }
double Time::UnscaledNow() { return state.unscaledNow; }
double Time::Real() { return state.real; }
float Time::RealDelta() { return state.realDelta; }
int64_t Time::Frame() { return state.frame; }
float Time::Scale() { return state.scale; }
void Time::SetScale(float scale) { state.scale = scale > 0 ? scale : 0; }

double Time::DeviceUtc() {
    if (state.isByHand) return state.deviceUtc;
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

int Time::ZoneOffset() {
    if (state.isByHand) return state.zoneOffset;
    time_t now = time(nullptr);
    tm local{};
    localtime_r(&now, &local);
    return static_cast<int>(local.tm_gmtoff);
}

void Clock::Reset() {
    state = State();
    state.start = MachineSeconds();
}

void Clock::BeginFrame(float unscaledDelta, float realDelta) {
    ++state.frame;
    state.unscaledDelta = unscaledDelta;
    state.realDelta = realDelta;
    state.delta = unscaledDelta * state.scale;
    state.now += state.delta;
    state.unscaledNow += unscaledDelta;
    state.stepDebt += state.delta;
    state.real = state.isByHand ? state.real + unscaledDelta : MachineSeconds() - state.start;
    if (state.isByHand) state.deviceUtc += unscaledDelta;
}

bool Clock::BeginStep() {
    bool isStill = state.scale <= 0;  // since this frame began: what is due waits until time goes on
    if (isStill || !Time::HasCome(Time::FIXED_STEP, state.stepDebt)) return false;
    state.stepDebt -= Time::FIXED_STEP;
    state.isInStep = true;
    return true;
}

void Clock::EndSteps() { state.isInStep = false; }
float Clock::ShareOfNextStep() { return std::clamp(static_cast<float>(state.stepDebt / Time::FIXED_STEP), 0.0f, 1.0f); }

void Clock::DriveByHand(double deviceUtc, int zoneOffset) {
    state.isByHand = true;
    state.deviceUtc = deviceUtc;
    state.zoneOffset = zoneOffset;
}
void Clock::SetDeviceUtc(double seconds) { state.deviceUtc = seconds; }
void Clock::SetZoneOffset(int seconds) { state.zoneOffset = seconds; }

}  // namespace engine
