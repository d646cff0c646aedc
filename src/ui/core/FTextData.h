// A text that tools can attach to a widget (`UWidget::textData`). The framework itself doesn't use it, nor save it with the widget.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FTextData {
    std::string stringData;
    FIELDS()
};

}  // namespace Lumora
