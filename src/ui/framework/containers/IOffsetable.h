// The interface of containers that can animate their items in and out, one after the other. UOffsetTool.h says how.
#pragma once

namespace Lumora {

class IOffsetable {
public:
    virtual ~IOffsetable() = default;
    /// Changes how all items look (scale, rotation, opacity, offset). The container's template can define two sets of looks: the usual one, and
    /// `UOffsetTool::base`. `target`: 0 for the usual looks, 1 for `base`, between 0 and 1 for a blend. `delay`: seconds before the change begins.
    /// `isInstant`: changes the looks immediately, without an animation.
    virtual void PlayBaseOffsetAnim(float target, float delay, bool isInstant) = 0;
    virtual void PlayStartOffsetAnim(float delay) = 0;
    virtual void PlayEndOffsetAnim(float delay) = 0;
    virtual bool OffsetPlayAutomatically() const = 0;  ///< true: the items' start animation plays whenever the container is enabled
    virtual void SetOffsetPlayAutomatically(bool isAutomatic) = 0;
};

}  // namespace Lumora
