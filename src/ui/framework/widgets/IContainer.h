// An interface that lists the URLs of the templates which a widget loads. No code calls it.
#pragma once

#include <string>
#include <vector>

namespace Lumora {

class IContainer {
public:
    virtual ~IContainer() = default;
    /// Returns the URLs in the widget's fields. A URL can be empty.
    virtual std::vector<std::string> GetStaticContentPath() const = 0;
};

}  // namespace Lumora
