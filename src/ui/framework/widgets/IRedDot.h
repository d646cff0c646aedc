// A widget that shows a badge while something behind it waits for the player.
#pragma once

#include <string>

namespace Lumora {

class UComponent;

class IRedDot {
public:
    virtual ~IRedDot() = default;
    virtual const std::string& RedKey() const = 0;       ///< the node in the tree of badges that it follows, see RedDotMgr.h
    virtual const std::string& TemplateKey() const = 0;  ///< the kind of badge, as configured
    virtual void SetRedDot(bool isShown) = 0;
    virtual UComponent* RedDot() const = 0;              ///< the badge that it shows; null when it shows none
};

}  // namespace Lumora
