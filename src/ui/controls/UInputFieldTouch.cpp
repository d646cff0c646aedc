// A field on a phone: the keyboard on the screen has a text of its own, which the field follows.

#include <utility>

#include "engine/base/Text.h"
#include "engine/system/App.h"
#include "engine/system/Input.h"
#include "ui/controls/UInputField.h"

namespace Lumora {

using engine::TouchKeyboard;

bool UInputField::ShouldHideMobileInput() const { return engine::App::Family() < engine::SystemFamily::Android || hideMobileInput_; }

void UInputField::OpenTouchKeyboard() {
    TouchKeyboard::Platform& device = TouchKeyboard::Device();
    if (engine::Input::IsTouchSupported()) device.hidesInputBox = ShouldHideMobileInput();
    TouchKeyboard::Options options;
    options.text = text_;
    options.type = keyboardType;
    options.isMultiLine = lineType_ == ELineType::Multi;
    options.isSecure = inputType_ == EInputType::Password;
    keyboard_ = device.open(options);
    allowsInPlaceEditing_ = device.allowsInPlaceEditing;
    if (!allowsInPlaceEditing_) edit_.Place(edit_.Length());
}

void UInputField::CloseTouchKeyboard() {
    if (auto keyboard = std::exchange(keyboard_, nullptr)) keyboard->SetActive(false);
}

/// Takes over text and selection from the keyboard. Called in the late pass of each frame.
void UInputField::FollowTouchKeyboard() {
    if (!keyboard_ || keyboard_->GetStatus() != TouchKeyboard::Status::Visible) {
        if (keyboard_ && !ReadOnly()) SetText(keyboard_->Text());  // also if it was cancelled: the player keeps what he has typed
        return EndTouchEdit(false);
    }
    std::string typed = keyboard_->Text();
    if (typed != text_) ReadOnly() ? keyboard_->SetText(text_) : TakeTouchText(typed);
    else if (hideMobileInput_ && keyboard_->CanSetSelection()) keyboard_->SetSelection({edit_.Low(), edit_.High() - edit_.Low()});
    else if (!hideMobileInput_) TakeTouchSelection();
}

void UInputField::EndTouchEdit(bool isEnter) {
    DeactivateInputField(isEnter);
    // Without the focus, the next touch selects the field again. If a listener has begun the next edit, the field keeps it.
    if (!shouldActivate_) UnFocus();
}

void UInputField::TakeTouchText(const std::string& typed) {
    constexpr char16_t END_OF_TEXT = 3;
    std::u16string accepted;
    for (char16_t character : engine::ToUtf16(typed)) {
        if (IsSurrogate(character)) continue;
        if (character == u'\r' || character == END_OF_TEXT) character = u'\n';
        character = edit_.CheckAtEnd(accepted, character);
        if (!keyboard_) return;  // a listener that was told of a refused character has ended the edit
        if (character == u'\n' && lineType_ == ELineType::Automatic) {
            // Return ends the edit, with the text as it was before this key.
            keyboard_->SetText(text_);
            return EndTouchEdit(true);
        }
        if (character) accepted += character;
    }
    edit_.SetCheckedText(std::move(accepted));
    text_ = engine::ToUtf8(edit_.Text());
    TakeTouchSelection();
    if (text_ != typed) keyboard_->SetText(text_);
    SendOnValueChanged();
    UpdateLabel();
}

void UInputField::TakeTouchSelection() {
    if (!keyboard_->CanGetSelection()) return;
    TouchKeyboard::Selection selection = keyboard_->GetSelection();
    int end = selection.start + selection.length;
    if (edit_.Anchor() == selection.start && edit_.Focus() == end) return;
    edit_.SetAnchor(selection.start);
    edit_.SetFocus(end);
    UpdateLabel();
}

}  // namespace Lumora
