#include "ui/controls/USwitcher.h"

namespace Lumora {

REGISTER_COMPONENT(USwitcher)

namespace {

bool IsSideways(EMoveDirection direction) { return direction == EMoveDirection::Left || direction == EMoveDirection::Right; }

}  // namespace

void USwitcher::OnInit() {
    UOptionContent::OnInit();
    SetSubBtn(SubBtn());
    SetAddBtn(AddBtn());
}

void USwitcher::ClearEvent() {
    UOptionContent::ClearEvent();
    onSelectedChanged.ClearListener();
    onRenderSwitcher.ClearListener();
}

void USwitcher::SetSubBtn(UButton* button) { UButton::ListenTo(subBtn_, button, this, &USwitcher::OnSubClick); }
void USwitcher::SetAddBtn(UButton* button) { UButton::ListenTo(addBtn_, button, this, &USwitcher::OnAddClick); }

void USwitcher::Step(int by) {
    if (SelectedIndex() + by >= 0) SetSelectedIndex(SelectedIndex() + by);
}

/// The left and right arrow keys go through the options, unless they lead to another control.
bool USwitcher::CanStep(EMoveDirection direction) { return Reacts() && IsSideways(direction) && !FindSelectable(direction); }

void USwitcher::OnMove(FAxisEventData& eventData) {
    const EMoveDirection direction = eventData.MoveDir();
    if (!Reacts() || !IsSideways(direction)) return UOptionContent::OnMove(eventData);
    onMove.Invoke(this, eventData);
    if (!Reacts()) return;  // a listener has closed the panel
    if (CanStep(direction)) Move(direction);
    else UOptionContent::OnMove(eventData);  // raises `onMove` again
}

void USwitcher::Move(EMoveDirection direction) {
    if (CanStep(direction)) Step(direction == EMoveDirection::Right ? 1 : -1);
}

void USwitcher::UpdateVisuals() {
    UOptionContent::UpdateVisuals();
    if (!HasStarted()) return;
    if (subBtn_) subBtn_->SetInteractable(!options.empty() && SelectedIndex() > 0);
    if (addBtn_) addBtn_->SetInteractable(!options.empty() && SelectedIndex() < static_cast<int>(options.size()) - 1);
}

}  // namespace Lumora
