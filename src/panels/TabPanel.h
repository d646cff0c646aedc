// The bar at the bottom of the home scene with its five tabs. The bar stays open; each change of the tab closes one panel and opens another.
//
// It also announces features that the player has just unlocked, one at a time, and starts their tutorials.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Routine.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class TabPanel final : public BasePanel {
public:
    /// Switches to a tab: closes the panel of the open tab, and opens the panel of this one. Works for locked tabs, too.
    void SwitchTab(TabType tab);
    /// Shows the player one new thing: unlocks and announces a feature, or starts the tutorial of a feature that was announced before. If there is
    /// nothing new, lets `MainPanel` open waiting popups.
    void CheckUnlockAndGuide();
    /// Call this when the player presses the button of a locked feature. Tells him what unlocks it. If he has done that already, and the feature only
    /// waits for his next visit (`CheckUnlockAndGuide`), unlocks and announces it now.
    static void AskFor(ExternalSystem system);
    /// Whether this is the button of the tab that is open.
    static bool IsOpenTab(const Lumora::UButton& button);
    /// Returns the position of the tab button that leads to a feature, in screen pixels.
    engine::Vector2 GetScreenPos(ExternalSystem type) const;
    /// Opens the popup that announces a new feature. When the player closes it, the feature's icon flies to `flyTarget`, in screen pixels.
    static void ShowNewFeature(ExternalSystem type, engine::Vector2 flyTarget);

    void OnCreated() override;
    void OnFirstFrame() override;
    void CheckButtons() override;
    void OnRequest(PanelRequest request) override;
    void ShowPart(int tab) override { SwitchTab(static_cast<TabType>(tab)); }

private:
    struct Tab;
    static const Tab TABS[];

    /// Preloads the textures of all unlocked tabs, so that the player needn't wait when he first opens a tab.
    engine::Routine ReadPictures();
    void OnPageChanged(const std::string& controller, int page);
    void Select(int tab);
    /// Unlocks a feature whose condition has come true, announces it, and starts its tutorial.
    void Unlock(ExternalSystem system);
    void OnTabClick(Lumora::UContent* content, Lumora::FPointerEventData& data, const Tab* tab);
    /// Returns the tab button that leads to a feature. For features that belong to no other tab, that is the home tab.
    Lumora::UButton& TabOf(ExternalSystem type) const;

    engine::Ref<Lumora::UComponent> tabs_;
    engine::Ref<Lumora::UButton> homeButton_, shopButton_, skinButton_, fubenButton_, eventButton_;
    int index_ = -1;
    int announced_ = 0;  ///< how many new features have been announced since the home scene was opened
};

}  // namespace Vantorel
