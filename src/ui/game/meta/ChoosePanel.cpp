#include "ui/game/meta/ChoosePanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "engine/scene/Tween.h"
#include "levels/LevelUpdate.h"
#include "ui/framework/core/Utils.h"
#include "ui/game/GUIConst.h"
#include "ui/game/UIManager.h"
#include "ui/game/meta/PlayPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(ChoosePanel)

using Layout = GUIConst::MapLayoutConfig;
using engine::Vector2;
using Lumora::EVisibility;
using Lumora::FPointerEventData;
using Lumora::UButton;
using Lumora::UContent;
using Lumora::UImage;
using Lumora::UText;
using Lumora::UWidget;

namespace {

template <class T>
T& CopyOf(T& source, UWidget& parent) {
    T& copy = dynamic_cast<T&>(*Lumora::Utils::InstantiateWidget(&source, &parent.GetObject()));
    copy.SetActive(true);
    return copy;
}

void SetTexts(UWidget& widget, const std::string& text) {
    for (UText* shown : widget.GetObject().GetAllInChildren<UText>(engine::Inactive::Included)) shown->SetText(text);
}

LevelNumber FurthestReached() { return {ArchiveUtil::PlayerData().MaxMajorLevel, ArchiveUtil::PlayerData().MaxSubLevel, LevelType::MainLine}; }
bool IsHome() { return UIManager::Instance()->HasUIIns(GUIConst::TAB_PANEL); }

}  // namespace

// --- Its life ---

void ChoosePanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(sourceLayout_, "SourceLayout");
    Bind(backButton_, "CommonBackBtn");
    Bind(levelButton_, "map/LevelCell");
    Bind(lujing_, "map/dianxian");
    Bind(levelScroll_, "map/ScrollLevels");
    Bind(updating_, "Updating");
    Bind(switchPlan_, "switchplan");
    Bind(planPrefab_, "switchplan/Plan");
}

void ChoosePanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    showProgress_ = Info<ChoosePanelInfo>() && Info<ChoosePanelInfo>()->showProgress;
}

void ChoosePanel::OnFirstFrame() {
    for (const engine::Ref<UWidget>& hidden : std::initializer_list<engine::Ref<UWidget>>{levelButton_, lujing_, updating_}) hidden->SetVisibility(EVisibility::Hidden);
    backButton_->onClick.AddListener(this, &ChoosePanel::OnCloseClick);
    switchPlan_->SetVisibility(EVisibility::Collapsed);  // one plan is all that players see
    GenerateLevels();
    if (showProgress_) ShowProgress();
}

void ChoosePanel::OnFrame() { CheckUpdating(); }

void ChoosePanel::CheckUpdating() { updating_->SetVisibility(LevelUpdate::isUpdating() ? EVisibility::SelfHitTestInvisible : EVisibility::Hidden); }

void ChoosePanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::GenerateLevels) GenerateLevels();
}

void ChoosePanel::OnCloseClick(UContent*, FPointerEventData&) {
    if (IsHome()) Close();
    else GameUtil::BackToMenu();
}

// --- The map ---

void ChoosePanel::GenerateLevels() {
    RefreshPlan();
    for (const Place& place : places_) {
        if (place.button) place.button->DestroySafely();
        if (place.way) place.way->DestroySafely();
    }
    places_.clear();
    current_ = -1;
    Bind(levelsRoot_, "map/ScrollLevels/View/Content");
    Bind(buttonRoot_, "map/ScrollLevels/View/Content/ButtonRoot");
    Bind(lujingRoot_, "map/ScrollLevels/View/Content/LujingRoot");
    Bind(character_, "map/ScrollLevels/View/Content/CharacterRoot");

    const std::vector<LevelNumber>& levels = SceneController::GetLevels(LevelType::MainLine);
    float height = static_cast<float>(levels.size()) * Layout::intervalY + 500;
    for (const engine::Ref<UWidget>& root : {buttonRoot_, levelsRoot_}) root->SetSizeDelta({root->SizeDelta().x, height});
    LevelNumber furthest = FurthestReached();
    for (int i = 0; i < static_cast<int>(levels.size()); ++i) {
        const LevelNumber& level = levels[static_cast<size_t>(i)];
        bool isOpen = level <= furthest;
        Place place{&AddLevel(i, level, isOpen), i > 0 ? &AddWay(i, isOpen) : nullptr};
        places_.push_back(place);
        if (isOpen && (current_ < 0 || level > levels[static_cast<size_t>(current_)])) current_ = i;
    }
    if (current_ >= 0) {
        ButtonOf(current_).TryChangePage("now", 1, true);
        character_->SetPos(ButtonOf(current_).Position());
    }
    character_->TryChangePage("anim", 0);
    levelScroll_->SetLayoutDirty();
    RefreshLocation();
}

