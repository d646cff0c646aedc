// A text that a widget carries while it is edited. It is never stored.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FTextData {
    std::string stringData;
    FIELDS()
};

}  // namespace Lumora
