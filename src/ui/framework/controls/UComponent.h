// A widget with controllers of its own: what is inside it follows their pages. All controls derive from it.
//
// A page change reaches everything inside up to the next components. Those hear it too; what is inside them follows their own controllers.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui/framework/widgets/FController.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UComponent : public UWidget {
public:
    // --- Controllers. The first one of a name counts ---
    using Controllers = std::vector<std::shared_ptr<FController>>;
    const Controllers& GetControllers() const { return controllerList_; }
    /// Null when there is none of this name.
    FController* GetController(std::string_view controllerName) const;
    bool TryChangePage(std::string_view controllerName, int pageIndex, bool isInstant = false, bool sendCallback = true);
    bool TryChangePage(std::string_view controllerName, FText pageName, bool isInstant = false, bool sendCallback = true);
    bool TryChangePage(std::string_view controllerName, std::string_view pageName, bool isInstant = false, bool sendCallback = true) {
        return TryChangePage(controllerName, FText(pageName), isInstant, sendCallback);
    }
    void AddController(std::shared_ptr<FController> controller);
    void RemoveController(const FController& controller);
    /// By the widget tree, when it is placed.
    void OnControllerInit();
    void InvokeTryChangePage(const std::string& controllerName, int pageIndex) { onTryChangePage.Invoke(controllerName, pageIndex); }

    /// Somebody turned a page: the controller's name, and the page that is open now.
    FAction<const std::string&, int> onTryChangePage;

    // --- Sounds. One without a name of its own is the configured one ---
    bool enabledOpenSound = false, enabledCloseSound = false;
    bool enabledEnvironmentSound = false;  ///< as long as it is open
    std::string openSoundUrl, closeSoundUrl, environmentSoundUrl;

    FIELDS_AND(UWidget, controllerList_, enabledOpenSound, openSoundUrl, enabledCloseSound, closeSoundUrl, enabledEnvironmentSound, environmentSoundUrl)

protected:
    void ClearEvent() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;
    void TryPlayOpenSound() override;
    void TryPlayCloseSound() override;

private:
    Controllers controllerList_;
};

}  // namespace Lumora
