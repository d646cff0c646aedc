// Shows one of several pages. Each page is a template of its own, which is loaded when the page is first selected, and then kept.
#pragma once

#include <functional>
#include <map>
#include <set>

#include "engine/scene/Template.h"
#include "ui/framework/widgets/IContainer.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UTabRect final : public UWidget, public IContainer {
public:
    /// Returns -1 if no page is selected.
    int SelectedIndex() const { return selectedIndex_; }
    int SelectedLimit() const { return static_cast<int>(tabPathList.size()) - 1; }
    /// Selects a page. An index below 0 selects none; one that is too large selects the last page.
    void Set(int index);
    void ForceSelect(int index);  ///< selects a page as `Set` does, but updates what is shown even if the page is selected already

    /// Raised with the index and the widget of the selected page as soon as the widget is loaded. The widget is null if the page has no content.
    FAction<int, UWidget*> onTabChanged;

    /// Returns false if the page isn't loaded. If it is, `instance` is its widget, or null for a page without content.
    bool TryGetTabInstance(int index, UWidget*& instance) const;
    using Callback = std::function<void(UWidget* tab)>;
    /// Calls `onComplete` with the widget of a page, which is loaded first if necessary. If the load fails, `onComplete` is never called.
    void ForceGetTabInstance(int index, const Callback& onComplete);
    /// Destroys and unloads all pages but the selected one.
    void ClearUnusedTabInstance();

    std::vector<std::string> tabPathList;  ///< the address of each page's template; an empty address is a page without content
    bool fastMode = true;  ///< hides unselected pages by their visibility; otherwise their objects are deactivated
    bool forceSyncLoad = false;
    /// Name of a controller (FController.h) of the component around this widget. When it turns to a page, the page with the same index is shown here.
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
    bool isAwaited_ = false;  ///< the widget of the selected page is still being loaded; `onTabChanged` is raised afterwards
    FControllerName tabControllerName_;
    std::map<int, Tab> tabs_;
    std::set<std::string> loading_;
};

}  // namespace Lumora
