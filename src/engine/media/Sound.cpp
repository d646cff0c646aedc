#include "engine/media/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <deque>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"

namespace engine {

REGISTER_COMPONENT(SoundEmitter)

namespace {

constexpr int SAMPLE_RATE = 44100, CHANNELS_OF_SOUND = 2, BYTES_A_SAMPLE = 2;

/// Samples in memory; without a device only their length is used.
struct Clip {
    Mix_Chunk* chunk = nullptr;
    float seconds = 0;
    ~Clip() {
        if (chunk) Mix_FreeChunk(chunk);
    }
};

struct EventFile {
    std::vector<std::string> files;
    std::string wild;  ///< a second layer of equal length; "Switch" fades to it
    float volume = 1;
    std::vector<float> pitch{1, 1};
    bool loops = false;
    FIELDS(files, wild, volume, pitch, loops)
};

struct KnownEvent {
    SoundLookUp state = SoundLookUp::NotFound;
    EventFile file;
};

struct Service {
    bool hasDevice = false;
    bool isMuted = false;
    std::map<std::string, KnownEvent, std::less<>> events;
    std::map<std::string, std::shared_ptr<Clip>> clips;
    std::deque<std::shared_ptr<SoundVoice>> voices;  ///< sounding, oldest first
    std::vector<std::string> played;
};
Service service;

const KnownEvent& Find(std::string_view path) {
    auto found = service.events.find(path);
    if (found != service.events.end()) return found->second;
    KnownEvent& known = service.events[std::string(path)];
    std::string file = "sounds/" + std::string(path) + ".json";
    auto text = ReadFile(FileRoot::Content, file);
    if (!text) return known;
    try {
        ReadJson(ParseJson(*text, file, Comments::Allowed), known.file, ReadRules::STRICT, file);
        known.state = known.file.files.empty() ? SoundLookUp::Broken : SoundLookUp::Found;
    } catch (const DataError& problem) {
        known.state = SoundLookUp::Broken;
        LogError("{}", problem.what());
    }
    return known;
}

std::shared_ptr<Clip> LoadClip(const std::string& name, float pitch) {
    // A shifted tone is a clip of its own; steps of a twentieth are finer than an ear.
    float step = std::round(pitch * 20) / 20;
    auto& clip = service.clips[name + "@" + std::to_string(static_cast<int>(step * 20))];
    if (clip) return clip;
    clip = std::make_shared<Clip>();
    auto bytes = ReadFile(FileRoot::Content, "sounds/" + name + ".wav");
    SDL_AudioSpec spec{};
    Uint8* samples = nullptr;
    Uint32 length = 0;
    if (!bytes || !SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size())), 1, &spec, &samples, &length)) {
        LogError("sound {} is missing or broken", name);
        return clip;
    }
    SDL_AudioCVT convert{};
    SDL_BuildAudioCVT(&convert, spec.format, spec.channels, static_cast<int>(static_cast<float>(spec.freq) * step), AUDIO_S16SYS, CHANNELS_OF_SOUND, SAMPLE_RATE);
    std::vector<Uint8> work(static_cast<size_t>(length) * static_cast<size_t>(std::max(convert.len_mult, 1)));
    std::copy_n(samples, length, work.begin());
    SDL_FreeWAV(samples);
    convert.buf = work.data();
    convert.len = static_cast<int>(length);
    if (convert.needed) SDL_ConvertAudio(&convert);
    int converted = convert.needed ? convert.len_cvt : convert.len;
    clip->seconds = static_cast<float>(converted) / (SAMPLE_RATE * CHANNELS_OF_SOUND * BYTES_A_SAMPLE);
    if (service.hasDevice) {
        // The mixer frees what it did not allocate itself only when told so.
        clip->chunk = Mix_QuickLoad_RAW(static_cast<Uint8*>(SDL_malloc(static_cast<size_t>(converted))), static_cast<Uint32>(converted));
        std::copy_n(work.begin(), converted, clip->chunk->abuf);
        clip->chunk->allocated = 1;
    }
    return clip;
}

}  // namespace

struct SoundVoice {
    std::string path;
    std::vector<std::shared_ptr<Clip>> layers;  ///< sounding together: one, or the calm and the wild one of a music
    std::vector<int> channels;
    float volume = 1, eventVolume = 1, switchValue = 0, pitch = 1;
    bool loops = false, isPlaying = false;
    double endsAt = 0;
    float fade = 1, fadeStep = 0;  ///< falls by the step each second while it stops

    void SetVolumes() const {
        for (size_t i = 0; i < channels.size(); ++i) {
            float layer = channels.size() == 1 ? 1 : i == 0 ? 1 - switchValue : switchValue;
            Mix_Volume(channels[i], service.isMuted ? 0 : static_cast<int>(MIX_MAX_VOLUME * Clamp01(volume * eventVolume * fade * layer)));
        }
    }
    void Halt() {
        for (int channel : channels) Mix_HaltChannel(channel);
        channels.clear();
        isPlaying = false;
    }
};

// --- Instances -----------------------------------------------------------------------------------------------------

