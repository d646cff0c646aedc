#include "archive/SceneController.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/BattleSpeed.h"
#include "archive/GameLanguage.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "archive/SerializeUtil.h"
#include "archive/SoundManager.h"
#include "archive/tables/Tables.h"
#include "core/PlatformPort.h"
#include "core/ProjectSetting.h"
#include "core/SceneFader.h"
#include "core/data/DataManager.h"
#include "core/data/DisplayTexts.h"
#include "engine/base/Random.h"
#include "engine/canvas/EventSystem.h"
#include "engine/scene/Tween.h"
#include "engine/system/App.h"
#include "engine/system/Input.h"

namespace Vantorel {

REGISTER_COMPONENT(SceneController)

namespace {

constexpr const char* DEFAULT_PLAN = "Main";

struct Selection {
    std::string plan;
    LevelType type = LevelType::MainLine;
    int index = 0, lastIndex = 0;
    SubLevel::PlanSelectConfig plans;
} selection;
AT_START = engine::RegisterReset([] { selection = Selection(); });

// A failure is ignored here: `TryLoadZipObject` logs it.
void ReadPlans() { static_cast<void>(SerializeUtil::TryLoadZipObject(std::string(SubLevel::PLANS) + "PlanConfig", selection.plans)); }

/// Selects the plan of earlier starts if it still exists, else draws one as for a new player.
void ChoosePlan() {
    ReadPlans();
    const SubLevel::PlanSelectConfig& plans = selection.plans;
    if (SaveUtil::HasKey(SaveConst::keyPlanPath)) {
        selection.plan = SaveUtil::GetString(SaveConst::keyPlanPath);
        if (std::ranges::any_of(plans.allPaths, [](const auto& plan) { return SubLevel::PLANS + plan.name == selection.plan; })) return;
    }
    if (auto drawn = plans.DrawFolder()) selection.plan = *drawn;
    else if (selection.plan.empty()) selection.plan = std::string(SubLevel::PLANS) + DEFAULT_PLAN;
    SaveUtil::SetString(SaveConst::keyPlanPath, selection.plan);
}

const LevelNumber& LevelAt(int index) {
    const auto& levels = SceneController::GetLevels(selection.type);
    if (index >= 0 && index < static_cast<int>(levels.size())) return levels[static_cast<size_t>(index)];
    static const LevelNumber NONE;
    engine::LogError("no level {} of type {}", index, engine::NameOf(selection.type));
    return NONE;
}

}  // namespace

// --- Levels ---

const std::string& SceneController::LoadPath() {
    if (selection.plan.empty()) ChoosePlan();
    return selection.plan;
}

const std::vector<LevelNumber>& SceneController::GetLevels(LevelType type) {
    static const std::vector<LevelNumber> NONE;
    const std::vector<LevelNumber>* levels = SubLevel::SubLevelUtil::RTConfig().GetLevels(type);
    return levels ? *levels : NONE;
}

LevelType SceneController::CurrentLevelType() { return selection.type; }
int SceneController::CurrentLevelIndex() { return selection.index; }
const LevelNumber& SceneController::CurrentLevel() { return LevelAt(selection.index); }
const LevelNumber& SceneController::LastLevel() { return LevelAt(selection.lastIndex); }

int SceneController::LastLevelIndex() { return selection.lastIndex; }

void SceneController::NextLevel() {
    selection.lastIndex = selection.index;
    if (++selection.index >= static_cast<int>(GetLevels(selection.type).size())) selection.index = 0;
}

void SceneController::SelectLevel(int index) {
    if (index >= 0 && index < static_cast<int>(GetLevels(selection.type).size())) selection.index = index;
    else engine::LogError("Select Level Out Of Range");
}

void SceneController::SelectLevel(LevelType type, int index) {
    selection.type = type;
    SelectLevel(index);
}

std::optional<std::pair<LevelType, int>> SceneController::FindLevel(std::string_view name) {
    for (LevelType type : {LevelType::MainLine, LevelType::Challenge, LevelType::Endless, LevelType::Bonus}) {
        const auto& levels = GetLevels(type);
        auto found = std::ranges::find(levels, name, &LevelNumber::name);
        if (found != levels.end()) return std::pair(type, static_cast<int>(found - levels.begin()));
    }
    return std::nullopt;
}

void SceneController::ReloadLevels() { SubLevel::SubLevelUtil::LoadRTConfig(); }

void SceneController::SwitchPlan(const std::string& path) {
    ReadPlans();  // the list may have been downloaded together with this plan
    TryPlan(path);
    SaveUtil::SetString(SaveConst::keyPlanPath, path);
}
void SceneController::TryPlan(const std::string& path) {
    selection.plan = path;
    ReloadLevels();
}
const SubLevel::PlanSelectConfig& SceneController::Plans() {
    LoadPath();  // reads the list at the first call
    return selection.plans;
}

// --- Numbers ---

std::string SceneController::FixNumberToInt(float number) { return ShortNumber(number); }
float SceneController::FixedHpNum(float hitPoints) { return ShownHitPoints(hitPoints); }

// --- Start ---

void SceneController::OnFirstAwake() {
    if (!Tb::IsLoaded()) Tb::LoadAll();
    DataManager::LoadAll();
    InitSave();
    PlatformPort::Get().Init();
    SoundManager::ApplySavedMute();
    GameLanguage::Begin();
    engine::EventSystem::Get().around = &ArchiveUtil::SaveTogether;  // one save for all that a tap changes, such as price and goods
}

void SceneController::InitSave() {
    for (const char* key : {SaveConst::keyVictoryCount, SaveConst::keyIsMuted, SaveConst::keyHighQuality, SaveConst::keyInitSightingLineReflect})
        if (!SaveUtil::HasKey(key)) SaveUtil::SetInt(key, 0);
    ProjectSetting::Get().effectQuality = SaveUtil::GetBool(SaveConst::keyHighQuality) ? EffectQuality::High : EffectQuality::Middle;
}

void SceneController::OnFirstFrame() {
    engine::App::SetTargetFrameRate(60);
    engine::LogInfo("the levels are read from {}", LoadPath());
    Start(OnlineTimer());
    PlatformPort::Get().ReportScreen("LoginUI");
    PlatformPort::Get().ReportScreen("Load");
    bool isFirstStart = !SaveUtil::HasKey(SaveConst::keyEverEnterGame) || !SaveUtil::GetBool(SaveConst::keyEverEnterGame);
    if (ProjectSetting::Get().defaultUnlockAll && isFirstStart) UnlockSave();
}

void SceneController::ResetSave() {
    for (const char* key : {SaveConst::keyVictoryCount, SaveConst::keyIsMuted, SaveConst::keySightingLineReflect, SaveConst::keySkillQuickFull,
                            SaveConst::keyInitSightingLineReflect})
        SaveUtil::SetInt(key, 0);
    SaveUtil::SetBool(SaveConst::keyHighQuality, true);
    ArchiveUtil::Reset();
}

void SceneController::UnlockSave() { ArchiveUtil::Unlock(); }

// --- Every frame ---

void SceneController::OnFrame() {
    if (revertVit) RegenerateStamina();
    if (engine::Input::IsMouseDown(0) || !engine::Input::Touches().empty()) ArchiveUtil::OnTouch();
}

void SceneController::OnLateFrame() {
    ArchiveUtil::CheckSave();
    ArchiveUtil::SyncToDisk(ArchiveUtil::DiskSync::WhenDue);
}

void SceneController::OnAppPaused(bool isPaused) {
    if (isPaused) ArchiveUtil::SyncToDisk(ArchiveUtil::DiskSync::Now);
    else ArchiveUtil::OnReturn();
}
void SceneController::OnAppQuits() { ArchiveUtil::SyncToDisk(ArchiveUtil::DiskSync::Now); }

void SceneController::RegenerateStamina() {
    const cfg::One::Global& settings = Tb::Inst().Global;
    const VitalityData& vitality = ArchiveUtil::PlayerData().vitality;
    int passed = GameUtil::GetUtcSecondTimestamp() - vitality.timestamp;
    if (vitality.vit >= settings.MaxVitality || settings.VitalityCD <= 0 || passed < settings.VitalityCD) return;
    int points = passed / settings.VitalityCD;  // the remaining seconds count for the next point
    ArchiveUtil::SetVitality(std::min(engine::AddInt(vitality.vit, points), settings.MaxVitality), vitality.timestamp + points * settings.VitalityCD,
                             false);
}

engine::Routine SceneController::OnlineTimer() {
    struct Milestone {
        float wait;
        const char* event;
    };
    constexpr Milestone MILESTONES[] = {{300, "ts_5min"},  {300, "ts_10min"}, {300, "ts_15min"},  {300, "ts_20min"},  {600, "ts_30min"},
                                        {900, "ts_45min"}, {900, "ts_60min"}, {1800, "ts_90min"}, {1800, "ts_120min"}};
    for (const Milestone& milestone : MILESTONES) {
        co_await engine::RealSeconds(milestone.wait);
        PlatformPort::Get().Track(milestone.event);
    }
}

// --- Scenes ---

void SceneController::LoadSceneForName(std::string_view scene, float fadeSeconds) {
    SceneController* controller = Instance();
    if (controller && !controller->isChangingScene_) controller->Start(controller->LoadScene(std::string(scene), fadeSeconds));
}

engine::Routine SceneController::LoadScene(std::string scene, float fadeSeconds) {
    engine::LogInfo("Start load scene [{}]", scene);
    if (scene.empty()) co_return;

    isChangingScene_ = true;
    engine::Ref<SceneFader> fader;
    if (fadeSeconds > 0) {
        fader = &SceneFader::Make();
        co_await fader->FadeOut(fadeSeconds, engine::Color());
    }
    auto load = engine::LoadScene(scene);
    while (!load->IsDone() && !load->HasFailed()) co_await engine::NextFrame();
    engine::Time::SetScale(battleSpeed);
    engine::Tweens::SetScale(battleSpeed);
    isChangingScene_ = false;

    bool isBattle = scene == "DemoScene" && !load->HasFailed();
    if (isBattle) {
        SaveUtil::SetBool(SaveConst::keyEverEnterGame, true);
        co_await engine::NextFrame();
        if (onBattleScene) onBattleScene();
        co_await engine::NextFrame();  // the battle's display needs one more frame before the white goes
        if (fader) engine::Destroy(&fader->GetObject());
    } else if (fader) {
        co_await fader->FadeIn(fadeSeconds, engine::Color());
    }
}

void SceneController::PreloadScene(std::string_view scene) { preloaded_ = engine::LoadScene(scene, engine::Activation::HeldBack); }

void SceneController::ActivePreloadedScene() {
    if (preloaded_) preloaded_->AllowActivation();
    preloaded_ = nullptr;
}

}  // namespace Vantorel
