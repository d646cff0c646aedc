#include "panels/meta/SkinTabPanel.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/combat/BuffKinds.h"
#include "core/Language.h"
#include "core/data/DisplayTexts.h"
#include "engine/base/Text.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/TabPanel.h"
#include "panels/UIManager.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(SkinTabPanel)

/// A tab. `TABS` has the order of `SkinTabType` and of `GUIConst::skinTabPanels`.
struct SkinTabPanel::Tab {
    engine::Ref<Lumora::UButton> SkinTabPanel::* button;
    const char* path;
    ExternalSystem system;
    const char* guide;  ///< key of the tutorial that explains the tab's panel; empty: none

    bool IsOpen() const { return UnlockUtil::IsUnlock(system); }
};
const SkinTabPanel::Tab SkinTabPanel::TABS[] = {
    {&SkinTabPanel::skin, "SourceLayout/Widget/grayBg/Tab1", ExternalSystem::Skin, ""},
    {&SkinTabPanel::chip, "SourceLayout/Widget/grayBg/Tab2", ExternalSystem::Chip, GuideConst::CHIP},
    {&SkinTabPanel::circuit, "SourceLayout/Widget/grayBg/Tab3", ExternalSystem::Board, GuideConst::CIRCUIT},
};

void SkinTabPanel::OnCreated() {
    BasePanel::OnCreated();
    for (const Tab& tab : TABS) Bind(this->*tab.button, tab.path);
    Bind(attackText, "SourceLayout/Widget/grayBg/Attributes1/Value");
    Bind(hpText, "SourceLayout/Widget/grayBg/Attributes2/Value");
    Bind(critText, "SourceLayout/Widget/grayBg/Attributes3/Value");
    Bind(content, "SourceLayout/Widget/MainContent");
    CharacterManager::currentGlobalGroup();  // lets `CharacterManager` subscribe first, so that it is up to date when `Refresh` runs
    ArchiveUtil::onCharacterChanged.Add(this, &SkinTabPanel::Refresh);
}

void SkinTabPanel::OnFirstFrame() {
    Refresh();
    CheckButtons();
    if (!hasInit_) SwitchTab(FirstTab());
}

/// Returns the character's values at the start of a battle, including the effects of its lasting buffs.
static GlobalGroup Summary() {
    GlobalGroup sum = CharacterManager::currentGlobalGroup();
    for (const auto& [id, buff] : CharacterManager::currentCharacterBuffs())
        if (auto* modifiers = dynamic_cast<const GloabalBuffInst*>(buff.inst())) sum.Add(modifiers->group);
    return sum;
}

void SkinTabPanel::Refresh() {
    const GlobalGroup now = Summary();
    // With a decimal, so that the player sees each step of the training: 0.3 points.
    SetWords(*attackText, [attack = ShownHitPoints(now.atk)] { return Language::Number(engine::ToText(std::round(attack * 10.0) / 10)); });
    hpText->SetText(engine::ToFixed(now.hp, 0));
    SetWords(*critText, [rate = FormatInfo{now.critRate, FormatInfo::Type::Percent}] { return rate.ToString(); });
}

void SkinTabPanel::CheckButtons() {
    for (const Tab& tab : TABS) {
        Lumora::UButton& button = *(this->*tab.button);
        SetUsable(button, tab.IsOpen(), [&tab] { TabPanel::AskFor(tab.system); });
        if (!tab.IsOpen()) button.SetRedDot(false);
        button.TryChangePage("locked", tab.IsOpen() ? 0 : 1, true);
    }
}

SkinTabType SkinTabPanel::FirstTab() const {
    SkinTabType asked = std::exchange(SceneController::Instance()->skinTab, SkinTabType::Skin);
    for (const Tab& tab : TABS)
        if (GuideManager::GuideKeyRunning(tab.guide)) return static_cast<SkinTabType>(&tab - TABS);
    if (TABS[static_cast<size_t>(asked)].IsOpen()) return asked;
    const Tab* first = std::ranges::find_if(TABS, &Tab::IsOpen);
    return first == std::end(TABS) ? asked : static_cast<SkinTabType>(first - TABS);
}

void SkinTabPanel::SwitchTab(SkinTabType tab) {
    if (!std::exchange(hasInit_, true)) root->onTryChangePage.AddListener(this, &SkinTabPanel::OnPageChanged);
    root->TryChangePage("tab", static_cast<int>(tab));
}

void SkinTabPanel::OnPageChanged(const std::string& controller, int page) {
    if (controller == "tab") Select(page);
}

void SkinTabPanel::Select(int tab) {
    const auto& panels = GUIConst::skinTabPanels();
    if (tab == index_ || tab < 0 || tab >= static_cast<int>(panels.size())) return;
    UIManager& manager = *UIManager::Instance();
    if (BasePanel* shown = index_ < 0 ? nullptr : manager.TryGetUIIns(panels[static_cast<size_t>(index_)])) shown->HideSelf();
    index_ = tab;
    manager.OpenUI(panels[static_cast<size_t>(tab)], &content->GetObject());
}

void SkinTabPanel::BeforeClose() {
    // Panels must be closed from the top, so the one that was opened last is closed first.
    UIManager& manager = *UIManager::Instance();
    const auto& panels = GUIConst::skinTabPanels();
    while (std::ranges::find(panels, manager.GetCurrentPanel()) != panels.end()) manager.CloseUI(manager.GetCurrentPanel());
}

}  // namespace Vantorel
