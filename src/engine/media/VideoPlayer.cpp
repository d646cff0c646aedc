#include "engine/media/VideoPlayer.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/media/Film.h"
#include "engine/render/Batcher.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"

namespace engine {

REGISTER_COMPONENT(VideoPlayer)

VideoPlayer::VideoPlayer() {
    sortingLayer = SortingLayer::UIEffect;
    order = std::numeric_limits<int>::max();
}
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Play() {
    isPlaying_ = true;
    opened_.clear();
}

void VideoPlayer::Stop() {
    isPlaying_ = false;
    film_.reset();
}

void VideoPlayer::OnEnabled() {
    Renderer::OnEnabled();
    if (playsWhenEnabled) Play();
}

void VideoPlayer::OnDisabled() {
    Stop();
    Renderer::OnDisabled();
}

void VideoPlayer::Open() {
    opened_ = source;
    time_ = 0;
    film_.reset();  // closed before the next one opens, since it also drops the sound that is waiting in the mixer
    film_ = Film::Open(FilePath(FileRoot::Content, source));
    if (!film_) LogErrorAt(this, "cannot play {}", source);
}

void VideoPlayer::OnFrame() {
    if (!isPlaying_) return;
    if (opened_.empty() || opened_ != source) return Open();
    // Real time, to stay in step with the sound. In a longer frame, for example while the machine sleeps, the sound runs out and waits, too.
    time_ += std::min(static_cast<double>(Time::RealDelta()), Film::SOUND_AHEAD);
    if (film_ && film_->ShowUntil(time_)) return;
    isPlaying_ = false;
    onEnded();
}

void VideoPlayer::Draw(Batcher& batcher, const Camera& camera) {
    if (!film_ || &camera.GetObject() != &GetObject()) return;
    // As large as needed to cover the view; the longer side is cropped.
    const Texture& picture = film_->Picture();
    float viewAspect = camera.Aspect(), filmAspect = static_cast<float>(picture.Width()) / static_cast<float>(picture.Height());
    float wide = std::max(1.0f, filmAspect / viewAspect), high = std::max(1.0f, viewAspect / filmAspect);
    float distance = camera.nearPlane * 1.01f;
    batcher.Use(UsedMaterial(), picture);
    Vertex* corner = batcher.AddQuad();
    for (Vector2 side : {Vector2(-1, -1), Vector2(1, -1), Vector2(1, 1), Vector2(-1, 1)})
        *corner++ = {camera.ViewportToWorld({0.5f + side.x * wide / 2, 0.5f + side.y * high / 2, distance}),
                     {255, 255, 255, 255},
                     {side.x / 2 + 0.5f, side.y / 2 + 0.5f}};
}

}  // namespace engine
