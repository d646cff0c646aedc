#include "app/LoadingManager.h"

#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "battle/levels/AutoPlay.h"
#include "core/PlatformPort.h"
#include "engine/scene/Tween.h"
#include "engine/system/Files.h"

namespace Vantorel {

REGISTER_COMPONENT(LoadingManager)

void LoadingManager::OnFirstFrame() {
    if (AutoTestGame::isAuto) return AutoTestGame::InitAutoTest();  // the automatic player needs no films
    skipButton->onClick.Add(this, &LoadingManager::LoadMenuScene);
    fullScreenButton->onClick.Add(this, &LoadingManager::ClickScreen);
    skipText->SetColor(skipText->style.color.WithAlpha(0));
    PlayVideo("Video/open.mp4");
    Start(Playing());
    SceneController::Instance()->PreloadScene("MenuScene");
}

bool LoadingManager::PlayVideo(const char* file) {
    if (!engine::FileExists(engine::FileRoot::Content, file)) return false;
    videoPlayer->source = file;
    videoPlayer->Play();
    return true;
}

engine::Routine LoadingManager::Playing() {
    co_await engine::Seconds(1);
    bg->color = bgColor;
    co_await engine::Seconds(2);
    OpenDone();
}

void LoadingManager::OpenDone() {
    if (isLeaving_) return;
    bool knowsTheGame = SaveUtil::HasKey(SaveConst::keyEverEnterGame) && SaveUtil::GetBool(SaveConst::keyEverEnterGame);
    if (knowsTheGame || !PlayVideo("Video/story.mp4")) return LoadMenuScene();
    storyWords->SetActive(true);
    videoPlayer->onEnded.Add(this, &LoadingManager::LoadMenuScene);
}

void LoadingManager::LoadMenuScene() {
    if (isLeaving_) return;
    isLeaving_ = true;
    PlatformPort::Get().Login();
    SceneController::Instance()->ActivePreloadedScene();
}

void LoadingManager::ClickScreen() {
    skipButton->GetObject().SetActive(true);
    fullScreenButton->GetObject().SetActive(false);
    FadeSkipText(1, [this] { After(3, [this] { HideSkipButton(); }); });
}

void LoadingManager::HideSkipButton() {
    FadeSkipText(0, [this] {
        skipButton->GetObject().SetActive(false);
        fullScreenButton->GetObject().SetActive(true);
    });
}

void LoadingManager::FadeSkipText(float alpha, std::function<void()> then) {
    engine::TweenTo([this] { return skipText->style.color; }, [this](engine::Color color) { skipText->SetColor(color); },
                    skipText->style.color.WithAlpha(alpha), 0.25f)
        .SetOwner(this)
        .OnComplete(std::move(then));
}

}  // namespace Vantorel
