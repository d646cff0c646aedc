// Plays sound events by their paths. An empty path plays nothing.
#pragma once

#include <string_view>

#include "engine/media/Sound.h"

namespace Vantorel {

class SoundManager {
public:
    static void Play(std::string_view path) {
        if (!path.empty()) engine::Sounds::Play(path);
    }
    /// Turns all sound off or on, and saves the player's choice on this device.
    static void SetMute(bool isMuted);
    /// Turns the sound off or on, as the player has chosen it on this device. Called at the start of the game.
    static void ApplySavedMute();
};

}  // namespace Vantorel
