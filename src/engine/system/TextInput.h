// The system's input method, with which Chinese or Japanese is written: several keys compose a text, which is shown while it grows
// and handed over when it is done, as characters of the keyboard.
//
// It is off until a text field is edited: else its window would open over the game.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

class TextInput {
public:
    static void SetActive(bool isActive);
    static bool IsActive();

    /// What is composed just now; empty when nothing is, and again before its final characters arrive.
    static const std::u16string& Composition();

    /// Where the list of candidates opens: pixels from the upper left corner.
    static void SetCaretPlace(Vector2 place);
    static Vector2 CaretPlace();

    /// By the window, or by a test.
    static void FeedComposition(std::string_view text);

    /// By the engine, at the start.
    static void Reset();
};

}  // namespace engine
