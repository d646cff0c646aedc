#include "engine/system/TextInput.h"

#include "engine/base/Text.h"
#include "engine/system/Keyboard.h"

namespace engine {

namespace {
struct State {
    bool isActive = false;
    std::u16string composition;
    Vector2 caretPlace;
};
State state;
}  // namespace

void TextInput::SetActive(bool isActive) {
    state.isActive = isActive;
    if (!isActive) state.composition.clear();
}
bool TextInput::IsActive() { return state.isActive; }
const std::u16string& TextInput::Composition() { return state.composition; }
void TextInput::SetCaretPlace(Vector2 place) { state.caretPlace = place; }
Vector2 TextInput::CaretPlace() { return state.caretPlace; }

void TextInput::FeedComposition(std::string_view text) {
    std::u16string composition = ToUtf16(text);
    if (composition == state.composition) return;
    state.composition = std::move(composition);
    Keyboard::FeedComposition();
}

void TextInput::Reset() { state = State(); }

}  // namespace engine
