// An animated picture: shows the frames of an `FMovieClip` one after the other, in real time.
//
//     { "UMovieClip": { "movieClip": "Lumora/Clips/coin", "playAutomatically": true } }
#pragma once

#include "engine/scene/Routine.h"
#include "ui/core/FAction.h"
#include "ui/core/FMovieClip.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

class UMovieClip final : public UImage {
public:
    FAction<> onPlayEnd;  ///< raised after the last loop, and by `Stop(true)`

    FMovieClip* MovieClip() const { return movieClip_.Get(); }
    /// Sets the clip. The picture changes only when the next frame is shown: call `Play` or `SetFrame`. Null stops playing.
    void SetMovieClip(FMovieClip* clip);
    const std::string& MovieClipUrl() const { return movieClipUrl_; }
    void SetMovieClipUrl(const std::string& url) { SetUrlWithCallback(url, {}); }

    bool PlayAutomatically() const { return playAutomatically_; }  ///< plays from the first frame whenever the widget is enabled
    void SetPlayAutomatically(bool isOn) { playAutomatically_ = isOn; }
    /// How often the clip is played; 0: endlessly. In a clip that plays forwards and backwards (`FMovieClip::enabledSwing`), each way counts.
    int LoopCount() const { return loopCount_; }
    void SetLoopCount(int count) { loopCount_ = count; }

    int Frame() const { return frame_; }
    /// Shows one frame of the clip. An index outside the clip is clamped.
    void SetFrame(int frame);
    bool IsPlaying() const { return isPlaying_; }
    void Play(int frame = 0);
    /// Stops playing. If `isComplete` is true, also raises `onPlayEnd`.
    void Stop(bool isComplete = false);

    /// Always empty, because frames have no URL. For the URL of the clip see `MovieClipUrl`.
    const std::string& Url() const override;
    void SetUrl(const std::string&) override {}
    void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) override;
    /// Frames are never copied into the dynamic atlas.
    bool SupportDynamicAtlas() const override { return false; }
    void SetForPreview(const std::string& value, const std::string& data) override;
    void PreviewInRuntime() override {}
    void OnAnimationWrote() override;

    FIELDS_AND(UImage, movieClip_, playAutomatically_, loopCount_, frame_)

protected:
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

private:
    const std::string& MovieClipLoadingID();
    engine::Routine UpdateFrame();
    bool Step();
    bool EndPass();
    void OnPlayEnd();

    engine::AssetRef<FMovieClip> movieClip_;
    bool playAutomatically_ = false;
    int loopCount_ = 0, frame_ = 0;
    int shownFrame_ = 0;  ///< differs from `frame_` only if an animation clip has written that
    bool isPlaying_ = false, isSwing_ = false;  ///< `isSwing_`: the clip plays forwards and backwards in turn, and is on its way back
    int curLoopCount_ = 0;
    engine::RoutineHandle updateFrame_;
    std::string movieClipLoadingId_, movieClipUrl_;
};

}  // namespace Lumora
