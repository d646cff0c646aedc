// The bar at the bottom of the home scene with its five tabs. The bar stays open; each change of the tab closes one panel and opens another.
//
// It also reveals features that have just opened, one at a time, and starts their introductions.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Routine.h"
#include "ui/framework/controls/UButton.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class TabPanel final : public BasePanel {
public:
    /// Opens the panel of a tab, as a press on the tab does.
    void SwitchTab(TabType tab);
    /// Reveals one feature that has become due, or starts the introduction of one that was revealed. If there is none, the home begins to open
    /// the pop-ups that wait.
    void CheckUnlockAndGuide();
    /// Place of the tab that leads to a feature, in screen pixels.
    engine::Vector2 GetScreenPos(ExternalSystem type) const;
    /// Opens the reveal of a feature. When the player closes it, the feature's icon flies to `flyTarget`, in screen pixels.
    static void ShowNewFeature(ExternalSystem type, engine::Vector2 flyTarget);

    void OnCreated() override;
    void OnFirstFrame() override;
    void CheckButtons() override;
    void OnRequest(PanelRequest request) override;
    void ShowPart(int tab) override { SwitchTab(static_cast<TabType>(tab)); }

private:
    struct Tab;
    static const Tab TABS[];

    /// Reads the atlas pages of the open tabs ahead, so that the first opening of a tab needn't wait for them.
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
