// The interface of a page indicator for whatever scrolls in pages: it shows the current page, and raises `PageChanged` when the player taps another
// one.
#pragma once

#include "ui/framework/core/FAction.h"

namespace Lumora {

class IPagination {
public:
    virtual ~IPagination() = default;
    virtual int Current() const = 0;
    virtual void SetCurrent(int page) = 0;
    virtual void SetTotalSize(int count) = 0;
    virtual FAction<int>& PageChanged() = 0;
};

}  // namespace Lumora
