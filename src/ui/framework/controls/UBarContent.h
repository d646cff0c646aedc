// The base of bars whose value the player moves: with the pointer, or with keys along the bar.
//
// A key moves the value when no other control lies in its direction. With automatic navigation the keys along the bar always do; those
// across it lead on.
#pragma once

#include "ui/framework/controls/BarShape.h"
#include "ui/framework/controls/UContent.h"

namespace Lumora {

class UBarContent : public UContent {
public:
    EAxis Direction() const { return shape_.direction; }
    /// `turnsRect`: a rectangle that lies the other way is turned, with everything in it.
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

    /// By one step, up for 1 and down for -1.
    virtual void StepBy(float sign) = 0;
    /// Draws its parts; only once it has started.
    virtual void UpdateVisuals() = 0;
    void Redraw() {
        if (HasStarted()) UpdateVisuals();
    }

    const BarShape& Shape() const { return shape_; }
    /// Of its rectangle, along the bar.
    float Length() const { return shape_.Along(RectSize()); }
    /// Where the pointer is, from the lower left corner of its rectangle. False when it misses its plane.
    [[nodiscard]] bool PointerPlace(const FPointerEventData& eventData, Vector2& place) const;
    static bool IsPointerOn(const UWidget* part, const FPointerEventData& eventData);

private:
    bool LeadsOn(EAxis axis) const { return axis != shape_.direction || Navigation().mode != FNavigation::EMode::Automatic; }
    bool TryStep(EMoveDirection direction);

    BarShape shape_;
};

}  // namespace Lumora
