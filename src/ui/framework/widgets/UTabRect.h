// Shows one of several pages. Each is a template of its own, loaded by its address when it is first chosen, and then kept.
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
    /// -1 for none.
    int SelectedIndex() const { return selectedIndex_; }
    int SelectedLimit() const { return static_cast<int>(tabPathList.size()) - 1; }
    /// Cut to the pages that there are.
    void Set(int index);
    void ForceSelect(int index);  ///< also when it is chosen already

    /// The chosen page and its widget, when it has come: null for a page without content.
    FAction<int, UWidget*> onTabChanged;

    /// False when it was never made. It may be null.
    bool TryGetTabInstance(int index, UWidget*& instance) const;
    /// Loads it now if it isn't there. A failed load never calls back.
    using Callback = std::function<void(UWidget* tab)>;
    void ForceGetTabInstance(int index, const Callback& onComplete);
    /// Drops all pages but the chosen one.
    void ClearUnusedTabInstance();

    std::vector<std::string> tabPathList;  ///< an empty address: a page without content
    bool fastMode = true;                  ///< pages are hidden, not switched off
    bool forceSyncLoad = false;
    /// The controller of the component around it that chooses the page.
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
    bool isAwaited_ = false;  ///< the chosen page is still to come, and to be told of
    FControllerName tabControllerName_;
    std::map<int, Tab> tabs_;
    std::set<std::string> loading_;
};

}  // namespace Lumora
