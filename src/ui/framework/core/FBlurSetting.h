// How a picture of the screen is blurred.
#pragma once

#include "engine/base/Fields.h"

namespace Lumora {

struct FBlurSetting {
    int downSample = 0;  ///< how often the picture's width and height are halved before it is blurred
    int blurSize = 5;  ///< distance of the neighbours with which each pixel is mixed, in pixels
    int blurIteration = 3;  ///< number of blurring steps; the more, the stronger the blur

    bool operator==(const FBlurSetting&) const = default;

    static const FBlurSetting defaultSetting, fastSetting;

    FIELDS(downSample, blurSize, blurIteration)
};
inline const FBlurSetting FBlurSetting::defaultSetting{0, 5, 3};
inline const FBlurSetting FBlurSetting::fastSetting{2, 2, 3};

}  // namespace Lumora
