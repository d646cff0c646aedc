// Which masks lie above a drawable, and who must hear of a mask that changed.
#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {
class Camera;
class Canvas;
class Component;
class Object;
}  // namespace engine

namespace Lumora {

class UMaskableGraphic;
class URectMask;
class URoundMask;
class USoftMask;

/// Refuses touches at some places: for itself and for all that is below it.
class IRaycastFilter {
public:
    virtual ~IRaycastFilter() = default;
    virtual bool IsRaycastLocationValid(engine::Vector2 screenPoint, const engine::Camera* eventCamera) const = 0;
};

class MaskUtilities {
public:
    /// Everything drawn below the mask finds its clipping, or its stencil, anew.
    static void Notify2DMaskStateChanged(const engine::Component& mask);
    static void NotifyStencilStateChanged(const engine::Component& mask);

    /// No filter on the object or above it refuses the point. A canvas with its own sorting ends the walk.
    static bool Raycast(const engine::Object& target, engine::Vector2 screenPoint, const engine::Camera* eventCamera);

    /// The canvas within which masks count: the nearest one with its own sorting, else the outermost. Null without any.
    static engine::Object* FindRootSortOverrideCanvas(const engine::Object& start);
    /// How many stencil masks stand above an object, up to and including `stopAfter`.
    static int GetStencilDepth(const engine::Object& object, const engine::Object* stopAfter);
    static int GetSoftStencilDepth(const engine::Object& object, const engine::Object* stopAfter);
    struct MaskInfo {
        int stencil = 0, softStencil = 0;  ///< how many there are
        USoftMask* softMask = nullptr;     ///< the nearest
        URoundMask* roundMask = nullptr;
    };
    static MaskInfo GetAllMaskInfo(const engine::Object& object, const engine::Object* stopAfter);

    /// The rectangle that cuts off a drawable; null when there is none.
    static URectMask* GetRectMaskForClippable(const UMaskableGraphic& clippable);
    /// All rectangles that cut together with this one, the outermost first.
    static void GetRectMasksForClip(const URectMask& clipper, std::vector<URectMask*>& masks);

    /// False when either is missing.
    static bool IsDescendantOrSelf(const engine::Object* father, const engine::Object* child);
};

}  // namespace Lumora
