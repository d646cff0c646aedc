// TouchKeyboard: the keyboard that a phone shows on its screen. It has a text of its own, which is kept equal to the text of the edited field.
//
// The desktop has none. A platform that has one, or a test, sets `Device().open`.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Enum.h"

namespace engine {

enum class TouchKeyboardType { Default, Ascii, NumbersAndPunctuation, Url, NumberPad, PhonePad, NamePhonePad, EmailAddress, DecimalPad, Search };
ENUM_NAMES(TouchKeyboardType, Default, Ascii, NumbersAndPunctuation, Url, NumberPad, PhonePad, NamePhonePad, EmailAddress, DecimalPad, Search)

class TouchKeyboard {
public:
    struct Options {
        std::string text;
        TouchKeyboardType type = TouchKeyboardType::Default;
        bool hasAutocorrection = false, isMultiLine = false, isSecure = false, isAlert = false;
        std::string placeholder;
        int characterLimit = 0;  ///< 0: no limit
    };
    enum class Status { Visible, Done, Cancelled };
    /// The selected part of the text, in 16-bit units.
    struct Selection {
        int start = 0, length = 0;
    };

    virtual ~TouchKeyboard() = default;
    virtual std::string Text() const = 0;
    virtual void SetText(const std::string& text) = 0;
    virtual Status GetStatus() const = 0;
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool isActive) = 0;
    virtual bool CanGetSelection() const { return false; }
    virtual bool CanSetSelection() const { return false; }
    virtual Selection GetSelection() const { return {}; }
    virtual void SetSelection(Selection) {}
    virtual void SetCharacterLimit(int) {}

    /// Describes the device's on-screen keyboard. A platform that has one sets `open`.
    struct Platform {
        std::function<std::shared_ptr<TouchKeyboard>(const Options&)> open;  ///< shows a keyboard; empty if the device has none
        /// True: the player edits in the game's text field, whose text is copied to the keyboard. False: the player edits the keyboard's own text,
        /// which is copied to the field.
        bool allowsInPlaceEditing = false;
        bool hidesInputBox = false;  ///< true: the platform should hide the text box that it shows above the keys

        bool IsSupported() const { return open != nullptr; }
    };
    static Platform& Device();
    /// Resets `Device()`: there is no on-screen keyboard until a platform or a test sets `open` again. Called by the engine at its start.
    static void Reset();
};

}  // namespace engine
