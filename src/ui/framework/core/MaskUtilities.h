// Finds the masks above a drawable, and tells drawables that a mask has changed. A mask that is off doesn't count, unless its visibility alone
// has switched it off.
#pragma once

#include <vector>

#include "ui/framework/core/Masks.h"

namespace engine {
class Component;
class Object;
}  // namespace engine

namespace Lumora {

class MaskUtilities {
public:
    /// Makes all drawables below a rectangle mask compute their clipping again.
    static void Notify2DMaskStateChanged(const engine::Component& mask);
    /// Makes all drawables below a stencil, soft or round mask compute their materials again.
    static void NotifyStencilStateChanged(const engine::Component& mask);

    /// Returns false if an `IRaycastFilter` on the object or above it refuses the point. The search ends at a canvas with its own sorting.
    static bool Raycast(const engine::Object& target, engine::Vector2 screenPoint, const engine::Camera* eventCamera);

    /// Returns the object of the canvas within which masks count: the nearest one with its own sorting, or else the outermost. Null if there is
    /// no canvas.
    static engine::Object* FindRootSortOverrideCanvas(const engine::Object& start);

    struct MaskInfo {
        int stencil = 0, softStencil = 0;  ///< number of stencil masks, which includes soft ones, and of soft masks
        int stencilMarks = 0;  ///< a bit for each stencil mask, the outermost in the lowest bit: set if the mask shows its inside
        int softHoles = 0;  ///< a bit for each soft mask, the outermost in the lowest bit: set if the mask shows its outside
        ISoftMask* softMask = nullptr;  ///< the nearest soft mask above the object; null: none
        IRoundMask* roundMask = nullptr;  ///< the nearest round mask above the object; null: none
    };
    /// Collects the masks above an object, up to and including those on `stopAfter`.
    static MaskInfo GetAllMaskInfo(const engine::Object& object, const engine::Object* stopAfter);
    static int GetStencilDepth(const engine::Object& object, const engine::Object* stopAfter) { return GetAllMaskInfo(object, stopAfter).stencil; }
    static int GetSoftStencilDepth(const engine::Object& object, const engine::Object* stopAfter) {
        return GetAllMaskInfo(object, stopAfter).softStencil;
    }

    /// Returns the rectangle mask that clips a drawable: the nearest one above it. Null if there is none, or if a canvas with its own sorting
    /// lies between them.
    static IRectMask* GetRectMaskForClippable(const engine::Object& clippable);
    /// Collects the rectangle masks that apply below `clipper`, the outermost first: the one on this object and those above it.
    static void GetRectMasksForClip(const engine::Object& clipper, std::vector<IRectMask*>& masks);

    /// Returns whether `child` is `father` or lies below it. False if either is null.
    static bool IsDescendantOrSelf(const engine::Object* father, const engine::Object* child);
};

}  // namespace Lumora
