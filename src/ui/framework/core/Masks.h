// Interfaces of masks, and of the drawables that they cut off. The widgets that implement them are in drawables/.
//
// There are four kinds. A stencil mask shows only what lies within its picture. A soft mask is a stencil mask with a smooth edge. A round mask
// shows a circle around its centre. A rectangle mask clips at its edges.
#pragma once

#include "engine/base/Math.h"
#include "ui/framework/core/CanvasUpdateMgr.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

namespace Lumora {

/// A drawable that masks above it can cut off.
class IMaskable {
public:
    virtual ~IMaskable() = default;
    virtual void RecalculateMasking() = 0;   ///< called when a stencil, soft or round mask above it appears, disappears or changes
    virtual void RecalculateClipping() = 0;  ///< called when a rectangle mask above it appears, disappears or changes
};

/// Marks a widget as a stencil mask. Soft masks are stencil masks, too, and implement it.
class IStencilMask {
public:
    virtual ~IStencilMask() = default;
};

class ISoftMask {
public:
    virtual ~ISoftMask() = default;
    virtual bool Inverse() const = 0;  ///< true if the mask shows what lies outside it
    virtual engine::Texture* SoftMaskBuffer() = 0;
};

class IRoundMask {
public:
    virtual ~IRoundMask() = default;
    virtual engine::Rect ScreenBounds() const = 0;
    virtual float Softness() const = 0;
};

class IRectMask : public IClipper {};

/// Can refuse touches at some positions, for its object and for all that is below it.
class IRaycastFilter {
public:
    virtual ~IRaycastFilter() = default;
    virtual bool IsRaycastLocationValid(engine::Vector2 screenPoint, const engine::Camera* eventCamera) const = 0;
};

}  // namespace Lumora
