#include "ui/controls/UInputField.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/canvas/EventSystem.h"
#include "engine/system/App.h"
#include "engine/system/TextInput.h"
#include "ui/controls/UButton.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/core/UpdateMgr.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

REGISTER_COMPONENT(UInputField)

Ref<UInputField> UInputField::next_;

UInputField::UInputField() = default;
UInputField::~UInputField() = default;

void UInputField::ListFields(engine::FieldList& list) {
    UContent::ListFields(list);
    list.Add("inputTextPath_, placeHolderPath_, inputInfoPath_, clearBtnPath_, text_", inputTextPath_, placeHolderPath_, inputInfoPath_,
             clearBtnPath_, text_);
    list.Add("inputType, asteriskChar, lineType_, characterValidation, regexPattern_, characterLimit, pixelLimit_, readOnly", inputType_,
             asteriskChar_, lineType_, edit_.rules.validation, regexPattern_, edit_.characterLimit, pixelLimit_, edit_.isReadOnly);
    list.Add("enabledDigitalLimit, digitalMin, digitalMax, shouldActivateOnSelect", enabledDigitalLimit, digitalMin, digitalMax,
             shouldActivateOnSelect);
    list.Add("keyboardType, hideMobileInput_, disableKeyboard", keyboardType, hideMobileInput_, disableKeyboard);
    list.Add("customCaretColor, caretColor, selectionColor, caretBlinkRate, caretWidth", customCaretColor, caretColor, selectionColor, caretBlinkRate,
             caretWidth);
}

// --- Life ---

void UInputField::CacheInRuntime() {
    UContent::CacheInRuntime();
    inputText_ = FindPart<UText>(inputTextPath_);
    placeHolder_ = FindPart<UText>(placeHolderPath_);
    inputInfo_ = FindPart<UText>(inputInfoPath_);
    clearBtn_ = FindPart<UButton>(clearBtnPath_);
}

void UInputField::OnInit() {
    UContent::OnInit();
    if (clearBtn_) clearBtn_->onClick.SetListener(this, &UInputField::OnClearClick);
    Clicks().onSubmit = {this, &UInputField::OnSubmit};
    const auto& devices = UIConfig::Instance().keyboardAdapterDeviceWhiteList;
    if (std::find(devices.begin(), devices.end(), engine::App::DeviceModel()) != devices.end()) hideMobileInput_ = false;

    if (inputText_) {
        // The text is shown as it was typed: markup in it, such as "#", has no effect.
        inputText_->SetSupportRichText(false);
        inputText_->SetEnabledVarText(false);
        inputText_->SetAutoOmitText(false);
    }
    SetLineType(lineType_);
    if (!regexPattern_.empty()) SetRegexPattern(regexPattern_);
    edit_.SetText(engine::ToUtf16(text_));
    text_ = engine::ToUtf8(edit_.Text());
}

void UInputField::OnEnableInRuntime() {
    UContent::OnEnableInRuntime();
    edit_.rules.isOn = true;
    UpdateLabel();
    UpdateMgr::RegisterForLateUpdate(this, &UInputField::InputLateUpdate);
}

void UInputField::OnDisableInRuntime() {
    UpdateMgr::UnRegisterForLateUpdate(this, &UInputField::InputLateUpdate);
    shouldActivate_ = false;
    DeactivateInputField(false);
    DrawCaret();
    edit_.rules.isOn = IsEnabled();  // while the field itself is disabled, code may set characters that the player can't type
    UContent::OnDisableInRuntime();
}

void UInputField::ClearEvent() {
    UContent::ClearEvent();
    onValueChanged.ClearListener();
    onEndEdit.ClearListener();
    onExceedLength.ClearListener();
    onEnterInvalidChar.ClearListener();
}

void UInputField::OnRectChanged() {
    UContent::OnRectChanged();
    if (HasStarted()) UpdateLabel();
}

// --- Text ---

void UInputField::SetText(const std::string& text, bool sendCallback) {
    if (text == text_) return;
    edit_.SetText(engine::ToUtf16(text));
    text_ = engine::ToUtf8(edit_.Text());
    if (keyboard_) keyboard_->SetText(text_);
    if (sendCallback) SendOnValueChanged();
    UpdateLabel();
}

