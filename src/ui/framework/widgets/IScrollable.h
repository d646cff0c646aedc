// Whatever scrolls.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Math.h"

namespace Lumora {

class IScrollable {
public:
    virtual ~IScrollable() = default;
    virtual void SetScrollDisabled(bool isDisabled) = 0;
    virtual void StopScroll() = 0;
    virtual void GoToPos(engine::Vector2 pos, bool isInstant) = 0;
    virtual engine::Vector2 NormalizedScrollPosition() const = 0;  ///< 0 to 1 on each axis
    virtual void SetNormalizedScrollPosition(engine::Vector2 position) = 0;
    virtual engine::Vector4 GetViewRange() const = 0;  ///< the part of the content that shows
    virtual void RegisterToScrollEndEvent(const engine::Callback<>& listener) = 0;
    virtual void UnRegisterToScrollEndEvent(const engine::Callback<>& listener) = 0;
    virtual void RegisterToScrollEvent(const engine::Callback<engine::Vector2>& listener) = 0;
    virtual void UnRegisterToScrollEvent(const engine::Callback<engine::Vector2>& listener) = 0;
};

}  // namespace Lumora
