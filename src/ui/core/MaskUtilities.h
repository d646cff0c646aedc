// Finds the masks that apply to a drawable, and tells drawables that a mask has changed. A mask that was hidden with `UWidget::SetVisibility`, or
// switched off with `SetEnabled`, still counts for drawing, but not for `Raycast`.
#pragma once

#include <vector>

#include "ui/core/Masks.h"

namespace engine {
class Component;
class Object;
}  // namespace engine

namespace Lumora {

class MaskUtilities {
public:
    /// Makes all drawables among the descendants of a rectangle mask compute their clipping again.
    static void Notify2DMaskStateChanged(const engine::Component& mask);
    /// Makes all drawables among the descendants of a stencil, soft or round mask compute their materials again.
    static void NotifyStencilStateChanged(const engine::Component& mask);

    /// Returns false if an `IRaycastFilter` on the object or one of its ancestors refuses the point. The search ends at a canvas with its own sorting
    /// (`Canvas::overridesSorting`).
    static bool Raycast(const engine::Object& target, engine::Vector2 screenPoint, const engine::Camera* eventCamera);

    /// Returns the object of the canvas that limits the effect of masks: masks above it don't apply to `start`. It is the nearest canvas with its own
    /// sorting (`Canvas::overridesSorting`), or else the outermost. Null if there is no canvas.
    static engine::Object* FindRootSortOverrideCanvas(const engine::Object& start);

    struct MaskInfo {
        int stencil = 0, softStencil = 0;  ///< number of stencil masks, including soft ones; number of soft masks alone
        /// One bit for each stencil mask, the outermost in the lowest bit. 1: a normal mask. 0: an inverted mask, which shows what lies outside its
        /// shape.
        int stencilMarks = 0;
        /// One bit for each soft mask, the outermost in the lowest bit. 1: an inverted mask, which shows what lies outside its shape. 0: a normal
        /// mask.
        int softHoles = 0;
        ISoftMask* softMask = nullptr;  ///< the innermost soft mask around the object; null if there is none
        IRoundMask* roundMask = nullptr;  ///< the innermost round mask around the object; null if there is none
    };
    /// Counts the stencil and soft masks on the ancestors of an object, and finds the innermost soft mask and round mask. Masks above `stopAfter`,
    /// the object that `FindRootSortOverrideCanvas` returns, are ignored. For rectangle masks, see `GetRectMaskForClippable`.
    static MaskInfo GetAllMaskInfo(const engine::Object& object, const engine::Object* stopAfter);
    static int GetStencilDepth(const engine::Object& object, const engine::Object* stopAfter) { return GetAllMaskInfo(object, stopAfter).stencil; }
    static int GetSoftStencilDepth(const engine::Object& object, const engine::Object* stopAfter) {
        return GetAllMaskInfo(object, stopAfter).softStencil;
    }

    /// Returns the rectangle mask that clips a drawable: the nearest one on its ancestors. Null if there is none, or if a canvas with its own sorting
    /// (`Canvas::overridesSorting`) lies in between.
    static IRectMask* GetRectMaskForClippable(const engine::Object& clippable);
    /// Sets `masks` to the rectangle masks that clip the descendants of `clipper`, the outermost first. The mask on `clipper` itself is the last one.
    static void GetRectMasksForClip(const engine::Object& clipper, std::vector<IRectMask*>& masks);

    /// Returns whether `child` is `father` itself or one of its descendants. False if either is null.
    static bool IsDescendantOrSelf(const engine::Object* father, const engine::Object* child);
};

}  // namespace Lumora
