#include "support/ui/UiStage.h"

#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/ULoader.h"
#include "ui/widgets/GraphicRaycasterPro.h"
#include "ui/widgets/UWidget.h"

namespace test {

using namespace engine;
using Lumora::UWidget;

namespace {

/// Loads assets synchronously. A URL is the asset's path.
class AssetLoader final : public Lumora::ULoader {
    void Load(const std::type_info& type, const std::string&, const std::string& url, OnComplete<Asset> onComplete) override {
        AssetRef<Asset> asset = engine::LoadAsset(type, url);
        onComplete(bool(asset), asset);
    }
    AnyAsset LoadSync(const std::type_info& type, const std::string&, const std::string& url) override { return engine::LoadAsset(type, url); }
};

}  // namespace

Object& SetUpInterface(const AssetRef<Lumora::UIConfig>& config) {
    Lumora::ULoader::SetLoader(std::make_shared<AssetLoader>());
    Lumora::UIConfig::SetConfig(config);

    auto& camera = MakeObject("UICamera").Add<Camera>();
    camera.clears = false;
    camera.depth = 1;  // drawn after the game's camera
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
