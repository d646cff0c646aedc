// Settings for blurring a picture of the screen, such as the one that a panel shows as its background.
#pragma once

#include "engine/base/Fields.h"

namespace Lumora {

struct FBlurSetting {
    int downSample = 0;  ///< how often the width and height of the picture are halved before it is blurred
    /// How far the blur spreads: each pixel is mixed with four others that are this many pixels away. The picture was made smaller before, so its
    /// pixels are larger than the screen's.
    int blurSize = 5;
    int blurIteration = 3;  ///< number of steps in which the picture is made smaller, and then larger again; more steps blur it more

    bool operator==(const FBlurSetting&) const = default;

    static const FBlurSetting defaultSetting, fastSetting;

    FIELDS(downSample, blurSize, blurIteration)
};
inline const FBlurSetting FBlurSetting::defaultSetting{0, 5, 3};
inline const FBlurSetting FBlurSetting::fastSetting{2, 2, 3};

}  // namespace Lumora