UButton& ChoosePanel::AddLevel(int index, const LevelNumber& level, bool isOpen) {
    UButton& button = CopyOf(*levelButton_, *buttonRoot_);
    Vector2 size = buttonRoot_->RectSize();
    button.SetLocalPos({size.x / 2 + (index % 2 == 0 ? Layout::leftX : Layout::rightX), static_cast<float>(index) * Layout::intervalY + Layout::bottomY - size.y});
    button.TryChangePage("star", ArchiveUtil::LevelStarsCount(level.name));
    button.TryChangePage("type", isOpen ? PlayPanel::GetStateIndex(level.state()) : PlayPanel::LOCKED_PAGE, true);
    if (isOpen) button.onClick.SetListener(this, &ChoosePanel::OnLevelClick, index);
    else button.onClick.SetListener(this, &ChoosePanel::OnClosedLevelClick);
    button.SetVisibility(EVisibility::SelfHitTestInvisible);
    SetTexts(button, level.displayName);
    return button;
}

UImage& ChoosePanel::AddWay(int index, bool isOpen) {
    UImage& way = CopyOf(*lujing_, *lujingRoot_);
    way.SetFlipType(index % 2 == 0 ? Lumora::ETransType::Horizontal : Lumora::ETransType::None);
    if (!isOpen) way.SetUrl("ui/path_locked");
    Vector2 size = buttonRoot_->RectSize();
    way.SetLocalPos({size.x / 2, (static_cast<float>(index) - 0.5f) * Layout::intervalY + Layout::bottomY - size.y});
    way.SetVisibility(EVisibility::HitTestInvisible);
    return way;
}

/// The furthest level stands in the middle.
void ChoosePanel::RefreshLocation() {
    if (current_ >= 0) levelScroll_->GoToPos({0, -0.5f * levelScroll_->RectSize().y - ButtonOf(current_).LocalPosition().y}, true);
}

void ChoosePanel::SetLevelMapActive(bool active) {
    sourceLayout_->SetVisibility(active ? EVisibility::SelfHitTestInvisible : EVisibility::Hidden);
    backButton_->SetVisibility(active ? EVisibility::Visible : EVisibility::Hidden);
    levelScroll_->SetScrollDisabled(!active);
    for (const Place& place : places_) place.button->SetInteractable(active);
}

// --- Plans: one button for each ---

void ChoosePanel::RefreshPlan() {
    for (const engine::Ref<UButton>& button : planButtons_)
        if (button) button->DestroySafely();
    planButtons_.clear();
    for (const SubLevel::PlanInfo& plan : SceneController::Plans().allPaths) {
        UButton& button = CopyOf(*planPrefab_, *switchPlan_);
        SetTexts(button, plan.name);
        button.onClick.SetListener(this, &ChoosePanel::DoSwitchPlan, plan.name);
        button.SetVisibility(EVisibility::Visible);
        planButtons_.emplace_back(&button);
    }
    if (planButtons_.size() < 2) switchPlan_->SetVisibility(EVisibility::Hidden);
}

void ChoosePanel::DoSwitchPlan(UContent*, FPointerEventData&, std::string plan) {
    SceneController::TryPlan(SubLevel::PLANS + plan);
    GenerateLevels();
}

// --- Into a level ---

void ChoosePanel::OnLevelClick(UContent*, FPointerEventData&, int index) { OnLevelSelected(index); }
void ChoosePanel::OnClosedLevelClick(UContent*, FPointerEventData&) { UIManager::Instance()->OpenFlyHint("GAME_NOTOPEN", true, 2); }

void ChoosePanel::OnLevelSelected(int index) {
    if (!PlayPanel::OpenLevel(LevelType::MainLine, index)) SetLevelMapActive(true);  // whoever can't go on must be able to go back
}

void ChoosePanel::ShowProgress() {
    SetLevelMapActive(false);
    bool isNew = SceneController::CurrentLevel() == FurthestReached();
    if (isNew) Start(ShowProgressPerformance());
    else OnLevelSelected(SceneController::CurrentLevelIndex());
}

/// From the level that was won, Tovik walks to the next one.
engine::Routine ChoosePanel::ShowProgressPerformance() {
    constexpr float WALK = 0.8f;
    int index = SceneController::CurrentLevelIndex();
    UButton& next = ButtonOf(index);
    character_->SetPos(ButtonOf(SceneController::LastLevelIndex()).Position());
    next.TryChangePage("now", 0, true);
    next.TryChangePage("lock", 0, true);
    co_await engine::RealSeconds(0.3f);
    next.TryChangePage("now", 1);
    next.TryChangePage("lock", 1);
    co_await engine::RealSeconds(0.25f);
    character_->TryChangePage("anim", 1);
    engine::MoveTo(character_->GetTransform(), next.Position(), WALK).SetClock(engine::TweenClock::Interface);
    co_await engine::RealSeconds(WALK);
    character_->TryChangePage("anim", 0);
    co_await engine::RealSeconds(0.3f);
    OnLevelSelected(index);
}

}  // namespace Vantorel
