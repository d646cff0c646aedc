// Justifies the text on the same object: spaces out the letters of each line so that it reaches from edge to edge. The last line of a paragraph is
// not spaced out, but aligned by the text's anchor. A vertical text (`UText::EnabledVertical`) is justified from top to bottom.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class UDoubleSideAlign final : public UBaseEffect {
public:
    /// Lets the justified lines stick out of the widget's rectangle by this many units, half of them at each end. x: for horizontal text; y: for
    /// vertical text.
    Vector2 Extend() const { return extend_; }
    void SetExtend(Vector2 extend);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, extend_)

private:
    Vector2 extend_;
};

}  // namespace Lumora
