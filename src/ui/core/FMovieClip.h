// An animation made of sprites, which `UMovieClip` shows one after the other.
#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"

namespace Lumora {

class FMovieClip final : public engine::DataAsset {
public:
    int fps = 12;
    bool enabledSwing = false;  ///< plays the frames forwards, then backwards
    std::vector<engine::AssetRef<engine::Sprite>> frameList;

    float Interval() const { return 1 / static_cast<float>(fps); }

    FIELDS_AND(DataAsset, fps, enabledSwing, frameList)
};

}  // namespace Lumora
