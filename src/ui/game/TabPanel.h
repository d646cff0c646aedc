// The bar at the bottom of the home scene: five tabs, each with a panel. It stays; the panels come and go.
//
// It also presents what has just opened: one thing at a time, with its introduction.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Routine.h"
#include "ui/framework/controls/UButton.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class TabPanel final : public BasePanel {
public:
    /// As if the player had pressed it.
    void SwitchTab(TabType tab);
    /// Presents at most one feature that has become due, or goes on with the introduction of one. When there is none, the home looks for
    /// pop-ups that wait.
    void CheckUnlockAndGuide();
    /// Where a feature's tab stands on the screen.
    engine::Vector2 GetScreenPos(ExternalSystem type) const;
    /// The reveal of a feature, whose icon then flies to this place on the screen.
    static void ShowNewFeature(ExternalSystem type, engine::Vector2 flyTarget);

    void OnCreated() override;
    void OnFirstFrame() override;
    void CheckButtons() override;
    void OnRequest(PanelRequest request) override;
    void ShowPart(int tab) override { SwitchTab(static_cast<TabType>(tab)); }

private:
    struct Tab;
    static const Tab TABS[];

    /// So that the first look at a tab needn't wait for them.
    engine::Routine ReadPictures();
    void OnPageChanged(const std::string& controller, int page);
    void Select(int tab);
    void OnTabClick(Lumora::UContent* content, Lumora::FPointerEventData& data, const Tab* tab);
    /// The tab that leads to a feature.
    Lumora::UButton& TabOf(ExternalSystem type) const;

    engine::Ref<Lumora::UComponent> tabs_;
    engine::Ref<Lumora::UButton> homeButton_, shopButton_, skinButton_, fubenButton_, eventButton_;
    int index_ = -1;
};

}  // namespace Vantorel
