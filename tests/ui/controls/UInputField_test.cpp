#include "ui/controls/UInputField.h"

#include "engine/base/Text.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/EventSystem.h"
#include "engine/system/App.h"
#include "engine/system/Clipboard.h"
#include "engine/system/TextInput.h"
#include "support/engine/Fonts.h"
#include "support/ui/FakeTouchKeyboard.h"
#include "support/ui/UiTest.h"
#include "ui/drawables/UText.h"

using namespace Lumora;
using engine::Key;
using engine::KeyModifiers;
using engine::TextInput;

namespace {

class InputFieldTest : public test::UiTest {
protected:
    InputFieldTest() { test::AddFonts(); }
    ~InputFieldTest() override { EndEngine(); }  // a field that is still edited reports the end of the edit to this test

    /// Makes a field. `heard_` records its events: "v:text" for a change, "e:text" for the end of the edit ("E:text" if Enter ended it), "x" for a
    /// text that is too long, and "!" for a refused character.
    UInputField& MakeField(const std::string& fields = "", const std::string& size = "400, 60") {
        auto& made = MakeWidget<UInputField>(R"({ "rect": { "size": [)" + size + R"(] }, "components": { "UInputField": { "visibility": "Visible")" +
                                             fields + R"( } }, "children": [
            { "name": "Box", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "URayBox": { "visibility": "Visible" } } },
            { "name": "InputText", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "UText": { "fontData": { "font": "display", "fontSize": 40 } } } },
            { "name": "PlaceHolder", "rect": {}, "components": { "UText": { "text": "Name", "fontData": { "font": "display", "fontSize": 40 } } } } ] })");
        made.onValueChanged.AddListener([this](const std::string& text) { heard_ += "v:" + text + " "; });
        made.onEndEdit.AddListener([this](const std::string& text, bool isEnter) { heard_ += (isEnter ? "E:" : "e:") + text + " "; });
        made.onExceedLength.AddListener([this] { heard_ += "x "; });
        made.onEnterInvalidChar.AddListener([this] { heard_ += "! "; });
        Step();
        return made;
    }
    UInputField& EditField(const std::string& fields = "", const std::string& size = "400, 60") {
        UInputField& field = MakeField(fields, size);
        Tap(field);
        Step();
        EXPECT_TRUE(field.IsEditing());
        return field;
    }
    void PressKey(Key key, KeyModifiers modifiers = KeyModifiers::None) {
        engine::Keyboard::FeedKey(key, true, modifiers);
        engine::Keyboard::FeedKey(key, false);
        Step(2);
    }
    void Type(const std::string& text) {
        engine::Keyboard::FeedText(text);
        Step();
    }
    static size_t LineCountOf(const UInputField& field) {
        engine::TextGenerator layout;
        layout.Generate(engine::ToUtf16(field.Text()), field.InputText()->GetGenerationSettings(field.InputText()->RectSize()));
        return layout.Lines().size();
    }
    static const std::string& Shown(const UInputField& field) { return field.InputText()->Text(); }

    std::string heard_;
};

TEST_F(InputFieldTest, TheFirstClickSelectsAllAndTypingReplacesIt) {
    UInputField& field = EditField(R"(, "text": "old")");
    Type("new");
    EXPECT_EQ(field.Text(), "new");
    EXPECT_FALSE(field.PlaceHolder()->IsActiveAndEnabled());
    PressKey(Key::Return);
    EXPECT_EQ(heard_, "v:n v:ne v:new E:new ");
    Step(3);
    EXPECT_FALSE(field.IsEditing()) << "the same Enter starts nothing";
    Type("battle");
    EXPECT_EQ(field.Text(), "new");
}

TEST_F(InputFieldTest, EscapeRestoresAlsoAfterAPaste) {
    UInputField& field = EditField(R"(, "text": "old")");
    engine::Clipboard::SetText("pasted\r\n");
    PressKey(Key::V, KeyModifiers::Control);
    EXPECT_EQ(field.Text(), "pasted");
    heard_.clear();
    PressKey(Key::Escape);
    EXPECT_EQ(heard_, "v:old e:old ");
}

