// How a picture of the screen is blurred.
#pragma once

#include "engine/base/Fields.h"

namespace Lumora {

struct FBlurSetting {
    int downSample = 0;     ///< how often the picture's size is halved before it is blurred
    int blurSize = 5;       ///< pixels between a place and the neighbours that it is mixed with
    int blurIteration = 3;  ///< more steps blur more: the picture shrinks with each, and grows back

    bool operator==(const FBlurSetting&) const = default;

    static const FBlurSetting defaultSetting, fastSetting;

    FIELDS(downSample, blurSize, blurIteration)
};
inline const FBlurSetting FBlurSetting::defaultSetting{0, 5, 3};
inline const FBlurSetting FBlurSetting::fastSetting{2, 2, 3};

}  // namespace Lumora
