#include "panels/meta/FubenPanel.h"

#include "panels/GuideConst.h"
#include "panels/GuideManager.h"

namespace Vantorel {

REGISTER_COMPONENT(FubenPanel)

namespace {
enum Entrance : size_t { CHALLENGE, BONUS, ENDLESS, ENTRANCES };
}

void FubenPanel::OnCreated() {
    BasePanel::OnCreated();
    for (size_t i = 1; i <= ENTRANCES; ++i) Bind(entrances.emplace_back(), "LayoutBox/ModeEntrance" + std::to_string(i));
}

void FubenPanel::OnFirstFrame() {
    Refresh();
    Start(RefreshForSecond());
}

void FubenPanel::Refresh() {
    entrances[CHALLENGE]->Init(LevelType::Challenge);
    entrances[BONUS]->Init(LevelType::Bonus);
    entrances[ENDLESS]->Init(LevelType::Endless);
}

engine::Routine FubenPanel::RefreshForSecond() {
    for (;; co_await engine::Seconds(1)) {
        entrances[ENDLESS]->RefreshForSecond();
        CheckGuide();  // a tutorial may begin while this tab is open
    }
}

void FubenPanel::CheckGuide() {
    for (auto [key, entrance] : {std::pair{GuideConst::CHALLENGE, CHALLENGE}, {GuideConst::ENDLESS, ENDLESS}})
        if (GuideManager::GuideKeyRunning(key)) GuideManager::Instance()->DoGuide(key, 1, entrances[entrance]->rootButton.Get(), 0.4f);
}

}  // namespace Vantorel
