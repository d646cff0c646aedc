// What a field shows: the part of its text that fits, caret and selection, and its other parts.

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Camera.h"
#include "engine/system/App.h"
#include "engine/system/Screen.h"
#include "engine/system/TextInput.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UInputCaret.h"
#include "ui/controls/UInputField.h"
#include "ui/core/Mark.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UText.h"

namespace Lumora {

using engine::TextInput;

// --- Text ---

std::u16string UInputField::ShownText() const {
    std::u16string shown = edit_.Text();
    if (isEditing_) shown.insert(static_cast<size_t>(edit_.Anchor()), TextInput::Composition());
    if (inputType_ == EInputType::Password) {
        std::u16string mask = engine::ToUtf16(asteriskChar_);
        return std::u16string(shown.size(), mask.empty() ? u'*' : mask[0]);
    }
    constexpr char16_t NON_STOP_SPACE = 0xA0;
    if (UIConfig::Instance().autoUseNonStopSpace) std::replace(shown.begin(), shown.end(), u' ', NON_STOP_SPACE);
    return shown;
}

int UInputField::ShownPosition(int position) const {
    bool isBehind = isEditing_ && edit_.Anchor() <= edit_.Focus();
    return position + (isBehind ? static_cast<int>(TextInput::Composition().size()) : 0);
}

void UInputField::UpdateLabel() {
    if (!inputText_ || isUpdatingLabel_) return;
    Mark updating(isUpdatingLabel_);
    std::u16string shown = ShownText();
    ShowParts(shown);

    engine::TextSettings settings = inputText_->GetGenerationSettings(inputText_->RectSize());
    if (!settings.font) return;
    settings.generateOutOfBounds = true;
    scale_ = settings.scale;
    layout_.Generate(shown, settings);
    TextPlaces places(layout_);
    int caret = isEditing_ ? ShownPosition(edit_.Focus()) : 0;
    if (IsMultiLine()) visible_.ShowInLines(caret, places, shown, layout_.Extents().height);
    else visible_.ShowInLine(caret, places, layout_.Extents().width);
    if (visible_.start < visible_.end && IsLowSurrogate(shown[static_cast<size_t>(visible_.start)])) ++visible_.start;  // half an emoji

    std::u16string part = shown.substr(static_cast<size_t>(visible_.start), static_cast<size_t>(visible_.end - visible_.start));
    visibleLayout_.Generate(part, settings);
    inputText_->SetText(engine::ToUtf8(part));
    RestartBlink();
}

void UInputField::ShowParts(const std::u16string& shown) {
    bool isEmpty = shown.empty();
    if (placeHolder_) placeHolder_->SetVisibility(isEmpty ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
    if (clearBtn_) clearBtn_->SetVisibility(isEmpty ? EVisibility::Collapsed : EVisibility::Visible);
    if (inputInfo_ && edit_.characterLimit > 0) inputInfo_->SetText(std::to_string(shown.size()) + "/" + std::to_string(edit_.characterLimit));
}

// --- Caret and selection ---

/// Shows the caret, and begins its blinking anew: so it is always visible while the player types or moves it.
void UInputField::RestartBlink() {
    isCaretDirty_ = isCaretLit_ = true;
    blink_.Stop();
    if (isEditing_ && caretBlinkRate > 0 && IsActiveAndEnabled()) blink_ = Start(Blink());
}

engine::Routine UInputField::Blink() {
    while (isEditing_ && caretBlinkRate > 0) {
        co_await engine::RealSeconds{0.5f / caretBlinkRate};
        isCaretLit_ = !isCaretLit_ || caretBlinkRate <= 0;  // a caret that has just stopped blinking stays visible
        isCaretDirty_ = true;
    }
}

void UInputField::DrawCaret() {
    bool isPhone = engine::App::Family() >= engine::SystemFamily::Android;  // there a text box above the keys shows text and caret
    if (!inputText_ || !isEditing_ || (isPhone && !hideMobileInput_)) {
        if (caret_) caret_->Show({}, {});
        return;
    }
    if (!caret_) {
        engine::Object& object = Utils::CreateUIObject(GetObject().Name() + " Input Caret", &inputText_->GetObject());
        caret_ = &object.Add<UInputCaret>();
        engine::RectTransform& rect = *caret_->GetRectTransform();
        rect.SetPivot(inputText_->GetRectTransform()->Pivot());
        rect.SetAnchors({0, 0}, {1, 1});
        rect.SetSizeDelta({});
        rect.SetAnchoredPosition({});
    }
    if (edit_.HasSelection()) caret_->Show(SelectionMarks(), selectionColor);
    else caret_->Show(isCaretLit_ ? std::vector{CaretRect()} : std::vector<engine::Rect>(), customCaretColor ? caretColor : inputText_->GetColor());
    PlaceCandidates();
}

engine::Rect UInputField::CaretRect() const {
    TextPlaces places(visibleLayout_);
    int position = std::max(ShownPosition(edit_.Focus()) - visible_.start, 0);
    const engine::TextLine& line = places.Line(places.LineOf(position));
    float x = std::min(places.X(position) / scale_, inputText_->GetRectTransform()->GetRect().Right());
    return {x, (line.top - line.height) / scale_, static_cast<float>(caretWidth), line.height / scale_};
}

std::vector<engine::Rect> UInputField::SelectionMarks() const {
    TextPlaces places(visibleLayout_);
    int from = std::clamp(ShownPosition(edit_.Low()) - visible_.start, 0, places.Count()),
        to = std::clamp(ShownPosition(edit_.High()) - visible_.start, 0, places.Count());
    float edge = inputText_->GetRectTransform()->GetRect().Right();
    std::vector<engine::Rect> marks;
    for (int number = places.LineOf(from); from < to; ++number) {
        const engine::TextLine& line = places.Line(number);
        int end = std::min(to, places.NextStart(number));
        float left = places.X(from) / scale_, right = std::min(places.RightOf(end - 1) / scale_, edge);
        marks.push_back({left, (line.top - line.height) / scale_, right - left, line.height / scale_});
        from = end;
    }
    return marks;
}

/// Tells the input method where the caret is, so that its list of candidates opens below the caret.
void UInputField::PlaceCandidates() const {
    engine::Rect caret = CaretRect();
    Vector3 place = inputText_->GetTransform().ToWorld({caret.x, caret.y});
    engine::Canvas* canvas = GetCanvas();
    if (const engine::Camera* camera = canvas ? canvas->Root()->EventCamera() : nullptr) place = camera->WorldToScreen(place);
    TextInput::SetCaretPlace({place.x, static_cast<float>(engine::Screen::Height()) - place.y});
}

}  // namespace Lumora
