// What the first opening of a panel costs, beside the second; and a change of tabs, beside bare copies of the same templates.

#include <benchmark/benchmark.h>

#include <filesystem>
#include <vector>

#include "app/Game.h"
#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "engine/base/Statics.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "ui/game/GUIConst.h"
#include "ui/game/TabPanel.h"
#include "ui/game/UIManager.h"
#include "ui/game/meta/PlayPanel.h"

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
    /// For a player who has just begun.
    static engine::EngineSettings Settings(bool isDrawn) {
        auto folder = std::filesystem::temp_directory_path() / "vantorel-bench-home";
        std::filesystem::remove_all(folder);
        engine::EngineSettings settings = GameSettings(folder);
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
#define PANEL(Name, id)                                                                                       \
    BENCHMARK_CAPTURE(OpenPanel, Name##_first, id, false)->Iterations(20)->Unit(benchmark::kMicrosecond); \
    BENCHMARK_CAPTURE(OpenPanel, Name##_again, id, true)->Iterations(20)->Unit(benchmark::kMicrosecond)
PANEL(map, GUIConst::CHOOSE_PANEL);
PANEL(level, GUIConst::PLAY_PANEL);
PANEL(stamina, GUIConst::VITALITY_PANEL);

// --- Tabs. Nothing is drawn: that costs both ways the same ---

/// Each that has a panel.
std::vector<TabType> Tabs() {
    std::vector<TabType> tabs;
    for (TabType tab : {TabType::Shop, TabType::Skin, TabType::Fuben, TabType::Event, TabType::Home})
        if (GUIConst::HasPanel(GUIConst::tabPanels()[static_cast<size_t>(tab)])) tabs.push_back(tab);
    return tabs;
}

void ChangeTabs(benchmark::State& state) {
    {
        Home home(false);
        auto* tabs = UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL);
        const auto order = Tabs();
        for (auto _ : state)
            for (TabType tab : order) {
                tabs->SwitchTab(tab);
                home.Step();
            }
    }
    engine::ResetStatics();
}
BENCHMARK(ChangeTabs)->Unit(benchmark::kMicrosecond);

/// The floor: one copy in place of the other.
void CopyTheSameTemplates(benchmark::State& state) {
    {
        Home home(false);
        engine::Object& canvas = UIManager::Instance()->canvas->GetObject();
        engine::Ref<engine::Object> shown;
        const auto order = Tabs();
        for (auto _ : state)
            for (TabType tab : order) {
                if (shown) shown->Get<Lumora::UWidget>()->DestroySafely();
                shown = &engine::Copy(*engine::Load<engine::Template>(GUIConst::Find(GUIConst::tabPanels()[static_cast<size_t>(tab)])->TemplatePath()), &canvas);
                home.Step();
            }
    }
    engine::ResetStatics();
}
BENCHMARK(CopyTheSameTemplates)->Unit(benchmark::kMicrosecond);

}  // namespace
