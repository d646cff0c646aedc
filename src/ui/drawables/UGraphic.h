// The base class of drawables, the widgets that draw something. Each has one mesh and one material.
//
// A change only marks the mesh or the material as dirty. Right before the next frame is drawn, what is dirty is rebuilt once. Derived classes
// build the mesh in `OnPopulateMesh` and return the texture in `MainTexture`. After that, components on the same object may change mesh and
// material, in the order of the components: see `IMeshModifier` and `IMaterialModifier`.
//
// To fade or hide a drawable, change the widget's opacity or visibility: this doesn't rebuild the mesh. A change of the colour does.
#pragma once

#include "engine/base/AssetRef.h"
#include "engine/base/Color.h"
#include "engine/base/Signal.h"
#include "ui/widgets/URaycastableWidget.h"

namespace engine {
class Material;
class Texture;
}  // namespace engine

namespace Lumora {

class VertexHelper;

/// Implemented by components that change the mesh of the drawable on the same object.
class IMeshModifier {
public:
    virtual ~IMeshModifier() = default;
    virtual void ModifyMesh(VertexHelper& mesh) = 0;
};

/// Implemented by components that change or replace the material of the drawable on the same object.
class IMaterialModifier {
public:
    virtual ~IMaterialModifier() = default;
    virtual engine::Material* GetModifiedMaterial(engine::Material* material) = 0;
};

class UGraphic : public URaycastableWidget {
public:
    virtual const engine::Color& GetColor() const { return color_; }
    virtual void SetColor(const engine::Color& color);
    std::string ColorCode() const;  ///< the colour as a text such as "#FF8800", without the opacity
    /// Sets the colour from a text such as "#FF8800", "#F80" or "red". A text that is no colour changes nothing.
    void SetColorCode(std::string_view code);

    /// Returns the widget's own material; if it has none, `DefaultMaterial`, which may be null.
    virtual engine::Material* GetMaterial() const;
    virtual void SetMaterial(engine::Material* material);
    engine::Material* MaterialInRendering() const;
    virtual engine::Texture* MainTexture() const { return DefaultTexture(); }
    static engine::Texture* DefaultTexture();
    static engine::Material* DefaultMaterial();
    /// Sets the texture for drawables that have none of their own. Null: a plain white one.
    static void SetDefaultTexture(engine::Texture* texture);
    static void SetDefaultMaterial(engine::Material* material);

    /// Schedules the mesh to be rebuilt before the next frame is drawn. No-op while the widget's object is inactive, because activating it rebuilds
    /// everything. `SetMaterialDirty` does the same for the material, `SetAllDirty` for mesh, material and layout.
    virtual void SetVerticesDirty();
    virtual void SetMaterialDirty();
    void SetAllDirty(bool skipLayout = false, bool skipMaterial = false);
    engine::Signal<> onVerticesDirty, onMaterialDirty;
    /// Rebuilds mesh and material if they are dirty. Called by `CanvasUpdateMgr`.
    void Rebuild();

    float SelfOpacity() const { return selfOpacity_; }  ///< the opacities of this widget and all its ancestors, multiplied
    float SelfAlpha() const { return selfAlpha_; }  ///< 0 while the widget's visibility hides it, otherwise 1
    void SetAlphaActive(bool isActive);

    /// Resizes the widget to the size of the sprite or texture that it shows.
    virtual void SetNativeSize() {}
    /// Returns the widget's rectangle in its local space, moved to whole pixels if the canvas is pixel perfect.
    engine::Rect GetPixelAdjustedRect() const;
    Vector2 PixelAdjustPoint(Vector2 point) const;

    void OnRectChanged() override;
    void OnAnimationWrote() override;

    FIELDS_AND(URaycastableWidget, color_, material_)

protected:
    virtual void UpdateGeometry();
    virtual void OnPopulateMesh(VertexHelper& mesh);
    virtual void UpdateMaterial();
    engine::Material* MaterialForRendering() const;
    /// Called when the widget is no longer drawn because it lies outside its `URectMask`, and when it is drawn again.
    virtual void OnCullingChanged();

    void ApplyRendererOpacity(float opacity) override;
    void OnQuickShow() override;
    void OnDefaultShow() override;
    void OnQuickHide() override;
    void OnDefaultHide() override;

private:
    void ApplyOpacity();

    engine::Color color_;
    engine::AssetRef<engine::Material> material_;
    float selfOpacity_ = 1, selfAlpha_ = 1;
    bool areVertsDirty_ = false, isMaterialDirty_ = false;
};

}  // namespace Lumora
