// What the content checker asks of effects.

#include "engine/base/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Template.h"

namespace Vantorel {

/// An effect goes back to its pool with a scale of one.
AT_START = engine::RegisterContentCheck("effects", [] {
    for (const engine::Template* effect : engine::LoadFolder<engine::Template>("effects"))
        if (const engine::Object* made = effect->Prototype(); made && !(made->GetTransform().LocalScale() == engine::Vector3(1, 1, 1)))
            engine::LogError("{}: scale: it would be lost after the first use; give it to the children", effect->Path());
});

}  // namespace Vantorel
