// Shows a 3D model among the other widgets of a screen.
//
//     { "UModel": { "renderModelUrl": "models/top", "resolution": [400, 400], "dragMode": "Horizontal" } }
//
// The model stands in the world, far away from everything else, on the layer `UIConfig::layer`. A camera renders it into a texture, which the widget
// shows. The texture is updated only when the widget's settings change: for a model that moves by itself, turn off `isStatic`. The player can turn
// the model by dragging (`DragMode`), and `onClick` tells what a tap has hit.
#pragma once

#include "engine/render/ModelRenderer.h"
#include "engine/scene/Template.h"
#include "ui/core/FAction.h"
#include "ui/drawables/URawImage.h"
#include "ui/widgets/EventData.h"

namespace Lumora {

class UModel : public URawImage {
public:
    struct FModelHit {
        Ref<engine::ModelRenderer> model;
        float distance;
        Vector3 point;  ///< where the ray of the tap hit the model, in world space
    };
    /// Raised by a tap, or a click with any mouse button, even if it misses the model. The list has the nearest `ModelRenderer` that was hit, in the
    /// model or its environment; with `raycastAll`, all that were hit, the nearest first.
    FAction<UModel*, const std::vector<FModelHit>&> onClick;
    FAction<UModel*, const engine::Camera::Ray&> onRayCastCallback;  ///< raised before `onClick`, with the ray of the tap
    bool raycastAll = false;  ///< `onClick` reports everything that a tap has hit in the model and its environment; otherwise only the nearest

    // --- The model ---
    const std::string& RenderModelUrl() const { return renderModelUrl_; }
    void SetRenderModelUrl(const std::string& url) { SetUrlWithCallback(url, {}); }
    engine::Object* RenderModel() const { return renderModel_.Get(); }
    void SetRenderModel(engine::Object* model);
    bool controlModelLife = true;  ///< the widget owns the model: destroys it together with itself, or when another model replaces it
    const Vector3& ModelRotation() const { return modelRotation_; }  ///< Euler angles in degrees
    void SetModelRotation(const Vector3& degrees) { SetSpace(modelRotation_, degrees); }
    const Vector3& ModelScale() const { return modelScale_; }
    void SetModelScale(const Vector3& scale) { SetSpace(modelScale_, scale); }
    ETransType DragMode() const { return dragMode_; }  ///< the directions in which the player can turn the model by dragging
    void SetDragMode(ETransType mode);
    float rotateSpeed = 50;

    // --- The rendered texture ---
    /// True: the model is rendered only after changes. False: in each frame. After setting this to false, also set `isDirty`, or it begins only with
    /// the next change.
    bool isStatic = true;
    bool isDirty = true;  ///< the texture is out of date; set it if you have changed the model's own objects
    engine::Vector2Int Resolution() const { return resolution_; }
    /// Sets the size of the rendered texture in pixels. Odd numbers are rounded up to even ones.
    void SetResolution(engine::Vector2Int size);
    static engine::Vector2Int NormalizedResolution(engine::Vector2Int size) { return {size.x + (size.x & 1), size.y + (size.y & 1)}; }
    /// The key of an environment in `UIConfig::renderEnvironments`, such as a backdrop or lights, that is rendered with the model; "NONE": none.
    /// While the environment is being loaded, the model is shown without it.
    const std::string& RenderEnvironment() const { return renderEnvironment_; }
    void SetRenderEnvironment(const std::string& key) { SetSeen(renderEnvironment_, key); }

    // --- The camera ---
    const Vector3& CamPos() const { return camPos_; }  ///< position of the camera relative to the model
    void SetCamPos(const Vector3& place) { SetSpace(camPos_, place); }
    const Vector3& CamRotation() const { return camRotation_; }
    void SetCamRotation(const Vector3& degrees) { SetSpace(camRotation_, degrees); }
    float Fov() const { return fov_; }
    void SetFov(float degrees) { SetSeen(fov_, degrees); }
    float FarClipPlane() const { return farClipPlane_; }
    void SetFarClipPlane(float distance) { SetSeen(farClipPlane_, distance); }
    int CamID() const { return camID_; }  ///< number of the camera; widgets with the same number share a camera
    void SetCamID(int id) { SetSeen(camID_, id); }

    // --- For the application ---
    struct FRTDescriptor {
        engine::Vector2Int size;
        int depthBits = 24;
    };
    static engine::AssetRef<engine::Material> overrideDefaultMaterial;  ///< the material of all `UModel` that have none of their own
    static engine::Callback<engine::Camera&, int> onCreateModelCamera;
    static std::function<FRTDescriptor(int width, int height)> onCustomRTDescriptor;
    static engine::Callback<engine::Object&> onSetRenderModel;
    /// Called with true when the first `UModel` is enabled, and with false when the last one is disabled.
    static engine::Callback<bool> onActiveModelChanged;

    // --- Shared by all `UModel` ---
    static engine::Camera& GetRenderCam(int id);
    static engine::Object* ActiveEnvironment();
    static bool TryGetEnvironment(const std::string& key, engine::Object*& environment);

    engine::Material* GetMaterial() const override;
    /// Has no effect: the texture is rendered, not loaded. To choose the model, call `SetRenderModelUrl`.
    void SetUrl(const std::string&) override { url_.clear(); }
    /// Loads the model at a URL, shows it and calls back. If loading fails, shows no model, but calls back all the same.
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
    /// Sets a position, rotation or scale. Ignores changes that are too small to be seen.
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
    /// Of all environments (backdrops, lights), shows only the one with this key. If it isn't loaded yet, starts to load it and returns false.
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
    Vector3 modelPos_;  ///< position of the model in the world; never changes once it is set
};

}  // namespace Lumora
