// A named list of pages that belongs to a component; one page is always the current one. For each page, the widgets inside the component can
// have other values: whether they are active (CT_Active.h), their colour, place or text (AttrCtrl.h). To change how something looks, the
// framework and the game turn a controller to another page.
//
//     { "controllerName": "button", "pages": ["normal", "pressed", "disabled"] }
//
// A controller with `autoBinding` can't be turned directly: it always has the page of the controller with the same name on the component above.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui/framework/widgets/FActEvent.h"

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
    int savedIndex = -1;  ///< index of the current page. A template that sets it starts at that page; -1: at the default one

    /// Returns the controller of this name on the component around a widget; null if there is none.
    static FController* Around(const UWidget& widget, std::string_view name);

    /// Selects the page to start with, without notifying anybody. Called by `component` while its widgets are initialised.
    void Init(UComponent* component);
    bool IsInit() const { return isInit_; }
    UComponent* Component() const { return component_.Get(); }

    /// Turns to a page. Returns false if there is no such page, or if the controller follows another one. With `sendCallback` the component
    /// raises `onTryChangePage`, even if that page was the current one already.
    bool TryChangePage(int pageIndex, bool isInstant, bool sendCallback);
    bool TryChangePage(FText pageName, bool isInstant, bool sendCallback);
    /// Called when `controller`, on the component above, has turned: takes over its page if this controller follows it.
    void UpdateAutoBinding(const FController& controller, bool isInstant);
    /// Calls the methods that a template binds to the turn from the page `LastPage` to `CurrentPage`.
    void InvokeActions(bool isInstant);

    const FPage& CurrentPage() const { return currentPage_; }
    const FPage& LastPage() const { return lastPage_; }  ///< the page before the current one; invalid until the controller first turns
    int PageCount() const { return static_cast<int>(pages_.size()); }
    const FPage::Pages& GetPages() const { return pages_; }
    /// Returns `FPage::invalidPage` if there is no such page.
    const FPage& GetPage(int index) const;
    const FPage& GetPage(FText name) const;
    int ActEventCount() const { return static_cast<int>(actEvents_.size()); }
    const std::vector<std::shared_ptr<FActEvent>>& ActEvents() const { return actEvents_; }

    FIELDS(controllerName, autoBinding, pages_, defaultPageIndex, savedIndex, actEvents_)

private:
    void NumberPages();
    const FPage& FirstPage() const;
    /// The controller whose page this one always takes over (`autoBinding`); null if there is none.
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
