#include "panels/meta/MainPanel.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/BattleOffer.h"
#include "core/ProjectSetting.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/TabPanel.h"
#include "panels/UIManager.h"
#include "panels/meta/LevelStart.h"
#include "panels/meta/PlayPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(MainPanel)

using Lumora::EVisibility;
using Lumora::FPointerEventData;
using Lumora::UContent;

/// A feature with a button on this panel.
struct MainPanel::Feature {
    ExternalSystem system;
    engine::Ref<Lumora::UButton> MainPanel::* button;
    const char* panel;
    std::shared_ptr<BaseInfo> (*info)();
    bool (*isClosed)();
};

const MainPanel::Feature MainPanel::FEATURES[] = {
    {ExternalSystem::DailySignIn, &MainPanel::activitySigninButton_, GUIConst::SIGNIN_PANEL,
     []() -> std::shared_ptr<BaseInfo> { return std::make_shared<SigninInfo>(SigninMode::ActivitySignin); },
     [] { return !ArchiveUtil::CheckActivityUnlock("ActivitySignin"); }},
    {ExternalSystem::SevenDaySignIn, &MainPanel::signinButton_, GUIConst::SIGNIN_PANEL,
     []() -> std::shared_ptr<BaseInfo> { return std::make_shared<SigninInfo>(SigninMode::SevenDaysSignin); },
     [] { return ArchiveUtil::PlayerData().signin.days > 6 || !UnlockUtil::IsUnlock(ExternalSystem::SevenDaySignIn); }},
    {ExternalSystem::SevenDayTask, &MainPanel::rookieTaskButton_, GUIConst::ROOKIE_TASK_PANEL, nullptr,
     [] { return ArchiveUtil::RookieTaskLastTime() < 0 || !ArchiveUtil::CheckActivityUnlock("RookieTask"); }},
    {ExternalSystem::DailyTask, &MainPanel::dailyTaskButton_, GUIConst::DAILY_TASK_PANEL, nullptr,
     [] { return !ArchiveUtil::CheckActivityUnlock("DailyTask"); }},
    {ExternalSystem::AfkGain, &MainPanel::afkButton_, GUIConst::OFFLINE_PANEL, nullptr,
     [] { return !UnlockUtil::IsUnlock(ExternalSystem::AfkGain); }},
};

void MainPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(signinButton_, "BtnLayoutRight/BtnReward");
    Bind(activitySigninButton_, "BtnLayoutRight/BtnActivitySignin");
    Bind(rookieTaskButton_, "BtnLayoutRight/BtnRookieTask");
    Bind(dailyTaskButton_, "BtnLayoutRight/BtnDailyTask");
    Bind(afkButton_, "BtnLayoutRight/BtnAfk");
    Bind(missionButton_, "MissionBtn");
    Bind(missionGameButton_, "MissionGameBtn");
    Bind(endlessButton_, "infinidedeButton");
    Bind(gmButton_, "GMButton");
    Bind(levelName_, "followzoom/xulie/diannao/num");
    Bind(beijing_, "followzoom/xulie/diannao/bejing");
}

void MainPanel::OnFirstFrame() {
    missionGameButton_->TryChangePage("color", 0);
    missionButton_->onClick.AddListener(this, &MainPanel::OnMissionClick);
    missionGameButton_->onClick.AddListener(this, &MainPanel::OnMissionGameClick);
    endlessButton_->onClick.AddListener(this, &MainPanel::OnEndlessClick);
    gmButton_->onClick.AddListener(this, &MainPanel::OnGmClick);
    for (const auto& hidden : {endlessButton_, gmButton_}) hidden->SetVisibility(EVisibility::Collapsed);
    for (const Feature& feature : FEATURES) (this->*feature.button)->onClick.SetListener(this, &MainPanel::OpenFeature, &feature);
    ArchiveUtil::onMaxLevelChanged.Add(this, &MainPanel::ShowNextLevel);
    ShowNextLevel();
    RefreshBtnActive();
}

void MainPanel::ShowNextLevel() {
    int index = ArchiveUtil::GetNextMainlineIndex();
    if (index < 0) return levelName_->SetText("");
    const LevelNumber& level = SceneController::GetLevels(LevelType::MainLine)[static_cast<size_t>(index)];
    levelName_->SetText(level.displayName);
    const auto& views = DataManager::global().computerBg.GetValue(level.metaData.templateIndex);
    beijing_->SetSprite(views.GetValue(level.metaData.backGroundIndex).Get());
}

// --- Features that open with progress ---

void MainPanel::RefreshBtnActive() {
    if (BattleOffer::IsDue()) {
        if (!afterOffer_.IsRunning()) afterOffer_ = Start(RefreshAfterOffer());
        return ShowFeatures();
    }
    std::vector<ExternalSystem> opened = ArchiveUtil::RefreshActivityUnlock(GUIConst::MAIN_PANEL);
    ArchiveUtil::Task().UpdateTasks();
    ShowFeatures();
    for (ExternalSystem system : opened)
        for (const Feature& feature : FEATURES)
            if (feature.system == system) return PlayUnlockNewAnim(*(this->*feature.button), system);
    if (auto* tabs = UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL)) tabs->CheckUnlockAndGuide();
}

/// Calls `RefreshBtnActive` when the player has declined to continue his battle, as soon as nothing covers this panel.
engine::Routine MainPanel::RefreshAfterOffer() {
    while (BattleOffer::IsDue() || SceneController::IsChangingScene() || !GetObject().IsLastSibling()) co_await engine::NextFrame();
    RefreshBtnActive();
}

