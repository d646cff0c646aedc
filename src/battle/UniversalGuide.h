// Points at one place on the field and darkens the rest, until the player shoots. If `lockRay` is set, the aim stays on that place.
#pragma once

#include "core/GameTypes.h"
#include "core/Singleton.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class UniversalGuide final : public Singleton<UniversalGuide> {
public:
    engine::Ref<engine::Object> guide;
    engine::Ref<engine::Object> black;  ///< darkens the field around the place; its scale sets the size of the bright part

    /// Points at `place` until the player shoots. `scale`: factors for the width and height of the bright area around it. `lockRay`: whether the
    /// player can aim only at `place` meanwhile. Returns false and does nothing if the guide is shown already.
    bool ShowUniversalGuide(engine::Vector2 place, engine::Vector2 scale, bool lockRay);
    bool HideUniversalGuide();

    void OnFirstFrame() override;
    FIELDS(guide, black)

private:
    void OnBattleStart() { HideUniversalGuide(); }
    void OnStateChange(StateName from, StateName to);
};

}  // namespace Vantorel
