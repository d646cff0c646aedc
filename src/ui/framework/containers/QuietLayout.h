// While it lives, work on the items of a container asks for no layout: what was asked for by then is taken back at the end.
#pragma once

#include "ui/framework/core/CanvasUpdateMgr.h"
#include "ui/framework/widgets/UWidget.h"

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
