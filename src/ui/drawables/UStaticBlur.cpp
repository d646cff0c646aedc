#include "ui/drawables/UStaticBlur.h"

#include "engine/base/Statics.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/IndexedSet.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/UIConfig.h"

namespace Lumora {

REGISTER_COMPONENT(UStaticBlur)

namespace {

/// The blurred picture of the game. The main camera updates it in each frame, as long as any widget shows it.
struct DynamicBlur {
    IndexedSet<Ref<UStaticBlur>> users;
    std::shared_ptr<engine::CommandList> commands;
    Ref<engine::Camera> camera;
    Ref<engine::RenderTexture> texture;

    void Begin(engine::Camera* mainCamera) {
        commands = std::make_shared<engine::CommandList>();
        texture = ScreenMgr::SetDynamicBlurBuffer(*commands, mainCamera, UIConfig::Instance().dynamicBlurSetting);
        camera = mainCamera;
        if (texture) camera->AddCommands(commands);
    }
    void End() {
        if (camera) camera->RemoveCommands(commands);
        if (texture) engine::Graphics::GiveBack(*texture);
        texture = nullptr;
        commands.reset();
    }
};
DynamicBlur dynamic;
AT_START = engine::RegisterReset([] { dynamic = DynamicBlur(); });

/// Hides widgets while a picture of the screen is taken. They are scaled to 0, because this needs no rebuilding.
class LeftOut {
public:
    void Add(UWidget* widget) {
        if (!widget) return;
        before_.emplace_back(widget, widget->GetTransform().LocalScale());
        widget->GetTransform().SetLocalScale({0, 0, 0});
    }
    ~LeftOut() {
        for (size_t i = before_.size(); i-- > 0;)  // backwards, because a widget may be listed twice
            if (before_[i].first) before_[i].first->GetTransform().SetLocalScale(before_[i].second);
    }

private:
    std::vector<std::pair<Ref<UWidget>, engine::Vector3>> before_;
};

}  // namespace

void UStaticBlur::SetBlurMode(EBlurMode mode) {
    if (blurMode_ == mode) return;
    DeactivateBlur();
    blurMode_ = mode;
}

void UStaticBlur::ActiveBlur() {
    isOn_ = true;
    delay_.Stop();
    if (!IsStaticBlur()) return RefreshDynamicBlur();
    if (staticBlurDelay <= 0) return RefreshStaticBlur();
    delay_ = Start(DelayRefreshStaticBlur());
    SetVerticesDirty();
}

void UStaticBlur::DeactivateBlur() {
    if (!std::exchange(isOn_, false)) return;
    delay_.Stop();
    RefreshMat(nullptr, 1);  // the texture is given back below
    ReleaseStaticPicture();
    if (dynamic.users.Remove(this) && dynamic.users.IsEmpty()) dynamic.End();
}

void UStaticBlur::OnPopulateMesh(VertexHelper& mesh) {
    // Before the screen is captured, only the widget's colour could be drawn, which would hide what is to be blurred.
    const bool isWaiting = isOn_ && IsStaticBlur() && !picture_;
    if (!isWaiting) UImage::OnPopulateMesh(mesh);
}

/// Creates a new material each time, because masks keep copies of the old one.
void UStaticBlur::RefreshMat(engine::Texture* blurred, float mix) {
    SetVerticesDirty();
    const engine::Material* shared = MaterialLibrary::Get(MaterialLibrary::M_STATIC_BLUR);
    if (!shared) return;
    auto material = std::make_unique<engine::Material>(*shared);
    material->Set("_BlurMix", mix);
    material->Set("_BlurTex", blurred);
    SetMaterial(material.get());
    blurMat_ = std::move(material);
}

// --- Static --------------------------------------------------------------------------------------------------------

engine::Routine UStaticBlur::DelayRefreshStaticBlur() {
    co_await engine::RealSeconds{staticBlurDelay};
    RefreshStaticBlur();
}

void UStaticBlur::RefreshStaticBlur() {
    ReleaseStaticPicture();
    const FBlurSetting& setting = enabledCustomBlurSetting ? blurSetting : UIConfig::Instance().staticBlurSetting;
    if (blurMode_ == EBlurMode::StaticScene) {
        picture_ = ScreenMgr::GetStaticScreenBlur(MainCamera(), nullptr, setting, SortingOrder());
    } else {
        LeftOut leftOut;
        leftOut.Add(this);
        for (const Ref<UWidget>& widget : excludeList) leftOut.Add(widget.Get());
        picture_ = ScreenMgr::GetStaticScreenBlur(MainCamera(), UICamera(), setting, SortingOrder());
    }
    RefreshMat(picture_.Get(), mixValue);
}

void UStaticBlur::ReleaseStaticPicture() {
    if (picture_) engine::Graphics::GiveBack(*picture_);
    picture_ = nullptr;
}

// --- Dynamic -------------------------------------------------------------------------------------------------------

void UStaticBlur::RefreshDynamicBlur() {
    engine::Vector2Int size = ScreenMgr::GetDesamplingSize(UIConfig::Instance().dynamicBlurSetting.downSample);
    if (dynamic.texture && dynamic.texture->Size() != size) dynamic.End();
    if (!dynamic.texture) dynamic.Begin(MainCamera());
    dynamic.users.AddUnique(this);
    RefreshMat(dynamic.texture.Get(), mixValue);
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UStaticBlur::OnResolutionChanged() {
    if (!isOn_) return;
    if (IsStaticBlur()) RefreshStaticBlur();
    else RefreshDynamicBlur();
}

void UStaticBlur::OnEnableInRuntime() {
    UImage::OnEnableInRuntime();
    // In the frame of the change itself, the UI still has its old layout.
    ScreenMgr::onResolutionChangedNextFrame.Add(this, &UStaticBlur::OnResolutionChanged);
    if (HasStarted()) ActiveBlur();
}

void UStaticBlur::StartInRuntime() {
    UImage::StartInRuntime();
    ActiveBlur();
}

void UStaticBlur::OnDisableInRuntime() {
    ScreenMgr::onResolutionChangedNextFrame.Remove(this, &UStaticBlur::OnResolutionChanged);
    DeactivateBlur();
    UImage::OnDisableInRuntime();
}

}  // namespace Lumora
