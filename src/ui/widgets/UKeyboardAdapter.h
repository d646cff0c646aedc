// Lifts the widget on the same object above the on-screen keyboard while a text field is edited, and puts it back afterwards.
#pragma once

#include "ui/widgets/UWidget.h"

namespace Lumora {

class UInputField;

class UKeyboardAdapter final : public engine::Component {
public:
    /// The text fields for which the widget is lifted above the keyboard; empty: it is lifted whenever the keyboard is visible.
    std::vector<Ref<UInputField>> inputFields;
    /// For each of `inputFields`: distance between the keyboard and the lower edge of the lifted widget, in units of the canvas.
    std::vector<float> heightOffsetList;

    /// Moves the widget back to where it was before it was lifted above the keyboard. Only call it after the widget has been lifted.
    void ResetKeyboardPosition();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(inputFields, heightOffsetList)

private:
    struct Resting {
        Vector3 anchoredPosition;
        Vector2 anchorMin, anchorMax, sizeDelta;
        bool isConstrained = false;
        float bottom = 0;  ///< y of the widget's lower edge, in world space
    };
    /// Returns true if the widget should stand above the keyboard: while one of `inputFields` is edited and shortly after, or always if the list is
    /// empty. `field`, `offset`: set to the edited field and its value in `heightOffsetList`; unchanged if none is edited.
    bool CheckAdapterValidation(UInputField*& field, float& offset);
    void UpdateAdapter();
    void Lift(const UInputField* field, float offset, float keyboardHeight);

    Ref<UWidget> widget_;
    Resting resting_;
    float lastKeyboardHeight_ = 0;  ///< height of the keyboard, in pixels, that the widget's position already takes into account; 0: none
    double editEnd_ = -1;  ///< `Time::UnscaledNow` when the player last stopped editing one of `inputFields`; -1: never
    bool wasEditing_ = false;
};

}  // namespace Lumora
