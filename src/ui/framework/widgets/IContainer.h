// A widget that loads templates by their addresses and shows them.
#pragma once

#include <string>
#include <vector>

namespace Lumora {

class IContainer {
public:
    virtual ~IContainer() = default;
    /// All addresses that its own template names.
    virtual std::vector<std::string> GetStaticContentPath() const = 0;
};

}  // namespace Lumora
