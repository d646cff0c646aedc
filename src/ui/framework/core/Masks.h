// What masks and those whom they cut off are to one another. The widgets themselves are drawables.
//
// Four kinds: a stencil mask shows only what lies within its picture; a soft one is a stencil mask with a smooth edge; a round one cuts off
// around its middle; a rectangle clips.
#pragma once

#include "engine/base/Math.h"
#include "ui/framework/core/CanvasUpdateMgr.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

namespace Lumora {

/// Something drawn that masks cut off.
class IMaskable {
public:
    virtual ~IMaskable() = default;
    virtual void RecalculateMasking() = 0;   ///< a stencil, soft or round mask above it came, went or changed
    virtual void RecalculateClipping() = 0;  ///< a rectangle above it did
};

/// Also soft masks.
class IStencilMask {
public:
    virtual ~IStencilMask() = default;
};

class ISoftMask {
public:
    virtual ~ISoftMask() = default;
    virtual bool Inverse() const = 0;  ///< shows what lies outside
    virtual engine::Texture* SoftMaskBuffer() = 0;
};

class IRoundMask {
public:
    virtual ~IRoundMask() = default;
    virtual engine::Rect ScreenBounds() const = 0;
    virtual float Softness() const = 0;
};

class IRectMask : public IClipper {};

/// Refuses touches at some places: for itself and for all that is below it.
class IRaycastFilter {
public:
    virtual ~IRaycastFilter() = default;
    virtual bool IsRaycastLocationValid(engine::Vector2 screenPoint, const engine::Camera* eventCamera) const = 0;
};

}  // namespace Lumora
