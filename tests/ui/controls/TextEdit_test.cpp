#include "ui/controls/TextEdit.h"

#include <gtest/gtest.h>

using namespace Lumora;

namespace {

/// Records in `heard` what `edit` reports: "c" for a change, "x" for a text that is too long, "!" for a refused character.
struct TextEditTest : testing::Test, TextEdit::Listener {
    TextEdit edit{*this};
    std::string heard;

    void OnTextEdited() override { heard += 'c'; }
    void OnLengthExceeded() override { heard += 'x'; }
    void OnCharacterRefused() override { heard += '!'; }

    void Start(std::u16string text, int anchor, int focus) {
        edit.SetText(std::move(text));
        edit.SetAnchor(anchor);
        edit.SetFocus(focus);
        heard.clear();
    }
    void Start(std::u16string text, int caret) { Start(std::move(text), caret, caret); }
    void Type(std::u16string_view text) {
        for (char16_t c : text) edit.Type(c);
    }
    /// Returns the text with its selection in brackets, or with its caret as "|".
    std::u16string Shown() const {
        std::u16string text = edit.Text();
        if (!edit.HasSelection()) return text.insert(static_cast<size_t>(edit.Focus()), u"|");
        return text.insert(static_cast<size_t>(edit.High()), u"]").insert(static_cast<size_t>(edit.Low()), u"[");
    }
};

TEST_F(TextEditTest, TypingReplacesTheSelectionBeforeTheLimitIsTested) {
    edit.characterLimit = 5;
    Start(u"abcde", 1, 3);
    edit.Type(u'X');
    EXPECT_EQ(Shown(), u"aX|de");
    EXPECT_EQ(heard, "c");
    Type(u"YZ");
    EXPECT_EQ(Shown(), u"aXY|de");
    EXPECT_EQ(heard, "ccx");
}

TEST_F(TextEditTest, NumbersTakeOneDashInFrontAndOneSeparator) {
    struct {
        ECharacterValidation validation;
        std::u16string start;
        int anchor, focus;
        std::u16string typed, result;
        std::string heard;
    } cases[] = {
        {ECharacterValidation::Integer, u"", 0, 0, u"-1-", u"-1|", "cc!"},
        {ECharacterValidation::Integer, u"-5", 0, 0, u"7-", u"|-5", "!!"},
        {ECharacterValidation::Integer, u"-5", 0, 2, u"7", u"7|", "c"},
        {ECharacterValidation::Integer, u"-5", 0, 2, u"-7", u"-7|", "cc"},
        {ECharacterValidation::Integer, u"1", 1, 1, u".,", u"1|", "!!"},
        {ECharacterValidation::Decimal, u"1", 1, 1, u",5.5", u"1,55|", "cc!c"},
        {ECharacterValidation::Alphanumeric, u"", 0, 0, u"aé_ Z9", u"aZ9|", "c!!!cc"},
        {ECharacterValidation::None, u"", 0, 0, u"a\a\xD83D b", u"a b|", "c!cc"},  // half an emoji is dropped without a report
    };
    for (const auto& c : cases) {
        edit.rules.validation = ECharacterValidation::None;
        Start(c.start, c.anchor, c.focus);
        edit.rules.validation = c.validation;
        Type(c.typed);
        EXPECT_EQ(Shown(), c.result);
        EXPECT_EQ(heard, c.heard) << testing::PrintToString(c.typed);
    }
}

TEST_F(TextEditTest, TextsByCodeAreCheckedLetterByLetterAgainstWhatIsAccepted) {
    edit.rules.validation = ECharacterValidation::Decimal;
    Start(u"1.5", 3);
    edit.SetText(u"-2.25");
    EXPECT_EQ(edit.Text(), u"-2.25") << "the old separator counts no more";
    edit.Place(0);
    EXPECT_EQ(edit.CheckAtEnd(u"5", u'-'), 0) << "wherever the caret is";
    heard.clear();
    edit.characterLimit = 4;
    edit.SetText(u"1x2345");
    EXPECT_EQ(edit.Text(), u"123") << "the refused one has used up a place";
    EXPECT_EQ(heard, "!");

    edit.rules = {};
    edit.SetText(u"a\tb\nc😀");
    EXPECT_EQ(edit.Text(), u"abc") << "no half of an emoji stays at the limit";
    edit.isSingleLine = false;
    edit.SetText(u"a\tb\n");
    EXPECT_EQ(edit.Text(), u"a\tb\n");
    EXPECT_EQ(edit.OriginalText(), edit.Text());
}

TEST_F(TextEditTest, AnEmojiIsOneStepAndOneLetter) {
    Start(u"a😀b", 4);
    edit.MoveLeft(false, false);
    edit.MoveLeft(false, false);
    EXPECT_EQ(edit.Focus(), 1);
    edit.DeleteForward();
    EXPECT_EQ(Shown(), u"a|b");
    Start(u"a😀b", 3);
    edit.Backspace();
    EXPECT_EQ(Shown(), u"a|b");
    Start(u"a😀b", 2);
    EXPECT_EQ(edit.Focus(), 1) << "a click into its middle";
    edit.MoveRight(true, false);
    EXPECT_EQ(Shown(), u"a[😀]b");
}

TEST_F(TextEditTest, WordsBeginBehindSeparators) {
    Start(u"one two three", 13);
    edit.MoveLeft(false, true);
    EXPECT_EQ(Shown(), u"one two |three");
    edit.MoveLeft(true, true);
    EXPECT_EQ(Shown(), u"one [two ]three");
    edit.MoveRight(false, false);
    EXPECT_EQ(Shown(), u"one two |three") << "first the selection is left, at its near end";
    edit.Place(0);
    edit.MoveRight(false, true);
    EXPECT_EQ(Shown(), u"one |two three");
    edit.Place(8);
    edit.MoveRight(false, true);
    EXPECT_EQ(Shown(), u"one two three|");
}

TEST_F(TextEditTest, OnlyWhatChangesIsReported) {
    Start(u"ab", 0);
    edit.Backspace();
    edit.DeleteSelection();
    edit.Place(2);
    edit.DeleteForward();
    EXPECT_EQ(heard, "");
    edit.isReadOnly = true;
    edit.SelectAll();
    Type(u"x");
    edit.Paste(u"x");
    edit.Backspace();
    edit.DeleteForward();
    edit.DeleteSelection();
    EXPECT_EQ(Shown() + u"", u"[ab]");
    EXPECT_EQ(heard, "");
    edit.isReadOnly = false;
    edit.Backspace();
    EXPECT_EQ(Shown(), u"|");
    EXPECT_EQ(heard, "c");
}

TEST_F(TextEditTest, PastedBreaksFitTheField) {
    edit.Paste(u"gold\t100\r\n\a");
    EXPECT_EQ(edit.Text(), u"gold100");
    edit.isSingleLine = false;
    Start(u"", 0);
    edit.Paste(u"a\r\nb\rc\td\a");
    EXPECT_EQ(edit.Text(), u"a\nb\nc\td");
}

}  // namespace
