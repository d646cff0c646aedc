// Keyboard: the keys that are held down, and the key events of the current frame.
//
// A text field that is being edited takes the events with `Take`. Events that nobody takes are dropped with the frame. So a key that is pressed in
// a battle isn't typed into a field that opens later.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Enum.h"

namespace engine {

// clang-format off
/// Keys are named by what is printed on them, not by their position: `A` is the key with the A on any keyboard. Letters, digits and signs have the
/// codes of their characters. Saved JSON may contain these numbers, so never change one.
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
    // The buttons of a game pad, named by their position, and its directional cross. They work with `IsDown` and `WentDown`, but cause no `KeyEvent`.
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

/// A key or mouse button that was pressed, a character that was typed, or the command "SelectAll" to a text field.
struct KeyEvent {
    enum class Kind { KeyDown, MouseDown, Command };
    Kind kind = Kind::KeyDown;
    /// A key that types text causes several events: one with the key and no character, then one for each 16-bit unit of the text, with the character
    /// and no key. Return, Enter and Tab cause a single event with both. A `KeyDown` event with neither means that the composed text may have
    /// changed; see `TextInput`.
    Key key = Key::None;
    char16_t character = 0;
    KeyModifiers modifiers = KeyModifiers::None;
    bool isRepeated = false;  ///< true if the event comes again because the key is held down
    std::string command;  ///< for `Kind::Command`: what a text field should do; "SelectAll" is the only command
};

class Keyboard {
public:
    /// Removes the next key event of this frame and copies it to `event`. False if none is left.
    static bool Take(KeyEvent& event);
    /// Moves this frame's remaining key events to the next frame, before the new ones, instead of dropping them. Call it when the focus goes to
    /// another text field, which then gets them.
    static void KeepRest();

    static bool IsDown(Key key);
    /// True in the frame in which the key was pressed. A key that is held down and repeats counts once.
    static bool WentDown(Key key);

    // --- Reporting events: called by the window and by tests, effective from the next `Sample` on ---
    static void FeedKey(Key key, bool isDown, KeyModifiers modifiers = KeyModifiers::None, bool isRepeated = false);
    static void FeedText(std::string_view text);
    static void FeedCommand(std::string command);
    /// Reports that the input method's unfinished text (`TextInput::Composition`) has changed.
    static void FeedComposition();
    /// Releases all keys. Called when the window loses the focus.
    static void CancelAll();

    /// Called by the engine once per frame, after `Input::Sample`: makes the events that were reported since the last frame visible to the game.
    static void Sample();
    static void Reset();
};

}  // namespace engine
