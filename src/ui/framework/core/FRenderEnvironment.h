// The surroundings and lights with which `UModel` shows a 3D model. `path` is the address of a template; `UModel::RenderEnvironment` is the `key`.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FRenderEnvironment {
    std::string key, path;
    FIELDS(key, path)
};

}  // namespace Lumora
