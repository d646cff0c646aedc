// The interface of containers that can animate their items in and out, one after the other. UOffsetTool.h says how.
#pragma once

namespace Lumora {

class IOffsetable {
public:
    virtual ~IOffsetable() = default;
    /// Changes all items from their usual looks (scale, rotation, opacity, offset) to alternative ones, or back. The template defines the alternative
    /// looks in `UOffsetTool::base`. `target`: 1 for the alternative looks, 0 for the usual ones, between 0 and 1 for a blend. `delay`: seconds
    /// before the change begins. `isInstant`: changes the looks immediately, without an animation.
    virtual void PlayBaseOffsetAnim(float target, float delay, bool isInstant) = 0;
    virtual void PlayStartOffsetAnim(float delay) = 0;
    virtual void PlayEndOffsetAnim(float delay) = 0;
    virtual bool OffsetPlayAutomatically() const = 0;  ///< true: the items' start animation plays whenever the container is enabled
    virtual void SetOffsetPlayAutomatically(bool isAutomatic) = 0;
};

}  // namespace Lumora
