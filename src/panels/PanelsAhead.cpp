#include "panels/PanelsAhead.h"

#include <iterator>
#include <utility>

#include "engine/base/Statics.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Template.h"
#include "engine/text/GlyphsAhead.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "ui/core/Utils.h"
#include "ui/widgets/UWidget.h"

namespace Vantorel {

REGISTER_COMPONENT(PanelsAhead)

using Lumora::UWidget;

namespace {

int panelsReady = 0;  ///< how many rows of `GUIConst::UI_TABLE` were preloaded, from its beginning
AT_START = engine::RegisterReset([] { panelsReady = 0; });

/// Activates all parts of a panel: hidden ones, such as the cells that lists copy, have letters and sprites to load, too.
void ShowAll(engine::Object& object) {
    object.SetActive(true);
    for (engine::Object* child : std::vector(object.Children())) ShowAll(*child);
}

}  // namespace

engine::Routine ReadPages(std::vector<engine::AssetRef<engine::Sprite>> pictures) {
    for (const auto& picture : pictures) {
        picture->GetTexture().Handle();
        co_await engine::NextFrame();
    }
}

bool PanelsAhead::ReadyNext(engine::Canvas& canvas) {
    const auto& table = GUIConst::UI_TABLE();
    if (panelsReady == std::ssize(table)) return false;
    const auto& [id, row] = *std::next(table.begin(), panelsReady++);
    if (!GUIConst::HasPanel(id)) return true;

    engine::Object& stage = Lumora::Utils::CreateUIObject("PanelAhead", &canvas.GetObject());
    stage.GetTransform().SetLocalScale({0, 0, 0});
    auto sounds = std::exchange(UWidget::onPlaySound, {});
    ShowAll(engine::Copy(*engine::Load<engine::Template>(row.TemplatePath()), &stage));
    engine::Canvases::UpdateNow();
    engine::DrawInAllLooks(U"0123456789-x");  // for levels, prices and amounts, which templates don't contain
    engine::DestroyNow(&stage);
    UWidget::onPlaySound = sounds;
    return true;
}

void PanelsAhead::OnFirstFrame() {
    UIManager::BeginFramework();
    UWidget::SetRootCanvas(canvas.Get());
    Start(Readying());
}

engine::Routine PanelsAhead::Readying() {
    co_await ReadPages(pictures);
    while (ReadyNext(*canvas) && ReadyNext(*canvas)) co_await engine::NextFrame();
}

}  // namespace Vantorel
