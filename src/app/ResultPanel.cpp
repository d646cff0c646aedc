#include "app/ResultPanel.h"

#include <algorithm>

#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "core/data/DataManager.h"
#include "core/data/DisplayTexts.h"
#include "core/data/ResourceConfig.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

namespace {

void Place(engine::Object& thing, engine::Vector2 position) {
    static_cast<engine::RectTransform&>(thing.GetTransform()).SetAnchoredPosition(position);
}

}  // namespace

REGISTER_COMPONENT(ResultPanel)

void ResultPanel::OnCreated() {
    mainButton->onClick.Add(this, &ResultPanel::GoOn);
    retry->onClick.Add(this, &ResultPanel::Retry);
    home->onClick.Add(this, &ResultPanel::Home);
}

void ResultPanel::Open(Mode mode) {
    mode_ = mode;
    GetObject().SetActive(true);
    const Look& look = looks.at(static_cast<size_t>(mode));
    title->SetText(look.title);
    mainText->SetText(look.button);
    ribbon->SetSprite(look.ribbon.Get());
    tovik->SetSprite(look.tovik.Get());
    brick->SetSprite(look.brick.Get());
    slime->SetSprite(look.slime.Get());
    const LevelNumber& played = SceneController::CurrentLevel();
    level->SetText("Level " + std::to_string(played.majorLevel) + "-" + std::to_string(played.subLevel));

    bool canRetry = mode == Mode::Pause;
    retry->GetObject().SetActive(canRetry);
    Place(home->GetObject(), {canRetry ? 150.0f : 0.0f, -148});
    confetti->SetActive(mode == Mode::Victory);
    ShowStars(mode == Mode::Victory ? GameManager::Instance()->stars : -1);
    ShowRewards();
}

void ResultPanel::ShowStars(int count) {
    for (int i = 0; i < static_cast<int>(stars.size()); ++i) {
        engine::CanvasImage& star = *stars[static_cast<size_t>(i)];
        star.GetObject().SetActive(count >= 0);
        star.SetSprite(engine::Load<engine::Sprite>(i < count ? "ui/star" : "ui/star_empty"));
        if (i >= count) continue;
        engine::Vector3 size = i == 1 ? engine::Vector3(1.35f, 1.35f, 1) : engine::Vector3(1, 1, 1);
        star.GetTransform().SetLocalScale({0, 0, 1});
        engine::ScaleTo(star.GetTransform(), size, 0.35f)
            .SetDelay(0.2f * static_cast<float>(i + 1))
            .SetEase(engine::Ease::OutBack)
            .SetClock(engine::TweenClock::Interface)
            .OnComplete([] { SoundManager::Play(DataManager::global().uiStarAppear); });
    }
}

void ResultPanel::ShowRewards() {
    std::vector<std::pair<ItemType, int>> earned;
    if (mode_ != Mode::Pause)
        for (const auto& [item, count] : GameManager::Instance()->rewards.Items) earned.emplace_back(item, count);
    constexpr float CELL = 212;
    card->SetActive(!earned.empty());
    Place(*buttons, {0, earned.empty() ? -500.0f : -722.0f});
    size_t shown = std::min(earned.size(), rewards.size());
    for (size_t i = 0; i < rewards.size(); ++i) {
        rewards[i]->SetActive(i < shown);
        if (i >= shown) continue;
        Place(*rewards[i], {(static_cast<float>(i) - static_cast<float>(shown - 1) / 2) * CELL, 6});
        const ItemConfig* item = DataManager::resource().GetConfig(earned[i].first);
        if (item && item->Icon) rewards[i]->FindChild("Icon")->Get<engine::CanvasImage>()->SetSprite(item->Icon.Get());
        rewards[i]->FindChild("Count")->Get<engine::CanvasText>()->SetText(SceneController::FixNumberToInt(static_cast<float>(earned[i].second)));
    }
}

void ResultPanel::GoOn() {
    Close();
    SoundManager::Play(DataManager::global().uiContinueGame);
    if (mode_ == Mode::Victory) GameManager::Instance()->AfterVictory();
    else if (mode_ == Mode::Fail) GameUtil::Restart();
    else GameManager::Instance()->SetPaused(false);
}

void ResultPanel::Retry() {
    Close();
    SoundManager::Play(DataManager::global().uiRetry);
    GameUtil::Restart();
}

void ResultPanel::Home() {
    Close();
    SoundManager::Play(DataManager::global().uiBack);
    GameUtil::BackToMenu();
}

}  // namespace Vantorel
