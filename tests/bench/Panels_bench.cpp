// Measures the first opening of a panel beside the second, and a change of tabs beside plain copies of the same templates.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <utility>
#include <vector>

#include "app/Game.h"
#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Json.h"
#include "engine/base/Statics.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/system/Files.h"
#include "engine/system/TemporaryFolder.h"
#include "panels/GUIConst.h"
#include "panels/TabPanel.h"
#include "panels/UIManager.h"
#include "panels/meta/DailyTaskPanel.h"
#include "panels/meta/PlayPanel.h"
#include "panels/meta/TaskPanel.h"

using namespace Vantorel;

namespace {

/// The home scene of a program that has just started.
class Home {
public:
    explicit Home(bool isDrawn = true) : engine_(Settings(isDrawn)) {
        GameUtil::SetServerTime(GameUtil::GetUnsafeUtcSecondTimestamp());
        Tb::LoadAll();
        engine::MakeObject("SceneController").Add<SceneController>().agree = true;
        engine::Copy(*engine::Load<engine::Template>("core/guides"));
        engine::LoadScene("MenuScene");
        for (int i = 0; i < 60; ++i) Step();
    }
    void Step() { engine_.Step(1.0f / 60); }
    void Open(const char* id) {
        BasePanel* panel = UIManager::Instance()->OpenUI(id);
        bool isLevel = id == std::string_view(GUIConst::PLAY_PANEL);
        panel->Init(isLevel ? std::make_shared<PlayInfo>(LevelType::MainLine, 2, SceneController::GetLevels(LevelType::MainLine)[2]) : nullptr);
        Step();
    }
    void Close(const char* id) {
        UIManager::Instance()->CloseUI(id);
        Step();
    }

private:
    /// Settings with an empty data folder: the player has just begun.
    static engine::EngineSettings Settings(bool isDrawn) {
        static const engine::TemporaryFolder folder;
        engine::EngineSettings settings = GameSettings(folder.Path() + "/data");
        std::filesystem::remove_all(settings.dataFolder);
        settings.window = isDrawn;
        return settings;
    }
    engine::Engine engine_;
};

void OpenPanel(benchmark::State& state, const char* id, bool wasOpen) {
    for (auto _ : state) {
        state.PauseTiming();
        {
            Home home;
            if (wasOpen) home.Open(id), home.Close(id);
            state.ResumeTiming();
            home.Open(id);
            state.PauseTiming();
        }
        engine::ResetStatics();
        state.ResumeTiming();
    }
}
#define PANEL(Name, id)                                                                                   \
    BENCHMARK_CAPTURE(OpenPanel, Name##_first, id, false)->Iterations(20)->Unit(benchmark::kMicrosecond); \
    BENCHMARK_CAPTURE(OpenPanel, Name##_again, id, true)->Iterations(20)->Unit(benchmark::kMicrosecond)
PANEL(map, GUIConst::CHOOSE_PANEL);
PANEL(level, GUIConst::PLAY_PANEL);
PANEL(stamina, GUIConst::VITALITY_PANEL);

// --- Claims ---

/// Claims the rewards of a list of 40 tasks, one after another. Each claim pays, sorts the list and fills it again. "new rows" has to stay 0: the
/// list reuses its rows.
void ClaimOneOfForty(benchmark::State& state) {
    constexpr int TASKS = 40;
    constexpr const char* TABLE = "ConfigDatas/GenDatas/json/task_tasktb.json";
    {
        Home home;
        engine::Json table = engine::ParseJson(*engine::ReadFile(engine::FileRoot::Content, TABLE), TABLE);
        engine::Json task = *std::ranges::find_if(table, [](const engine::Json& row) { return row["type"] == static_cast<int>(TaskType::Daily); });
        task["complete"]["target"] = 0;  // so that every task is complete from the start
        for (int id = 1; id <= TASKS; ++id) {
            task["id"] = id;
            table.push_back(task);
        }
        engine::SetFileText(engine::FileRoot::Content, TABLE, table.dump());
        Tb::LoadAll();
        ArchiveUtil::Task() = {};
        home.Open(GUIConst::DAILY_TASK_PANEL);
        const auto& rows = UIManager::Instance()->Get<DailyTaskPanel>(GUIConst::DAILY_TASK_PANEL)->achievementItems;
        size_t before = rows.size();
        for (auto _ : state) {
            Lumora::FPointerEventData tap;
            rows.front()->button->onClick.Invoke(rows.front()->button.Get(), tap);
            home.Step();
            state.PauseTiming();
            home.Close(GUIConst::REWARD_PANEL);
            state.ResumeTiming();
        }
        state.counters["new rows"] = static_cast<double>(rows.size() - before);
        engine::ForgetFileTexts();
    }
    engine::ResetStatics();
}
BENCHMARK(ClaimOneOfForty)->Iterations(40)->Unit(benchmark::kMicrosecond);

// --- Tabs, without drawing, which costs the same both ways ---

void TurnTo(Home& home, TabType tab) {
    UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(tab);
    home.Step();
}

/// Measures the change from the home to this tab.
void ChangeTab(benchmark::State& state, TabType tab) {
    {
        Home home(false);
        for (auto _ : state) {
            TurnTo(home, tab);
            state.PauseTiming();
            TurnTo(home, TabType::Home);
            state.ResumeTiming();
        }
    }
    engine::ResetStatics();
}

using Templates = std::vector<const engine::Template*>;

/// Returns the templates that a tab is made of: its panels, the rows of its tasks, and the character.
Templates PartsOf(Home& home, TabType tab) {
    TurnTo(home, tab);
    Templates parts;
    for (const auto& [id, row] : GUIConst::UI_TABLE())
        if (id != GUIConst::TAB_PANEL && UIManager::Instance()->HasUIIns(id)) parts.push_back(engine::Load<engine::Template>(row.TemplatePath()));
    if (const auto* tasks = UIManager::Instance()->Get<TaskPanel>(GUIConst::ACHIEVEMENT_PANEL))
        parts.insert(parts.end(), tasks->achievementItems.size(), engine::Load<engine::Template>("ui/meta/claim_row"));
    if (UIManager::Instance()->HasUIIns(GUIConst::SKIN_PANEL))
        parts.push_back(DataManager::resource().GetConfig(CharacterManager::currSkin())->prefab.Get());
    return parts;
}

/// The lower bound of `ChangeTab`: plain copies of the tab's templates replace those of the home.
void CopyTab(benchmark::State& state, TabType tab) {
    {
        Home home(false);
        const Templates parts = PartsOf(home, tab), before = PartsOf(home, TabType::Home);
        std::vector<engine::Ref<engine::Object>> shown;
        auto copy = [&](const Templates& templates) {
            for (const auto& old : std::exchange(shown, {})) engine::Destroy(old.Get());
            for (const engine::Template* part : templates) shown.emplace_back(&engine::Copy(*part, &UIManager::Instance()->canvas->GetObject()));
            home.Step();
        };
        copy(before);
        for (auto _ : state) {
            copy(parts);
            state.PauseTiming();
            copy(before);
            state.ResumeTiming();
        }
    }
    engine::ResetStatics();
}

#define TAB(tab)                                                                    \
    BENCHMARK_CAPTURE(ChangeTab, tab, TabType::tab)->Unit(benchmark::kMicrosecond); \
    BENCHMARK_CAPTURE(CopyTab, tab, TabType::tab)->Unit(benchmark::kMicrosecond)
TAB(Shop);
TAB(Skin);
TAB(Fuben);
TAB(Event);

}  // namespace
