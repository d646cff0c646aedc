// The surroundings and lights of a model that the interface shows. `path` is the address of a template; `UModel` names it by `key`.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FRenderEnvironment {
    std::string key, path;
    FIELDS(key, path)
};

}  // namespace Lumora
