#include "ui/controls/TextEdit.h"

#include <algorithm>

namespace Lumora {

namespace {

constexpr std::u16string_view SEPARATORS = u" .,\t\r\n";
constexpr int LONGEST_TEXT = 16382;

size_t Index(int position) { return static_cast<size_t>(position); }

/// Cuts a text to a length, or to one less if that would split an emoji.
void Cut(std::u16string& text, int length) {
    if (static_cast<int>(text.size()) <= length) return;
    if (length > 0 && IsHighSurrogate(text[Index(length) - 1]) && IsLowSurrogate(text[Index(length)])) --length;
    text.resize(Index(length));
}

}  // namespace

// --- Text ---

char16_t TextEdit::CheckAtEnd(std::u16string_view text, char16_t character) {
    const int end = static_cast<int>(text.size());
    char16_t accepted = rules.Check(text, {end, end, end}, character);
    if (!accepted) listener_.OnCharacterRefused();
    return accepted;
}

void TextEdit::SetText(std::u16string value) {
    std::erase_if(value, [&](char16_t c) { return c == 0 || (isSingleLine && (c == u'\n' || c == u'\t')); });
    if (rules.ChecksWholeTexts()) {
        anchor_ = focus_ = static_cast<int>(value.size());
        // Cuts before checking: characters beyond the limit don't replace refused ones.
        if (characterLimit > 0) Cut(value, characterLimit);
        std::u16string accepted;
        for (char16_t character : value)
            if (char16_t taken = CheckAtEnd(accepted, character)) accepted += taken;
        value = std::move(accepted);
    } else if (characterLimit > 0) {
        Cut(value, characterLimit);
    }
    text_ = std::move(value);
    originalText_ = text_;
    if (Length() < anchor_) anchor_ = focus_ = Length();
    SetAnchor(anchor_);
    SetFocus(focus_);
}

void TextEdit::SetCheckedText(std::u16string text) {
    text_ = std::move(text);
    Place(Length());
}

// --- Selection and movement ---

int TextEdit::ValidPosition(int position) const {
    position = std::clamp(position, 0, Length());
    bool isBetweenHalves =
        position > 0 && position < Length() && IsHighSurrogate(text_[Index(position) - 1]) && IsLowSurrogate(text_[Index(position)]);
    return isBetweenHalves ? position - 1 : position;
}
int TextEdit::Before(int position) const { return ValidPosition(position - 1); }
int TextEdit::After(int position) const {
    int next = std::min(position + 1, Length());
    return ValidPosition(next) == next ? next : next + 1;
}

int TextEdit::WordBefore(int position) const {
    if (position < 2) return 0;
    size_t separator = text_.find_last_of(SEPARATORS, Index(position - 2));
    return separator == std::u16string::npos ? 0 : static_cast<int>(separator) + 1;
}
int TextEdit::WordAfter(int position) const {
    size_t separator = text_.find_first_of(SEPARATORS, Index(position + 1));
    return separator == std::u16string::npos ? Length() : static_cast<int>(separator) + 1;
}

void TextEdit::SelectAll() {
    anchor_ = Length();
    focus_ = 0;
}

void TextEdit::MoveTo(int position, bool extends) {
    SetFocus(position);
    if (!extends) anchor_ = focus_;
}
void TextEdit::MoveLeft(bool extends, bool byWord) {
    if (HasSelection() && !extends) LeaveSelection(false);
    else MoveTo(byWord ? WordBefore(focus_) : Before(focus_), extends);
}
void TextEdit::MoveRight(bool extends, bool byWord) {
    if (HasSelection() && !extends) LeaveSelection(true);
    else MoveTo(byWord ? WordAfter(focus_) : After(focus_), extends);
}

// --- Editing ---

bool TextEdit::CanGrow(char16_t character) const { return !isReadOnly && !IsSurrogate(character) && Length() < LONGEST_TEXT; }

bool TextEdit::Type(char16_t character) {
    if (!CanGrow(character)) return false;
    TextRules::Place place{Low(), anchor_, focus_};
    character = HasSelection() ? rules.Check(text_.substr(0, Index(Low())) + text_.substr(Index(High())), place, character)
                               : rules.Check(text_, place, character);
    if (character) return Insert(character);
    listener_.OnCharacterRefused();
    return false;
}

bool TextEdit::Insert(char16_t character) {
    if (!CanGrow(character)) return false;
    Remove();
    if (characterLimit > 0 && Length() >= characterLimit) {
        listener_.OnLengthExceeded();
        return false;
    }
    text_.insert(Index(anchor_), 1, character);
    Place(anchor_ + 1);
    listener_.OnTextEdited();
    return true;
}

size_t TextEdit::Paste(std::u16string_view text) {
    isPasting_ = true;
    size_t i = 0;
    for (; i < text.size() && isPasting_; ++i) {
        char16_t c = text[i];
        bool isBreak = c == u'\n' || c == u'\r';
        if (isSingleLine && (isBreak || c == u'\t')) continue;
        if (c == u'\r') {
            if (i + 1 < text.size() && text[i + 1] == u'\n') continue;
            c = u'\n';
        }
        if (c >= u' ' || isBreak || c == u'\t') Type(c);
    }
    return i;
}

bool TextEdit::Remove() {
    if (isReadOnly || !HasSelection()) return false;
    Erase(Low(), High());
    return true;
}
void TextEdit::Erase(int from, int to) {
    text_.erase(Index(from), Index(to - from));
    Place(from);
}

void TextEdit::DeleteSelection() {
    if (Remove()) listener_.OnTextEdited();
}
void TextEdit::Backspace() {
    if (HasSelection()) return DeleteSelection();
    if (isReadOnly || focus_ == 0) return;
    Erase(Before(focus_), focus_);
    listener_.OnTextEdited();
}
void TextEdit::DeleteForward() {
    if (HasSelection()) return DeleteSelection();
    if (isReadOnly || focus_ == Length()) return;
    Erase(focus_, After(focus_));
    listener_.OnTextEdited();
}

}  // namespace Lumora
