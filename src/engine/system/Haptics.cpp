#include "engine/system/Haptics.h"

#include <SDL.h>

#include <algorithm>
#include <deque>

#include "engine/base/Math.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

struct Due {
    double at;
    HapticPulse pulse;
};
std::deque<Due> waiting;
std::vector<HapticPulse> played;

void Rumble(const HapticPulse& pulse) {
    played.push_back(pulse);
    if (played.size() > 1000) played.erase(played.begin());
    auto strength = [&](float share) { return static_cast<Uint16>(65535 * pulse.amplitude * share); };
    for (int i = 0; i < SDL_NumJoysticks(); ++i)
        if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(i)))
            SDL_GameControllerRumble(pad, strength(1 - pulse.frequency), strength(pulse.frequency), static_cast<Uint32>(pulse.seconds * 1000));
}

}  // namespace

void Haptics::Play(HapticPulse pulse) {
    waiting.clear();
    Rumble({Clamp01(pulse.amplitude), Clamp01(pulse.frequency), std::max(pulse.seconds, 0.0f)});
}

void Haptics::Play(std::span<const float> seconds, std::span<const float> amplitudes) {
    waiting.clear();
    double at = Time::Real();
    for (size_t i = 0; i < std::min(seconds.size(), amplitudes.size()); ++i) {
        if (amplitudes[i] > 0) waiting.push_back({at, {Clamp01(amplitudes[i]), 0.5f, seconds[i]}});
        at += seconds[i];
    }
    Update();
}

std::vector<HapticPulse> Haptics::TakePlayed() { return std::exchange(played, {}); }

void Haptics::Reset() {
    waiting.clear();
    played.clear();
}

void Haptics::Update() {
    while (!waiting.empty() && waiting.front().at <= Time::Real()) {
        Rumble(waiting.front().pulse);
        waiting.pop_front();
    }
}

}  // namespace engine
