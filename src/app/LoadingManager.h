// The first scene. It plays a short film, and a second one for new players, while the menu loads. Then it logs in and opens the menu. A tap shows a
// button that skips the rest.
#pragma once

#include "engine/canvas/Widgets.h"
#include "engine/media/VideoPlayer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class LoadingManager : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> bg;
    engine::Color bgColor;  ///< colour that the background gets one second after the scene has started
    engine::Ref<engine::VideoPlayer> videoPlayer;
    engine::Ref<engine::Object> storyWords;
    engine::Ref<engine::Button> skipButton, fullScreenButton;
    engine::Ref<engine::CanvasText> skipText;

    void OnFirstFrame() override;

    FIELDS(bg, bgColor, videoPlayer, storyWords, skipButton, fullScreenButton, skipText)

private:
    engine::Routine Playing();
    void OpenDone();
    /// Logs in and opens the menu. Only the first call has an effect, as the button, the timer and the end of the film all call it.
    void LoadMenuScene();
    void ClickScreen();
    void HideSkipButton();
    void FadeSkipText(float alpha, std::function<void()> then);
    bool PlayVideo(const char* file);

    bool isLeaving_ = false;
};

}  // namespace Vantorel
