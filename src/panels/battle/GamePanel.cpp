#include "panels/battle/GamePanel.h"

#include <algorithm>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/Level4.h"
#include "battle/levels/LevelManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/TopBar.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "ui/widgets/GuideMgr.h"
#include "ui/widgets/UGuide.h"

namespace Vantorel {

REGISTER_COMPONENT(GamePanel)

using Lumora::EVisibility, Lumora::GuideMgr, Lumora::UButton;

namespace {

/// The look for each state of the turn. In all other states, those of the settlement, the look of the shot stays.
constexpr std::pair<StateName, void (GamePanel::*)()> LOOKS[] = {
    {StateName::Idle, &GamePanel::Idle},
    {StateName::Aiming, &GamePanel::Aiming},
    {StateName::Cancel, &GamePanel::Cancel},
    {StateName::Shooting, &GamePanel::Shooting},
};

}  // namespace

// --- Lifecycle ---

void GamePanel::OnCreated() {
    BasePanel::OnCreated();
    iconGrid = GetObject().GetInChildren<BuffIconGrid>();
    skillButton = GetObject().GetInChildren<SkillButton>();
    for (PropButton* button : GetObject().GetAllInChildren<PropButton>(engine::Inactive::Included)) propButtons.emplace_back(button);
    for (CoinPropButton* button : GetObject().GetAllInChildren<CoinPropButton>(engine::Inactive::Included)) coinPropButtons.emplace_back(button);
    aimGrid = GetObject().GetInChildren<AimGrid>();
    topbar = GetObject().FindChild("Head/Free/SourceLayout")->Get<TopBar>();
    Bind(pauseButton, "Head/Free/BtnPause");
    Bind(recycleButton, "Shelf/Free/Recycling");
    Bind(gmButton, "GMButton");
    Bind(levelTitle, "Head/Free/Atthetopofthe/LevelNumber/Title");
    Bind(purse, "Head/Free/Purse");
}

void GamePanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    for (const auto& button : propButtons) button->Init();
    const LevelNumber& level = SceneController::CurrentLevel();
    SetWords(*levelTitle, [level] { return level.type() == LevelType::MainLine ? level.displayName : level.Title(); });
    skillButton->InitAsGameSkill();
    bool countsCoins = SceneController::CurrentLevelType() == LevelType::Bonus;
    topbar->GetObject().SetActive(countsCoins);
    purse->SetActive(!countsCoins);
    UIManager::Instance()->coinTarget = countsCoins ? nullptr : purse->GetChildWithPath("Icon");
    ShowCoins();
    Refresh();
}

void GamePanel::OnFirstFrame() {
    for (const auto& [state, look] : LOOKS) StateMachine::Instance()->OnEnter[static_cast<size_t>(state)].Add(this, look);
    pauseButton->onClick.SetListener(this, &GamePanel::Pause);
    recycleButton->onClick.SetListener(this, &GamePanel::Recall);
    gmButton->SetVisibility(EVisibility::Collapsed);
    ArchiveUtil::onCoinChanged.Add(this, &GamePanel::ShowCoins);
}

/// The chapter that closes the story, which shows almost nothing of this panel. Null in other chapters.
static const Level4* Closing() { return LevelManager::Instance()->GetLevel<Level4>(); }

void GamePanel::OnFrame() {
    const MainCameraRender& view = CameraManager::Instance()->Passes();
    root->SetRenderOpacity(view.Has(PostProcessEnum::Cov) ? view.covParameters.covRatio : 1);  // fades in while the view opens
    recycleButton->SetActive(BallManager::Instance()->CanRecycle() && !Closing());
    pauseButton->SetActive(!Closing() || !Closing()->IsClosing());  // it would cover the closing film
    if (std::exchange(isStale_, false)) Refresh();
    RefreshSkill();  // the energy grows with every hit
}

void GamePanel::OnRequest(PanelRequest request) {
    switch (request) {
        case PanelRequest::Refresh: isStale_ = true; break;
        case PanelRequest::Idle: Idle(); break;
        case PanelRequest::HideAll: HideAll(); break;
        case PanelRequest::PlayCoin: PlayCoinAnim(); break;
        case PanelRequest::ClearBuffs: ClearAllBuff(); break;
        default: break;
    }
}

// --- Looks ---

void GamePanel::Show(StatePage state) {
    bool isHidden = GameManager::Instance()->HideGameUI();
    root->TryChangePage("head", !isHidden);
    root->TryChangePage("line", !Closing());
    if (isHidden) state = state == SHOOTS && !Closing() ? TAUGHT : NOTHING;
    root->TryChangePage("state", state);
    root->TryChangePage("prop", 0);
    Refresh();
}

void GamePanel::Idle() {
    SetAidsTouchable(true);
    Show(WAITS);
    CheckGuide();
}
void GamePanel::Aiming() { Show(AIMS); }
void GamePanel::Cancel() {
    SetAidsTouchable(false);
    Show(WAITS);
}
void GamePanel::Shooting() { Show(SHOOTS); }

void GamePanel::HideAll() {
    root->TryChangePage("line", 0);
    HideAllWithoutLine();
}
void GamePanel::HideAllWithoutLine() {
    Lumora::ButtonTooltip::CloseAll(false);
    root->TryChangePage("head", 0);
    root->TryChangePage("state", NOTHING);
    root->TryChangePage("prop", 0);
    Refresh();
}

