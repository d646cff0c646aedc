#include "engine/media/Sound.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <limits>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/media/Mixer.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

constexpr double ENDLESS = std::numeric_limits<double>::infinity();
constexpr float SWITCH_SECONDS = 1.2f;  // time in which music fades from its calm recording to the wild one

struct Climb {
    int plays = 0;
    double lastPlay = -ENDLESS;
};

struct Service {
    SoundLibrary library;
    std::map<std::string, Climb> climbs;
    std::deque<std::shared_ptr<SoundVoice>> voices;  ///< sounding, oldest first
    std::vector<std::string> played;
    bool isMuted = false, isPaused = false;

    Mixer mixer;
    std::optional<Speaker> speaker;  ///< none: nothing is heard

    bool IsHeard() const { return speaker && speaker->IsOpen(); }
};
std::optional<Service> service;

/// Returns the pitch for the next play of an event whose tone rises (`SoundEvent::climbsAfter`), relative to its lowest tone.
float NextTone(const std::string& path, int climbsAfter) {
    constexpr std::array STEPS = {0, 2, 4, 7, 9};  // the five tones of an octave, in semitones
    constexpr int TONES = 11;
    constexpr double REST = 1;  // seconds without a play, after which the lowest tone comes again
    Climb& climb = service->climbs[path];
    if (Time::Real() - climb.lastPlay > REST) climb.plays = 0;
    climb.lastPlay = Time::Real();
    int tone = std::min(climb.plays++ / climbsAfter, TONES - 1);
    return std::exp2(static_cast<float>(tone / 5) + static_cast<float>(STEPS[static_cast<size_t>(tone % 5)]) / 12);
}

}  // namespace

/// The state of a `SoundInstance`. The time when it ends is kept here, so that it's the same without an audio device.
struct SoundVoice {
    std::string path;
    float volume = 1, pitch = 1, switchTarget = 0;

    std::shared_ptr<Track> track;  ///< null: it isn't playing
    float eventVolume = 1, switchValue = 0;
    double startedAt = 0, endsAt = 0;
    float fade = 1, fadeSpeed = 0;  ///< `fade` is a factor of the volume; while the sound stops, it falls by `fadeSpeed` a second

    void TellTrack() const {
        track->volume = volume * eventVolume * fade;
        track->blend = switchValue;
    }
    void Halt() {
        if (track) track->isStopped = true;
        track.reset();
    }
    /// Returns false once the sound is over.
    bool Advance(float seconds) {
        if (!track) return false;
        fade -= fadeSpeed * seconds;
        float way = seconds / SWITCH_SECONDS;
        switchValue += Clamp(switchTarget - switchValue, -way, way);
        if (fade <= 0) Halt();
        else if (Time::Real() >= endsAt) track.reset();  // not stopped, since the audio device still plays its last moments
        else TellTrack();
        return track != nullptr;
    }
};

/// Returns a factor for the volume of one more sound of an event. The more of them are playing, the quieter it is, so that many together are hardly
/// louder than a few. Sounds of one event that start in the same frame are in phase, and their full volumes would add up to a bang. The factors of N
/// such sounds therefore add up to at most the square root of N.
static float LoudnessAmong(const std::deque<std::shared_ptr<SoundVoice>>& voices, const std::string& path) {
    constexpr float FEW = 3;
    float equals = 0, inPhase = 0;
    for (const auto& held : voices) {
        if (held->path != path) continue;
        ++equals;
        if (held->startedAt == Time::Real()) ++inPhase;
    }
    return std::min(std::sqrt(FEW / (equals + 1)), 1.0f) * (std::sqrt(inPhase + 1) - std::sqrt(inPhase));
}

// --- Instances -----------------------------------------------------------------------------------------------------