TEST_F(InputFieldTest, NothingIsWrittenOnceSomebodyHasEndedTheEdit) {
    UInputField& field = EditField();
    field.onValueChanged.AddListener([&](const std::string& code) {
        if (code.size() == 4) field.SetActive(false);
    });
    engine::Clipboard::SetText("123456");
    PressKey(Key::V, KeyModifiers::Control);
    EXPECT_EQ(field.Text(), "1234");
    field.SetText("");
    field.SetActive(true);
    Tap(field);
    Step();
    Type("123456");
    EXPECT_EQ(field.Text(), "1234");
}

TEST_F(InputFieldTest, ACodeGoesOnInTheNextFieldHoweverFastItComes) {
    UInputField* digits[4];
    for (UInputField*& digit : digits) digit = &MakeField(R"(, "characterLimit": 1)");
    for (int i = 0; i < 3; ++i) digits[i]->onValueChanged.AddListener([next = digits[i + 1]](const std::string&) { next->ActivateInputField(); });
    auto code = [&] {
        std::string all;
        for (const UInputField* digit : digits) all += digit->Text() + "|";
        return all;
    };
    digits[0]->ActivateInputField();
    Step();
    Type("123");  // in one frame
    Step(4);
    EXPECT_EQ(code(), "1|2|3||");
    EXPECT_TRUE(digits[3]->IsEditing());
    digits[0]->ActivateInputField();
    Step();
    engine::Clipboard::SetText("4567");
    PressKey(Key::V, KeyModifiers::Control);
    Step(4);
    EXPECT_EQ(code(), "4|5|6|7|");
    digits[0]->ActivateInputField();
    Step();
    PressKey(Key::Return);
    EXPECT_FALSE(digits[0]->IsEditing()) << "ended in its first frame";
}

TEST_F(InputFieldTest, WhoWasSwitchedOffBeforeItBeganStaysSilent) {
    UInputField& field = MakeField();
    field.ActivateInputField();
    field.SetActive(false);
    field.SetActive(true);
    Step(2);
    EXPECT_FALSE(field.IsEditing());
}

TEST_F(InputFieldTest, CopyingNeedsASelectionAndHidesPasswords) {
    UInputField& field = EditField(R"(, "text": "gold")");
    PressKey(Key::C, KeyModifiers::Control);
    EXPECT_EQ(engine::Clipboard::Text(), "gold");
    PressKey(Key::End);
    PressKey(Key::X, KeyModifiers::Control);
    EXPECT_EQ(engine::Clipboard::Text(), "gold");
    EXPECT_EQ(heard_, "");
    engine::App::SetFamily(engine::SystemFamily::MacOS);
    PressKey(Key::A, KeyModifiers::Command);
    field.SetInputType(EInputType::Password);
    PressKey(Key::X, KeyModifiers::Command);
    EXPECT_EQ(engine::Clipboard::Text(), "");
    EXPECT_EQ(field.Text(), "");
}

TEST_F(InputFieldTest, APasswordShowsAsSoonAsItMay) {
    UInputField& field = MakeField(R"(, "text": "gold", "inputType": "Password")");
    field.SetAsteriskChar("+");
    EXPECT_EQ(Shown(field), "++++");
    field.SetInputType(EInputType::Standard);
    EXPECT_EQ(Shown(field), "gold");
}

TEST_F(InputFieldTest, ComposedTextIsShownButNotYetThere) {
    UInputField& field = EditField(R"(, "text": "ab")");
    EXPECT_TRUE(TextInput::IsActive());
    field.Select(1, 1);
    TextInput::FeedComposition("ni");
    Step();
    EXPECT_EQ(Shown(field), "anib");
    EXPECT_EQ(field.Text(), "ab");
    TextInput::FeedComposition("");
    Type("x");
    EXPECT_EQ(heard_, "v:axb ");
    EXPECT_EQ(Shown(field), "axb");
    engine::EventSystem::Get().Select(nullptr);
    EXPECT_FALSE(TextInput::IsActive());
}

