// Pulls at the corners of the drawable beside it: slanted labels, pictures in perspective.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class UBevel final : public UBaseEffect {
public:
    // How far each corner is pulled.
    Vector2 BevelLUSize() const { return bevelLUSize_; }  ///< upper left
    Vector2 BevelRUSize() const { return bevelRUSize_; }
    Vector2 BevelLBSize() const { return bevelLBSize_; }  ///< lower left
    Vector2 BevelRBSize() const { return bevelRBSize_; }
    void SetBevelLUSize(Vector2 way) { Set(bevelLUSize_, way); }
    void SetBevelRUSize(Vector2 way) { Set(bevelRUSize_, way); }
    void SetBevelLBSize(Vector2 way) { Set(bevelLBSize_, way); }
    void SetBevelRBSize(Vector2 way) { Set(bevelRBSize_, way); }

    bool OverallBevel() const { return overallBevel_; }  ///< the whole drawable is one shape; else each of its quads is pulled
    void SetOverallBevel(bool isOn) { Set(overallBevel_, isOn); }
    /// The corners are those of a rectangle around the pivot, so that texts of any length are bent alike. It grows, and the ways with it,
    /// when the drawable does not fit in.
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
