// The base of everything that is drawn: one mesh and one material on the canvas renderer of its object.
//
// A change marks the shape or the material, and right before the next drawing what is marked is built anew, once. Derived classes give the
// shape with `OnPopulateMesh` and the texture with `MainTexture`. Components beside it may then change both, in their order:
// `IMeshModifier`, `IMaterialModifier`.
//
// Opacity has three factors: that of the colour, which lies in the mesh; what the widgets above hand down; and 0 while its visibility hides
// it. The last two belong to the renderer and rebuild nothing.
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

/// Changes the shape of the drawable on its object.
class IMeshModifier {
public:
    virtual ~IMeshModifier() = default;
    virtual void ModifyMesh(VertexHelper& mesh) = 0;
};

/// Gives the drawable on its object another material for the one that it has.
class IMaterialModifier {
public:
    virtual ~IMaterialModifier() = default;
    virtual engine::Material* GetModifiedMaterial(engine::Material* material) = 0;
};

class UGraphic : public URaycastableWidget {
public:
    virtual const engine::Color& GetColor() const { return color_; }
    virtual void SetColor(const engine::Color& color);
    std::string ColorCode() const;  ///< "#FF8800"
    /// All that colours can be written as. What is none changes nothing.
    void SetColorCode(std::string_view code);

    /// Its own, else the default one.
    virtual engine::Material* GetMaterial() const;
    virtual void SetMaterial(engine::Material* material);
    engine::Material* MaterialInRendering() const;
    virtual engine::Texture* MainTexture() const { return DefaultTexture(); }
    static engine::Texture* DefaultTexture();
    static engine::Material* DefaultMaterial();
    /// Null: the engine's.
    static void SetDefaultTexture(engine::Texture* texture);
    static void SetDefaultMaterial(engine::Material* material);

    // While it is off, and not by its visibility, nothing is marked: it is built when it comes.
    virtual void SetVerticesDirty();
    virtual void SetMaterialDirty();
    void SetAllDirty(bool skipLayout = false, bool skipMaterial = false);
    engine::Signal<> onVerticesDirty, onMaterialDirty;
    /// By the canvas service.
    void Rebuild();

    float SelfOpacity() const { return selfOpacity_; }  ///< what is handed down to it
    float SelfAlpha() const { return selfAlpha_; }      ///< 0 or 1
    void SetAlphaActive(bool isActive);

    /// As large as its picture is by itself.
    virtual void SetNativeSize() {}
    /// On canvases that keep to whole pixels, the nearest ones.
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
    /// By whoever clips it, after its renderer was culled or shown again.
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