TEST_F(InputFieldTest, LimitsComeBeforeTheEndIsReported) {
    UInputField& field = EditField(R"(, "characterValidation": "Integer", "enabledDigitalLimit": true, "digitalMax": 100)");
    Type("150");
    heard_.clear();
    PressKey(Key::Return);
    EXPECT_EQ(heard_, "v:100 E:100 ");
    field.SetPixelLimit(engine::TextGenerator::PreferredWidth(u"10", field.InputText()->GetGenerationSettings({})));
    heard_.clear();
    Tap(field);
    Step();
    engine::EventSystem::Get().Select(nullptr);
    EXPECT_EQ(heard_, "v:10 x e:10 ");
}

TEST_F(InputFieldTest, TheRangeHoldsAlsoForNumbersWithAComma) {
    UInputField& field = EditField(R"(, "characterValidation": "Decimal", "enabledDigitalLimit": true, "digitalMax": 100)");
    Type("150,5");
    PressKey(Key::Return);
    EXPECT_EQ(field.Text(), "100");
}

TEST_F(InputFieldTest, AClosedPanelsFieldKeepsItsRules) {
    UInputField& field = MakeField(R"(, "characterValidation": "Integer")");
    field.SetActive(false);
    field.SetText("12a");
    EXPECT_EQ(field.Text(), "12");
}

TEST_F(InputFieldTest, NoEmojiIsHalved) {
    UInputField& field = MakeField("", "200, 60");
    field.SetText("ab\U0001F600\U0001F600\U0001F600\U0001F600\U0001F600\U0001F600\U0001F600\U0001F600");
    Tap(field);
    Step();
    PressKey(Key::End);
    EXPECT_TRUE(Shown(field).starts_with("\U0001F600"));
    field.SetCharacterLimit(3);
    PressKey(Key::Return);
    EXPECT_EQ(field.Text(), "ab");
}

TEST_F(InputFieldTest, ALongTextScrollsWithTheCaretAndShowsItsBeginningAgain) {
    UInputField& field = EditField();
    Type("begin mmmmmmmmmmmmmmmmmmmmmmmm end");
    EXPECT_TRUE(Shown(field).ends_with("end"));
    EXPECT_FALSE(Shown(field).starts_with("begin"));
    PressKey(Key::Home);
    EXPECT_TRUE(Shown(field).starts_with("begin"));
    PressKey(Key::End);
    PressKey(Key::Return);
    EXPECT_TRUE(Shown(field).starts_with("begin"));
}

TEST_F(InputFieldTest, TheCaretStandsWhereTheNextLetterWillAppear) {
    // The system's input method opens its list of candidates at `TextInput::CaretPlace`.
    UInputField& field = EditField(R"(, "lineType": "Multi")", "400, 300");
    auto caret = [&] {
        Step();
        return TextInput::CaretPlace();
    };
    Vector2 empty = caret();
    Type("m");
    Vector2 afterLetter = caret();
    EXPECT_GT(afterLetter.x, empty.x + 5);
    EXPECT_NEAR(afterLetter.y, empty.y, 0.5f);
    PressKey(Key::Return);
    Vector2 nextLine = caret();
    EXPECT_NEAR(nextLine.x, empty.x, 0.5f);
    EXPECT_GT(nextLine.y, empty.y + 30);
    field.SetText("");
    while (LineCountOf(field) < 2) Type("m");
    PressKey(Key::Left);
    EXPECT_NEAR(caret().x, empty.x, 0.5f) << "at the beginning of the line that broke by itself";
    EXPECT_NEAR(caret().y, nextLine.y, 0.5f);
}

