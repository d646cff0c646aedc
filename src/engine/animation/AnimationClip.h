// A movement written down: values of fields over time, by object path, component and field name.
//
//     { "length": 0.4, "loops": false, "tracks": [
//         { "object": "Root", "component": "Transform", "field": "scale.y", "keys": [[0, 1], [0.1, 0.9], [0.4, 1]] },
//         { "object": "Root/Sprite", "component": "SpriteRenderer", "field": "sprite",
//           "sprites": [[0, "bricks/simple_hurt"], [0.2, "bricks/simple"]] } ] }
//
// A key is [time, value] and may add slopes in and out; without them the value rests at each key. "Transform" has position,
// angle and scale; on a canvas also size. Renderers also have "material._Glow": see PropertyBlock.h.
//
// A clip may also call operations that a component lists, once each time it is played past them:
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

    /// Writes all fields below `root`, then tells each object written to. `weight` below 1 mixes with what is there.
    void Pose(Object& root, float time, float weight = 1) const;
    /// Makes the calls that lie on the way from one time to a later one. `to` may be past the end.
    void Call(Object& root, float from, float to) const;

    FIELDS(length, loops, tracks, calls)
};

}  // namespace engine
