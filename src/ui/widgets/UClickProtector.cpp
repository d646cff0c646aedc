#include "ui/widgets/UClickProtector.h"

#include "ui/controls/UCountDown.h"

namespace Lumora {

REGISTER_COMPONENT(UClickProtector)

void UClickProtector::OnCreated() {
    button_ = GetObject().Get<UButton>();
    if (button_) button_->onClick.AddListener(this, &UClickProtector::OnClick);
}

void UClickProtector::OnClick(UContent*, FPointerEventData&) {
    if (!IsActiveAndEnabled()) return;
    protection_.Stop();
    protection_ = Start(Protect());
}

engine::Routine UClickProtector::Protect() {
    co_await engine::NextFrame{};  // the other handlers of this click still find the button usable
    StartProtection();
    co_await engine::RealSeconds{protectionDuration};
    EndProtection();
}

void UClickProtector::StartProtection() {
    if (button_) button_->SetInteractable(false);
    if (countDown) countDown->Play(protectionDuration);
}

void UClickProtector::EndProtection() {
    if (countDown) countDown->ResetValue(0, protectionDuration);
    if (button_) button_->SetInteractable(true);
}

void UClickProtector::OnDisabled() {
    protection_.Stop();
    EndProtection();
}

}  // namespace Lumora
