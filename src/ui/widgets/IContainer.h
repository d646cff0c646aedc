// An interface that lists the URLs of the templates which a widget loads. No code calls it.
#pragma once

#include <string>
#include <vector>

namespace Lumora {

class IContainer {
public:
    virtual ~IContainer() = default;
    /// Returns the URLs of the templates that the widget can load as its content. A URL can be empty. No code calls this function.
    virtual std::vector<std::string> GetStaticContentPath() const = 0;
};

}  // namespace Lumora
