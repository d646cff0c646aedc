// A kind of notification badge ("red dot"): its template, and its place on the widget that carries it.
#pragma once

#include <string>

#include "engine/base/Math.h"
#include "ui/core/Alignment.h"
#include "ui/core/FWidgetTemplate.h"

namespace Lumora {

struct FRedDotData {
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;
    engine::Vector2 offset;
    FIELDS(horizontalAlignment, verticalAlignment, offset)
};

struct FRedDotInfo {
    std::string key;
    FWidgetTemplate prefab;
    FRedDotData data;
    FIELDS(key, prefab, data)
};

}  // namespace Lumora
