// A text field, into which the player writes one line or several. It can have a placeholder, which shows while the field is empty, a label with the
// length of the text, and a button that deletes the text.
//
// An edit begins after a click, after the field was selected, or after `ActivateInputField`: not immediately, but in the next late update
// (`UpdateMgr`). The edit ends with Enter (except in the line type `Multi`), with Escape, which restores the text, or when something else is
// selected.
//
// If a listener activates another field while the player types or pastes, the remaining characters go into that field. This is meant for codes with
// one field for each digit.
//
// `TextEdit` holds the text and does what keys demand; `TextPlaces` knows the positions of the letters.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Regex.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "engine/system/Keyboard.h"
#include "engine/system/TouchKeyboard.h"
#include "engine/text/TextGenerator.h"
#include "ui/controls/TextEdit.h"
#include "ui/controls/TextPlaces.h"
#include "ui/controls/UContent.h"
#include "ui/widgets/WidgetCheck.h"

namespace Lumora {

class UButton;
class UInputCaret;
class UText;

enum class EInputType { Standard, Password };
ENUM_NAMES(EInputType, Standard, Password)

class UInputField : public UContent, public ICheckedWidget, private TextEdit::Listener {
public:
    enum class ELineType {
        Single,
        Multi,  ///< Enter begins a new line
        Automatic,  ///< long lines are wrapped, and Enter ends the edit
    };

    UInputField();
    ~UInputField() override;

    UText* InputText() const { return inputText_.Get(); }
    UText* PlaceHolder() const { return placeHolder_.Get(); }
    /// A label that shows the length of the text and its limit, such as "12/20"; only used if there is a limit.
    UText* InputInfo() const { return inputInfo_.Get(); }
    UButton* ClearBtn() const { return clearBtn_.Get(); }

    // --- Text ---
    const std::string& Text() const { return text_; }
    /// Sets the text by code, also in a read-only field. `sendCallback`: also raises `onValueChanged`, unless the field has this text already.
    void SetText(const std::string& text, bool sendCallback = true);
    FAction<const std::string&> onValueChanged;
    FAction<const std::string&, bool> onEndEdit;  ///< raised with the text at the end of an edit; the flag is true if Enter has ended it
    FAction<> onExceedLength, onEnterInvalidChar;
    /// Types a character at the caret, or at the end if the field isn't being edited. `withoutValidate`: only the maximum length applies. No-op on
    /// phones whose keyboard has a text box of its own, in which the player edits the text.
    void TryAppend(char16_t character, bool withoutValidate);
    /// Types a whole text, as `TryAppend` does with a single character.
    void TryAppendText(const std::string& text, bool withoutValidate);

    // --- Which input the field accepts ---
    ECharacterValidation CharacterValidation() const { return edit_.rules.validation; }
    void SetCharacterValidation(ECharacterValidation validation) { edit_.rules.validation = validation; }
    const std::string& RegexPattern() const { return regexPattern_; }
    /// Sets the regular expression that each single character has to match, if `CharacterValidation` is `Regex`. If it is invalid, that is logged,
    /// and the old one stays in force.
    void SetRegexPattern(const std::string& pattern);
    /// Replaces all other rules for which characters the field accepts. `validate` gets the text, the position and the character; it returns the
    /// character to insert, or 0 to refuse it.
    void SetOnValidateInput(std::function<char16_t(std::u16string_view, int, char16_t)> validate) { edit_.rules.custom = std::move(validate); }
    int CharacterLimit() const { return edit_.characterLimit; }  ///< the field's own maximum length of the text, in 16-bit units; 0: none
    void SetCharacterLimit(int limit);
    float PixelLimit() const { return pixelLimit_; }  ///< maximum width of the text, in units; the text is cut to it when the edit ends; 0: no limit
    void SetPixelLimit(float width);
    bool ReadOnly() const { return edit_.isReadOnly; }
    void SetReadOnly(bool isReadOnly) { edit_.isReadOnly = isReadOnly; }
    bool enabledDigitalLimit = false;  ///< true: when the edit ends, a number is clamped to the range from `digitalMin` to `digitalMax`
    float digitalMin = 0, digitalMax = 0;

    // --- Looks ---
    EInputType InputType() const { return inputType_; }
    void SetInputType(EInputType type);
    const std::string& AsteriskChar() const { return asteriskChar_; }  ///< the character that is shown for each letter of a password
    void SetAsteriskChar(const std::string& character);
    ELineType LineType() const { return lineType_; }
    void SetLineType(ELineType type);
    bool IsMultiLine() const { return lineType_ != ELineType::Single; }
    bool customCaretColor = false;  ///< true: the caret has the colour `caretColor`; false: the colour of the text
    engine::Color caretColor{50 / 255.0f, 50 / 255.0f, 50 / 255.0f, 1}, selectionColor{168 / 255.0f, 206 / 255.0f, 1, 192 / 255.0f};
    float caretBlinkRate = 0.85f;  ///< how many times a second the caret blinks; 0: not at all
    int caretWidth = 1;

    // --- Editing ---
    void ActivateInputField();
    void WriteOn();  ///< gives the field the focus for an edit with the caret behind the last letter; `ActivateInputField` selects the whole text
    void DeactivateInputField(bool isEnter);
    bool IsEditing() const { return isEditing_; }
    bool shouldActivateOnSelect = true;
    int SelectionAnchorPosition() const { return edit_.Anchor(); }
    int SelectionFocusPosition() const { return edit_.Focus(); }
    void Select(int anchor, int focus);

