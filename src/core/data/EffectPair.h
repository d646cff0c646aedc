// A sound and a visual effect that are played together. The designers' settings use such pairs for most events that are seen and heard in a battle.
#pragma once

#include "engine/base/AssetRef.h"
#include "engine/base/Math.h"
#include "engine/media/SoundPath.h"
#include "engine/scene/Template.h"

namespace Vantorel {

struct HitContext;
class RemainEvent;

struct EffectPair {
    engine::SoundPath Audio;  ///< sound event; empty for no sound
    engine::AssetRef<engine::Template> Effect;
    bool useCustomTime = false;
    float Time = 0;  ///< seconds for which the effect is shown, if `useCustomTime` is set; otherwise 1 second

    float ShownTime() const { return useCustomTime ? Time : 1; }
    /// Plays the sound and shows the effect. `owner`: the hit that caused the effect, for effects that deal damage themselves. `remain`: a
    /// counter that makes the turn wait until the effect is over; may be null.
    void Play(engine::Vector2 position, const HitContext* owner = nullptr, RemainEvent* remain = nullptr) const;
    void Play(engine::Vector2 position, engine::Vector2 direction, const HitContext* owner = nullptr, RemainEvent* remain = nullptr) const;
    void Play(engine::Vector2 position, engine::Vector2 direction, engine::Vector2 scale, const HitContext* owner = nullptr,
              RemainEvent* remain = nullptr) const;

    FIELDS(Audio, Effect, useCustomTime, Time)
};

}  // namespace Vantorel