void GamePanel::SetAidsTouchable(bool areTouchable) {
    EVisibility visibility = areTouchable ? EVisibility::SelfHitTestInvisible : EVisibility::HitTestInvisible;
    for (const auto& button : propButtons) button->self->SetVisibility(visibility);
    skillButton->self->SetVisibility(visibility);
}

void GamePanel::Refresh() {
    RefreshProps();
    RefreshSkill();
    ShowRound();
    for (const BuffData& buff : BuffManager::Instance()->PickedBuffs()) AddBuff(buff);
}
void GamePanel::RefreshProps() {
    for (const auto& button : propButtons) button->Refresh();
    for (const auto& button : coinPropButtons) button->Refresh();
}
void GamePanel::RefreshSkill() { skillButton->SetEnergy(Character::Instance()->EvolutionEnergyRate()); }

void GamePanel::ShowRound() {
    const GameManager& game = *GameManager::Instance();
    if (game.CurBossEnter()) aimGrid->SetBoss();  // the number of rounds doesn't matter against a boss
    else aimGrid->SetRound(game.GetLevelShowTemp());
}

void GamePanel::ShowCoins() {
    SetWords(*purse->Title(), [] { return SceneController::FixNumberToInt(static_cast<float>(ItemUtil::Count(ItemType::Coin))); });
}

void GamePanel::PlayCoinAnim() {
    if (topbar->GetObject().IsActive()) return topbar->PlayGetItemAnim(ItemType::Coin);
    auto* clips = purse->GetObject().Get<engine::ClipPlayer>();
    clips->Stop();
    clips->Play();
}

// --- Buttons ---

/// Seconds after a recall of the balls in which a press on a power-up is ignored (see `BelongsToRecall`). Until the turn is over, each ignored press
/// starts this time again.
static constexpr double RECALL_PRESSES = 1;

void GamePanel::Pause(Lumora::UContent*, Lumora::FPointerEventData&) { GameManager::Instance()->OnPauseButtonClick(); }
void GamePanel::Recall(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (!BallManager::Instance()->CanRecycle()) return;
    BallManager::Instance()->CollectAllBalls();
    recallEnds_ = engine::Time::UnscaledNow() + RECALL_PRESSES;
    Idle();
}
void GamePanel::OnGmClick(Lumora::UContent*, Lumora::FPointerEventData&) { UIManager::Instance()->OpenUI(GUIConst::GM_PANEL); }

/// Returns whether a press on this power-up now is meant for the recall button. Impatient players press that button more than once, and power-ups,
/// which cost gems, appear in its place.
bool GamePanel::BelongsToRecall(const UButton& aid) const {
    const bool costsGems = std::ranges::any_of(propButtons, [&aid](const auto& button) { return button->self == &aid; });
    return costsGems && engine::Time::UnscaledNow() < recallEnds_;
}

bool GamePanel::TakesPress(UButton& aid) {
    const bool isIdle = StateMachine::Instance()->CurrentState() == StateName::Idle;
    if (BelongsToRecall(aid)) {
        if (!isIdle) recallEnds_ = engine::Time::UnscaledNow() + RECALL_PRESSES;
        return false;
    }
    if (guideHold_ && guided_ == &aid) {
        UnlockUtil::EndGuide(guidedFeature_);
        GuideMgr::CloseActiveGuide();
        guideHold_ = nullptr;
    }
    return isIdle && GameManager::Instance()->allSettlementComplete();
}

// --- Guides: when a power-up is new, the turn waits until the player has pressed it ---

void GamePanel::CheckGuide() {
    skillButton->CheckGuide();
    for (const auto& button : propButtons)
        if (button->NeedGuide()) {
            SetAidsTouchable(true);  // also shows a button that another one has replaced so far; `RefreshProps` then hides the other one
            RefreshProps();
            StartGuide(*button->self, UnlockUtil::ToSystem(button->prop));
        }
    if (skillButton->IsFull() && UnlockUtil::IsGuiding(ExternalSystem::CharacterSkillUse))
        StartGuide(*skillButton->self, ExternalSystem::CharacterSkillUse);
}

void GamePanel::StartGuide(UButton& button, ExternalSystem feature) {
    if (!guide_.IsRunning() && !PlaysByItself()) guide_ = Start(Guide(&button, feature));
}

engine::Routine GamePanel::Guide(engine::Ref<UButton> button, ExternalSystem feature) {
    for (;;) {
        while (!GameManager::Instance()->IsFreeForGuide() || !GuideManager::IsWithinReach(*button)) co_await engine::NextFrame();
        if (!UnlockUtil::IsGuiding(feature) || StateMachine::Instance()->CurrentState() != StateName::Idle || !button->Guide()) co_return;

        std::string id = button->Guide()->GuideID();
        auto isShown = [&id] { return GuideMgr::ActiveGuideID() == id; };
        GuideMgr::OpenGuide(id);
        guided_ = button;
        guidedFeature_ = feature;
        guideHold_ = BrickManager::Instance()->remainEvent.Take();
        while (guideHold_ && isShown() && GuideManager::IsWithinReach(*button)) co_await engine::NextFrame();
        bool wasPressedOrSkipped = !std::exchange(guideHold_, nullptr) || !isShown();
        if (wasPressedOrSkipped) co_return;
        GuideMgr::CloseActiveGuide();  // something covers the button: the guide returns when it is free
    }
}

}  // namespace Vantorel