void SoundInstance::Start() {
    if (!voice_) return;
    const KnownEvent& event = Find(voice_->path);
    service.played.push_back(voice_->path);
    if (event.state != SoundLookUp::Found) return;
    SoundVoice& voice = *voice_;
    voice.Halt();
    std::erase(service.voices, voice_);

    float spread = event.file.pitch.size() == 2 ? LooksRandom().Range(event.file.pitch[0], event.file.pitch[1]) : 1;
    auto choice = static_cast<size_t>(LooksRandom().Range(0, static_cast<int>(event.file.files.size())));
    voice.layers = {LoadClip(event.file.files[choice], spread * voice.pitch)};
    if (!event.file.wild.empty()) voice.layers.push_back(LoadClip(event.file.wild, spread * voice.pitch));
    voice.eventVolume = event.file.volume;
    voice.loops = event.file.loops;
    voice.isPlaying = true;
    voice.fade = 1;
    voice.fadeStep = 0;
    voice.endsAt = Time::Real() + voice.layers[0]->seconds;

    // The oldest short sound gives way when all voices are taken.
    if (service.voices.size() >= Sounds::VOICES) {
        auto oldest = std::find_if(service.voices.begin(), service.voices.end(), [](const auto& held) { return !held->loops; });
        if (oldest != service.voices.end()) {
            (*oldest)->Halt();
            service.voices.erase(oldest);
        }
    }
    service.voices.push_back(voice_);
    if (!service.hasDevice) return;
    for (const auto& layer : voice.layers) {
        int channel = layer->chunk ? Mix_PlayChannel(-1, layer->chunk, voice.loops ? -1 : 0) : -1;
        if (channel >= 0) voice.channels.push_back(channel);
    }
    voice.SetVolumes();
}

void SoundInstance::Stop(float fadeSeconds) {
    if (!voice_ || !voice_->isPlaying) return;
    if (fadeSeconds <= 0) voice_->Halt();
    else voice_->fadeStep = 1 / fadeSeconds;
}

SoundState SoundInstance::State() const {
    if (!voice_ || !voice_->isPlaying) return SoundState::Stopped;
    return voice_->fadeStep > 0 ? SoundState::Stopping : SoundState::Playing;
}

void SoundInstance::SetVolume(float volume) {
    if (!voice_) return;
    voice_->volume = volume;
    voice_->SetVolumes();
}

void SoundInstance::SetParameter(std::string_view name, float value) {
    if (!voice_) return;
    if (name == "Pitch") voice_->pitch = value;
    else if (name == "Switch") voice_->switchValue = Clamp01(value);
    else LogWarning("sound {} has no parameter {}", voice_->path, name);
    voice_->SetVolumes();
}

// --- Service -------------------------------------------------------------------------------------------------------

SoundLookUp Sounds::LookUp(std::string_view path) { return Find(path).state; }

SoundInstance Sounds::Make(std::string_view path) {
    SoundInstance instance;
    instance.voice_ = std::make_shared<SoundVoice>();
    instance.voice_->path = path;
    return instance;
}

SoundInstance Sounds::Play(std::string_view path, float volume) {
    SoundInstance instance = Make(path);
    instance.voice_->volume = volume;
    instance.Start();
    return instance;
}

void Sounds::StopAll() {
    for (const auto& voice : service.voices) voice->Halt();
    service.voices.clear();
}

void Sounds::SetMuted(bool isMuted) {
    service.isMuted = isMuted;
    for (const auto& voice : service.voices) voice->SetVolumes();
}
bool Sounds::IsMuted() { return service.isMuted; }
std::vector<std::string> Sounds::TakePlayed() { return std::exchange(service.played, {}); }

void Sounds::Begin(bool hasDevice) {
    service = Service();
    if (!hasDevice) return;
    service.hasDevice = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(SAMPLE_RATE, AUDIO_S16SYS, CHANNELS_OF_SOUND, 1024) == 0;
    if (service.hasDevice) Mix_AllocateChannels(VOICES * 2);
    else LogInfo("no sound: {}", SDL_GetError());
}

void Sounds::Update() {
    std::erase_if(service.voices, [](const std::shared_ptr<SoundVoice>& voice) {
        if (voice->fadeStep > 0) {
            voice->fade -= voice->fadeStep * Time::UnscaledDelta();
            voice->SetVolumes();
        }
        if (voice->fade <= 0 || (!voice->loops && Time::Real() >= voice->endsAt)) voice->Halt();
        return !voice->isPlaying;
    });
    if (service.played.size() > 10000) service.played.clear();
}

void Sounds::End() {
    StopAll();
    service.clips.clear();
    if (!std::exchange(service.hasDevice, false)) return;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// --- Emitter -------------------------------------------------------------------------------------------------------

void SoundEmitter::Play() {
    if (!instance_) instance_ = Sounds::Make(event);
    instance_.Start();
}
void SoundEmitter::Stop() { instance_.Stop(fade); }
void SoundEmitter::SetParameter(std::string_view name, float value) {
    if (!instance_) instance_ = Sounds::Make(event);
    instance_.SetParameter(name, value);
}
void SoundEmitter::OnEnabled() {
    if (playsWhenEnabled) Play();
}

}  // namespace engine
