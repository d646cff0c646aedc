#include "ui/game/PanelsAhead.h"

#include "engine/scene/Assets.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Template.h"
#include "ui/game/GUIConst.h"

namespace Vantorel {

REGISTER_COMPONENT(PanelsAhead)

engine::Routine PanelsAhead::Reading() {
    co_await engine::NextFrame();  // the film begins first
    for (const auto& picture : pictures) picture->GetTexture().ReadAhead();
    for (const auto& [id, row] : GUIConst::UI_TABLE()) {
        if (!GUIConst::HasPanel(id)) continue;
        engine::Load<engine::Template>(row.TemplatePath());
        co_await engine::NextFrame();
    }
}

}  // namespace Vantorel
