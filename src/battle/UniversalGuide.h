// Points at one spot of the field and darkens the rest of it, until the player shoots. With `lockRay` the aim stays on that spot.
#pragma once

#include "core/GameTypes.h"
#include "core/Singleton.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class UniversalGuide final : public Singleton<UniversalGuide> {
public:
    engine::Ref<engine::Object> guide;
    engine::Ref<engine::Object> black;  ///< the dark area around the spot

    /// Starts to point at `place`. Returns false if the guide already points at another spot.
    bool ShowUniversalGuide(engine::Vector2 place, engine::Vector2 scale, bool lockRay);
    bool HideUniversalGuide();

    void OnFirstFrame() override;
    void OnDestroyed() override;
    FIELDS(guide, black)

private:
    void OnBattleStart() { HideUniversalGuide(); }
    void OnStateChange(StateName from, StateName to);
};

}  // namespace Vantorel
