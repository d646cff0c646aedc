// A page indicator, as seen by whatever turns pages: it shows the page, and asks for another one when the player taps it.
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