void UInputField::TryAppend(char16_t character, bool withoutValidate) { Append({&character, 1}, withoutValidate); }
void UInputField::TryAppendText(const std::string& text, bool withoutValidate) { Append(engine::ToUtf16(text), withoutValidate); }
void UInputField::Append(std::u16string_view characters, bool withoutValidate) {
    if (!InPlaceEditing()) return;
    if (!isEditing_) edit_.Place(edit_.Length());  // without an edit there is no caret
    for (char16_t character : characters) withoutValidate ? edit_.Insert(character) : edit_.Type(character);
    UpdateLabel();
}

void UInputField::TakeEditedText() {
    text_ = engine::ToUtf8(edit_.Text());
    if (keyboard_ && InPlaceEditing()) keyboard_->SetText(text_);
}
void UInputField::OnTextEdited() {
    TakeEditedText();
    SendOnValueChanged();
    if (GoesOnElsewhere()) edit_.StopPasting();
}
void UInputField::OnLengthExceeded() {
    TakeEditedText();  // the selection has been deleted all the same
    onExceedLength.Invoke();
    InvokeCallback(EInvokeTime::Custom1, false);
}
void UInputField::OnCharacterRefused() {
    // Shakes the text or the placeholder, and not the field itself, which a layout may move meanwhile.
    const engine::Shake NO{.duration = 0.25f, .strength = {12, 0, 0}, .vibrato = 20, .randomness = 0};
    UWidget* shown = inputText_.Get();
    if (placeHolder_ && edit_.Length() == 0) shown = placeHolder_.Get();
    if (shown && refusal_.IsDone()) refusal_ = engine::ShakePosition(shown->GetTransform(), NO).SetClock(engine::TweenClock::Interface);
    onEnterInvalidChar.Invoke();
    InvokeCallback(EInvokeTime::Custom2, false);
}

void UInputField::SendOnValueChanged() { onValueChanged.Invoke(text_); }
void UInputField::SendOnSubmit(bool isEnter) {
    EndValidate();
    onEndEdit.Invoke(text_, isEnter);
}

void UInputField::CutTo(size_t length) {
    std::u16string kept = edit_.Text().substr(0, length);
    if (!kept.empty() && IsHighSurrogate(kept.back())) kept.pop_back();  // half an emoji
    SetText(engine::ToUtf8(kept));
    OnLengthExceeded();
}

/// Applies the rules for a finished text: the range of a number, and the maximum length and width.
void UInputField::EndValidate() {
    std::string written = text_;
    std::ranges::replace(written, ',', '.');  // both are accepted before decimals
    if (auto number = enabledDigitalLimit ? engine::ParseReal(written) : std::nullopt) {
        float value = static_cast<float>(*number), inRange = value < digitalMin ? digitalMin : value > digitalMax ? digitalMax : value;
        if (inRange != value) SetText(engine::ToText(inRange));
    }
    if (edit_.characterLimit > 0 && edit_.Length() > edit_.characterLimit) CutTo(static_cast<size_t>(edit_.characterLimit));
    if (pixelLimit_ <= 0 || !inputText_) return;
    // Measures the whole text as it is shown, not only the part that fits into the field, in units of the canvas.
    engine::TextSettings settings = inputText_->GetGenerationSettings({});
    std::u16string shown = ShownText();
    auto width = [&](size_t length) {
        return engine::TextGenerator::PreferredWidth(std::u16string_view(shown).substr(0, length), settings) / settings.scale;
    };
    size_t length = shown.size();
    if (width(length) <= pixelLimit_) return;
    while (length > 0 && width(length) > pixelLimit_) --length;
    CutTo(length);
}

// --- What it takes ---

void UInputField::SetRegexPattern(const std::string& pattern) {
    regexPattern_ = pattern;
    if (!engine::Regex::IsPattern(engine::ToUtf16(pattern))) {
        engine::LogWarningAt(this, "the regular expression \"{}\" is invalid", pattern);
        return;
    }
    auto regex = std::make_shared<engine::Regex>(engine::ToUtf16(pattern));
    edit_.rules.pattern = [regex](char16_t character) {
        engine::RegexMatch match;
        return regex->Find({&character, 1}, match);
    };
}

void UInputField::FindMistakes(const Report& report) const {
    if (!FindPart<UText>(inputTextPath_)) report("inputTextPath", "there is no child \"" + inputTextPath_ + "\" with a UText");
    if (!engine::Regex::IsPattern(engine::ToUtf16(regexPattern_))) report("regexPattern", "is not a valid regular expression");
}

