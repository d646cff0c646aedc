#include "panels/meta/ChoosePanel.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "battle/GameManager.h"
#include "battle/levels/LevelUpdate.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Tween.h"
#include "panels/Copies.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/meta/PlayPanel.h"
#include "ui/core/CanvasUpdateMgr.h"

namespace Vantorel {

REGISTER_COMPONENT(ChoosePanel)

using engine::Vector2;
using Lumora::EVisibility;
using Lumora::FPointerEventData;
using Lumora::UContent;

namespace {

const std::vector<LevelNumber>& Levels() { return SceneController::GetLevels(LevelType::MainLine); }

/// Returns the position of a level, relative to the middle of the map's lower edge. Everything on the map is anchored there.
Vector2 PlaceOf(int level) {
    using Map = GUIConst::MapLayoutConfig;
    return {level % 2 == 0 ? Map::leftX : Map::rightX, static_cast<float>(level) * Map::intervalY + Map::bottomY};
}

void Put(Lumora::UWidget& widget, Vector2 place) { widget.GetRectTransform()->SetAnchoredPosition(place); }

}  // namespace

void ChoosePanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(sourceLayout_, "SourceLayout");
    Bind(backButton_, "CommonBackBtn");
    Bind(levelButton_, "map/LevelCell");
    Bind(lujing_, "map/dianxian");
    Bind(levelScroll_, "map/ScrollLevels");
    Bind(updating_, "Updating");
    Bind(planPrefab_, "switchplan/Plan");
}

void ChoosePanel::OnFirstFrame() {
    Bind(character_, "map/ScrollLevels/View/Content/CharacterRoot");
    Bind(buttonRoot_, "map/ScrollLevels/View/Content/ButtonRoot");
    Bind(lujingRoot_, "map/ScrollLevels/View/Content/LujingRoot");
    backButton_->onClick.AddListener(this, &BasePanel::OnCloseClick);
    GenerateLevels();
    const auto* opened = Info<ChoosePanelInfo>();
    if (opened && opened->showProgress) ShowProgress();
}

void ChoosePanel::OnFrame() { updating_->SetVisibility(LevelUpdate::isUpdating() ? EVisibility::SelfHitTestInvisible : EVisibility::Hidden); }

void ChoosePanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::GenerateLevels) GenerateLevels();
}

void ChoosePanel::OnCloseClick(UContent*, FPointerEventData&) {
    if (GameManager::Instance()) GameUtil::BackToMenu();
    else Close();
}

void ChoosePanel::SetLevelMapActive(bool active) {
    sourceLayout_->SetVisibility(active ? EVisibility::SelfHitTestInvisible : EVisibility::Hidden);
    backButton_->SetVisibility(active ? EVisibility::Visible : EVisibility::Hidden);
    levelScroll_->SetScrollDisabled(!active);
    for (const auto& button : levelButtons_) button->SetInteractable(active);
}

// --- The map ---

void ChoosePanel::GenerateLevels() {
    StopRoutines();
    walk_.Kill();
    RefreshPlan();
    DestroyAll(levelButtons_);
    DestroyAll(lujings_);
    next_ = ArchiveUtil::GetNextMainlineIndex();

    const std::vector<LevelNumber>& levels = Levels();
    const auto& player = ArchiveUtil::PlayerData();
    const LevelNumber max(player.MaxMajorLevel, player.MaxSubLevel, LevelType::MainLine);
    for (int i = 0; i < static_cast<int>(levels.size()); ++i) {
        const LevelNumber& level = levels[static_cast<size_t>(i)];
        bool isOpen = level <= max;
        if (i > 0) AddWay(i, isOpen);
        Lumora::UButton& button = AddLevel(level, i);
        button.TryChangePage("type", isOpen ? PlayPanel::GetStateIndex(level.state()) : PlayPanel::LOCKED_PAGE, true);
        if (isOpen) button.onClick.SetListener(this, &ChoosePanel::OnLevelClick, i);
        else button.onClick.SetListener(this, &ChoosePanel::OnClosedLevelClick);
    }

    constexpr float SKY = 500;
    Lumora::UWidget& content = *levelScroll_->Content();
    content.GetRectTransform()->SetSizeDelta(
        {content.GetRectTransform()->SizeDelta().x, static_cast<float>(levels.size()) * GUIConst::MapLayoutConfig::intervalY + SKY});
    levelScroll_->SetLayoutDirty();
    SetLevelMapActive(true);
    if (next_ < 0) return;
    levelButtons_[static_cast<size_t>(next_)]->TryChangePage("now", 1, true);
    Put(*character_, PlaceOf(next_));
    character_->TryChangePage("anim", 0);
    RefreshLocation();
}

