// What keys and the pointer do to the text of a field.

#include "engine/base/Text.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/system/App.h"
#include "engine/system/Clipboard.h"
#include "ui/controls/UInputField.h"
#include "ui/drawables/UText.h"

namespace Lumora {

using engine::Key;
using engine::KeyEvent;
using engine::KeyModifiers;

// --- Keys ---

void UInputField::OnUpdateSelected(FBaseEventData& eventData) {
    if (!isEditing_) return;
    bool hasChanged = false;
    for (KeyEvent event; isEditing_ && !GoesOnElsewhere() && engine::Keyboard::Take(event);) {
        if (event.kind == KeyEvent::Kind::Command && event.command == "SelectAll") edit_.SelectAll();
        else if (event.kind != KeyEvent::Kind::KeyDown) continue;
        else if (EditState state = KeyPressed(event); state != EditState::Continue) DeactivateInputField(state == EditState::EnterFinish);
        hasChanged = true;
    }
    if (GoesOnElsewhere()) engine::Keyboard::KeepRest();
    if (hasChanged) UpdateLabel();
    eventData.Use();
}

UInputField::EditState UInputField::KeyPressed(const KeyEvent& event) {
    if ((event.key == Key::Return || event.key == Key::KeypadEnter) && lineType_ != ELineType::Multi) return EditState::EnterFinish;
    if (event.key == Key::Escape) {
        wasCanceled_ = true;
        return EditState::Finish;
    }
    if (!TryCommand(event)) TypeCharacter(event.character);
    return EditState::Continue;
}

bool UInputField::TryCommand(const KeyEvent& event) {
    const KeyModifiers commandKey = engine::App::Family() == engine::SystemFamily::MacOS ? KeyModifiers::Command : KeyModifiers::Control;
    bool isShift = Any(event.modifiers & KeyModifiers::Shift), isCommand = Any(event.modifiers & commandKey);
    bool isAlt = Any(event.modifiers & KeyModifiers::Alt);
    bool isCommandOnly = isCommand && !isShift && !isAlt;
    switch (event.key) {
        case Key::Backspace:
            if (InPlaceEditing()) edit_.Backspace();
            return true;
        case Key::Delete:
            if (InPlaceEditing()) edit_.DeleteForward();
            return true;
        case Key::Home: edit_.MoveTo(0, isShift); return true;
        case Key::End: edit_.MoveTo(edit_.Length(), isShift); return true;
        case Key::Left: edit_.MoveLeft(isShift, isCommand); return true;
        case Key::Right: edit_.MoveRight(isShift, isCommand); return true;
        case Key::Up: MoveUp(isShift); return true;
        case Key::Down: MoveDown(isShift); return true;
        case Key::A:
            if (isCommandOnly) edit_.SelectAll();
            return isCommandOnly;
        case Key::C:
            if (isCommandOnly) Copy();
            return isCommandOnly;
        case Key::V:
            if (isCommandOnly) Paste();
            return isCommandOnly;
        case Key::X:
            if (!isCommandOnly) return false;
            Copy();
            edit_.DeleteSelection();
            return true;
        case Key::Insert:
            if (isCommandOnly) Copy();
            else if (isShift && !isCommand && !isAlt) Paste();
            else return false;
            return true;
        default: return false;
    }
}

void UInputField::TypeCharacter(char16_t character) {
    constexpr char16_t END_OF_TEXT = 3, DELETED = 0x7F;
    if (character == u'\r' || character == END_OF_TEXT) character = u'\n';
    if (!character || character == DELETED || !InPlaceEditing()) return;
    bool isBlank = character == u'\t' || character == u'\n', endsPair = (character & 0xFC00) == 0xDC00;
    if (isBlank ? IsMultiLine() : CanShow(character)) edit_.Type(character);
    else if (!isBlank && !endsPair && !ReadOnly()) OnCharacterRefused();
}

bool UInputField::CanShow(char16_t character) const {
    engine::Font* font = inputText_ ? inputText_->GetGenerationSettings({}).font.Get() : nullptr;
    return font && font->Has(character);
}

void UInputField::Copy() const {
    if (edit_.HasSelection()) engine::Clipboard::SetText(inputType_ == EInputType::Password ? "" : engine::ToUtf8(edit_.Selected()));
}
void UInputField::Paste() {
    if (!InPlaceEditing()) return;
    const std::u16string text = engine::ToUtf16(engine::Clipboard::Text());
    const size_t end = edit_.Paste(text);
    if (GoesOnElsewhere()) engine::Keyboard::FeedText(engine::ToUtf8(text.substr(end)));
}

void UInputField::MoveUp(bool extends) {
    if (!extends && edit_.HasSelection()) edit_.LeaveSelection(false);
    edit_.MoveTo(IsMultiLine() ? TextPlaces(layout_).Above(edit_.Focus()) : 0, extends);
}
void UInputField::MoveDown(bool extends) {
    if (!extends && edit_.HasSelection()) edit_.LeaveSelection(true);
    edit_.MoveTo(IsMultiLine() ? TextPlaces(layout_).Below(edit_.Focus()) : edit_.Length(), extends);
}

// --- Pointer ---

bool UInputField::MaySelect(const FPointerEventData& eventData) const {
    return ReactsTo(eventData) && inputText_ && (InPlaceEditing() || hideMobileInput_);
}

bool UInputField::FindPointer(const engine::PointerEvent* event, PointerOver& found) const {
    const engine::RectTransform* rect = inputText_ ? inputText_->GetRectTransform() : nullptr;
    Vector2 place;
    if (!event || !rect || !rect->ScreenToLocal(event->position, event->PressCamera(), place)) return false;
    const engine::Rect& area = rect->GetRect();
    found.outside = {place.x - engine::Clamp(place.x, area.x, area.Right()), place.y - engine::Clamp(place.y, area.y, area.Top())};
    const TextPlaces places(visibleLayout_);
    found.position = visible_.start + (IsMultiLine() ? places.AtOrBeyond(place * scale_) : places.At(place * scale_));
    return true;
}

void UInputField::OnPress(FPointerEventData& eventData) {
    if (!MaySelect(eventData)) return;
    eventData.SetSelectedObject(&GetObject());
    UContent::OnPress(eventData);
    PointerOver over;
    const bool isOnText = FindPointer(eventData.PointerData(), over);
    pressedAt_ = over.position;
    if (!InPlaceEditing() && !(keyboard_ && keyboard_->IsActive())) return OnSelect(eventData);
    if (!isEditing_ && shouldActivateOnSelect && IsFocus()) ActivateInputField();  // if it was selected already, `OnSelect` isn't called
    if (isEditing_ && isOnText) {
        edit_.Place(over.position);
        UpdateLabel();
    }
    eventData.Use();
}

void UInputField::OnFollowBegin(FPointerEventData& eventData) {
    if (!MaySelect(eventData)) return;
    isSelecting_ = isEditing_ || shouldActivate_;
    if (isSelecting_) edit_.SetAnchor(pressedAt_);  // the edit has begun with the whole text selected
}
void UInputField::OnFollowEnd(FPointerEventData&) { isSelecting_ = false; }

void UInputField::OnFollow(FPointerEventData& eventData) {
    PointerOver over;
    if (!isSelecting_ || !MaySelect(eventData) || !FindPointer(eventData.PointerData(), over)) return;
    edit_.SetFocus(over.position);
    isCaretDirty_ = true;
    if (!(over.outside == Vector2()) && !selectOutside_.IsRunning()) selectOutside_ = Start(SelectOutside(eventData.PointerData()->pointer));
    eventData.Use();
}

/// Extends the selection while the pointer is outside of the field: by a letter at a time, or by a line.
engine::Routine UInputField::SelectOutside(int pointer) {
    constexpr float LETTER_SECONDS = 0.05f, LINE_SECONDS = 0.1f;
    for (PointerOver over; isSelecting_ && FindPointer(engine::EventSystem::Get().FindPointer(pointer), over);) {
        float way = IsMultiLine() ? over.outside.y : over.outside.x;
        if (over.outside == Vector2()) co_return;
        if (IsMultiLine() && way != 0) way > 0 ? MoveUp(true) : MoveDown(true);
        if (!IsMultiLine() && way != 0) way > 0 ? edit_.MoveRight(true, false) : edit_.MoveLeft(true, false);
        UpdateLabel();
        co_await engine::RealSeconds{IsMultiLine() ? LINE_SECONDS : LETTER_SECONDS};
    }
}

}  // namespace Lumora