void UInputField::SetCharacterLimit(int limit) {
    if (!SetProperty(edit_.characterLimit, std::max(limit, 0))) return;
    if (keyboard_) keyboard_->SetCharacterLimit(edit_.characterLimit);
    UpdateLabel();
}
void UInputField::SetPixelLimit(float width) {
    if (SetProperty(pixelLimit_, std::max(width, 0.0f))) UpdateLabel();
}

void UInputField::SetInputType(EInputType type) {
    if (SetProperty(inputType_, type)) UpdateLabel();
}
void UInputField::SetAsteriskChar(const std::string& character) {
    if (SetProperty(asteriskChar_, character)) UpdateLabel();
}

void UInputField::SetLineType(ELineType type) {
    lineType_ = type;
    edit_.isSingleLine = type == ELineType::Single;
    if (inputText_) inputText_->SetHorizontalOverflow(IsMultiLine() ? engine::HorizontalOverflow::Wrap : engine::HorizontalOverflow::Overflow);
}

void UInputField::Select(int anchor, int focus) {
    if (!engine::TextInput::Composition().empty()) return;
    edit_.SetAnchor(anchor);
    edit_.SetFocus(focus);
    UpdateLabel();
}

// --- Beginning and ending an edit ---

void UInputField::OnClick(FPointerEventData& eventData) {
    if (eventData.Button() != EInputButton::Left) return;
    ActivateInputField();
    UContent::OnClick(eventData);
}
void UInputField::OnSelect(FBaseEventData& eventData) {
    if (shouldActivateOnSelect) ActivateInputField();
    UContent::OnSelect(eventData);  // last, because a listener may select something else
}
void UInputField::OnSubmit(FBaseEventData&) {
    if (Reacts() && !isEditing_) shouldActivate_ = true;
}
void UInputField::OnDeselect(FBaseEventData& eventData) {
    shouldActivate_ = writesOn_ = false;
    DeactivateInputField(false);
    UContent::OnDeselect(eventData);
}
void UInputField::OnNonInteractable() {
    DeactivateInputField(false);
    UContent::OnNonInteractable();
}

void UInputField::ActivateInputField() {
    if (!inputText_ || !Reacts()) return;
    if (isEditing_ && keyboard_ && !keyboard_->IsActive()) {
        keyboard_->SetActive(true);
        keyboard_->SetText(text_);
    }
    shouldActivate_ = true;
    next_ = this;
}

void UInputField::WriteOn() {
    writesOn_ = !isEditing_;
    Select(edit_.Length(), edit_.Length());
    Focus();
}

void UInputField::InputLateUpdate() {
    if (std::exchange(shouldActivate_, false) && !isEditing_) return BeginEdit();
    if (std::exchange(isCaretDirty_, false)) DrawCaret();
    if (isEditing_ && !InPlaceEditing()) FollowTouchKeyboard();
}

void UInputField::BeginEdit() {
    const bool writesOn = std::exchange(writesOn_, false);
    if (disableKeyboard || !Reacts()) return;
    engine::EventSystem& events = engine::EventSystem::Get();
    if (events.Selected() != &GetObject()) events.Select(&GetObject());
    if (events.Selected() != &GetObject()) return;  // a listener has selected something else
    if (engine::TouchKeyboard::Device().IsSupported()) OpenTouchKeyboard();
    if (InPlaceEditing()) {
        engine::TextInput::SetActive(true);
        if (writesOn) edit_.Place(edit_.Length());
        else if (!isSelecting_) edit_.SelectAll();
    }
    isEditing_ = true;
    shouldActivate_ = wasCanceled_ = false;  // being selected has activated it again, and would restart the edit after its end
    edit_.BeginEdit();
    UpdateLabel();
}

void UInputField::DeactivateInputField(bool isEnter) {
    if (!std::exchange(isEditing_, false)) return;
    isSelecting_ = false;
    edit_.StopPasting();
    engine::TextInput::SetActive(false);
    if (inputText_ && Interactable()) {
        if (wasCanceled_) SetText(engine::ToUtf8(edit_.OriginalText()));
        SendOnSubmit(isEnter);
    }
    CloseTouchKeyboard();
    edit_.Place(0);
    UpdateLabel();  // a long text shows its beginning again
}

}  // namespace Lumora
