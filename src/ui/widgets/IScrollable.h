// The interface of all scrolling widgets: lists, trees, tables and `UScrollRect`.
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
    /// Returns how far the content is scrolled: x from 0 (left end in view) to 1 (right end), y from 0 (bottom) to 1 (top).
    virtual engine::Vector2 NormalizedScrollPosition() const = 0;
    virtual void SetNormalizedScrollPosition(engine::Vector2 position) = 0;
    /// Returns which part of the content is in view: its left, top, right and bottom edge, as distances from the content's upper left corner.
    virtual engine::Vector4 GetViewRange() const = 0;
    virtual void RegisterToScrollEndEvent(const engine::Callback<>& listener) = 0;
    virtual void UnRegisterToScrollEndEvent(const engine::Callback<>& listener) = 0;
    virtual void RegisterToScrollEvent(const engine::Callback<engine::Vector2>& listener) = 0;
    virtual void UnRegisterToScrollEvent(const engine::Callback<engine::Vector2>& listener) = 0;
};

}  // namespace Lumora
