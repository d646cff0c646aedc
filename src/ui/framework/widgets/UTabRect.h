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
    /// -1 if no page is selected.
    int SelectedIndex() const { return selectedIndex_; }
    int SelectedLimit() const { return static_cast<int>(tabPathList.size()) - 1; }
    /// Selects a page. The index is clamped to the range from -1, for none, to the last page.
    void Set(int index);
    void ForceSelect(int index);  ///< the same, even if the page is selected already

    /// Raised with the selected page and its widget, as soon as that is loaded. The widget is null for a page without content.
    FAction<int, UWidget*> onTabChanged;

    /// Returns false if the page isn't loaded. If it is, `instance` is its widget, or null for a page without content.
    bool TryGetTabInstance(int index, UWidget*& instance) const;
    /// Calls `onComplete` with the widget of a page, which is loaded first if necessary. If the load fails, `onComplete` is never called.
    using Callback = std::function<void(UWidget* tab)>;
    void ForceGetTabInstance(int index, const Callback& onComplete);
    /// Destroys and unloads all pages but the selected one.
    void ClearUnusedTabInstance();

    std::vector<std::string> tabPathList;  ///< the address of each page's template; empty: a page without content
    bool fastMode = true;                  ///< hides pages by their visibility; otherwise their objects are deactivated
    bool forceSyncLoad = false;
    /// The name of a controller on the component around this widget. Its page selects the page that is shown.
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
    bool isAwaited_ = false;  ///< the selected page is being loaded; `onTabChanged` is raised afterwards
    FControllerName tabControllerName_;
    std::map<int, Tab> tabs_;
    std::set<std::string> loading_;
};

}  // namespace Lumora