void MainPanel::ShowFeatures() {
    for (const Feature& feature : FEATURES)
        (this->*feature.button)->SetVisibility(feature.isClosed() ? EVisibility::Collapsed : EVisibility::Visible);
    CloseGaps();
}

/// Moves the visible buttons up on each side of the panel, so that hidden buttons leave no gaps.
void MainPanel::CloseGaps() {
    using Side = std::vector<engine::Ref<Lumora::UButton> MainPanel::*>;
    static const Side SIDES[] = {{&MainPanel::signinButton_, &MainPanel::activitySigninButton_},
                                 {&MainPanel::rookieTaskButton_, &MainPanel::dailyTaskButton_, &MainPanel::afkButton_}};
    for (const Side& side : SIDES) {
        auto place = side.begin();
        for (auto button : side)
            if ((this->*button)->Visibility() != EVisibility::Collapsed) (this->*button)->SetAnchoredPosition((this->**place++)->OriginAnchoredPos());
    }
}

void MainPanel::PlayUnlockNewAnim(Lumora::UButton& button, ExternalSystem type) {
    TabPanel::ShowNewFeature(type, UIManager::Instance()->UI2ScreenPosition(button.Position()));
}

void MainPanel::StartRefresh() {
    if (!refresh_.IsRunning()) refresh_ = Start(RefreshForSecond());
}

engine::Routine MainPanel::RefreshForSecond() {
    for (;;) {
        co_await engine::Seconds(1);
        ShowFeatures();  // the tasks of the first week may end while the game stays open
        CheckAutoOpenPanel();
    }
}

/// Opens a panel that the player should see without a tap: that of a new feature, or a calendar with a new reward. Opens it only once for each
/// feature or reward. Does nothing while another panel lies above, a tutorial is due, or the scene is about to change.
void MainPanel::CheckAutoOpenPanel() {
    if (!GetObject().IsLastSibling() || GuideManager::IsAnyDue() || SceneController::IsChangingScene()) return;
    auto open = [](ExternalSystem system) {
        const Feature& feature = *std::ranges::find(FEATURES, system, &Feature::system);
        BasePanel* panel = UIManager::Instance()->OpenUI(feature.panel);
        if (panel && feature.info) panel->Init(feature.info());
    };
    if (ArchiveUtil::CheckFirstUnlockActivity("ActivitySignin")) {
        open(ExternalSystem::DailySignIn);
        return ArchiveUtil::SetBActivityData("OpenActivitySignin", false);
    }
    if (ArchiveUtil::CheckFirstUnlockActivity("RookieTask")) return open(ExternalSystem::SevenDayTask);
    if (ArchiveUtil::CheckFirstUnlockActivity("DailyTask")) return open(ExternalSystem::DailyTask);
    // The seven-day calendar doesn't open right after it is unlocked. It opens when its next gift waits, or after the next start of the game.
    if (ArchiveUtil::CheckFirstUnlockActivity("SevenDaySignin")) ArchiveUtil::SetBActivityData("OpenSevenDaySignin", false);
    if (ArchiveUtil::HasBActivityData("OpenSevenDaySignin") && UnlockUtil::IsUnlock(ExternalSystem::SevenDaySignIn)) {
        open(ExternalSystem::SevenDaySignIn);
        return ArchiveUtil::SetBActivityData("OpenSevenDaySignin", false);
    }
    if (ArchiveUtil::HasBActivityData("OpenActivitySignin")) {
        open(ExternalSystem::DailySignIn);
        ArchiveUtil::SetBActivityData("OpenActivitySignin", false);
    }
}

// --- Buttons ---

void MainPanel::OpenFeature(UContent*, FPointerEventData&, const Feature* feature) {
    const auto activity = std::ranges::find(UnlockUtil::AllActivitys(), feature->system, &UnlockUtil::Activity::system);
    ArchiveUtil::CheckFirstUnlockActivity(activity->name);  // clears the mark by which the panel would open by itself
    BasePanel* panel = UIManager::Instance()->OpenUI(feature->panel);
    if (panel && feature->info) panel->Init(feature->info());
}

void MainPanel::OnMissionClick(UContent*, FPointerEventData&) {
    ProjectSetting::Get().gameMode = mode;
    if (ArchiveUtil::GetNextMainlineIndex() < 0) return UIManager::Instance()->OpenFlyHint("GAME_NOTOPEN", true, 2);
    UIManager::Instance()->OpenUI(GUIConst::CHOOSE_PANEL);
}

void MainPanel::OnMissionGameClick(UContent*, FPointerEventData&) {
    ProjectSetting::Get().gameMode = mode;
    int index = ArchiveUtil::GetNextMainlineIndex();
    if (index < 0) return UIManager::Instance()->OpenFlyHint("GAME_NOTOPEN", true, 2);
    PlayPanel::OpenLevel(LevelType::MainLine, index);
}

void MainPanel::OnEndlessClick(UContent*, FPointerEventData&) {
    if (SceneController::IsChangingScene() || !LevelStart::Pay(LevelType::Endless)) return;
    ProjectSetting::Get().gameMode = GameMode::EndlessMode;
    SceneController::LoadSceneForName("DemoScene", 0.5f);
}

void MainPanel::OnGmClick(UContent*, FPointerEventData&) { UIManager::Instance()->OpenUI(GUIConst::GM_PANEL); }

}  // namespace Vantorel
