// The notification badge (red dot) of a control. `RedDotMgr` knows what is new for the player, and tells each badge by its key whether to show. The
// badge shows as a marker (a small widget on the control), as a state of the control's `FController` "red_dot", or as both.
#pragma once

#include <string>

#include "ui/core/Defines.h"
#include "ui/core/FRedDotInfo.h"

namespace Lumora {

class UComponent;

class RedDotBinding {
public:
    /// The key in `RedDotMgr` that shows and hides the badge; empty: only `Show` does.
    const std::string& RedKey() const { return redKey_; }
    /// The kind of marker that the badge shows, from `UIConfig::redDotInfo`. Empty or "NONE": no marker, only the state of the control's
    /// `FController` "red_dot" changes.
    const std::string& TemplateKey() const { return templateKey_; }
    bool IsRegistered() const { return enabledRedDot_; }
    UComponent* RedDot() const { return redDot_.Get(); }

    bool enabledCustomRedDotData = false;
    /// Where the marker stands on the control. Only used if `enabledCustomRedDotData` is true; otherwise the marker stands where
    /// `UIConfig::redDotInfo` says.
    FRedDotData customRedDotData;

    /// Sets the key in `RedDotMgr` that shows and hides the badge. Before the control has started, the key is only stored; `Start` then applies it.
    void SetRedKey(UComponent& control, const std::string& key) { SetKey(control, redKey_, key); }
    void SetTemplateKey(UComponent& control, const std::string& key) { SetKey(control, templateKey_, key); }
    void Start(UComponent& control);
    void Show(UComponent& control, bool isShown);
    void Release(UComponent& control);

    FIELDS(redKey_, templateKey_, enabledCustomRedDotData, customRedDotData, redDot_)

private:
    void SetKey(UComponent& control, std::string& current, const std::string& key);
    void Hide();
    void Unregister(UComponent& control);

    std::string redKey_, templateKey_ = Defines::EMPTY;
    bool enabledRedDot_ = false;
    bool isShown_ = false;
    /// The marker on the control; null while none is shown. Copied with the control (`FIELDS`), so that the copied control knows its own marker.
    engine::Ref<UComponent> redDot_;
};

}  // namespace Lumora
