// A widget that can show a badge (red dot), which tells the player that something new waits behind the widget.
#pragma once

#include <string>

namespace Lumora {

class UComponent;

class IRedDot {
public:
    virtual ~IRedDot() = default;
    virtual const std::string& RedKey() const = 0;  ///< key of the node in the tree of badges (RedDotMgr.h) that decides whether this badge is shown
    virtual const std::string& TemplateKey() const = 0;  ///< key of the entry in `UIConfig::redDotInfo` with the badge's template and position
    virtual void SetRedDot(bool isShown) = 0;
    virtual UComponent* RedDot() const = 0;  ///< the badge as a widget of its own; null if no badge is shown, or if the control itself shows it
};

}  // namespace Lumora
