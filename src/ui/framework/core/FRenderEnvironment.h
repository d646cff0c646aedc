// What stands around a model that the interface shows.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FRenderEnvironment {
    std::string key, path;
    FIELDS(key, path)
};

}  // namespace Lumora