    // --- The keyboard on a phone's screen ---
    engine::TouchKeyboardType keyboardType = engine::TouchKeyboardType::Default;
    bool disableKeyboard = false;  ///< true: the player can't edit the text, and no keyboard opens
    /// True if the phone's keyboard is to open without its own text box.
    bool ShouldHideMobileInput() const;
    engine::TouchKeyboard* Keyboard() const { return keyboard_.get(); }

    void OnRectChanged() override;
    void FindMistakes(const Report& report) const override;

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void ClearEvent() override;
    void OnNonInteractable() override;

    void OnPress(FPointerEventData& eventData) override;
    void OnClick(FPointerEventData& eventData) override;
    void OnSelect(FBaseEventData& eventData) override;
    void OnDeselect(FBaseEventData& eventData) override;
    void OnUpdateSelected(FBaseEventData& eventData) override;
    bool FollowsPointer() const override { return true; }
    void OnFollowInit(FPointerEventData&) override {}  // keeps the drag threshold: a click with a trembling finger selects nothing
    void OnFollowBegin(FPointerEventData& eventData) override;
    void OnFollow(FPointerEventData& eventData) override;
    void OnFollowEnd(FPointerEventData& eventData) override;

    virtual void SendOnValueChanged();
    virtual void SendOnSubmit(bool isEnter);

private:
    void Append(std::u16string_view characters, bool withoutValidate);

    // --- Events of `edit_` ---
    void TakeEditedText();
    void OnTextEdited() override;
    void OnLengthExceeded() override;
    void OnCharacterRefused() override;

    void OnSubmit(FBaseEventData& eventData);
    void OnClearClick(UContent*, FPointerEventData&) { SetText(""); }
    void InputLateUpdate();
    /// True if another field was activated, but hasn't begun its edit yet: all further input is meant for that field.
    bool GoesOnElsewhere() const { return next_ && next_ != this && next_->shouldActivate_; }
    void BeginEdit();
    void EndValidate();
    void CutTo(size_t length);

    // --- UInputFieldKeys.cpp ---
    enum class EditState { Continue, Finish, EnterFinish };
    EditState KeyPressed(const engine::KeyEvent& event);
    bool TryCommand(const engine::KeyEvent& event);  ///< handles keys that move the caret, select, delete, copy, cut or paste; false for other keys
    void TypeCharacter(char16_t character);
    bool CanShow(char16_t character) const;
    void Copy() const;
    void Paste();
    void MoveUp(bool extends);
    void MoveDown(bool extends);
    /// The text position nearest to the pointer, and how far the pointer is outside of the field.
    struct PointerOver {
        int position = 0;
        Vector2 outside;
    };
    [[nodiscard]] bool FindPointer(const engine::PointerEvent* event, PointerOver& found) const;
    engine::Routine SelectOutside(int pointer);
    bool MaySelect(const FPointerEventData& eventData) const;

    // --- UInputFieldLabel.cpp ---
    void UpdateLabel();
    std::u16string ShownText() const;
    void ShowParts(const std::u16string& shown);
    void DrawCaret();
    engine::Rect CaretRect() const;
    std::vector<engine::Rect> SelectionMarks() const;
    void PlaceCandidates() const;
    void RestartBlink();
    engine::Routine Blink();
    /// Converts a position in the text into one in the shown text, which also contains what an input method (for Chinese, say) is still composing.
    int ShownPosition(int position) const;

    // --- UInputFieldTouch.cpp ---
    bool InPlaceEditing() const { return !engine::TouchKeyboard::Device().IsSupported() || allowsInPlaceEditing_; }
    void OpenTouchKeyboard();
    void CloseTouchKeyboard();
    void FollowTouchKeyboard();
    void EndTouchEdit(bool isEnter);
    void TakeTouchText(const std::string& typed);
    void TakeTouchSelection();

    std::string inputTextPath_ = Defines::NAME_INPUTTEXT, placeHolderPath_ = Defines::NAME_PLACEHOLDER, inputInfoPath_ = Defines::NAME_INPUTINFO,
                clearBtnPath_ = Defines::NAME_CLEARBTN;
    Ref<UText> inputText_, placeHolder_, inputInfo_;
    Ref<UButton> clearBtn_;

    TextEdit edit_{*this};
    std::string text_;  ///< the field's text in UTF-8; `edit_` has it in UTF-16
    ELineType lineType_ = ELineType::Single;
    EInputType inputType_ = EInputType::Standard;
    std::string asteriskChar_ = "*";
    std::string regexPattern_;
    float pixelLimit_ = 0;

    /// The field for which `ActivateInputField` was last called, in the whole program. Until its edit begins, the field that is still being edited
    /// leaves all further input to it.
    static Ref<UInputField> next_;
    bool isEditing_ = false, shouldActivate_ = false, wasCanceled_ = false;
    bool writesOn_ = false;  ///< true: the next edit begins with the caret behind the last letter, and selects nothing
    bool isSelecting_ = false;  ///< true while the player selects text with the pointer
    int pressedAt_ = 0;  ///< text position at which the pointer went down: a selection begins there
    engine::RoutineHandle selectOutside_, blink_;
    engine::Tween refusal_;

    engine::TextGenerator layout_;  ///< positions of all letters of the text, also of those that are scrolled out of view
    engine::TextGenerator visibleLayout_;  ///< positions of the letters that the field shows
    VisibleText visible_;
    float scale_ = 1;  ///< how many units of `layout_` and `visibleLayout_` make one unit of the field's local space
    bool isUpdatingLabel_ = false, isCaretDirty_ = false, isCaretLit_ = true;
    Ref<UInputCaret> caret_;

    std::shared_ptr<engine::TouchKeyboard> keyboard_;
    bool allowsInPlaceEditing_ = false, hideMobileInput_ = false;
};

ENUM_NAMES(UInputField::ELineType, Single, Multi, Automatic)

}  // namespace Lumora
