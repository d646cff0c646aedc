// An animation clip changes fields of objects over time. `ClipPlayer` and `Animator` play clips. Each track names a field, its component, and the
// object: by its path below the object that plays the clip. An empty path means that object itself.
//
//     { "length": 0.4, "loops": false, "tracks": [
//         { "object": "Root", "component": "Transform", "field": "scale.y", "keys": [[0, 1], [0.1, 0.9], [0.4, 1]] },
//         { "object": "Root/Sprite", "component": "SpriteRenderer", "field": "sprite",
//           "sprites": [[0, "bricks/simple_hurt"], [0.2, "bricks/simple"]] } ] }
//
// A key is [time, value], with the time in seconds. It may add the slopes before and after it: [time, value, in, out]. Without them both are 0.
//
// The component "Transform" has the fields position, angle and scale, and on a canvas also size. The component "Object" stands for the object itself,
// which is active while the value is above 0.5. Renderers also have the numbers of their material, such as "material._Glow": see PropertyBlock.h.
//
// A clip may also call operations of components (`OPERATION`), each time that it plays forwards past a call's time:
//
//     "calls": [ { "time": 0.2, "object": "Star", "component": "SoundEvent", "operation": "StarAppear" } ]
#pragma once

#include <string>
#include <vector>

#include "engine/base/AssetRef.h"
#include "engine/base/Curve.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Object.h"

namespace engine {

struct SpriteKey {
    float time = 0;
    AssetRef<Sprite> sprite;
    LIST_FIELDS(time, sprite)
};

struct AnimationTrack {
    std::string object, component, field;
    std::vector<CurveKey> keys;
    std::vector<SpriteKey> sprites;
    FIELDS(object, component, field, keys, sprites)
};

struct AnimationCall {
    float time = 0;
    std::string object, component, operation;
    FIELDS(time, object, component, operation)
};

class AnimationClip final : public Asset {
public:
    float length = 1;
    bool loops = false;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationCall> calls;

    /// Sets all fields that the clip animates to their values at `time`, then calls `OnAnimationWrote` on the components of the changed objects. The
    /// clip's paths begin below `root`. With a `weight` below 1, floating-point fields are interpolated from their current value to the clip's.
    void Pose(Object& root, float time, float weight = 1) const;
    /// Runs those `calls` of the clip whose time lies in [`from`, `to`). If `to` reaches the end, a clip that loops begins again; any other clip runs
    /// all calls that are left.
    void Call(Object& root, float from, float to) const;

    FIELDS(length, loops, tracks, calls)
};

}  // namespace engine