TEST_F(InputFieldTest, ACaretThatStopsBlinkingStaysVisible) {
    UInputField& field = EditField();
    field.caretBlinkRate = 0;
    Run(1);
    const engine::Object& caret = *field.InputText()->GetObject().FindChild(field.GetObject().Name() + " Input Caret");
    EXPECT_FALSE(caret.Get<engine::CanvasRenderer>()->GetMesh().IsEmpty());
}

TEST_F(InputFieldTest, ASwitchedOffFieldLeavesNothingOpen) {
    UInputField& field = EditField(R"(, "text": "mmmmmmmmmm")", "100, 60");
    Press(field);
    Move(field, {90, 0});
    Run(0.2f);
    EXPECT_GT(field.SelectionFocusPosition(), field.SelectionAnchorPosition()) << "the selection goes on outside of the field";
    field.SetInteractable(false);
    EXPECT_FALSE(field.IsEditing());
    EXPECT_FALSE(TextInput::IsActive());
    Run(0.2f);
    EXPECT_EQ(field.SelectionFocusPosition(), 0);
    EXPECT_EQ(heard_, "");
}

TEST_F(InputFieldTest, SeveralLinesTakeEnterAndBrokenPatternsChangeNothing) {
    UInputField& field = EditField(R"(, "lineType": "Multi", "characterValidation": "Regex", "regexPattern": "[a-f\n]")", "400, 200");
    Type("ax");
    PressKey(Key::Return);
    Type("b");
    EXPECT_EQ(field.Text(), "a\nb");
    EXPECT_EQ(heard_, "v:a ! v:a\n v:a\nb ");
    PressKey(Key::Up);
    Type("c");
    EXPECT_EQ(field.Text(), "ac\nb");
    ExpectLog("is invalid");
    field.SetRegexPattern("[");
    Type("x");
    EXPECT_EQ(field.Text(), "ac\nb");
}

TEST_F(InputFieldTest, APressBelowAllLinesMeansTheEndOfTheText) {
    UInputField& field = EditField(R"(, "lineType": "Multi", "text": "ab\ncd")", "400, 300");
    Tap(field, {-195, -140});
    Type("x");
    EXPECT_EQ(field.Text(), "ab\ncdx");
}

TEST_F(InputFieldTest, ALetterThatNoFontHasIsRefusedAloud) {
    UInputField& field = EditField("");
    Type("a\u0E01\U0001F600b");
    EXPECT_EQ(field.Text(), "ab");
    EXPECT_EQ(heard_, "v:a ! ! v:ab ");
}

TEST_F(InputFieldTest, WhatCodeAppendsShowsAtTheEnd) {
    UInputField& field = EditField();
    Type("Hi,");
    PressKey(Key::Return);
    field.TryAppendText("you", false);  // as a button beside the field does
    field.TryAppend(u'!', false);
    EXPECT_EQ(field.Text(), "Hi,you!");
    EXPECT_EQ(Shown(field), "Hi,you!");
}

TEST_F(InputFieldTest, AFieldMayMoveWhileItRefusesALetter) {
    UInputField& field = MakeField(R"(, "characterValidation": "Integer")");
    field.TryAppend(u'x', false);
    Step(3);
    field.SetAnchoredPosition({0, -80});  // as if a hint had appeared above the field
    Run(0.5f);
    EXPECT_EQ(field.AnchoredPosition().y, -80);
}

TEST_F(InputFieldTest, AFieldThatPassesTheSelectionOnIsNotEdited) {
    UInputField &first = MakeField(), &second = MakeField();
    second.SetAnchoredPosition({0, 300});
    first.onFocus.AddListener([&](UContent*) { second.Focus(); });
    Tap(first);
    Step(3);
    EXPECT_FALSE(first.IsEditing());
    EXPECT_TRUE(second.IsEditing());
}

