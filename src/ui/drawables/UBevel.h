// Distorts the drawable on the same object by moving its corners: for slanted labels, or pictures in perspective. For texts, turn on `OverallBevel`:
// without it, the corners of each single letter are moved.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class UBevel final : public UBaseEffect {
public:
    Vector2 BevelLUSize() const { return bevelLUSize_; }  ///< offset of the upper left corner: of the drawable if `OverallBevel`, else of each quad
    Vector2 BevelRUSize() const { return bevelRUSize_; }  ///< offset of the upper right corner: of the drawable if `OverallBevel`, else of each quad
    Vector2 BevelLBSize() const { return bevelLBSize_; }  ///< offset of the lower left corner: of the drawable if `OverallBevel`, else of each quad
    Vector2 BevelRBSize() const { return bevelRBSize_; }  ///< offset of the lower right corner: of the drawable if `OverallBevel`, else of each quad
    void SetBevelLUSize(Vector2 way) { Set(bevelLUSize_, way); }
    void SetBevelRUSize(Vector2 way) { Set(bevelRUSize_, way); }
    void SetBevelLBSize(Vector2 way) { Set(bevelLBSize_, way); }
    void SetBevelRBSize(Vector2 way) { Set(bevelRBSize_, way); }

    /// True: the four corners of the whole drawable are moved. False: the four corners of each of its quads. Has to be on for texts.
    bool OverallBevel() const { return overallBevel_; }
    void SetOverallBevel(bool isOn) { Set(overallBevel_, isOn); }
    /// With `OverallBevel`: distorts the drawable as if it had the size `BevelRectSize`, so that short and long texts are slanted alike.
    bool CustomBevelRect() const { return customBevelRect_; }
    void SetCustomBevelRect(bool isOn) { Set(customBevelRect_, isOn); }
    Vector2 BevelRectSize() const { return bevelRectSize_; }
    void SetBevelRectSize(Vector2 size) { Set(bevelRectSize_, size); }

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, bevelLUSize_, bevelRUSize_, bevelLBSize_, bevelRBSize_, overallBevel_, customBevelRect_, bevelRectSize_)

private:
    template <class V>
    void Set(V& present, V value) {
        if (present == value) return;
        present = value;
        MarkDirty();
    }
    void BendAll(VertexHelper& mesh) const;
    void BendQuads(VertexHelper& mesh) const;

    Vector2 bevelLUSize_, bevelRUSize_, bevelLBSize_, bevelRBSize_;
    bool overallBevel_ = false, customBevelRect_ = false;
    Vector2 bevelRectSize_{500, 500};
};

}  // namespace Lumora
