// Shows a thing in three dimensions among the pictures of a screen.
//
//     { "UModel": { "renderModelUrl": "models/top", "resolution": [400, 400], "dragMode": "Horizontal" } }
//
// The model stands far away from everything else, on a layer that only models have. A camera that all views share takes its picture whenever
// something has changed, and the view shows that. A finger can turn it, and a tap tells what it hit.
#pragma once

#include "engine/render/ModelRenderer.h"
#include "engine/scene/Template.h"
#include "ui/framework/core/FAction.h"
#include "ui/framework/drawables/URawImage.h"
#include "ui/framework/widgets/EventData.h"

namespace Lumora {

class UModel : public URawImage {
public:
    struct FModelHit {
        Ref<engine::ModelRenderer> model;
        float distance;
        Vector3 point;  ///< in the world
    };
    FAction<UModel*, const std::vector<FModelHit>&> onClick;  ///< nearest first; none: the tap went past it
    FAction<UModel*, const engine::Camera::Ray&> onRayCastCallback;  ///< before that
    bool raycastAll = false;  ///< all that a tap meets; else the first

    // --- The model ---
    const std::string& RenderModelUrl() const { return renderModelUrl_; }
    void SetRenderModelUrl(const std::string& url) { SetUrlWithCallback(url, {}); }
    engine::Object* RenderModel() const { return renderModel_.Get(); }
    void SetRenderModel(engine::Object* model);
    bool controlModelLife = true;  ///< destroys the old model and gives back its address
    const Vector3& ModelRotation() const { return modelRotation_; }  ///< degrees
    void SetModelRotation(const Vector3& degrees) { SetSpace(modelRotation_, degrees); }
    const Vector3& ModelScale() const { return modelScale_; }
    void SetModelScale(const Vector3& scale) { SetSpace(modelScale_, scale); }
    ETransType DragMode() const { return dragMode_; }  ///< which ways a finger turns it
    void SetDragMode(ETransType mode);
    float rotateSpeed = 50;

    // --- Its picture ---
    bool isStatic = true;  ///< taken once for each change; else in each frame
    bool isDirty = true;   ///< has to be taken anew
    engine::Vector2Int Resolution() const { return resolution_; }
    /// Both numbers become even.
    void SetResolution(engine::Vector2Int size);
    static engine::Vector2Int NormalizedResolution(engine::Vector2Int size) { return {size.x + (size.x & 1), size.y + (size.y & 1)}; }
    /// A backdrop or light of the configuration; "NONE": none. Until it is loaded the model stands without it.
    const std::string& RenderEnvironment() const { return renderEnvironment_; }
    void SetRenderEnvironment(const std::string& key) { SetSeen(renderEnvironment_, key); }

    // --- The camera ---
    const Vector3& CamPos() const { return camPos_; }  ///< from the model
    void SetCamPos(const Vector3& place) { SetSpace(camPos_, place); }
    const Vector3& CamRotation() const { return camRotation_; }
    void SetCamRotation(const Vector3& degrees) { SetSpace(camRotation_, degrees); }
    float Fov() const { return fov_; }
    void SetFov(float degrees) { SetSeen(fov_, degrees); }
    float FarClipPlane() const { return farClipPlane_; }
    void SetFarClipPlane(float distance) { SetSeen(farClipPlane_, distance); }
    int CamID() const { return camID_; }  ///< views with the same number share one
    void SetCamID(int id) { SetSeen(camID_, id); }

    // --- For the application ---
    struct FRTDescriptor {
        engine::Vector2Int size;
        int depthBits = 24;
    };
    static engine::AssetRef<engine::Material> overrideDefaultMaterial;  ///< of views that have none of their own
    static engine::Callback<engine::Camera&, int> onCreateModelCamera;
    static std::function<FRTDescriptor(int width, int height)> onCustomRTDescriptor;
    static engine::Callback<engine::Object&> onSetRenderModel;
    static engine::Callback<bool> onActiveModelChanged;  ///< the first view came, or the last one went

    // --- What all views share ---
    static engine::Camera& GetRenderCam(int id);
    static engine::Object* ActiveEnvironment();
    static bool TryGetEnvironment(const std::string& key, engine::Object*& environment);

    engine::Material* GetMaterial() const override;
    /// The picture is its own: it has no address.
    void SetUrl(const std::string&) override { url_.clear(); }
    /// That of the model.
    void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) override;
    void PreviewInRuntime() override {}
    void OnAnimationWrote() override;

    FIELDS_AND(URawImage, raycastAll, renderModelUrl_, controlModelLife, modelRotation_, modelScale_, dragMode_, rotateSpeed, isStatic, resolution_,
               renderEnvironment_, camPos_, camRotation_, fov_, farClipPlane_, camID_)

protected:
    virtual void OnRender(engine::Camera& renderCam, engine::RenderTexture& target);
    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

private:
    template <class V>
    void SetSeen(V& field, const std::type_identity_t<V>& value) {
        if (SetProperty(field, value)) isDirty = true;
    }
    /// Changes too small to be seen are none.
    void SetSpace(Vector3& field, const Vector3& value) {
        if ((field - value).SquaredLength() >= 1e-10f) SetSeen(field, value);
    }
    const std::string& ModelLoadingID();
    void ShowModel(const std::string& url, engine::Object* model);

    static void UpdateRender();
    static const engine::Callback<>& UpdateAll();
    static void MarkAllDirty();
    void TakePicture();
    void PlaceCamera(engine::Camera& camera) const;
    void ReleaseRT();

    void OnSetDraggable(bool force);
    bool MayDrag(const FPointerEventData& event) const;
    void OnClick(FPointerEventData& event);
    void OnWidgetDrag(FPointerEventData& event);

    // --- UModelStage.cpp ---
    static engine::Object& RootObject();
    static engine::Object& ModelObject();
    static engine::Object& EnvironmentObject();
    /// False while it is not there yet: then there is none.
    static bool TryActiveEnvironment(const std::string& key);
    static void LoadEnvironment(const std::string& key);
    static void ClearEnvironment();
    static Vector3 NextModelPos();

    std::string renderModelUrl_, modelLoadingId_;
    Ref<engine::Object> renderModel_;
    Vector3 modelRotation_, modelScale_{1, 1, 1};
    ETransType dragMode_ = ETransType::None;
    engine::Vector2Int resolution_{128, 128};
    Ref<engine::RenderTexture> picture_;
    std::string renderEnvironment_ = "NONE";
    Vector3 camPos_{0, 0, -5}, camRotation_;
    float fov_ = 60, farClipPlane_ = 30;
    int camID_ = 0;
    Vector3 modelPos_;  ///< where it stands in the world, for life
};

}  // namespace Lumora
