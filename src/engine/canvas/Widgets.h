// The few simple widgets of the engine itself: image, text, button, slider. Whole screens are built with the UI framework instead (src/ui).
#pragma once

#include "engine/base/Signal.h"
#include "engine/canvas/EventSystem.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Operation.h"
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

/// Where a partly filled image (`CanvasImage::filled`) begins: at the left, at the bottom or, with `Around`, clockwise from the top. For a sprite
/// with a border, `Around` is the same as `Bottom`.
enum class FillFrom { Left, Bottom, Around };
ENUM_NAMES(FillFrom, Left, Bottom, Around)

class CanvasImage final : public CanvasPicture {
public:
    AssetRef<Sprite> sprite;  ///< null: a plain rectangle in `color`
    Color color;
    float filled = 1;  ///< share of the sprite that is shown, from 0 (nothing) to 1 (all), as for a progress bar
    FillFrom fillFrom = FillFrom::Left;
    Vector2 PreferredSize() const;

    void SetSprite(Sprite* newSprite);
    void SetColor(const Color& newColor);
    void SetFilled(float share);

    FIELDS_AND(CanvasPicture, sprite, color, filled, fillFrom)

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
    std::vector<Operation> actions;  ///< operations that a click runs after raising `onClick`; listed in the template
    Signal<> onClick;
    bool isInteractable = true;

    bool Takes(EventKind kind) const override { return kind == EventKind::Click || kind == EventKind::Press || kind == EventKind::Release; }
    void OnEvent(EventKind kind, EventData& event) override;

    FIELDS(actions, isInteractable)
};

/// A slider with which the player chooses a value between `low` and `high`, by pressing or dragging. The width of a rectangle shows the value.
class Slider final : public Component, public EventTaker {
public:
    Ref<Object> fill;  ///< the rectangle whose width shows the value
    float value = 0, low = 0, high = 1;
    bool isInteractable = true;
    Signal<float> onChange;

    void SetValue(float newValue);
    void OnEnabled() override { Show(); }

    bool Takes(EventKind kind) const override { return isInteractable && (kind == EventKind::Press || kind == EventKind::Drag); }
    void OnEvent(EventKind kind, EventData& event) override;

    FIELDS(fill, value, low, high, isInteractable)

private:
    void Show();
};

/// Lets images and texts (`CanvasPicture`) receive touches. Put it on the object of their canvas.
class CanvasRaycaster final : public Raycaster {
public:
    void Raycast(const PointerEvent& pointer, std::vector<RaycastHit>& hits) override;
    Camera* EventCamera() const override;
    int RenderPriority() const override;
};

}  // namespace engine
