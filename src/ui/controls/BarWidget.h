// The base of all bars: sliders, scrollbars, progress bars and health bars. Holds their shape, and draws them anew when it changes.
#pragma once

#include "ui/controls/BarShape.h"
#include "ui/core/SetPropertyUtility.h"

namespace Lumora {

/// `Base` is `UContent` for bars whose value the player changes, and `UComponent` for those that only show one.
template <class Base>
class BarWidget : public Base {
public:
    EAxis Direction() const { return shape_.direction; }
    /// Sets the axis along which the bar grows. `turnsRect`: also swaps width and height of the bar and of everything in it, unless the bar is
    /// already longer along the new axis.
    void SetDirection(EAxis direction, bool turnsRect = true) {
        if (turnsRect ? shape_.Turn(*this, direction) : SetProperty(shape_.direction, direction)) Redraw();
    }
    bool Flip() const { return shape_.flip; }
    void SetFlip(bool isFlipped) {
        if (SetProperty(shape_.flip, isFlipped)) Redraw();
    }
    int BorderSize() const { return shape_.borderSize; }
    void SetBorderSize(int size) {
        if (SetProperty(shape_.borderSize, size)) Redraw();
    }

    void OnRectChanged() override {
        Base::OnRectChanged();
        Redraw();  // the border is a share of the length, which has changed
    }

    void ListFields(engine::FieldList& list) {
        Base::ListFields(list);
        shape_.ListFields(list);
    }

protected:
    void OnEnableInRuntime() override {
        Base::OnEnableInRuntime();
        Redraw();
    }
    void StartInRuntime() override {
        Base::StartInRuntime();
        Redraw();
    }

    /// Makes the fill, the handle and all other parts show the bar's values. Called only after the bar has started.
    virtual void UpdateVisuals() = 0;
    void Redraw() {
        if (this->HasStarted()) UpdateVisuals();
    }
    /// The length of the bar's rectangle along the axis on which the bar grows.
    float Length() const { return shape_.Along(this->RectSize()); }

    BarShape shape_;
};

}  // namespace Lumora
