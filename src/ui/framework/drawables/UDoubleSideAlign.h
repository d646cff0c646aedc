// Stretches the lines of the text beside it from edge to edge. The last line of a paragraph keeps its words together, where the text's
// anchor wants it. Columns are stretched from top to bottom.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class UDoubleSideAlign final : public UBaseEffect {
public:
    Vector2 Extend() const { return extend_; }  ///< how much longer than the rectangle; columns take y
    void SetExtend(Vector2 extend);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, extend_)

private:
    Vector2 extend_;
};

}  // namespace Lumora
