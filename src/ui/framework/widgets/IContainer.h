// Tells which templates a widget loads by their URLs. Widgets that show copies of such templates implement this interface.
#pragma once

#include <string>
#include <vector>

namespace Lumora {

class IContainer {
public:
    virtual ~IContainer() = default;
    /// Returns the URLs of the templates that the widget loads unless code sets others.
    virtual std::vector<std::string> GetStaticContentPath() const = 0;
};

}  // namespace Lumora
