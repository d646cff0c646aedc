#include "support/ui/UiStage.h"

#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "ui/framework/core/ScreenMgr.h"
#include "ui/framework/widgets/GraphicRaycasterPro.h"
#include "ui/framework/widgets/UWidget.h"

namespace test {

using namespace engine;
using Lumora::UWidget;

Object& SetUpInterface(const AssetRef<Lumora::UIConfig>& config) {
    Lumora::UIConfig::SetConfig(config);

    auto& camera = MakeObject("UICamera").Add<Camera>();
    camera.clears = false;
    camera.depth = 1;  // after the game's
    UWidget::SetUICamera(&camera);
    UWidget::SetMainCamera(Camera::Main());

    Object& root = MakeObject("RootCanvas");
    root.SetTransform(std::make_unique<RectTransform>());
    root.SetLayer(Layer::UI);
    auto& canvas = root.Add<Canvas>();
    canvas.mode = CanvasMode::Camera;
    canvas.camera = &camera;
    canvas.planeDistance = config->ActPlaneDistance();
    UWidget::SetRootCanvas(&canvas);
    canvas.Fit();
    root.Add<Lumora::GraphicRaycasterPro>();
    Lumora::ScreenMgr::Init();
    return root;
}

}  // namespace test
