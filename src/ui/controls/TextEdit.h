// The text and the selection of a text field (`UInputField`), with everything that needs no layout: typing, deleting, pasting, moving the caret. Text
// that an input method is still composing isn't part of it.
//
// Positions count 16-bit units (UTF-16), and never split a character that takes two of them, such as an emoji.
#pragma once

#include <string>
#include <string_view>

#include "ui/controls/TextRules.h"

namespace Lumora {

class TextEdit {
public:
    /// Gets the events of a `TextEdit`, each at the moment of the change: pasting ten letters calls `OnTextEdited` ten times.
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void OnTextEdited() = 0;
        virtual void OnLengthExceeded() = 0;
        virtual void OnCharacterRefused() = 0;
    };
    explicit TextEdit(Listener& listener) : listener_(listener) {}

    TextRules rules;
    bool isReadOnly = false;  ///< true: the player can't change the text; code still can, with `SetText`
    bool isSingleLine = true;  ///< true: `SetText` and `Paste` leave out line breaks and tabs
    int characterLimit = 0;  ///< the field's own maximum length of the text, in 16-bit units; 0: none

    // --- Text ---
    const std::u16string& Text() const { return text_; }
    int Length() const { return static_cast<int>(text_.size()); }
    /// The text that is restored if the player cancels the edit: as it was when the edit began, or as code has set it since.
    const std::u16string& OriginalText() const { return originalText_; }
    void BeginEdit() { originalText_ = text_; }
    /// Sets the text from code: cuts it to `characterLimit`, then leaves out characters that `rules` forbid. Can call `Listener::OnCharacterRefused`,
    /// but not `OnTextEdited`.
    void SetText(std::u16string value);
    /// Replaces the text without checking it, and puts the caret at its end. For phones, where the text is copied from the on-screen keyboard: the
    /// caller has already checked each character with `CheckAtEnd`.
    void SetCheckedText(std::u16string text);
    /// Checks a character as if it were typed at the end of `text`. Returns the character to insert. If the character is refused, calls
    /// `Listener::OnCharacterRefused` and returns 0.
    char16_t CheckAtEnd(std::u16string_view text, char16_t character);

    // --- Selection ---
    int Anchor() const { return anchor_; }  ///< the end of the selection that stays in place: where the selection began
    int Focus() const { return focus_; }  ///< the end of the selection that moves with the caret
    int Low() const { return anchor_ < focus_ ? anchor_ : focus_; }
    int High() const { return anchor_ < focus_ ? focus_ : anchor_; }
    bool HasSelection() const { return anchor_ != focus_; }
    std::u16string Selected() const { return text_.substr(static_cast<size_t>(Low()), static_cast<size_t>(High() - Low())); }
    void SetAnchor(int position) { anchor_ = ValidPosition(position); }
    void SetFocus(int position) { focus_ = ValidPosition(position); }
    void Place(int position) { anchor_ = focus_ = ValidPosition(position); }
    void SelectAll();

    // --- Moving the caret. `extends`: the selection is extended to the caret, as with Shift; otherwise it is dropped ---
    void MoveTo(int position, bool extends);
    /// Moves the caret to the left by a character or a word. If text is selected and `extends` is false, only to the left end of the selection.
    void MoveLeft(bool extends, bool byWord);
    void MoveRight(bool extends, bool byWord);
    /// Puts the caret at the end or the beginning of the selected text, which is then no longer selected. For arrow keys.
    void LeaveSelection(bool towardsEnd) { Place(towardsEnd ? High() : Low()); }

    // --- Editing ---
    /// Inserts a typed character in place of the selection, if `rules` accept it. False if nothing was inserted.
    bool Type(char16_t character);
    /// Inserts a character in place of the selection without asking `rules`. False if nothing was inserted, for example because the text has its
    /// maximum length.
    bool Insert(char16_t character);
    /// Types a text character by character. Ends early if a `Listener` function calls `StopPasting`, for example because another field goes on with
    /// the text. Returns the length of the part that was processed.
    size_t Paste(std::u16string_view text);
    /// Ends the running `Paste`. Listeners call it when they end the edit, or activate another field, in the middle of pasting.
    void StopPasting() { isPasting_ = false; }
    void Backspace();
    void DeleteForward();
    /// Deletes the selected text, without copying it to the clipboard.
    void DeleteSelection();

private:
    bool CanGrow(char16_t character) const;
    bool Remove();  ///< deletes the selected text without calling the listener; false if nothing is selected or the text is read-only
    void Erase(int from, int to);
    int ValidPosition(int position) const;  ///< the nearest position inside the text that doesn't split a character of two units
    int Before(int position) const;
    int After(int position) const;
    int WordBefore(int position) const;
    int WordAfter(int position) const;

    Listener& listener_;
    std::u16string text_, originalText_;
    int anchor_ = 0, focus_ = 0;
    bool isPasting_ = false;
};

}  // namespace Lumora
