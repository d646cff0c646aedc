#include "panels/TabPanel.h"

#include <algorithm>

#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/SystemUnlock.h"
#include "core/LogAf.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/PanelsAhead.h"
#include "panels/UIManager.h"
#include "panels/meta/MainPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(TabPanel)

using Lumora::FPointerEventData;
using Lumora::UContent;

/// One for each tab, in the order of `TabType` and of `GUIConst::tabPanels`.
struct TabPanel::Tab {
    TabType type;
    engine::Ref<Lumora::UButton> TabPanel::* button;
    const char* path;
    const char* event;      ///< name of a click in analytics
    ExternalSystem system;  ///< the feature that unlocks the tab; None: always unlocked
    const char* badge;
    std::vector<const char*> pictures;  ///< one sprite from each atlas page that its panel shows and the home doesn't

    bool IsOpen() const { return system == ExternalSystem::None || UnlockUtil::IsUnlock(system); }
};
// clang-format off
const TabPanel::Tab TabPanel::TABS[] = {
    {TabType::Home, &TabPanel::homeButton_, "Tabs/layout/Home", "home", ExternalSystem::None, "", {}},
    {TabType::Shop, &TabPanel::shopButton_, "Tabs/layout/Shop", "shop", ExternalSystem::Shop, "ShopTab",
     {"backgrounds/night", "backgrounds/stall", "backgrounds/awning"}},
    {TabType::Skin, &TabPanel::skinButton_, "Tabs/layout/Skin", "skin", ExternalSystem::Role, "SkinTab", {"backgrounds/night", "backgrounds/stage"}},
    {TabType::Fuben, &TabPanel::fubenButton_, "Tabs/layout/Fuben", "fuben", ExternalSystem::Mode, "",
     {"backgrounds/night", "modes/bonus", "bosses/mask"}},
    {TabType::Event, &TabPanel::eventButton_, "Tabs/layout/Event", "event", ExternalSystem::Achievement, "EventTab",
     {"backgrounds/night", "ui/night_board"}},
};
// clang-format on

void TabPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(tabs_, "Tabs");
    for (const Tab& tab : TABS) Bind(this->*tab.button, tab.path);
}

void TabPanel::OnFirstFrame() {
    GuideManager::Instance()->Interrupt();  // one may still run from the last home scene
    tabs_->onTryChangePage.AddListener(this, &TabPanel::OnPageChanged);
    for (const Tab& tab : TABS) (this->*tab.button)->onClick.SetListener(this, &TabPanel::OnTabClick, &tab);
    SwitchTab(SceneController::Instance()->launchTab);
    CheckButtons();
    Start(ReadPictures());
}

engine::Routine TabPanel::ReadPictures() {
    co_await engine::Seconds(1);  // the home's own textures are loaded first
    std::vector<engine::AssetRef<engine::Sprite>> pictures;
    for (const Tab& tab : TABS)
        if (tab.IsOpen())
            for (const char* picture : tab.pictures) pictures.emplace_back(engine::Load<engine::Sprite>(picture));
    co_await ReadPages(std::move(pictures));
}

// --- Tabs ---

void TabPanel::SwitchTab(TabType tab) { tabs_->TryChangePage("page", static_cast<int>(tab)); }

void TabPanel::OnPageChanged(const std::string& controller, int page) {
    if (controller == "page") Select(page);
}

void TabPanel::Select(int tab) {
    const auto& panels = GUIConst::tabPanels();
    if (tab == index_ || tab < 0 || tab >= static_cast<int>(panels.size())) return;
    index_ = tab;
    SceneController::Instance()->launchTab = static_cast<TabType>(tab);
    UIManager& manager = *UIManager::Instance();
    const std::string& opened = panels[static_cast<size_t>(tab)];
    for (const std::string& panel : panels)
        if (panel != opened) PanelPort::Get().CloseUI(panel);
    manager.OpenUI(opened);
    // The panels of the other tabs cover the whole scene, so its camera needn't draw.
    if (manager.mainCamera) manager.mainCamera->cullingMask = static_cast<TabType>(tab) == TabType::Home ? ~0u : 0;
}

void TabPanel::OnTabClick(UContent*, FPointerEventData&, const Tab* tab) { LogAfClick(tab->event); }

void TabPanel::CheckButtons() {
    for (const Tab& tab : TABS) {
        Lumora::UButton& button = *(this->*tab.button);
        bool isOpen = tab.IsOpen();
        SetUsable(button, isOpen, [&tab] { AskFor(tab.system); });
        button.SetRedKey(isOpen ? tab.badge : "");  // a locked tab has no badge
        button.TryChangePage("lock", isOpen ? 0 : 1);
    }
}

