// Scrolls the content of a loop list. It has no edges to spring back from, and the part in view may lie anywhere, also before the content's
// beginning.
#pragma once

#include "ui/framework/containers/UBaseScrollTool.h"

namespace Lumora {

class ULScrollTool : public UBaseScrollTool {
public:
    void PrepareLayout() override;
    void FinishLayout() override;
    /// Like `GetContentViewRange`, but negative before the content's beginning.
    engine::Vector4 GetLoopContentViewRange() const;

protected:
    void OnSetScrollType(EScrollType type, bool isForced) override { static_cast<void>(ApplyScrollType(type, isForced)); }
    engine::Vector2 CalculateOffset(engine::Vector2) const override { return {}; }
};

}  // namespace Lumora
