// The text of a text field, its selection, and all that keys do to them. It knows nothing of layout and widgets. What an input method is still
// composing isn't part of the text.
//
// Positions count 16-bit units (UTF-16), and never stand between the two halves of an emoji.
#pragma once

#include <string>
#include <string_view>

#include "ui/framework/controls/TextRules.h"

namespace Lumora {

class TextEdit {
public:
    /// Gets the events of an edit. It is called at each single change, in the middle of the edit: pasting ten letters calls `OnTextEdited` ten times.
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void OnTextEdited() = 0;
        virtual void OnLengthExceeded() = 0;
        virtual void OnCharacterRefused() = 0;
    };
    explicit TextEdit(Listener& listener) : listener_(listener) {}

    TextRules rules;
    bool isReadOnly = false;  ///< true: the player can't change the text; code still can
    bool isSingleLine = true;  ///< true: line breaks and tabs are refused
    int characterLimit = 0;  ///< the largest length of the text, in 16-bit units; 0: no limit

    // --- Text ---
    const std::u16string& Text() const { return text_; }
    int Length() const { return static_cast<int>(text_.size()); }
    /// The text that returns if the player cancels the edit: as it was when the edit began, or as code has set it since.
    const std::u16string& OriginalText() const { return originalText_; }
    void BeginEdit() { originalText_ = text_; }
    /// Sets the text by code. Removes characters that don't fit into the field, applies the rules, and cuts the text to the limit. The listener hears
    /// only of refused characters.
    void SetText(std::u16string value);
    /// Sets a text whose characters `CheckAtEnd` has already checked. For keyboards that have a text of their own, as on phones.
    void SetCheckedText(std::u16string text);
    /// Checks a character as if it were typed at the end of `text`. Returns the character to take, or 0 to refuse it.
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

    // --- Moving the caret. `extends`: as with Shift, the selection grows. Otherwise the caret first goes to the near end of a selection ---
    void MoveTo(int position, bool extends);
    void MoveLeft(bool extends, bool byWord);
    void MoveRight(bool extends, bool byWord);
    /// Removes the selection and puts the caret at its end or its beginning. Needed before the caret moves to another line, since only the text's
    /// layout knows where that leads.
    void LeaveSelection(bool towardsEnd) { Place(towardsEnd ? High() : Low()); }

    // --- Editing ---
    /// Inserts a typed character in place of the selection. False if nothing was inserted.
    bool Type(char16_t character);
    /// Inserts a character in place of the selection. Applies only the character limit, not the other rules. False if nothing was inserted.
    bool Insert(char16_t character);
    /// Types a text character by character. Returns how many characters were processed: all, unless `StopPasting` was called meanwhile.
    size_t Paste(std::u16string_view text);
    /// Ends the running `Paste`. For listeners that end the edit or activate another field in the middle of it.
    void StopPasting() { isPasting_ = false; }
    void Backspace();
    void DeleteForward();
    /// Deletes the selected text. To cut it, the caller copies it before.
    void DeleteSelection();

private:
    bool CanGrow(char16_t character) const;
    bool Remove();  ///< deletes the selection without calling the listener; false if there is none
    void Erase(int from, int to);
    int ValidPosition(int position) const;  ///< the nearest position that lies inside the text, and not in the middle of an emoji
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
