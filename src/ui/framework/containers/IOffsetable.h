// The interface of containers that can animate their items in and out, one after the other. How: see UOffsetTool.h.
#pragma once

namespace Lumora {

class IOffsetable {
public:
    virtual ~IOffsetable() = default;
    /// Blends all items into their second set of looks, the base: `target` 0 is none of it, 1 all of it. Waits `delay` seconds before it begins;
    /// `isInstant`: changes at once.
    virtual void PlayBaseOffsetAnim(float target, float delay, bool isInstant) = 0;
    virtual void PlayStartOffsetAnim(float delay) = 0;
    virtual void PlayEndOffsetAnim(float delay) = 0;
    virtual bool OffsetPlayAutomatically() const = 0;  ///< plays the start animation whenever the container is enabled
    virtual void SetOffsetPlayAutomatically(bool isAutomatic) = 0;
};

}  // namespace Lumora
