// Plays a film in front of everything that the camera of its object draws: it fills the screen, and what does not fit is cropped.
// Overlay canvases stay above it. The last picture remains until the player is stopped or switched off.
//
// A missing or broken film logs an error and ends on the next frame, so that nobody waits for ever.
#pragma once

#include <memory>
#include <string>

#include "engine/base/Signal.h"
#include "engine/render/Renderer.h"

namespace engine {

class Film;

class VideoPlayer final : public Renderer {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    std::string source;  ///< below content, "Video/open.mp4"; may change while it plays
    bool playsWhenEnabled = false;
    Signal<> onEnded;  ///< once for each play

    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying_; }
    float Seconds() const { return static_cast<float>(time_); }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(Renderer, source, playsWhenEnabled)

private:
    void Open();

    std::unique_ptr<Film> film_;
    std::string opened_;
    bool isPlaying_ = false;
    double time_ = 0;
};

}  // namespace engine
