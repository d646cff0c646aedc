#include "engine/system/TextInput.h"

#include "engine/base/Text.h"
#include "engine/system/Keyboard.h"

namespace engine {

namespace {
struct TextInputState {
    bool isActive = false;
    std::u16string composition;
    Vector2 caretPlace;
};
TextInputState textInput;
}  // namespace

void TextInput::SetActive(bool isActive) {
    textInput.isActive = isActive;
    if (!isActive) textInput.composition.clear();
}
bool TextInput::IsActive() { return textInput.isActive; }
const std::u16string& TextInput::Composition() { return textInput.composition; }
void TextInput::SetCaretPlace(Vector2 place) { textInput.caretPlace = place; }
Vector2 TextInput::CaretPlace() { return textInput.caretPlace; }

void TextInput::FeedComposition(std::string_view text) {
    std::u16string composition = ToUtf16(text);
    if (composition == textInput.composition) return;
    textInput.composition = std::move(composition);
    Keyboard::FeedComposition();
}

void TextInput::Reset() { textInput = TextInputState(); }

}  // namespace engine
