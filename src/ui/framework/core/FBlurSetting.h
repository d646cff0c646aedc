// How a picture of the screen is blurred.
#pragma once

#include "engine/base/Fields.h"

namespace Lumora {

struct FBlurSetting {
    int downSample = 0;  ///< how often the size is halved before
    int blurSize = 5;    ///< how far away its neighbours are that a place mixes with
    int blurIteration = 3;

    bool operator==(const FBlurSetting&) const = default;

    static const FBlurSetting defaultSetting, fastSetting;

    FIELDS(downSample, blurSize, blurIteration)
};
inline const FBlurSetting FBlurSetting::defaultSetting{0, 5, 3};
inline const FBlurSetting FBlurSetting::fastSetting{2, 2, 3};

}  // namespace Lumora
