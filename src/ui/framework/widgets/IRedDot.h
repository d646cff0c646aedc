// A widget that shows a badge while something behind it waits for the player.
#pragma once

#include <string>

namespace Lumora {

class UComponent;

class IRedDot {
public:
    virtual ~IRedDot() = default;
    virtual const std::string& RedKey() const = 0;       ///< the node of the tree that it follows
    virtual const std::string& TemplateKey() const = 0;  ///< which badge it shows
    virtual void SetRedDot(bool isShown) = 0;
    virtual UComponent* RedDot() const = 0;              ///< the badge that it shows; null when it shows none
};

}  // namespace Lumora
