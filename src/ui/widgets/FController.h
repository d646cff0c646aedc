// A switch between named states, which are called pages, such as "normal" and "pressed". It belongs to a component (UComponent.h), and one page is
// always the current one. The widgets inside the component can look different on each page: they can be inactive (CT_Active.h), or have another
// colour, position or text (AttrCtrl.h). So the framework and the game change how something looks by changing the page.
//
//     { "controllerName": "button", "pages": ["normal", "pressed", "disabled"] }
//
// A controller with `autoBinding` follows the controller with the same name on the nearest component above its own: it takes over the index of each
// new page there, and its page can't be changed directly.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui/widgets/FActEvent.h"

namespace Lumora {

class UComponent;
class UWidget;

class FController : public std::enable_shared_from_this<FController> {
public:
    FController() = default;
    explicit FController(std::string name, FPage::Pages pages = {}, std::vector<std::shared_ptr<FActEvent>> actEvents = {});

    std::string controllerName;  ///< unique within its component
    bool autoBinding = false;
    int defaultPageIndex = 0;
    int savedIndex = -1;  ///< index of the current page; in templates: of the page to begin with; -1: the default one

    /// Returns the controller with this name on the nearest `UComponent` above a widget; null if there is none.
    static FController* Around(const UWidget& widget, std::string_view name);

    /// Selects the state in which the controller begins, without notifying any widget. Called by the component to which the controller belongs.
    void Init(UComponent* component);
    bool IsInit() const { return isInit_; }
    UComponent* Component() const { return component_.Get(); }

    /// Changes to the page (state) with this index. Returns false if there is no such page, or if this controller follows another one
    /// (`autoBinding`). If `sendCallback` is true, the component raises `onTryChangePage`, even if the page was the current one already.
    bool TryChangePage(int pageIndex, bool isInstant, bool sendCallback);
    bool TryChangePage(FText pageName, bool isInstant, bool sendCallback);
    /// Called when `controller`, which belongs to the parent component, has changed its page (state). If `autoBinding` is true and both controllers
    /// have the same name, this one changes to the page with the same index.
    void UpdateAutoBinding(const FController& controller, bool isInstant);
    /// Calls the methods that the template binds to a change from the page (state) `LastPage` to `CurrentPage`.
    void InvokeActions(bool isInstant);

    const FPage& CurrentPage() const { return currentPage_; }
    const FPage& LastPage() const { return lastPage_; }  ///< the page before the current one; invalid if the page has never changed
    int PageCount() const { return static_cast<int>(pages_.size()); }
    const FPage::Pages& GetPages() const { return pages_; }
    /// Returns the page (state) with this index; `FPage::invalidPage` if there is none.
    const FPage& GetPage(int index) const;
    const FPage& GetPage(FText name) const;
    int ActEventCount() const { return static_cast<int>(actEvents_.size()); }
    const std::vector<std::shared_ptr<FActEvent>>& ActEvents() const { return actEvents_; }

    FIELDS(controllerName, autoBinding, pages_, defaultPageIndex, savedIndex, actEvents_)

private:
    void NumberPages();
    const FPage& FirstPage() const;
    /// Returns the controller whose page index this one takes over (`autoBinding`); null if there is none.
    const FController* Followed() const;
    bool IsBound() const;
    bool Turn(const FPage& page, bool isInstant, bool sendCallback);

    bool isInit_ = false;
    engine::Ref<UComponent> component_;
    FPage::Pages pages_;
    FPage currentPage_, lastPage_;
    std::vector<std::shared_ptr<FActEvent>> actEvents_;
};

}  // namespace Lumora
