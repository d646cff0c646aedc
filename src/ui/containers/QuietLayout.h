// A scope guard for work on a container's items that must not cause a new layout: if the work asks for one, the guard takes the request back at the
// end of the scope.
#pragma once

#include "ui/core/CanvasUpdateMgr.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class QuietLayout {
public:
    explicit QuietLayout(UWidget* container) : container_(container) {
        if (container_) CanvasUpdateMgr::BeginCheckLayoutDirty(container_.Get());
    }
    ~QuietLayout() {
        if (container_ && CanvasUpdateMgr::EndCheckLayoutDirty(container_.Get())) container_->IgnoreLayoutDirty();
    }
    QuietLayout(const QuietLayout&) = delete;
    QuietLayout& operator=(const QuietLayout&) = delete;

private:
    Ref<UWidget> container_;
};

}  // namespace Lumora
