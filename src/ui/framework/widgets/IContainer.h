// A widget that loads templates by their addresses and shows them.
#pragma once

#include <string>
#include <vector>

namespace Lumora {

class IContainer {
public:
    virtual ~IContainer() = default;
    /// Returns the addresses of the content that the widget's own template names.
    virtual std::vector<std::string> GetStaticContentPath() const = 0;
};

}  // namespace Lumora
