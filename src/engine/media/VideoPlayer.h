// A component for a camera's object: plays a film in front of everything that this camera draws. The film fills the screen, and what doesn't fit is
// cropped. Overlay canvases stay above it. After the end, the film's last picture stays until the player is stopped or disabled.
//
// If the film is missing or broken, an error is logged, and `onEnded` is raised in the next frame, so that nothing waits for it forever.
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

    std::string source;  ///< path of the film below content, such as "Video/open.mp4"; if it's changed during playback, the new film starts
    bool playsWhenEnabled = false;
    Signal<> onEnded;  ///< raised when the film is over or can't be played; not raised by `Stop`

    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying_; }
    /// Returns how many seconds of the film were played.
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
