// A widget that shows templates by their address.
#pragma once

#include <string>
#include <vector>

namespace Lumora {

class IContainer {
public:
    virtual ~IContainer() = default;
    /// Every address that it may load, as its template says.
    virtual std::vector<std::string> GetStaticContentPath() const = 0;
};

}  // namespace Lumora