void TabPanel::OnRequest(PanelRequest request) {
    if (request != PanelRequest::SwitchToHome) return;
    // Another player record was loaded, and panels over the tabs still show the old one: they close. While the terms are open there are none.
    UIManager& panels = *UIManager::Instance();
    GuideManager::Instance()->Interrupt();
    if (!panels.HasUIIns(GUIConst::PRIVACY_PANEL)) GuideManager::GoToPanel(GUIConst::MAIN_PANEL);
    panels.CheckUnlocks();
}

// --- Revealing new features ---

void TabPanel::CheckUnlockAndGuide() {
    // A player who has won many battles without coming home would otherwise meet all their features at once. The others wait for his next visit, or
    // until he presses their buttons (`AskFor`).
    constexpr int MOST = 3;
    for (const auto* systems : {&UnlockUtil::AllTabs(), &UnlockUtil::AllCharacters(), &UnlockUtil::AllGameMode()}) {
        bool isOfCharacter = systems == &UnlockUtil::AllCharacters();
        for (ExternalSystem system : *systems) {
            const auto* entry = UnlockUtil::GetEntry(system);
            if (!entry || !UnlockUtil::HasScreen(system)) continue;
            const std::string& guide = GuideConst::KeyOf(system);
            if (entry->IsGuiding() && !guide.empty()) return GuideManager::Instance()->DoGuide(guide, 0, &TabOf(system), 0.4f);
            // Features of the character wait until the character's tab is unlocked.
            if (!entry->NeedUnlock() || (isOfCharacter && !UnlockUtil::IsUnlock(ExternalSystem::Role))) continue;
            // Chips don't wait: the player has just opened the chest that unlocks them, and wants to put on what was in it.
            if (announced_ >= MOST && system != ExternalSystem::Chip) continue;
            return Unlock(system);
        }
    }
    if (auto* home = UIManager::Instance()->Get<MainPanel>(GUIConst::MAIN_PANEL)) home->StartRefresh();
}

void TabPanel::Unlock(ExternalSystem system) {
    const auto* entry = UnlockUtil::GetEntry(system);
    const bool isOfCharacter = std::ranges::count(UnlockUtil::AllCharacters(), system) > 0;
    entry->CheckAndUnlock();
    if (!GuideConst::KeyOf(system).empty() && (entry->NeedGuide || !isOfCharacter)) entry->StartGuide();
    ShowNewFeature(system, GetScreenPos(system));
}

void TabPanel::AskFor(ExternalSystem system) {
    if (UnlockUtil::IsUnlock(system)) return;  // just announced: the button becomes usable when the feature's icon has flown there
    UIManager& panels = *UIManager::Instance();
    const auto* entry = UnlockUtil::GetEntry(system);
    auto* tabs = panels.Get<TabPanel>(GUIConst::TAB_PANEL);
    if (tabs && entry && entry->NeedUnlock() && UnlockUtil::HasScreen(system)) return tabs->Unlock(system);
    panels.OpenFlyHint([system] { return UnlockUtil::UnlockHint(system); }, 2);
}

void TabPanel::ShowNewFeature(ExternalSystem type, engine::Vector2 flyTarget) {
    auto info = std::make_shared<ChipUnboxInfo>();
    const ItemConfig* feature = DataManager::resource().GetConfig(type);
    info->unlock = feature ? UnlockSystemData{feature->Icon, feature->NameKey, flyTarget} : UnlockSystemData{nullptr, "", flyTarget};
    bool isShown = PanelPort::Get().OpenUI(GUIConst::CHIP_UNBOX_PANEL, std::move(info));
    if (auto* tabs = UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL); tabs && isShown) ++tabs->announced_;
}

Lumora::UButton& TabPanel::TabOf(ExternalSystem type) const {
    using enum ExternalSystem;
    auto isOneOf = [type](const std::vector<ExternalSystem>& systems) { return std::ranges::count(systems, type) > 0; };
    return type == Role || isOneOf(UnlockUtil::AllCharacters()) ? *skinButton_
           : type == Shop                                       ? *shopButton_
           : type == Mode || isOneOf(UnlockUtil::AllGameMode()) ? *fubenButton_
           : type == Achievement                                ? *eventButton_
                                                                : *homeButton_;
}

bool TabPanel::IsOpenTab(const Lumora::UButton& button) {
    const auto* tabs = UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL);
    return tabs && tabs->index_ >= 0 && (tabs->*TABS[tabs->index_].button).Get() == &button;
}

engine::Vector2 TabPanel::GetScreenPos(ExternalSystem type) const { return UIManager::Instance()->UI2ScreenPosition(TabOf(type).Position()); }

}  // namespace Vantorel
