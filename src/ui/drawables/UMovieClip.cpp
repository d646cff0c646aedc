#include "ui/drawables/UMovieClip.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/core/ULoader.h"

namespace Lumora {

REGISTER_COMPONENT(UMovieClip)

// --- Clip ----------------------------------------------------------------------------------------------------------

void UMovieClip::SetMovieClip(FMovieClip* clip) {
    if (movieClip_ == clip) return;
    if (!clip) Stop();
    movieClip_ = clip;
}

const std::string& UMovieClip::MovieClipLoadingID() {
    if (movieClipLoadingId_.empty()) movieClipLoadingId_ = ULoader::GetLoadingID(*this, "MovieClip");
    return movieClipLoadingId_;
}

const std::string& UMovieClip::Url() const {
    static const std::string none;
    return none;
}

void UMovieClip::SetUrlWithCallback(const std::string& url, engine::Callback<> callback) {
    ULoader& loader = ULoader::Instance();
    loader.CancelLoading(MovieClipLoadingID());
    auto show = [callback](UMovieClip& movie, const std::string& shown, FMovieClip* clip) {
        std::string old = std::exchange(movie.movieClipUrl_, shown);
        movie.SetMovieClip(clip);
        if (!old.empty()) ULoader::Instance().UnloadAsset(movie.MovieClipLoadingID(), old);
        callback();
    };
    if (url == movieClipUrl_) callback();
    else if (url.empty()) show(*this, "", nullptr);
    else if (ForceSyncLoad()) show(*this, url, loader.LoadAssetSync<FMovieClip>(MovieClipLoadingID(), url).Get());
    else
        loader.LoadAsset<FMovieClip>(MovieClipLoadingID(), url, [self = Ref(this), url, show](bool, engine::AssetRef<FMovieClip> clip) {
            if (self) show(*self, url, clip.Get());
        });
}

// --- Playing -------------------------------------------------------------------------------------------------------

void UMovieClip::SetFrame(int frame) {
    if (!movieClip_ || movieClip_->frameList.empty()) return;
    frame_ = shownFrame_ = engine::Clamp(frame, 0, static_cast<int>(movieClip_->frameList.size()) - 1);
    SetSprite(movieClip_->frameList[static_cast<size_t>(frame_)].Get());
}

void UMovieClip::Play(int frame) {
    updateFrame_.Stop();
    if (!IsActiveAndEnabled()) return;
    isPlaying_ = true;
    isSwing_ = false;
    curLoopCount_ = 0;
    SetFrame(frame);
    updateFrame_ = Start(UpdateFrame());
}

void UMovieClip::Stop(bool isComplete) {
    isPlaying_ = false;
    updateFrame_.Stop();
    if (isComplete) OnPlayEnd();
}

engine::Routine UMovieClip::UpdateFrame() {
    float interval = movieClip_ ? movieClip_->Interval() : 0;
    while (movieClip_ && !movieClip_->frameList.empty()) {
        co_await engine::RealSeconds{interval};
        if (!Step()) co_return;
    }
    isPlaying_ = false;
}

/// Shows the next frame. Returns false if the clip has ended.
bool UMovieClip::Step() {
    if (isSwing_ && frame_ > 0) {
        SetFrame(frame_ - 1);
    } else if (isSwing_) {
        isSwing_ = false;
        return EndPass();
    } else if (frame_ + 1 < static_cast<int>(movieClip_->frameList.size())) {
        SetFrame(frame_ + 1);
    } else {
        if (!EndPass()) return false;
        isSwing_ = movieClip_->enabledSwing;
        SetFrame(isSwing_ ? frame_ - 1 : 0);
    }
    return true;
}

bool UMovieClip::EndPass() {
    if (loopCount_ <= 0 || ++curLoopCount_ < loopCount_) return true;
    OnPlayEnd();
    return false;
}

void UMovieClip::OnPlayEnd() {
    isPlaying_ = false;
    onPlayEnd.Invoke();
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UMovieClip::OnEnableInRuntime() {
    UImage::OnEnableInRuntime();
    SetFrame(frame_);
    if (playAutomatically_) Play();
}

void UMovieClip::OnDisableInRuntime() {
    Stop();
    UImage::OnDisableInRuntime();
}

void UMovieClip::OnWidgetDestroy() {
    SetMovieClipUrl("");
    UImage::OnWidgetDestroy();
}

/// An animation clip may have changed `frame_`.
void UMovieClip::OnAnimationWrote() {
    UImage::OnAnimationWrote();
    if (frame_ != shownFrame_) SetFrame(frame_);
}

void UMovieClip::ClearEvent() {
    UImage::ClearEvent();
    onPlayEnd.ClearListener();
}

void UMovieClip::SetForPreview(const std::string&, const std::string& data) {
    if (data == "PS_ClearImage") SetSprite(nullptr);
}

}  // namespace Lumora
