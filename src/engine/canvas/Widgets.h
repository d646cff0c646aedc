// The few simple widgets of the engine itself: image, text and button. Whole screens are built with the UI framework instead (src/ui).
#pragma once

#include "engine/base/Signal.h"
#include "engine/canvas/EventSystem.h"
#include "engine/render/Sprite.h"
#include "engine/text/TextStyle.h"

namespace engine {

class Canvas;
class CanvasRenderer;
class RectTransform;

/// Base of widgets that fill their rectangle with a mesh and can be hit there. After a change the mesh is built just before the next draw.
class CanvasPicture : public Component {
public:
    bool isHitTarget = true;

    /// Makes the widget rebuild its mesh before the next draw.
    void Refresh();
    bool IsHit(Vector2 screen, const Camera* camera) const;
    RectTransform& GetRectTransform() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnRectChanged() override { Refresh(); }
    void OnAnimationWrote() override { Refresh(); }

    FIELDS(isHitTarget)

protected:
    virtual void Build(CanvasRenderer& renderer) = 0;

private:
    void BuildNow();
    bool isStale_ = false;
};

class CanvasImage final : public CanvasPicture {
public:
    AssetRef<Sprite> sprite;  ///< null: a plain rectangle in `color`
    Color color;

    void SetSprite(Sprite* newSprite);
    void SetColor(const Color& newColor);

    FIELDS_AND(CanvasPicture, sprite, color)

private:
    void Build(CanvasRenderer& renderer) override;
};

class CanvasText final : public CanvasPicture {
public:
    std::string text;
    TextStyle style;

    void SetText(std::string newText);
    void SetColor(const Color& newColor);
    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS_AND(CanvasPicture, text, style)

private:
    void Build(CanvasRenderer& renderer) override;
    void OnFontRebuilt(Font*) { Refresh(); }
};

class Button final : public Component, public EventTaker {
public:
    Signal<> onClick;
    bool isInteractable = true;

    bool Takes(EventKind kind) const override { return kind == EventKind::Click || kind == EventKind::Press || kind == EventKind::Release; }
    void OnEvent(EventKind kind, EventData& event) override;

    FIELDS(isInteractable)
};

/// Lets images and texts (`CanvasPicture`) receive touches. Put it on the object of their canvas.
class CanvasRaycaster final : public Raycaster {
public:
    void Raycast(const PointerEvent& pointer, std::vector<RaycastHit>& hits) override;
    Camera* EventCamera() const override;
    int RenderPriority() const override;
};

}  // namespace engine
