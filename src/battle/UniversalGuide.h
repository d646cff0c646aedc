// Points at one spot of the field, everything else in the dark, until the player shoots: there, if the aim is locked to it.
#pragma once

#include "core/GameTypes.h"
#include "core/Singleton.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class UniversalGuide final : public Singleton<UniversalGuide> {
public:
    engine::Ref<engine::Object> guide;
    engine::Ref<engine::Object> black;  ///< the dark around it

    /// False while it points elsewhere.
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
