// The base of bars whose value the player changes, with the pointer or with arrow keys: sliders and scrollbars.
//
// An arrow key along the bar changes the value, unless `Navigation` leads to another control in that direction; in its mode `Automatic`, the key
// always changes the value. An arrow key across the bar moves the focus.
#pragma once

#include "ui/controls/BarWidget.h"
#include "ui/controls/UContent.h"

namespace Lumora {

class UBarContent : public BarWidget<UContent> {
public:
    void Move(EMoveDirection direction) override;
    UContent* FindSelectableOnLeft() override { return LeadsOn(EAxis::Horizontal) ? UContent::FindSelectableOnLeft() : nullptr; }
    UContent* FindSelectableOnRight() override { return LeadsOn(EAxis::Horizontal) ? UContent::FindSelectableOnRight() : nullptr; }
    UContent* FindSelectableOnUp() override { return LeadsOn(EAxis::Vertical) ? UContent::FindSelectableOnUp() : nullptr; }
    UContent* FindSelectableOnDown() override { return LeadsOn(EAxis::Vertical) ? UContent::FindSelectableOnDown() : nullptr; }

protected:
    void OnMove(FAxisEventData& eventData) override;
    bool FollowsPointer() const override { return true; }

    /// Changes the value by one step: up for 1, down for -1.
    virtual void StepBy(float sign) = 0;
    /// Writes the pointer's position into `place`, in units from the lower left corner of the bar's rectangle. False if the pointer's ray misses the
    /// bar's plane.
    [[nodiscard]] bool PointerPlace(const FPointerEventData& eventData, Vector2& place) const;
    static bool IsPointerOn(const UWidget* part, const FPointerEventData& eventData);

private:
    /// True: an arrow key along this axis moves the focus if there is a neighbour on that side. False: the key changes the value even then.
    bool LeadsOn(EAxis axis) const { return axis != shape_.direction || Navigation().mode != FNavigation::EMode::Automatic; }
    bool TryStep(EMoveDirection direction);
};

}  // namespace Lumora
