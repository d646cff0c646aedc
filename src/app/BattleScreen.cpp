#include "app/BattleScreen.h"

#include <cmath>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "archive/tables/Tables.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "combat/CameraManager.h"
#include "core/Constants.h"
#include "core/data/DataManager.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(BattleScreen)

void BattleScreen::OnCreated() {
    PanelPort::Install(this);
    pause->onClick.Add(this, &BattleScreen::Pause);
    recall->onClick.Add(this, &BattleScreen::Recall);
    evolve->onClick.Add(this, &BattleScreen::Evolve);
    // Only the button of this screen. Props, tabs and activities open where they belong, each with its introduction.
    Tb::Inst().SystemUnlockEntryTb.Get(ExternalSystem::CharacerSkill).CheckAndUnlock();
}

void BattleScreen::OnDestroyed() { PanelPort::Install(nullptr); }

// --- Panels ---

bool BattleScreen::OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) {
    if (id == "GamePanel") {
        ShowDisplay(true);
        return true;
    }
    if (auto* hint = dynamic_cast<GameTishiInfo*>(info.get())) {
        constexpr const char* TEXTS[] = {"", "So many toys!", "The last round!", "A big one is coming!", "Coins!", "Challenge!", "5 rounds left", "10 rounds left", "Nice!"};
        ShowBanner(TEXTS[static_cast<size_t>(hint->type)], hint->seconds);
        return true;
    }
    return false;
}

void BattleScreen::Tell(std::string_view id, PanelRequest request) {
    if (id == "GamePanel" && request != PanelRequest::Refresh) ShowDisplay(request != PanelRequest::HideAll);
    if (request != PanelRequest::Refresh) return;
    if (id == "ComboComponent") combo->Refresh();
    if (id == "ProgressSlider") progress->Refresh();
}

void BattleScreen::ShowDisplay(bool isShown) {
    isDisplayShown_ = isShown;
    for (engine::Object* part : GetObject().Children()) {
        auto* group = part->Get<engine::CanvasGroup>();
        (group ? *group : part->Add<engine::CanvasGroup>()).SetOpacity(isShown ? 1.0f : 0.0f);
    }
}

void BattleScreen::OpenFlyHint(std::string_view content, bool translate, float time) {
    ShowBanner(translate ? Language::GetTextByKey(content) : std::string(content), time);
}

void BattleScreen::ShowBanner(const std::string& text, float seconds) {
    banner->SetText(text);
    banner->GetObject().SetActive(true);
    bannerEnds_ = engine::Time::UnscaledNow() + seconds;
    engine::Transform& transform = banner->GetTransform();
    transform.SetLocalScale({0.5f, 0.5f, 1});
    engine::ScaleTo(transform, {1, 1, 1}, 0.4f).SetEase(engine::Ease::OutBack).SetClock(engine::TweenClock::Interface);
}

// --- Buttons ---

void BattleScreen::Pause() { GameManager::Instance()->OnPauseButtonClick(); }
void BattleScreen::Recall() {
    if (BallManager::Instance()->CanRecycle()) BallManager::Instance()->CollectAllBalls();
}
void BattleScreen::Evolve() {
    bool isIdle = StateMachine::Instance()->CurrentState() == StateName::Idle && GameManager::Instance()->allSettlementComplete();
    if (isIdle && Character::Instance()->IsEnergyFull())
        Character::Instance()->Evolution(static_cast<ElementType>(ArchiveUtil::Skill().currentSelect));  // a skill has its element's number
}

// --- Every frame ---

void BattleScreen::OnFrame() {
    const MainCameraRender& passes = CameraManager::Instance()->Passes();
    around->SetOpacity(passes.Has(PostProcessEnum::Cov) ? passes.covParameters.covRatio : 1);  // comes as the view opens
    const GameManager& game = *GameManager::Instance();
    const Character& character = *Character::Instance();
    if (game.HideGameUI()) round->SetText("Aim, and let go!");
    else if (!game.CurBossEnter()) round->SetText("Round " + game.GetLevelShowTemp());  // a boss is not a matter of rounds
    coins->SetText(SceneController::FixNumberToInt(static_cast<float>(ArchiveUtil::PlayerData().CoinNumber)));

    StateName state = StateMachine::Instance()->CurrentState();
    bool isWaiting = state == StateName::Idle || state == StateName::Aiming || state == StateName::Cancel;
    engine::Object& balls = *ballCount->GetObject().Parent();
    balls.SetActive(isWaiting && isDisplayShown_);
    float beside = std::abs(balls.GetTransform().LocalPosition().x);
    balls.GetTransform().SetLocalPosition({character.GetTransform().Position().x < -1 ? beside : -beside, 0, 0});  // never in the wall
    ballCount->SetText(std::to_string(BallManager::Instance()->Queue().size()));
    recall->GetObject().SetActive(BallManager::Instance()->CanRecycle());
    energy->SetFilled(character.EvolutionEnergyRate());
    bool wasFull = std::exchange(isEnergyFull_, character.IsEnergyFull());
    if (isEnergyFull_ && !wasFull) SoundManager::Play(DataManager::global().skillFull);
    float beat = isEnergyFull_ ? 1.02f + 0.05f * std::sin(engine::Time::Now() * 5) : 0.92f;  // full: it asks to be pressed
    evolve->GetTransform().SetLocalScale({beat, beat, 1});
    if (engine::Time::UnscaledNow() > bannerEnds_) banner->GetObject().SetActive(false);
}

}  // namespace Vantorel
