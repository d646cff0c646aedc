// The name of the controller that a widget's values follow. Written in templates as the name alone.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FControllerName {
    inline static const std::string defaultName = "NONE";  ///< follows none

    std::string controllerName = defaultName;

    bool IsNone() const { return controllerName.empty() || controllerName == defaultName; }
    bool operator==(const FControllerName&) const = default;
    bool operator==(const std::string& name) const { return controllerName == name; }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(controllerName)
};

}  // namespace Lumora
