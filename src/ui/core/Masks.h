// Interfaces of masks, and of the drawables that they cut off. The widgets that implement them are in drawables/.
//
// There are four kinds. A stencil mask shows only what lies within the shape of its sprite. A soft mask is a stencil mask with a smooth edge. A round
// mask shows a circle around its centre. A rectangle mask clips at its edges.
#pragma once

#include "engine/base/Math.h"
#include "ui/core/CanvasUpdateMgr.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

namespace Lumora {

/// A drawable that the masks on its ancestors can cut off.
class IMaskable {
public:
    virtual ~IMaskable() = default;
    virtual void RecalculateMasking() = 0;  ///< called when a stencil, soft or round mask around it appears, disappears or changes
    virtual void RecalculateClipping() = 0;  ///< looks again for the rectangle mask that clips it; called when such a mask appears or disappears
};

/// Marks a widget as a stencil mask. Soft masks are stencil masks, too, and implement it.
class IStencilMask {
public:
    virtual ~IStencilMask() = default;
};

class ISoftMask {
public:
    virtual ~ISoftMask() = default;
    virtual bool Inverse() const = 0;  ///< true if the mask shows what lies outside its shape
    virtual engine::Texture* SoftMaskBuffer() = 0;
};

class IRoundMask {
public:
    virtual ~IRoundMask() = default;
    virtual engine::Rect ScreenBounds() const = 0;
    virtual float Softness() const = 0;
};

class IRectMask : public IClipper {};

/// A component, such as a mask, that can refuse touches at some positions: for its own object and the maskable drawables below it. Drawables on a
/// nested canvas with its own sorting (`Canvas::overridesSorting`) ignore it.
class IRaycastFilter {
public:
    virtual ~IRaycastFilter() = default;
    virtual bool IsRaycastLocationValid(engine::Vector2 screenPoint, const engine::Camera* eventCamera) const = 0;
};

}  // namespace Lumora
