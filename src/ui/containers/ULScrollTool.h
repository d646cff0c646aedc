// Scrolls the content of a `ULoopList`. Such content has no edges: it never springs back, and the part in view may lie before the beginning of the
// content or behind its end.
#pragma once

#include "ui/containers/UBaseScrollTool.h"

namespace Lumora {

class ULScrollTool : public UBaseScrollTool {
public:
    void PrepareLayout() override;
    void FinishLayout() override;
    /// Returns the part of the content that is in view: left, top, right and bottom, from the content's upper left corner. Values can be negative,
    /// because the list has no beginning.
    engine::Vector4 GetLoopContentViewRange() const;

protected:
    void OnSetScrollType(EScrollType type, bool isForced) override { static_cast<void>(ApplyScrollType(type, isForced)); }
    engine::Vector2 CalculateOffset(engine::Vector2) const override { return {}; }
};

}  // namespace Lumora
