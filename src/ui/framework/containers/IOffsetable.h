// A container whose items come and go one after the other, each from a little aside.
#pragma once

namespace Lumora {

class IOffsetable {
public:
    virtual ~IOffsetable() = default;
    /// How far all items stand aside, 0 to 1; gliding there after the delay, or at once.
    virtual void PlayBaseOffsetAnim(float target, float delay, bool isInstant) = 0;
    virtual void PlayStartOffsetAnim(float delay) = 0;
    virtual void PlayEndOffsetAnim(float delay) = 0;
    virtual bool OffsetPlayAutomatically() const = 0;
    virtual void SetOffsetPlayAutomatically(bool isAutomatic) = 0;
};

}  // namespace Lumora