void SoundInstance::Start() {
    if (!voice_) return;
    SoundVoice& voice = *voice_;
    service->played.push_back(voice.path);
    const auto& [state, event] = service->library.Find(voice.path);
    if (state != SoundLookUp::Found) return;
    voice.Halt();
    std::erase(service->voices, voice_);

    auto track = std::make_shared<Track>();
    auto choice = static_cast<size_t>(LooksRandom().Range(0, static_cast<int>(event.files.size())));
    track->streams = OpenMusic(event, choice);
    if (track->streams[0])
        std::ranges::transform(track->streams, track->layers.begin(), [](const auto& music) { return music ? music->Ring() : nullptr; });
    else track->layers = service->library.LoadLayers(event, choice);
    if (!track->layers[0]) return;
    track->loops = event.loops;
    track->speed = voice.pitch * LooksRandom().Range(event.pitch[0], event.pitch[1]);
    if (event.climbsAfter > 0) track->speed *= NextTone(voice.path, event.climbsAfter);

    voice.track = track;
    voice.eventVolume = event.volume * LoudnessAmong(service->voices, voice.path);
    voice.switchValue = voice.switchTarget;
    voice.fade = 1;
    voice.fadeSpeed = 0;
    voice.startedAt = Time::Real();
    voice.endsAt = event.loops ? ENDLESS : Time::Real() + static_cast<double>(track->layers[0]->Seconds() / track->speed);
    voice.TellTrack();

    if (service->voices.size() >= Sounds::VOICES) {
        auto oldest = std::ranges::find_if(service->voices, [](const auto& held) { return held->endsAt < ENDLESS; });
        if (oldest != service->voices.end()) {
            (*oldest)->Halt();
            service->voices.erase(oldest);
        }
    }
    service->voices.push_back(voice_);
    if (service->IsHeard()) service->mixer.Add(track);
}

void SoundInstance::Stop(float fadeSeconds) {
    if (!voice_ || !voice_->track) return;
    if (fadeSeconds > 0) voice_->fadeSpeed = 1 / fadeSeconds;
    else voice_->Halt();
}

SoundState SoundInstance::State() const {
    if (!voice_ || !voice_->track) return SoundState::Stopped;
    return voice_->fadeSpeed > 0 ? SoundState::Stopping : SoundState::Playing;
}

void SoundInstance::SetVolume(float volume) {
    if (voice_) voice_->volume = volume;
}

void SoundInstance::SetParameter(std::string_view name, float value) {
    if (!voice_) return;
    if (name == "Switch") voice_->switchTarget = Clamp01(value);
    else if (name == "Pitch") voice_->pitch = value;
    else LogWarning("sound {} has no parameter {}", voice_->path, name);
}

// --- Service -------------------------------------------------------------------------------------------------------

SoundLookUp Sounds::LookUp(std::string_view path) { return service->library.Find(path).state; }

SoundInstance Sounds::Make(std::string_view path) {
    SoundInstance instance;
    instance.voice_ = std::make_shared<SoundVoice>();
    instance.voice_->path = path;
    return instance;
}

SoundInstance Sounds::Play(std::string_view path, float volume) {
    SoundInstance instance = Make(path);
    instance.SetVolume(volume);
    instance.Start();
    return instance;
}

void Sounds::SetMuted(bool isMuted) {
    service->isMuted = isMuted;
    service->mixer.volume = isMuted || service->isPaused ? 0.0f : 1.0f;
}
bool Sounds::IsMuted() { return service->isMuted; }
float Sounds::Loudness() { return service->mixer.volume; }

void Sounds::Feed(std::span<const int16_t> stereo) {
    if (service->IsHeard()) service->mixer.Feed(stereo);
}
void Sounds::DropFed() { service->mixer.DropFed(); }

std::vector<std::string> Sounds::TakePlayed() { return std::exchange(service->played, {}); }

void Sounds::Begin(bool hasDevice) {
    service.emplace();
    if (hasDevice) service->speaker.emplace([&mixer = service->mixer](std::span<float> stereo) { mixer.Mix(stereo); });
}

void Sounds::Update() {
    std::erase_if(service->voices, [](const auto& voice) { return !voice->Advance(Time::UnscaledDelta()); });
    if (service->played.size() > 10000) service->played.clear();
}

void Sounds::SetPaused(bool isPaused) {
    service->isPaused = isPaused;
    SetMuted(service->isMuted);
}

void Sounds::End() { service.reset(); }

}  // namespace engine
