// Plays a sound that doesn't belong to a click, for example when coins are paid. Panels call `Play`. Animation clips can call both methods, `Play`
// and `StarAppear`, at a certain time. The sound of `Play` fades out when its object disappears.
#pragma once

#include <vector>

#include "engine/media/Sound.h"
#include "engine/media/SoundPath.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class SoundEvent final : public engine::Component {
public:
    engine::SoundPath sound;

    void Play();
    void StarAppear();
    void OnDisabled() override { playing_.Stop(0.3f); }

    static std::vector<engine::ComponentOperation> Operations() { return {OPERATION(SoundEvent, Play), OPERATION(SoundEvent, StarAppear)}; }
    FIELDS(sound)

private:
    engine::SoundInstance playing_;
};

}  // namespace Vantorel
