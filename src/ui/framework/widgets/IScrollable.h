// What all scrolling widgets can do: lists, trees, tables and `UScrollRect`.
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
    virtual engine::Vector2 NormalizedScrollPosition() const = 0;  ///< scroll position on each axis as a part of the whole way, from 0 to 1
    virtual void SetNormalizedScrollPosition(engine::Vector2 position) = 0;
    virtual engine::Vector4 GetViewRange() const = 0;  ///< visible part of the content: left, top, right, bottom from its upper left corner
    virtual void RegisterToScrollEndEvent(const engine::Callback<>& listener) = 0;
    virtual void UnRegisterToScrollEndEvent(const engine::Callback<>& listener) = 0;
    virtual void RegisterToScrollEvent(const engine::Callback<engine::Vector2>& listener) = 0;
    virtual void UnRegisterToScrollEvent(const engine::Callback<engine::Vector2>& listener) = 0;
};

}  // namespace Lumora
