// A named book of pages that a component owns, always open at one of them. Everything inside the component follows it: which widgets
// are active, their colours, places, texts. Turning a page is how the framework changes looks.
//
//     { "controllerName": "button", "pages": ["normal", "pressed", "disabled"] }
//
// An auto-binding controller follows the one of the same name on the component above, and nobody else.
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

    std::string controllerName;  ///< once in its component
    bool autoBinding = false;
    int defaultPageIndex = 0;
    int savedIndex = -1;  ///< the page that was open last; a template that says one opens there

    /// The one of this name on the component around a widget; null while there is none.
    static FController* Around(const UWidget& widget, std::string_view name);

    /// Opens at its first page, and tells nobody. By its component, while the tree is placed.
    void Init(UComponent* component);
    bool IsInit() const { return isInit_; }
    UComponent* Component() const { return component_.Get(); }

    /// False when there is no such page, and for a controller that follows another one. `sendCallback`: the component tells of it,
    /// also when the page was open already.
    bool TryChangePage(int pageIndex, bool isInstant, bool sendCallback);
    bool TryChangePage(FText pageName, bool isInstant, bool sendCallback);
    /// The component above turned this one's page.
    void UpdateAutoBinding(const FController& controller, bool isInstant);
    /// What is to be done on the last turn.
    void InvokeActions(bool isInstant);

    const FPage& CurrentPage() const { return currentPage_; }
    const FPage& LastPage() const { return lastPage_; }  ///< invalid until the first turn
    int PageCount() const { return static_cast<int>(pages_.size()); }
    const FPage::Pages& GetPages() const { return pages_; }
    /// The invalid page when there is none.
    const FPage& GetPage(int index) const;
    const FPage& GetPage(FText name) const;
    int ActEventCount() const { return static_cast<int>(actEvents_.size()); }
    const std::vector<std::shared_ptr<FActEvent>>& ActEvents() const { return actEvents_; }

    FIELDS(controllerName, autoBinding, pages_, defaultPageIndex, savedIndex, actEvents_)

private:
    void NumberPages();
    const FPage& FirstPage() const;
    /// The controller that this one follows.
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
