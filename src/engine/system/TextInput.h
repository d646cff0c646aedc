// TextInput: the system's input method, with which players type Chinese or Japanese. Several keys compose a text. The edited field already shows the
// unfinished text (`Composition`). The finished text arrives as characters of the `Keyboard`.
//
// Only active while a text field is edited: otherwise the input method would open its window over the game.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

class TextInput {
public:
    static void SetActive(bool isActive);  ///< switches the input method on or off; it must only be on while a text field is edited
    static bool IsActive();

    /// The text that the input method is composing; empty if there is none. It is empty again before the finished characters arrive as key events.
    static const std::u16string& Composition();

    /// Sets where the input method opens its list of candidates: pixels from the screen's upper left corner.
    static void SetCaretPlace(Vector2 place);
    static Vector2 CaretPlace();

    /// Sets `Composition`. Called by the window, or by a test.
    static void FeedComposition(std::string_view text);

    /// Switches the input method off and forgets its unfinished text. Called by the engine at its start.
    static void Reset();
};

}  // namespace engine
