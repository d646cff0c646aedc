// The badge of a control, which tells the player that something new waits there. It follows a key of the red-dot tree, which knows what is new, and
// shows on the control as a marker, as a page of its controller "red_dot", or both.
#pragma once

#include <string>

#include "ui/framework/core/Defines.h"
#include "ui/framework/core/FRedDotInfo.h"

namespace Lumora {

class UComponent;

class RedDotBinding {
public:
    /// The key of the red-dot tree that switches the badge on and off; empty: no badge.
    const std::string& RedKey() const { return redKey_; }
    /// The kind of marker that is shown; "NONE": no marker, only the page of the controller "red_dot".
    const std::string& TemplateKey() const { return templateKey_; }
    bool IsRegistered() const { return enabledRedDot_; }
    UComponent* RedDot() const { return redDot_.Get(); }

    bool enabledCustomRedDotData = false;
    /// If `enabledCustomRedDotData`: where the marker stands on the control, in place of the place in the configuration.
    FRedDotData customRedDotData;

    /// Sets the key that the badge follows. Before the control has started, the key is only stored.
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
    /// The marker on the control; null if there is none. A copy of the control refers to its own copy of the marker.
    engine::Ref<UComponent> redDot_;
};

}  // namespace Lumora
