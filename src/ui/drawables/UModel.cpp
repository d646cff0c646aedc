#include "ui/drawables/UModel.h"

#include <algorithm>

#include "engine/base/Statics.h"
#include "engine/render/Graphics.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"
#include "ui/drawables/PictureShapes.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

REGISTER_COMPONENT(UModel)

using engine::Camera;
using engine::Graphics;
using engine::Object;
using engine::Quaternion;

engine::AssetRef<engine::Material> UModel::overrideDefaultMaterial;
engine::Callback<Camera&, int> UModel::onCreateModelCamera;
std::function<UModel::FRTDescriptor(int, int)> UModel::onCustomRTDescriptor;
engine::Callback<Object&> UModel::onSetRenderModel;
engine::Callback<bool> UModel::onActiveModelChanged;

namespace {

std::vector<UModel*> activeModels;

AT_START = engine::RegisterReset([] {
    UModel::overrideDefaultMaterial = nullptr;
    UModel::onCreateModelCamera = {};
    UModel::onCustomRTDescriptor = nullptr;
    UModel::onSetRenderModel = {};
    UModel::onActiveModelChanged = {};
});

}  // namespace

// --- The model -----------------------------------------------------------------------------------------------------

const std::string& UModel::ModelLoadingID() {
    if (modelLoadingId_.empty()) modelLoadingId_ = ULoader::GetLoadingID(*this, "UIModel");
    return modelLoadingId_;
}

void UModel::SetUrlWithCallback(const std::string& url, engine::Callback<> callback) {
    ULoader::Instance().CancelLoading(ModelLoadingID());
    if (url != renderModelUrl_ && !url.empty()) {
        auto show = [self = Ref(this), url, callback](bool success, engine::AssetRef<engine::Template> loaded) {
            if (!self) return;
            self->ShowModel(url, success && loaded ? &engine::Copy(*loaded) : nullptr);
            callback();
        };
        return ULoader::Instance().LoadAsset<engine::Template>(ModelLoadingID(), url, show);
    }
    if (url != renderModelUrl_) ShowModel(url, nullptr);
    callback();
}

void UModel::ShowModel(const std::string& url, Object* model) {
    std::string old = std::exchange(renderModelUrl_, url);
    SetRenderModel(model);
    if (controlModelLife && !old.empty()) ULoader::Instance().UnloadAsset(ModelLoadingID(), old);
}

void UModel::SetRenderModel(Object* model) {
    if (controlModelLife && renderModel_ && renderModel_ != model) engine::Destroy(renderModel_.Get());
    renderModel_ = model;
    isDirty = true;
    if (!model) return;
    Utils::SetLayer(*model, UIConfig::Instance().layer, true);
    model->SetParent(&ModelObject());
    onSetRenderModel(*model);
}

engine::Material* UModel::GetMaterial() const {
    engine::Material* own = URawImage::GetMaterial();
    return own == DefaultMaterial() && overrideDefaultMaterial ? overrideDefaultMaterial.Get() : own;
}

// --- The rendered texture ------------------------------------------------------------------------------------------

void UModel::SetResolution(engine::Vector2Int size) {
    size = NormalizedResolution(size);
    if (size == resolution_) return;
    resolution_ = size;
    ReleaseRT();
    isDirty = true;
}

/// Called once a frame: renders all `UModel` that need it.
void UModel::UpdateRender() {
    static bool isRendering = false;
    if (std::exchange(isRendering, true)) return;
    for (size_t i = 0; i < activeModels.size(); ++i) {  // callbacks may disable some of them
        UModel& view = *activeModels[i];
        if (!view.renderModel_) {
            view.ReleaseRT();
        } else if (view.isDirty) {
            if (view.isStatic) view.isDirty = false;
            view.TakePicture();
        }
    }
    isRendering = false;
}

void UModel::MarkAllDirty() {
    for (UModel* view : activeModels) view->isDirty = true;
}

void UModel::TakePicture() {
    engine::Transform& model = renderModel_->GetTransform();
    model.SetPosition(modelPos_);
    model.SetRotation(Quaternion::FromEuler(modelRotation_));
    model.SetLocalScale(modelScale_);
    TryActiveEnvironment(renderEnvironment_);
    if (Object* environment = ActiveEnvironment()) environment->GetTransform().SetPosition(modelPos_);

    Camera& camera = GetRenderCam(camID_);
    PlaceCamera(camera);
    if (!picture_) {
        FRTDescriptor wanted = onCustomRTDescriptor ? onCustomRTDescriptor(resolution_.x, resolution_.y) : FRTDescriptor{resolution_};
        picture_ = &Graphics::Keep(Graphics::TakeTemporary(wanted.size, wanted.depthBits));
        SetTexture(picture_.Get());
    }
    OnRender(camera, *picture_);
}

void UModel::OnRender(Camera& renderCam, engine::RenderTexture& target) { renderCam.RenderInto(target); }

