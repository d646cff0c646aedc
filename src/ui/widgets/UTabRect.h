// Shows one of several tabs. Each tab is a template of its own, which is loaded when the tab is first selected, and then kept.
#pragma once

#include <functional>
#include <map>
#include <set>

#include "engine/scene/Template.h"
#include "ui/widgets/IContainer.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UTabRect final : public UWidget, public IContainer {
public:
    /// Index of the selected tab; -1 if none is selected.
    int SelectedIndex() const { return selectedIndex_; }
    int SelectedLimit() const { return static_cast<int>(tabPathList.size()) - 1; }
    /// Selects the tab with this index. A negative index selects none; one that is too large selects the last tab.
    void Set(int index);
    /// Selects a tab as `Set` does. If the tab is selected already, shows it again and raises `onTabChanged`, while `Set` does nothing.
    void ForceSelect(int index);

    /// Raised with the index and the widget of the selected tab, as soon as the widget is loaded. The widget is null if no tab is selected, or if the
    /// tab has no content.
    FAction<int, UWidget*> onTabChanged;

    /// Returns false if the tab with this index isn't loaded. If it is, sets `instance` to its widget, or to null for a tab without content.
    bool TryGetTabInstance(int index, UWidget*& instance) const;
    using Callback = std::function<void(UWidget* tab)>;
    /// Loads the tab with this index if necessary, and calls `onComplete` with its widget, or with null if the tab has no content. `onComplete` is
    /// never called if the load fails, or if the function is called again for this tab before the load has ended.
    void ForceGetTabInstance(int index, const Callback& onComplete);
    /// Destroys and unloads all tabs but the selected one.
    void ClearUnusedTabInstance();

    std::vector<std::string> tabPathList;  ///< the URL of each tab's template; an empty URL is a tab without content
    bool fastMode = true;  ///< true: tabs that aren't selected are hidden by their visibility; false: their objects are deactivated
    bool forceSyncLoad = false;
    /// Name of an `FController` (a switch between states) on the nearest component above this widget. When the controller changes its state, the tab
    /// with the same index is selected.
    const std::string& TabControllerName() const { return tabControllerName_.controllerName; }
    void SetTabControllerName(const std::string& name);
    FController* TabController() const;

    std::vector<std::string> GetStaticContentPath() const override { return tabPathList; }

    FIELDS_AND(UWidget, tabPathList, fastMode, forceSyncLoad, tabControllerName_)

protected:
    void StartInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;

private:
    struct Tab {
        Ref<UWidget> widget;
        engine::AssetRef<engine::Template> source;
    };
    std::string LoadingID(int index) const;
    void CreateTabInstance(int index, bool reload, const Callback& onComplete);
    void Keep(int index, const engine::AssetRef<engine::Template>& loaded, const Callback& onComplete);
    void UpdateVisual();
    void FollowController();

    int selectedIndex_ = -1;
    bool isAwaited_ = false;  ///< true while the widget of the selected tab is being loaded; `onTabChanged` is raised afterwards
    FControllerName tabControllerName_;
    std::map<int, Tab> tabs_;
    std::set<std::string> loading_;
};

}  // namespace Lumora
