// The base class of drawables, that is of all widgets that draw something: one mesh with one material, on the canvas renderer of the object.
//
// A change only marks the mesh or the material as dirty. Right before the next frame is drawn, what is dirty is rebuilt once. Derived classes
// build the mesh in `OnPopulateMesh` and return the texture in `MainTexture`. After that, components on the same object may change mesh and
// material, in the order of the components: see `IMeshModifier` and `IMaterialModifier`.
//
// The opacity is the product of three factors: the alpha of the colour, which is part of the mesh; the opacities of this widget and its ancestors;
// and 0 while the widget's visibility hides it. The last two are set on the renderer, so changing them rebuilds nothing.
#pragma once

#include "engine/base/AssetRef.h"
#include "engine/base/Color.h"
#include "engine/base/Signal.h"
#include "ui/framework/widgets/URaycastableWidget.h"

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

    /// Schedules the mesh to be rebuilt before the next frame is drawn. No-op on a disabled widget, because enabling it rebuilds everything; a widget
    /// that only its visibility hides is rebuilt. `SetMaterialDirty` schedules the material, `SetAllDirty` both and the layout.
    virtual void SetVerticesDirty();
    virtual void SetMaterialDirty();
    void SetAllDirty(bool skipLayout = false, bool skipMaterial = false);
    engine::Signal<> onVerticesDirty, onMaterialDirty;
    /// Rebuilds mesh and material if they are dirty. Called by `CanvasUpdateMgr`.
    void Rebuild();

    float SelfOpacity() const { return selfOpacity_; }  ///< opacity of this widget times those of all its ancestors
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