void UModel::PlaceCamera(Camera& camera) const {
    camera.GetTransform().SetPosition(modelPos_ + camPos_);
    camera.GetTransform().SetRotation(Quaternion::FromEuler(camRotation_));
    camera.GetTransform().SetLocalScale({1, 1, 1});
    camera.fieldOfView = fov_;
    camera.farPlane = farClipPlane_;
}

void UModel::ReleaseRT() {
    if (!picture_) return;
    Graphics::GiveBack(*picture_);
    picture_ = nullptr;
    SetTexture(nullptr);
}

// --- Dragging and clicking -----------------------------------------------------------------------------------------

void UModel::SetDragMode(ETransType mode) {
    if (SetProperty(dragMode_, mode)) OnSetDraggable(true);
}

void UModel::OnSetDraggable(bool force) {
    if (dragMode_ != ETransType::None) DragEventListener::Get(GetObject()).onDrag = {this, &UModel::OnWidgetDrag};
    else if (HasStarted() || force) DragEventListener::Remove(GetObject());
}

bool UModel::MayDrag(const FPointerEventData& event) const { return IsActiveAndEnabled() && renderModel_ && event.Button() == EInputButton::Left; }

void UModel::OnWidgetDrag(FPointerEventData& event) {
    if (!MayDrag(event)) return;
    Vector2 way = event.Delta() * (engine::Time::Delta() * rotateSpeed);
    if (dragMode_ != ETransType::Vertical) modelRotation_.y -= way.x;
    if (dragMode_ != ETransType::Horizontal) modelRotation_.x += way.y;
    isDirty = true;
}

void UModel::OnClick(FPointerEventData& event) {
    if (dragMode_ != ETransType::None && event.Dragging()) return;
    if (!renderModel_ || !picture_) return;  // a disabled widget has no picture
    Vector2 place;
    engine::Rect area = GetRectTransform()->GetRect();
    if (area.width <= 0 || area.height <= 0 || !GetRectTransform()->ScreenToLocal(event.Position(), event.PressEventCamera(), place)) return;
    if (PreserveAspect())
        FitAspect(area, {static_cast<float>(picture_->Width()), static_cast<float>(picture_->Height())}, GetRectTransform()->Pivot());

    // The camera needs the proportions of the texture, not those of the screen, for the ray to match the picture.
    Camera& camera = GetRenderCam(camID_);
    PlaceCamera(camera);
    camera.SetTarget(picture_.Get());
    Vector2 share{(place.x - area.x) / area.width, (place.y - area.y) / area.height};
    Camera::Ray ray = camera.ScreenToRay({share.x * static_cast<float>(picture_->Width()), share.y * static_cast<float>(picture_->Height())});
    camera.SetTarget(nullptr);
    onRayCastCallback.Invoke(this, ray);

    constexpr float FARTHEST = 100;
    std::vector<FModelHit> hits;
    for (engine::ModelRenderer* model : RootObject().GetAllInChildren<engine::ModelRenderer>())
        if (auto distance = model->Hit(ray); distance && *distance <= FARTHEST)
            hits.push_back({model, *distance, ray.origin + ray.direction * *distance});
    std::ranges::sort(hits, {}, &FModelHit::distance);
    if (!raycastAll && hits.size() > 1) hits.resize(1);
    onClick.Invoke(this, hits);
    InvokeCallback(EInvokeTime::Click, false);
}

// --- Moments -------------------------------------------------------------------------------------------------------

/// Returns the same callback each time, because another one couldn't be removed again.
const engine::Callback<>& UModel::UpdateAll() {
    static const engine::Callback<> update = &UModel::UpdateRender;
    return update;
}

void UModel::OnInit() {
    URawImage::OnInit();
    ClickEventListener::Get(GetObject()).onClick = {this, &UModel::OnClick};
    OnSetDraggable(false);
    if (std::string url = std::exchange(renderModelUrl_, ""); !url.empty()) SetRenderModelUrl(url);  // from the template
}

void UModel::OnEnableInRuntime() {
    URawImage::OnEnableInRuntime();
    if (activeModels.empty()) {
        CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::MovingPictures).Add(UpdateAll());
        onActiveModelChanged(true);
    }
    AddSelfToList(activeModels);
    if (modelPos_ == Vector3()) modelPos_ = NextModelPos();
    isDirty = true;  // its texture was given back
}

void UModel::OnDisableInRuntime() {
    ReleaseRT();
    RemoveSelfFromList(activeModels);
    if (activeModels.empty()) {
        CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::MovingPictures).Remove(UpdateAll());
        ClearEnvironment();
        onActiveModelChanged(false);
    }
    URawImage::OnDisableInRuntime();
}

void UModel::OnWidgetDestroy() {
    SetUrlWithCallback("", {});
    SetRenderModel(nullptr);  // a model that was set directly has no URL
    URawImage::OnWidgetDestroy();
}

/// The clip may have turned the model or moved the camera.
void UModel::OnAnimationWrote() {
    URawImage::OnAnimationWrote();
    isDirty = true;
}

void UModel::ClearEvent() {
    URawImage::ClearEvent();
    onClick.ClearListener();
    onRayCastCallback.ClearListener();
}

}  // namespace Lumora
