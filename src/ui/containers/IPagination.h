// The interface of a page indicator for content that scrolls in pages. It shows the current page, and raises `PageChanged` when another page becomes
// the current one, for instance because the player has tapped it.
#pragma once

#include "ui/core/FAction.h"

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