TEST_F(InputFieldTest, APhonesKeyboardIsTheMaster) {
    test::FakeTouchKeyboard::Install(false);
    UInputField& field = EditField(R"(, "text": "a", "lineType": "Automatic", "characterValidation": "Alphanumeric")");
    auto keyboard = test::FakeTouchKeyboard::last;
    ASSERT_TRUE(keyboard);
    EXPECT_EQ(keyboard->options.text, "a");
    keyboard->text = "ab_c";
    Step();
    EXPECT_EQ(field.Text(), "abc");
    EXPECT_EQ(keyboard->text, "abc");
    Type("x");
    EXPECT_EQ(field.Text(), "abc") << "only through the keyboard";
    heard_.clear();
    keyboard->status = engine::TouchKeyboard::Status::Done;
    Step();
    EXPECT_EQ(heard_, "e:abc ");
    EXPECT_FALSE(keyboard->isActive);
    EXPECT_FALSE(field.IsFocus());

    field.SetCharacterValidation(ECharacterValidation::None);
    Tap(field);
    Step();
    EXPECT_TRUE(field.IsFocus()) << "also in the second edit";
    test::FakeTouchKeyboard::last->text = "abcd\n";
    heard_.clear();
    Step();
    EXPECT_EQ(heard_, "E:abc ") << "Return ends the edit with what was there before";

    Tap(field);
    Step();
    test::FakeTouchKeyboard::last->text = "abcd";
    Step();
    test::FakeTouchKeyboard::last->status = engine::TouchKeyboard::Status::Cancelled;
    Step();
    EXPECT_FALSE(field.IsEditing());
    EXPECT_EQ(field.Text(), "abcd") << "whoever closes the keyboard keeps what he has typed";
}

TEST_F(InputFieldTest, AListenerCanGoOnWritingOnAPhoneOrCloseTheField) {
    test::FakeTouchKeyboard::Install(false);
    UInputField& field = EditField(R"(, "characterValidation": "Alphanumeric")");
    field.onEndEdit.AddListener([&](const std::string&, bool) { field.ActivateInputField(); });
    const auto first = test::FakeTouchKeyboard::last;
    first->status = engine::TouchKeyboard::Status::Done;
    Step(2);
    EXPECT_TRUE(field.IsEditing()) << "a wrong code: the player tries again";
    EXPECT_NE(test::FakeTouchKeyboard::last, first);

    field.onEnterInvalidChar.AddListener([&] { field.SetActive(false); });
    test::FakeTouchKeyboard::last->text = "a_";
    Step();
    EXPECT_FALSE(field.IsEditing());
}

TEST_F(InputFieldTest, ADragSelectsFromWhereItBegan) {
    UInputField& field = MakeField(R"(, "text": "mmmmmmmm")");
    const float letter = engine::TextGenerator::PreferredWidth(u"mmmm", field.InputText()->GetGenerationSettings({})) / 4;
    auto behind = [&](int letters) { return Vector2{-200 + letter * static_cast<float>(letters), 0}; };
    auto selection = [&] { return std::pair(field.SelectionAnchorPosition(), field.SelectionFocusPosition()); };
    Press(field, behind(2));
    Move(field, behind(5));
    EXPECT_EQ(selection(), std::pair(2, 5)) << "the first drag, which also begins the edit";
    Lift();
    EXPECT_EQ(selection(), std::pair(2, 5));
    PressKey(Key::Return);
    ASSERT_FALSE(field.IsEditing());
    Press(field, behind(6));
    EXPECT_TRUE(field.IsEditing()) << "it was selected still";
    Move(field, behind(3));
    EXPECT_EQ(selection(), std::pair(6, 3));
}

TEST_F(InputFieldTest, ALowerLimitLeavesTheTextAsItShows) {
    UInputField& field = EditField(R"(, "text": "abcdefgh")");
    field.SetCharacterLimit(3);
    field.Select(2, 4);
    heard_.clear();
    Type("x");
    EXPECT_EQ(heard_, "x ");
    EXPECT_EQ(field.Text(), "abefgh");
    EXPECT_EQ(Shown(field), field.Text());
}

}  // namespace
