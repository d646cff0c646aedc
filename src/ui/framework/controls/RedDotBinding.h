// The badge of a control: follows a key of the red-dot tree, and shows on the control as a marker, as a page of its controller "red_dot",
// or both.
#pragma once

#include <string>

#include "ui/framework/core/Defines.h"
#include "ui/framework/core/FRedDotInfo.h"

namespace Lumora {

class UComponent;

class RedDotBinding {
public:
    const std::string& RedKey() const { return redKey_; }            ///< empty: no badge
    const std::string& TemplateKey() const { return templateKey_; }  ///< the kind of marker; "NONE": no marker, only the page
    bool IsRegistered() const { return enabledRedDot_; }
    UComponent* RedDot() const { return redDot_.Get(); }

    bool enabledCustomRedDotData = false;
    FRedDotData customRedDotData;  ///< where the marker stands, in place of the configured place

    /// Before the control has started, this only stores the key.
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
    engine::Ref<UComponent> redDot_;  ///< the marker; null without one. A copy of the control refers to its own copy of the marker
};

}  // namespace Lumora
