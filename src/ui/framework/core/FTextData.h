// A text that authoring tools attach to a widget (`UWidget::textData`). It isn't saved with the widget.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

struct FTextData {
    std::string stringData;
    FIELDS()
};

}  // namespace Lumora
