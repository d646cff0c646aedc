#include "engine/system/Audio.h"

#include <SDL.h>

#include <algorithm>

#include "engine/base/Log.h"

namespace engine {

std::optional<Recording> DecodeWave(std::string_view bytes) {
    SDL_AudioSpec spec{};
    Uint8* decoded = nullptr;
    Uint32 length = 0;
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (!stream || !SDL_LoadWAV_RW(stream, 1, &spec, &decoded, &length)) return std::nullopt;
    std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> kept(decoded, SDL_FreeWAV);

    Recording recording;
    recording.channels = std::min<int>(spec.channels, 2);
    SDL_AudioCVT convert{};
    if (SDL_BuildAudioCVT(&convert, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, static_cast<Uint8>(recording.channels), SAMPLE_RATE) < 0)
        return std::nullopt;
    std::vector<Uint8> work;
    if (convert.needed) {
        work.resize(static_cast<size_t>(length) * static_cast<size_t>(convert.len_mult));
        std::copy_n(decoded, length, work.begin());
        convert.buf = work.data();
        convert.len = static_cast<int>(length);
        if (SDL_ConvertAudio(&convert) != 0) return std::nullopt;
        decoded = convert.buf;
        length = static_cast<Uint32>(convert.len_cvt);
    }
    const auto* samples = reinterpret_cast<const int16_t*>(decoded);
    recording.samples.assign(samples, samples + length / 2);
    return recording;
}

struct Speaker::State {
    Source source;
    SDL_AudioDeviceID device = 0;
};

Speaker::Speaker(Source source) : state_(std::make_unique<State>()) {
    state_->source = std::move(source);
    SDL_AudioSpec wanted{};
    wanted.freq = SAMPLE_RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = state_.get();
    wanted.callback = [](void* state, Uint8* buffer, int size) {
        static_cast<State*>(state)->source({reinterpret_cast<float*>(buffer), static_cast<size_t>(size) / sizeof(float)});
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) state_->device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (IsOpen()) SDL_PauseAudioDevice(state_->device, 0);
    else LogInfo("the game plays no sound, because no audio device can be opened: {}", SDL_GetError());
}

Speaker::~Speaker() {
    if (IsOpen()) SDL_CloseAudioDevice(state_->device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Speaker::IsOpen() const { return state_->device != 0; }

}  // namespace engine
