// Keys and what they write, for one frame: events that wait to be taken, and the keys that are held.
//
// Whoever is edited takes the events in order; what nobody took is gone in the next frame. So a key pressed in a battle is not
// typed into the field that opens after it.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Enum.h"

namespace engine {

// clang-format off
/// By the keyboard's layout, not by the place of the key: Ctrl+A is where the A is printed. Letters, digits and signs have the
/// codes of their characters. Stored key bindings are made of these numbers.
enum class Key {
    None = 0,
    Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32,
    Quote = 39, Comma = 44, Minus = 45, Period = 46, Slash = 47,
    Digit0 = 48, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Semicolon = 59, Equals = 61, LeftBracket = 91, Backslash = 92, RightBracket = 93, BackQuote = 96,
    A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Keypad0 = 256, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter = 271, KeypadEquals,
    Up = 273, Down = 274, Right = 275, Left = 276, Insert = 277, Home = 278, End = 279, PageUp, PageDown,
    F1 = 282, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    NumLock = 300, CapsLock, ScrollLock, RightShift = 303, LeftShift = 304, RightControl, LeftControl, RightAlt, LeftAlt,
    RightCommand, LeftCommand,
    MouseLeft = 323, MouseRight = 324, MouseMiddle = 325,
    // A game pad's cross, and its buttons by their place. They are held and go down, but make no events.
    PadDown = 330, PadRight, PadLeft, PadUp, PadCrossUp, PadCrossDown, PadCrossLeft, PadCrossRight,
};
// clang-format on
ENUM_NAMES(Key, None, Backspace, Tab, Return, Escape, Space, Quote, Comma, Minus, Period, Slash, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5,
           Digit6, Digit7, Digit8, Digit9, Semicolon, Equals, LeftBracket, Backslash, RightBracket, BackQuote, A, B, C, D, E, F, G, H, I, J, K, L, M,
           N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Delete, Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
           KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals, Up, Down, Right, Left, Insert, Home, End,
           PageUp, PageDown, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, NumLock, CapsLock, ScrollLock, RightShift, LeftShift, RightControl,
           LeftControl, RightAlt, LeftAlt, RightCommand, LeftCommand, MouseLeft, MouseRight, MouseMiddle, PadDown, PadRight, PadLeft, PadUp,
           PadCrossUp, PadCrossDown, PadCrossLeft, PadCrossRight)

enum class KeyModifiers { None = 0, Shift = 1, Control = 2, Alt = 4, Command = 8 };
ENUM_NAMES(KeyModifiers, None, Shift, Control, Alt, Command)
ENUM_FLAGS(KeyModifiers)

struct KeyEvent {
    enum class Kind { KeyDown, MouseDown, Command };
    Kind kind = Kind::KeyDown;
    /// A key that writes makes an event of its own without a character, then one without a key for each unit of its text.
    /// Return, Enter and Tab carry their character themselves. Neither key nor character: the composed text has changed.
    Key key = Key::None;
    char16_t character = 0;
    KeyModifiers modifiers = KeyModifiers::None;
    bool isRepeated = false;  ///< the key is held down
    std::string command;      ///< such as "SelectAll"
};

class Keyboard {
public:
    /// The next event of this frame that nobody took; false when there is none.
    static bool Take(KeyEvent& event);
    /// What nobody took yet comes first in the next frame, for who is edited then.
    static void KeepRest();

    static bool IsDown(Key key);
    /// In this frame; a key that repeats goes down once.
    static bool WentDown(Key key);

    // --- What happened, by the window or by a test; it counts from the next `Sample` ---
    static void FeedKey(Key key, bool isDown, KeyModifiers modifiers = KeyModifiers::None, bool isRepeated = false);
    static void FeedText(std::string_view text);
    static void FeedCommand(std::string command);
    /// The composed text has changed, see `TextInput`.
    static void FeedComposition();
    /// Lifts every key, as when the window loses focus.
    static void CancelAll();

    /// By the engine, once a frame, after `Input::Sample`.
    static void Sample();
    static void Reset();
};

}  // namespace engine