Lumora::UButton& ChoosePanel::AddLevel(const LevelNumber& level, int index) {
    Lumora::UButton& button = CopyOf(*levelButton_, &buttonRoot_->GetObject());
    Put(button, PlaceOf(index));
    button.TryChangePage("star", ArchiveUtil::LevelStarsCount(level.name));
    button.Title()->SetText(level.displayName);
    levelButtons_.emplace_back(&button);
    return button;
}

/// Adds the piece of the path that leads from the previous level to this one.
void ChoosePanel::AddWay(int index, bool isOpen) {
    Lumora::UImage& way = CopyOf(*lujing_, &lujingRoot_->GetObject());
    way.SetVisibility(EVisibility::HitTestInvisible);
    way.SetFlipType(index % 2 == 0 ? Lumora::ETransType::Horizontal : Lumora::ETransType::None);
    if (!isOpen) way.SetUrl("ui/path_locked");
    Put(way, (PlaceOf(index - 1) + PlaceOf(index)) / 2);
    lujings_.emplace_back(&way);
}

/// Scrolls the next level to the middle of the view.
void ChoosePanel::RefreshLocation() {
    Lumora::CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(levelScroll_.Get());
    float fromTop = levelScroll_->Content()->RectSize().y - PlaceOf(next_).y;
    levelScroll_->GoToPos({0, fromTop - levelScroll_->RectSize().y / 2}, true);
}

void ChoosePanel::RefreshPlan() {
    DestroyAll(planButtons_);
    for (const SubLevel::PlanInfo& plan : SceneController::Plans().allPaths) {
        Lumora::UButton& button = CopyOf(*planPrefab_);
        button.Title()->SetText(plan.name);
        button.onClick.SetListener(this, &ChoosePanel::DoSwitchPlan, plan.name);
        planButtons_.emplace_back(&button);
    }
}

void ChoosePanel::DoSwitchPlan(UContent*, FPointerEventData&, std::string name) {
    SceneController::TryPlan(SubLevel::PLANS + name);
    GenerateLevels();
}

// --- Levels ---

void ChoosePanel::OnClosedLevelClick(UContent*, FPointerEventData&) { UIManager::Instance()->OpenFlyHint("GAME_NOTOPEN", true, 2); }

void ChoosePanel::OpenLevel(int index) {
    if (!PlayPanel::OpenLevel(LevelType::MainLine, index)) SetLevelMapActive(true);  // if the popup has opened, it does this when it closes
}

void ChoosePanel::ShowProgress() {
    const std::vector<LevelNumber>& levels = Levels();
    int next = SceneController::CurrentLevelIndex();
    if (next >= static_cast<int>(levels.size())) return;
    SetLevelMapActive(false);
    auto last = std::ranges::find(levels, SceneController::LastLevel());
    if (next == next_ && last != levels.end()) Start(ShowProgressPerformance(static_cast<int>(last - levels.begin()), next));
    else OpenLevel(next);
}

// Waits in real time, because the battle below the map may be paused. `GenerateLevels` stops this routine.
engine::Routine ChoosePanel::ShowProgressPerformance(int from, int to) {
    Lumora::UButton& button = *levelButtons_[static_cast<size_t>(to)];
    Put(*character_, PlaceOf(from));
    for (const char* controller : {"now", "lock"}) button.TryChangePage(controller, 0, true);
    co_await engine::RealSeconds(0.3f);
    for (const char* controller : {"now", "lock"}) button.TryChangePage(controller, 1);
    co_await engine::RealSeconds(0.25f);

    constexpr float WALK = 0.8f;
    character_->TryChangePage("anim", 1);
    Vector2 start = PlaceOf(from), end = PlaceOf(to);
    walk_ = engine::TweenValue(0, 1, WALK, [this, start, end](float way) { Put(*character_, start + (end - start) * way); })
                .SetOwner(this)
                .SetClock(engine::TweenClock::Interface);
    co_await engine::RealSeconds(WALK);
    character_->TryChangePage("anim", 0);
    co_await engine::RealSeconds(0.3f);
    OpenLevel(to);
}

}  // namespace Vantorel
