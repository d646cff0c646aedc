// The name of the `FController` (a switch between states) that a setting of a widget follows. Templates write it as a plain text: "controllerName":
// "button".
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FControllerName {
    inline static const std::string defaultName = "NONE";  ///< stands for no controller

    std::string controllerName = defaultName;

    bool IsNone() const { return controllerName.empty() || controllerName == defaultName; }
    bool operator==(const FControllerName&) const = default;
    bool operator==(const std::string& name) const { return controllerName == name; }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(controllerName)
};

}  // namespace Lumora
