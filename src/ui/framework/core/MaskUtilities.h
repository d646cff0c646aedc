// Which masks lie above a drawable, and who must hear of a mask that changed. A mask that is off, and not by its visibility, is none.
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
    /// Everything drawn below the mask finds its clipping, or its stencil, anew.
    static void Notify2DMaskStateChanged(const engine::Component& mask);
    static void NotifyStencilStateChanged(const engine::Component& mask);

    /// No filter on the object or above it refuses the point. A canvas with its own sorting ends the walk.
    static bool Raycast(const engine::Object& target, engine::Vector2 screenPoint, const engine::Camera* eventCamera);

    /// The canvas within which masks count: the nearest one with its own sorting, else the outermost. Null without any.
    static engine::Object* FindRootSortOverrideCanvas(const engine::Object& start);

    struct MaskInfo {
        int stencil = 0, softStencil = 0;  ///< how many there are; soft ones count in both
        int stencilMarks = 0;              ///< a bit for each, the outermost first: those whose inside shows
        int softHoles = 0;                 ///< the same for each soft one: those whose outside shows
        ISoftMask* softMask = nullptr;     ///< the nearest
        IRoundMask* roundMask = nullptr;
    };
    /// Those above an object, up to and including `stopAfter`.
    static MaskInfo GetAllMaskInfo(const engine::Object& object, const engine::Object* stopAfter);
    static int GetStencilDepth(const engine::Object& object, const engine::Object* stopAfter) { return GetAllMaskInfo(object, stopAfter).stencil; }
    static int GetSoftStencilDepth(const engine::Object& object, const engine::Object* stopAfter) {
        return GetAllMaskInfo(object, stopAfter).softStencil;
    }

    /// The rectangle that cuts off a drawable: the nearest above it. Null when there is none, or when a canvas with its own sorting lies
    /// between them.
    static IRectMask* GetRectMaskForClippable(const engine::Object& clippable);
    /// All rectangles that cut together with the one on this object, the outermost first.
    static void GetRectMasksForClip(const engine::Object& clipper, std::vector<IRectMask*>& masks);

    /// False when either is missing.
    static bool IsDescendantOrSelf(const engine::Object* father, const engine::Object* child);
};

}  // namespace Lumora
