// The surroundings and lights with which `UModel` shows a 3D model. `path` is the URL of their template. `UModel::RenderEnvironment` names the `key`.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FRenderEnvironment {
    std::string key, path;
    FIELDS(key, path)
};

}  // namespace Lumora
