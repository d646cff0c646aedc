// The base of bars whose value the player changes, with the pointer or with arrow keys: sliders and scrollbars.
//
// An arrow key along the bar changes the value, unless `Navigation` leads to another control in that direction; in its mode `Automatic`, the key
// always changes the value. An arrow key across the bar moves the focus.
#pragma once

#include "ui/controls/BarShape.h"
#include "ui/controls/UContent.h"

namespace Lumora {

class UBarContent : public UContent {
public:
    EAxis Direction() const { return shape_.direction; }
    /// Sets the axis along which the bar grows. `turnsRect`: also swaps width and height of the bar and of everything in it, unless the bar is
    /// already longer along the new axis.
    void SetDirection(EAxis direction, bool turnsRect = true);
    bool Flip() const { return shape_.flip; }
    void SetFlip(bool isFlipped);
    int BorderSize() const { return shape_.borderSize; }
    void SetBorderSize(int size);

    void Move(EMoveDirection direction) override;
    UContent* FindSelectableOnLeft() override { return LeadsOn(EAxis::Horizontal) ? UContent::FindSelectableOnLeft() : nullptr; }
    UContent* FindSelectableOnRight() override { return LeadsOn(EAxis::Horizontal) ? UContent::FindSelectableOnRight() : nullptr; }
    UContent* FindSelectableOnUp() override { return LeadsOn(EAxis::Vertical) ? UContent::FindSelectableOnUp() : nullptr; }
    UContent* FindSelectableOnDown() override { return LeadsOn(EAxis::Vertical) ? UContent::FindSelectableOnDown() : nullptr; }

    void OnRectChanged() override;

    void ListFields(engine::FieldList& list);

protected:
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnMove(FAxisEventData& eventData) override;
    bool FollowsPointer() const override { return true; }

    /// Changes the value by one step: up for 1, down for -1.
    virtual void StepBy(float sign) = 0;
    /// Makes the fill, the handle and all other parts show the bar's value. Called only after the bar has started.
    virtual void UpdateVisuals() = 0;
    void Redraw() {
        if (HasStarted()) UpdateVisuals();
    }

    const BarShape& Shape() const { return shape_; }
    /// The length of the bar's rectangle along the axis on which the bar grows.
    float Length() const { return shape_.Along(RectSize()); }
    /// Writes the pointer's position into `place`, in units from the lower left corner of the bar's rectangle. False if the pointer's ray misses the
    /// bar's plane.
    [[nodiscard]] bool PointerPlace(const FPointerEventData& eventData, Vector2& place) const;
    static bool IsPointerOn(const UWidget* part, const FPointerEventData& eventData);

private:
    /// True: an arrow key along this axis moves the focus if there is a neighbour on that side. False: the key changes the value even then.
    bool LeadsOn(EAxis axis) const { return axis != shape_.direction || Navigation().mode != FNavigation::EMode::Automatic; }
    bool TryStep(EMoveDirection direction);

    BarShape shape_;
};

}  // namespace Lumora
