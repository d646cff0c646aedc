// A picture that moves: it shows the frames of a clip one after the other, in the player's time.
//
//     { "UMovieClip": { "movieClip": "Lumora/Clips/coin", "playAutomatically": true } }
#pragma once

#include "engine/scene/Routine.h"
#include "ui/framework/core/FAction.h"
#include "ui/framework/core/FMovieClip.h"
#include "ui/framework/drawables/UImage.h"

namespace Lumora {

class UMovieClip final : public UImage {
public:
    FAction<> onPlayEnd;  ///< after the last pass, or when it is stopped as complete

    FMovieClip* MovieClip() const { return movieClip_.Get(); }
    /// What is shown changes with the next frame.
    void SetMovieClip(FMovieClip* clip);
    const std::string& MovieClipUrl() const { return movieClipUrl_; }
    void SetMovieClipUrl(const std::string& url) { SetUrlWithCallback(url, {}); }

    bool PlayAutomatically() const { return playAutomatically_; }  ///< from its first frame, whenever it is switched on
    void SetPlayAutomatically(bool isOn) { playAutomatically_ = isOn; }
    int LoopCount() const { return loopCount_; }  ///< passes before the end; 0: without end. The way back of a swinging clip is one more
    void SetLoopCount(int count) { loopCount_ = count; }

    int Frame() const { return frame_; }
    /// The nearest one that there is.
    void SetFrame(int frame);
    bool IsPlaying() const { return isPlaying_; }
    void Play(int frame = 0);
    /// Raises `onPlayEnd` when it counts as complete.
    void Stop(bool isComplete = false);

    /// The address is that of the clip; its frames have none.
    const std::string& Url() const override;
    void SetUrl(const std::string&) override {}
    void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) override;
    /// Frames are never copied into a shared texture.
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
    bool isPlaying_ = false, isSwing_ = false;  ///< swing: on the way back
    int curLoopCount_ = 0;
    engine::RoutineHandle updateFrame_;
    std::string movieClipLoadingId_, movieClipUrl_;
};

}  // namespace Lumora
