// The interface of containers that can animate their items in and out, one after the other. UOffsetTool.h says how.
#pragma once

namespace Lumora {

class IOffsetable {
public:
    virtual ~IOffsetable() = default;
    /// Blends the usual looks of all items (scale, rotation, opacity, offset) into a second set of looks. `target`: from 0 for only the usual looks
    /// to 1 for only the second set. `delay`: seconds before the blending begins. `isInstant`: without an animation.
    virtual void PlayBaseOffsetAnim(float target, float delay, bool isInstant) = 0;
    virtual void PlayStartOffsetAnim(float delay) = 0;
    virtual void PlayEndOffsetAnim(float delay) = 0;
    virtual bool OffsetPlayAutomatically() const = 0;  ///< true: the items' start animation plays whenever the container is enabled
    virtual void SetOffsetPlayAutomatically(bool isAutomatic) = 0;
};

}  // namespace Lumora
