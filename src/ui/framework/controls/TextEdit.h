// A text that is being edited: the text, a selection between two positions, and all that keys do to them. It knows no layout and no
// widget; what is being composed by an input method is no part of it.
//
// Positions count 16-bit units, and never stand between the two halves of an emoji.
#pragma once

#include <string>
#include <string_view>

#include "ui/framework/controls/TextRules.h"

namespace Lumora {

class TextEdit {
public:
    /// Hears what an edit did, while it goes on: pasting ten letters changes the text ten times.
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void OnTextEdited() = 0;
        virtual void OnLengthExceeded() = 0;
        virtual void OnCharacterRefused() = 0;
    };
    explicit TextEdit(Listener& listener) : listener_(listener) {}

    TextRules rules;
    bool isReadOnly = false;    ///< for keys; code may always write
    bool isSingleLine = true;   ///< takes neither line breaks nor tabs
    int characterLimit = 0;     ///< 0: none

    // --- Text ---
    const std::u16string& Text() const { return text_; }
    int Length() const { return static_cast<int>(text_.size()); }
    /// As it was when the last edit began, or as code last wrote it: what a cancelled edit returns to.
    const std::u16string& OriginalText() const { return originalText_; }
    void BeginEdit() { originalText_ = text_; }
    /// By code: cleaned, checked and cut to the limit. Tells nobody but of characters that are refused.
    void SetText(std::u16string value);
    /// From a keyboard that has a text of its own: one character after the other, each as if it were typed at the end.
    void SetCheckedText(std::u16string text);
    char16_t CheckAtEnd(std::u16string_view text, char16_t character);

    // --- Selection ---
    int Anchor() const { return anchor_; }  ///< where it began
    int Focus() const { return focus_; }    ///< the end that moves: the caret
    int Low() const { return anchor_ < focus_ ? anchor_ : focus_; }
    int High() const { return anchor_ < focus_ ? focus_ : anchor_; }
    bool HasSelection() const { return anchor_ != focus_; }
    std::u16string Selected() const { return text_.substr(static_cast<size_t>(Low()), static_cast<size_t>(High() - Low())); }
    void SetAnchor(int position) { anchor_ = Settle(position); }
    void SetFocus(int position) { focus_ = Settle(position); }
    void Place(int position) { anchor_ = focus_ = Settle(position); }
    void SelectAll();

    // --- Moving. `extends`: with Shift, only the focus moves. Without it a selection is left at its near end first ---
    void MoveTo(int position, bool extends);
    void MoveLeft(bool extends, bool byWord);
    void MoveRight(bool extends, bool byWord);
    /// Before a move up or down to a place that only a layout knows.
    void LeaveSelection(bool towardsEnd) { Place(towardsEnd ? High() : Low()); }

    // --- Editing ---
    /// A character that was typed; what is selected gives way to it. False when nothing was inserted.
    bool Type(char16_t character);
    /// The same without the rules, but for the limit.
    bool Insert(char16_t character);
    /// Returns how far it came.
    size_t Paste(std::u16string_view text);
    /// By who hears of a letter and ends the edit, or goes on elsewhere.
    void StopPasting() { isPasting_ = false; }
    void Backspace();
    void DeleteForward();
    /// What `Cut` leaves behind; the caller has copied it.
    void DeleteSelection();

private:
    bool CanGrow(char16_t character) const;
    bool Remove();  ///< the selection, silently
    void Erase(int from, int to);
    int Settle(int position) const;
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
