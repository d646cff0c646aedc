#include "battle/levels/Level4.h"

#include "archive/ArchiveUtil.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/media/VideoPlayer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/scene/Tween.h"
#include "engine/system/Files.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

REGISTER_COMPONENT(Level4)

using enum PostProcessEnum;

void Level4::OnCreated() {
    BaseLevel::OnCreated();
    EventCenter::AddEventListener(START_SHOOT, this, &Level4::StartShoot);
    Start(Opening());
}

void Level4::OnFirstFrame() {
    fadeTime_ = timer;
    GameManager::Instance()->SetHideGameUI(true);
    for (auto& part : LevelManager::Instance()->hideUI) part->SetActive(false);
}

// --- The boards ---

void Level4::StartShoot() {
    constexpr float LATER = 0.2f;
    fadeTime_ = -LATER;
}

void Level4::OnFrame() {
    fadeTime_ += engine::Time::Delta();
    if (board_ && fadeTime_ < timer) Show(*board_, fadeTime_ / timer);
}

void Level4::Show(const engine::Object& board, float alpha) {
    for (auto* part : board.GetAllInChildren<engine::SpriteRenderer>()) part->color.a = engine::Clamp01(alpha);
    for (auto* text : board.GetAllInChildren<engine::TextRenderer>()) text->SetOpacity(engine::Clamp01(alpha));
}

/// Returns the opacity of the light sky when the board of this layer is shown.
static float DawnOf(int layer) { return static_cast<float>(layer - 1) / static_cast<float>(Level4::LAYERS - 1); }

void Level4::Restore(const LevelRecord& record) {
    BaseLevel::Restore(record);
    const int layer = LevelManager::Instance()->curLayerCount;
    if (dawn) dawn->color.a = DawnOf(layer);
    nextLayer(layer);
    for (BaseBrick* brick : BrickManager::Instance()->Bricks()) brick->SetHpTextActive(false);
}

void Level4::nextLayer(int curLayer) {
    for (int layer = 1; layer <= static_cast<int>(nameList.size()); ++layer) {
        auto& board = nameList[static_cast<size_t>(layer) - 1];
        board->SetActive(layer == curLayer);
        if (layer != curLayer) continue;
        board_ = board;
        Show(*board, 0);
    }
    if (dawn) engine::TweenTo([this] { return dawn->color.a; }, [this](float now) { dawn->color.a = now; }, DawnOf(curLayer), timer).SetOwner(this);
    if (curLayer == LAYERS) Start(Closing());
}

// --- The opening and the end ---

/// The chapter before went out like an old screen; this one appears in the same way.
engine::Routine Level4::Opening() {
    constexpr float SECONDS = 0.5f;
    engine::Ref<MainCameraRender> passes = &CameraManager::Instance()->Passes();
    passes->Add(ThreeLevelEnd);
    passes->threeLevelEndParameters.eleRatio = 1;
    engine::TweenValue(1, 0, SECONDS, [passes](float ratio) { passes->threeLevelEndParameters.eleRatio = ratio; }).SetOwner(passes.Get());
    co_await engine::Seconds(SECONDS);
    if (passes) passes->Remove(ThreeLevelEnd);
}

engine::Routine Level4::Closing() {
    constexpr float STAYS = 1.5f, WHITENS = 2, FILM = 10;
    isClosing_ = true;
    StateMachine::Instance()->SetEnabled(false);  // nobody may aim any more
    PanelPort::Get().CloseUI(PanelIds::CHECK_BOX);  // the question whether to stop the battle would cover the film
    ArchiveUtil::ClearGameData();
    ArchiveUtil::LevelVictory(SceneController::CurrentLevel().name);  // counts as won: the next "Play" leads to a level with rewards
    fadeTime_ = 0;  // shows the last board, which no shot brings
    co_await engine::Seconds(timer + STAYS);
    engine::Ref<MainCameraRender> passes = &CameraManager::Instance()->Passes();
    passes->fourLevelStartParameters = {.flsRatio = 0, .speed = 1 / WHITENS};
    passes->Add(FourLevelStart);
    co_await engine::Seconds(WHITENS);

    if (blackScreen) blackScreen->SetActive(true);
    if (const char* film = "curtain_call.mp4"; engine::FileExists(engine::FileRoot::Content, film)) {
        auto& player = CameraManager::Instance()->mainCamera->GetObject().Add<engine::VideoPlayer>();
        player.source = film;
        player.Play();
        engine::Copy(*engine::Load<engine::Template>("words/curtain_call"));
    }
    LevelManager::Instance()->StopMusic();
    SoundManager::Play(DataManager::global().endBGM);
    co_await engine::Seconds(0.1f);
    if (passes) passes->Remove(FourLevelStart);
    co_await engine::Seconds(FILM);
    if (AutoTestGame::isAuto) {
        AutoTestGame::OnBattleEnd(true);
        AutoTestGame::LoadLevel();
        co_return;
    }
    SceneController::LoadSceneForName("MenuScene", 0.5f);
}

}  // namespace Vantorel
